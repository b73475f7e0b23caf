using Starlume.Engine;

namespace Music.QVN;

/// <summary>The built-in settings asset "QVNSetting". The facade ignores one without an access key.</summary>
public sealed class QVNSetting
{
    private static QVNSetting? _loaded;

    public string accessKey = "";
    public bool autoInitialize = true;

    /// <summary>Seconds after which no further sign-in attempt starts; 0 sets no limit.</summary>
    public int initTimeout;
    public List<string> embeddedPlaylistIds = [];
    public bool debuggable = true;
    public bool enableFirebaseAnalytics = true;
    public bool useHoneycombProxy = true;

    /// <summary>See <see cref="GameService.DeliversContent"/>.</summary>
    public bool deliverContent;

    /// <summary>The one instance of the run, so that the game can change it before the facade is created.</summary>
    public static QVNSetting Load() => _loaded ??= JsonMapper.General.Read<QVNSetting>(BuiltIn.Load<string>(nameof(QVNSetting)) ?? "{}");
}
