/*
 * Holds the services and settings that the rest of the SDK works with, and forwards calls to them.
 * OnAwake creates GameService and the telemetry manager, copies the component's fields and lets
 * RefreshSetting put the settings asset on top. The properties then expose either these stored
 * settings or the current values of GameService. The debug and analytics flags reach the log and
 * the log service only through their setters, which Initialize calls before it signs in.
 */
using Music.QVN.Playback;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>The entry point of the SDK. It owns the services and the settings; signing in starts with <see cref="Initialize"/>.</summary>
public sealed partial class QVNSDK : MonoSingletonQvn<QVNSDK>, IQVNSDK, IQVNSDK_GM
{
    // The component's own settings. A settings asset with an access key replaces them.
    public string qvn_gameKey = "";
    /// <summary>
    /// These fields are read once, in OnAwake. Changing them later has no effect; the setters or
    /// RefreshSetting must be used instead.
    /// </summary>
    public bool autoInit = true;
    public bool debuggable = true;
    public bool enableFirebaseAnalytics = true;
    public int initTimeout = 30;
    public List<string> _listPlaylistIdToPreFetch = [];

    /// <summary>
    /// Has no counterpart among the component's fields, so it stays true unless a settings asset
    /// changes it. Initialize and SubmitSwitching read it.
    /// </summary>
    private bool _useHoneycombProxy = true;

    /// <summary>Raised with true when the app is paused, with false when it resumes.</summary>
    public event Action<bool>? OnApplicationPaused;

    public static string VERSION => QVNVersion.VERSION;
    public static string VERSION_META => QVNVersion.META;

    public ILogService LogService { get; } = new LogService();
    public IDeviceService DeviceService { get; } = new DeviceService();
    /// <summary>
    /// Null until OnAwake has run, although the type says otherwise. The properties that read from
    /// GameService, such as Endpoint and GameId, throw before that.
    /// </summary>
    public GameService GameService { get; private set; } = null!;
    public HoneycombManager HoneycombManager { get; private set; } = null!;
    /// <summary>
    /// Added to the facade's node at the first read and kept, so a run that never asks for it has
    /// no such component.
    /// </summary>
    public SessionManager SessionManager => field ??= Node.Add<SessionManager>();

    /// <summary>
    /// Set from the component, the asset or SetEndpoint. The sign-in loop reads it anew at each
    /// attempt, so a key set between two attempts is used by the next one.
    /// </summary>
    public string AccessKey { get; private set; } = "";

    /// <summary>Only stored: the facade never signs in by itself.</summary>
    public bool IsAutoInitialize { get; private set; }

    /// <summary>Seconds after which no further sign-in attempt starts; below 1 there is no limit.</summary>
    public int InitTimeout { get; private set; }
    public bool IsDebuggable { get; private set; }
    public bool IsEnableFirebaseAnalytics { get; private set; }
    public List<string> EmbeddedPlaylistIds { get; private set; } = [];
    /// <summary>
    /// The same list object under a second name, so a change made through one shows in the other.
    /// </summary>
    public List<string> PrefetchPlaylistIds => EmbeddedPlaylistIds;

    /// <summary>No setting names preferred songs.</summary>
    public bool HasPrefferedSonngList => false;

    /// <summary>When the facade was created, in Unix milliseconds.</summary>
    public long SessionTime { get; private set; }

    public string Version => VERSION;
    public string VersionMeta => VERSION_META;
    public string GameId => GameService.GameId;
    public string? GameName => GameService.GameName;
    public string ProductCode => GameService.ProductCode;

    /// <summary>Only phones add a platform letter to the product code.</summary>
    public string ProductCodeFull => ProductCode;
    /// <summary>
    /// Read from GameService at each call and not stored here, so the values follow a switch of
    /// endpoint or provider.
    /// </summary>
    public string Endpoint => GameService.Endpoint;
    public string CDNProvider => GameService.CDNProvider;
    public string RegionCode => GameService.RegionCode;
    public string Locale => GameService.Language;
    public bool IsUseFrameDownloader => GameService.UseFrameDownloader;

