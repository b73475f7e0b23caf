using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Turns what happens in the game into analytics events. The operations are static and may be called at any time; the one
/// component, made by <see cref="AnalyticsStart"/>, holds the switches of the channels and hears when the game is paused.
/// </summary>
public sealed partial class AnalyticsHelper : Component
{
    private const double ProfileDelay = 8; // seconds

    private static AnalyticsHelper? _instance;

    /// <summary>Events go to the analytics SDK channel and the personalisation counters.</summary>
    public bool useFirebaseAnalytics = true;

    /// <summary>The score band of a battle is reported.</summary>
    public bool useUnityAnalytics = true;

    /// <summary>Null, with a warning, before the start has made the component.</summary>
    public static AnalyticsHelper? Instance
    {
        get
        {
            if (!_instance.Alive()) SceneTree.Find<AnalyticsHelper>()?.Register();
            if (_instance.Alive()) return _instance;
            LogV2.LogWarning(LogV2Type.EVENT_ANALYTICS, "Analytic helper instance is null");
            return null;
        }
    }

    /// <summary>The attribution channel is started.</summary>
    public static bool userAppsFlyer { get; private set; }

    /// <summary>Our own HTTP analytics client is configured.</summary>
    public static bool zelAnalyticInit { get; private set; }

    /// <summary>Placement of the VIP offer that was opened last.</summary>
    public static string CurrentVipPopupPlacement { get; set; } = "";

    private static bool UsesSdk => _instance.Alive() && _instance.useFirebaseAnalytics;
    private static bool IsAttributionEnabled => ConfigManager.Instance.configsFrb.ENABLE_APPFLYER;
    private static bool IsSecondAttributionEnabled => ConfigManager.Instance.configs.enableTapStream;
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public override void OnCreate()
    {
        if (_instance.Alive() && _instance != this) DestroyNow();
        else Register();
    }

    public override void OnDestroy()
    {
        if (_instance != this) return;
        _instance = null;
        DetachTrackers();
    }

    public override void OnAppPause(bool paused)
    {
        if (!paused) return;
        StoreSongForceCloseParams();
        StoreSceneForceClose();
    }

    public override void OnAppQuit() => ForgetForceClose();

    /// <summary>Starts the channels that the configuration switches on, and reports the machine.</summary>
    public static void Initialize()
    {
        if (IsAttributionEnabled)
        {
            LogV2.Log($"Attribution id: {AttributionSdk.Id}");
            MyFireBaseAnalytic.Instance.SegmentProperties(MyFireBaseAnalytic.SEGMENT_USER_APPSFLYER_ID, AttributionSdk.Id);
            userAppsFlyer = true;
        }

        ZelAnalyticsManager.Instance.Enabled = ConfigManager.Instance.configs.ENABLE_ZELANALYTIC;
        initZelAnalytic();
        Send("event_device_system_info", Device.ProcessorCount, Device.ProcessorMegahertz, Device.MemoryMegabytes);
    }

    public static void initZelAnalytic()
    {
        var config = ConfigManager.Instance.configs;
        if (!config.ENABLE_ZELANALYTIC) return;
        var client = ZelAnalyticsManager.Instance;
        client.Set(config.zelAnalyticHost, config.zelAnalyticKey, updateInterval: 60, eventSendThreshold: 10, queueLimit: 1024,
            maxRetries: 5);
        client.StartRoutine(SendProfileUserZelAnalytic());
        zelAnalyticInit = true;
    }

    /// <summary>Sends the player's profile to our own analytics server, once the sign-in has had its time.</summary>
    public static IEnumerator SendProfileUserZelAnalytic()
    {
        yield return Wait.RealSeconds(ProfileDelay);
        var player = PlayerDataService.Instance;
        var profile = player.IsInit() ? player.GetPlayerData() : null;
        ZelAnalyticsManager.SendProfile(
            new UserProfile(FacebookManager.Instance.IsLogin() ? FacebookManager.Instance.UserDisplayName ?? "" : "", new()
            {
                ["facebook_id"] = FacebookManager.Instance.IsLogin() ? FacebookManager.Instance.UserID : "",
                ["country"] = profile?.country ?? "",
                ["level"] = profile == null ? "" : EventText.Of(profile.Level),
                ["isPremium"] = profile == null ? "" : player.GetVipPass() ? "true" : "false",
            }));
    }

    public static void InitializeTapStream()
    {
        var config = ConfigManager.Instance.configs;
        if (config.enableTapStream)
            SecondAttributionSdk.Create(config.tapStreamAccountName, config.tapStreamSDKSecret);
    }

    /// <summary>Starts the attribution SDK's second receiver, which reports a new install.</summary>
    public static void InitAppsFlyer()
    {
        const string name = "AppsFlyerGO";
        AttributionSdk.Start((SceneTree.FindNode(name) ?? new Node(name)).GetOrAdd<AppsFlyerCallback>());
        userAppsFlyer = true;
    }

    /// <summary>The attribution id; the player's device id when that channel is switched off.</summary>
    public static string GetAppsFlyerId()
    {
        if (IsAttributionEnabled) return AttributionSdk.Id;
        LogV2.LogError("The attribution channel is switched off; the device id stands in for its id.");
        return Profile.device_id;
    }

    public static void InitFirebaseSegment() => SdkChannel?.InitialSegmentInGame();
    public static void AddFirebaseUserProperties(string name, string value) => SdkChannel?.SegmentProperties(name, value);
    public static void AddFirebaseSegmentTimeStart() => SdkChannel?.SegmentTimePlayStart();
    public static void AddFirebaseSegmentTimeEnd() => SdkChannel?.SegmentTimePlayEnd();

    /// <summary>Adds a game to the seconds that the player has spent in single games or in battles.</summary>
    public static void AddPlayTime(float seconds, bool isBattle)
    {
        var (property, key) = isBattle
            ? (MyFireBaseAnalytic.SEGMENT_USER_TIME_IN_GAMEPLAY_MP, "INC_TIME_GAMEPLAY_MP")
            : (MyFireBaseAnalytic.SEGMENT_USER_TIME_IN_GAMEPLAY, "INC_TIME_GAMEPLAY");
        var total = Prefs.GetFloat(key, 1) + seconds;
        Prefs.SetFloat(key, total);
        AddFirebaseUserProperties(property, EventText.Of(total));
    }

    public static void SetCrashlyticsKey(string key, string value) => CrashReports.SetKey(key, EventText.WithoutSecrets(value));

    private static MyFireBaseAnalytic? SdkChannel => UsesSdk ? MyFireBaseAnalytic.Instance : null;

    private static void DetachTrackers()
    {
        FPSTracker.logEventFunction -= LogRegisteredEvents;
        LaunchTimeTracker.logEventFunction -= LogRegisteredEvents;
    }

    private void Register()
    {
        _instance = this;
        Node.Keep();
        LoadOldEventNames(BuiltIn.Load<string>("OldEvents") ?? "");
        DetachTrackers();
        FPSTracker.logEventFunction += LogRegisteredEvents;
        LaunchTimeTracker.logEventFunction += LogRegisteredEvents;
    }
}
