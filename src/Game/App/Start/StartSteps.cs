using static Starlume.StartStep;

namespace Starlume;

/// <summary>
/// The start of the game, from top to bottom. A subsystem keeps its step in its own folder, as a method without arguments or as
/// a routine that takes an <see cref="IStartChain"/>, and adds one line here. A retry runs the table again from the top.
/// </summary>
public static class StartSteps
{
    public static StartStep[] All =>
    [
        Once(Zelltone.Tindra.REradiv.OnBeforeSceneLoad),
        Run(() => MessageBus.Instance.Initialize()),
        Once(() => AdHelper.Instance.InitMessegeVip()),
        Once(() => PlayerDataService.PlayedPastMidnight += GameInitializer.CheckAndLogRetention),
        Once(() => MessageBus.Instance.Subscribe(MessageBusType.UnlockSongWithVideo, SongPurchase.OnUnlockSongWithVideo)),
        Tick,
        Run(() => SceneManager.Instance.Initialize()),
        Once(() => FirebaseServiceManager.Instance.Init()),
        Tick,
        Run(SQLiteService.SetDatabasePathNative),
        Tick,
        Run(LaunchCounters.CountLaunch),
        Event("FN After Splash Screen"),
        Once(AudioDeviceDetector.RegisterAudioDeviceEvents),
        Tick,
        Run(ConfigurationStart.LoadSpinoffConfig),
        Tick,
        Once(UserProfile.InitModule),
        Once(UserProfile.StartModule),

        Event("FN_loading_step1"),
        Run(ConfigurationStart.WaitingGeoLocationAndFirebaseRemoteConfig),
        Tick,
        Once(ContentSdkStart.Run),
        Once(UserProfileServices.Initialize),

        Event("FN_loading_step2"), // shop products, playlist icons

        Event("FN_loading_step3"),

        Event("FN_loading_step4"),
        Run(() => GameSettingInitial.Instance.LoadTexts()),

        Event("FN_loading_step5"), // A/B tests, ads, VIP
        Run(ConfigurationStart.RunAbTests),

        Event("FN_loading_step6"),
        Run(TableSteps.LoadConfigTutorialSong),

        Event("FN_loading_step7"),
        Run(TableSteps.OnStepDownloadSongConfig),

        Event("FN_loading_step8"),
        Run(TableSteps.StepLoadConfigUserLevel),
        Tick,

        Event("FN_loading_step9"),
        Run(TableSteps.StepLoadConfigSongPack),
        Tick,

        Event("FN_loading_step10"), // battle songs
        Tick,

        Event("FN_loading_step11"), // artist discovery
        Tick,

        Event("FN_loading_step12"),
        Tick,

        // Step 13: the player's data and the services that need it.
        Run(PlayerStart.LoadProfile),
        Once(() => ProfileNotices.Instance.Watch()),
        Tick,
        Once(AnalyticsStart.Run),
        Event("FN Loading Start"),
        Run(AnalyticsStart.LogReferrer),
        Tick,
        Event("FN_loading_step13"),
        Run(chain => chain.loadingState = "loadingState_21_OnStep6_TapStream"),
        Once(AnalyticsHelper.InitializeTapStream),
        Run(() => PlayerDataService.Instance.BuildCacheCategoryPosition()),
        Tick,
        Run(() => LogActionService.Instance.Init()),
        Tick,
        Run(() => GlobalService.Instance.Initial()),
        Tick,
        Run(PlayerStart.LoadOwnSongs),

        Run(chain => chain.FinalStep()),
        Run(chain => chain.AccessGame()),
    ];
}