    /// <summary>Takes over the asset's settings, unless its access key is empty.</summary>
    public void RefreshSetting(QVNSetting? setting)
    {
        // All or nothing: without a key the other settings of the asset are ignored too, and the
        // present values stay.
        if (string.IsNullOrEmpty(setting?.accessKey)) return;
        AccessKey = setting.accessKey;
        IsAutoInitialize = setting.autoInitialize;
        InitTimeout = setting.initTimeout;
        // These two flags are only stored here. After a later call, the log and analytics keep
        // their old behaviour until SetDebuggable and SetEnableFirebaseAnalytics run.
        IsDebuggable = setting.debuggable;
        IsEnableFirebaseAnalytics = setting.enableFirebaseAnalytics;
        // Copied, so later changes to the asset's list do not reach the facade.
        EmbeddedPlaylistIds = [.. setting.embeddedPlaylistIds];
        // Needs GameService to exist, which is why OnAwake creates it before it calls this method.
        GameService.DeliversContent = setting.deliverContent;
        _useHoneycombProxy = setting.useHoneycombProxy;
    }

    public void SetDebuggable(bool isDebuggable)
    {
        // Logged before the change, so the message is subject to the old setting.
        QVNDebug.Log("SetDebuggable: " + isDebuggable);
        IsDebuggable = isDebuggable;
        QVNDebug.SetDebuggable(isDebuggable);
    }

    public void SetEnableFirebaseAnalytics(bool enable)
    {
        QVNDebug.Log("SetEnableFirebaseAnalytics: " + enable);
        IsEnableFirebaseAnalytics = enable;
        LogService.SetEnable_FirebaseAnalytics(enable);
    }

    public void SetUserZelId(string userId)
    {
        QVNDebug.Log("SetFireBaseProperty_UserZelId: " + userId);
        LogService.SetFireBaseProperty_UserZelId(userId);
    }

    /// <summary>
    /// The remote song table ends up in the same GameService method, so the two sources share one
    /// place.
    /// </summary>
    public void SetOverrideData(string? content, SongReaderCSV.Delimiter delimiter) => GameService.SetOverrideData(content, delimiter);
    public void SetSongParams(ISongReader? reader) => GameService.SetSongParams(reader);
    public CacheSongService GetCacheSongData() => GameService.GetCache();

    public void SendEventSongRequest(string songId) => LogService.SendEventSongRequest(songId);
    public void SendEventSongStart(string songId, int level, string unlock) => LogService.SendEventSongStart(songId, level, unlock);
    public void SendEventSongEnd(string songId, int level, string unlock) => LogService.SendEventSongEnd(songId, level, unlock);
    public void SendEventSongFail(string songId, int level, string unlock) => LogService.SendEventSongFail(songId, level, unlock);

    public void SendEventSongResult(string songId, int level, string unlock, int playtime) =>
        LogService.SendEventSongResult(songId, level, unlock, playtime);

    public override void OnAppPause(bool paused) => OnApplicationPaused?.Invoke(paused);

    protected override void OnAwake()
    {
        // Comes first because RefreshSetting below writes to GameService.
        GameService = new GameService(DeviceService.DeviceUniqueId);
        SessionTime = Utils.UnixNow;
        HoneycombManager = new Node(nameof(HoneycombManager), Node).Add<HoneycombManager>();
        // The component's values go in first and the asset second. In the reverse order the
        // component would overwrite the asset.
        AccessKey = qvn_gameKey;
        IsAutoInitialize = autoInit;
        InitTimeout = initTimeout;
        IsDebuggable = debuggable;
        IsEnableFirebaseAnalytics = enableFirebaseAnalytics;
        // A copy, so the component's own list stays untouched when the facade's list is changed.
        EmbeddedPlaylistIds = [.. _listPlaylistIdToPreFetch];
        RefreshSetting(QVNSetting.Load());
    }
}
