using Starlume.Engine;

namespace Music.QVN;

/// <summary>The built-in settings asset "QVNSetting". Stub so far: only the key and the log switch exist.</summary>
public sealed class QVNSetting
{
    private static QVNSetting? _loaded;

    public string accessKey = "";
    public bool debuggable = true;

    /// <summary>The one instance of the run, so that the game can change it before the facade is created.</summary>
    public static QVNSetting Load() => _loaded ??= JsonMapper.General.Read<QVNSetting>(BuiltIn.Need<string>(nameof(QVNSetting)));
}
