using Starlume.Engine;

namespace Music.QVN;

/// <summary>How far signing in has come.</summary>
public enum InitState { Entry, Failed, Initializing, Successful }

/// <summary>
/// The entry point of the SDK; it owns the services. Stub so far: signing in is tried only once, and the catalogue calls
/// are missing, so callers go through <see cref="GameService"/>.
/// </summary>
public sealed partial class QVNSDK : MonoSingletonQvn<QVNSDK>
{
    private readonly bool _useHoneycombProxy = true;

    /// <summary>Raised with true when the app is paused, with false when it resumes.</summary>
    public event Action<bool>? OnApplicationPaused;

    public Signal<SdkResponse<ISearchSongResponse>> OnResponse_SearchSong { get; } = new();

    public ILogService LogService { get; } = new LogService();
    public IDeviceService DeviceService { get; } = new DeviceService();
    public GameService GameService { get; private set; } = null!;
    public HoneycombManager HoneycombManager { get; private set; } = null!;

    public InitState CurrentInitState { get; set; }
    public string AccessKey { get; private set; } = "";

    // Unix milliseconds: the creation of the facade, this run's sign-in, and the first sign-in on this device.
    public long SessionTime { get; private set; }
    public long InitializedTime { get; private set; }
    public long FirstInitializedTime { get; private set; }

    public string Version => QVNVersion.VERSION;
    public string VersionMeta => QVNVersion.META;
    public string GameId => GameService.GameId;
    public string ProductCode => GameService.ProductCode;

    /// <summary>Only phones add a platform letter to the product code.</summary>
    public string ProductCodeFull => ProductCode;
    public string Locale => GameService.Language;
    public bool IsUseFrameDownloader => GameService.UseFrameDownloader;

    /// <summary>Starts signing in; <see cref="CurrentInitState"/> tells how it went.</summary>
    public void Initialize()
    {
        HoneycombManager.Initialize(GameService.Endpoint, _useHoneycombProxy);
        CurrentInitState = InitState.Initializing;
        GameService.Init(AccessKey, response => CurrentInitState = response.IsSuccess ? InitState.Successful : InitState.Failed);
    }

    public override void OnAppPause(bool paused) => OnApplicationPaused?.Invoke(paused);

    protected override void OnAwake()
    {
        AccessKey = QVNSetting.Load().accessKey;
        GameService = new GameService(DeviceService.DeviceUniqueId);
        SessionTime = Utils.UnixNow;
        HoneycombManager = new Node(nameof(HoneycombManager), Node).Add<HoneycombManager>();
    }
}
