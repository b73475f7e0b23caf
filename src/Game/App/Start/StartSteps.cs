/*
 * Lists in running order the work between the splash and the first screen, as data that a
 * GameInitializer chain carries out. Lines pass little to each other directly: an early one fills
 * a shared service or configuration object, and later ones read it, so a line's position is its
 * only statement of what it depends on. Run lines may hand back a routine to wait for, Once lines
 * are skipped by a retry, Event lines open a named step, and Tick lines move the bar and give up a
 * frame. FinalStep and AccessGame close the table and must stay last.
 */
using static Starlume.StartStep;

namespace Starlume;

/// <summary>
/// The start of the game, from top to bottom. A subsystem keeps its step in its own folder, as a method without arguments or as
/// a routine that takes an <see cref="IStartChain"/>, and adds one line here. A retry runs the table again from the top.
/// </summary>
public static class StartSteps
{
    /// <summary>
    /// Each read builds a new array of new records, and building it starts none of the work, which
    /// waits until the chain calls a step's Start. Put a new line after the one that loads what it
    /// reads: the manifest timeout, for example, is copied only after the routine that waits for
    /// the remote configuration. Use Once for whatever must not happen twice, such as a += or
    /// Subscribe, since a second pass would register the handler again. A line given a method takes
    /// that method's name as its step name, so renaming the method also changes the name by which a
    /// retry finds it.
    /// </summary>
    public static StartStep[] All =>
    [
        Run(() => MessageBus.Instance.Initialize()),
        Once(RequireUpdatePopupHandler.Create),
        Run(KidModeStart.AwaitMembership),
        Once(() => AdHelper.Instance.InitMessegeVip()),
        Once(() => _ = CMPWrapper.Instance),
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
        Once(Zelltone.ZelSDK.ZelSDK.AutoStart),

        Event("FN_loading_step1"),
        Run(ConfigurationStart.WaitingGeoLocationAndFirebaseRemoteConfig),
        Tick,
        Run(() => Resources2.Api.config.manifestTimeOut = ConfigManager.Instance.configsFrb.assetBundleConfig.manifestTimeout),

        Event("FN_loading_step2"),
        Run(TableSteps.StepLoadIAPConfig),
        Run(TableSteps.StepLoadPlaylistIcon),

        Event("FN_loading_step3"),
        Run(ServiceSteps.Step_InitializeLocalization),

        Event("FN_loading_step4"),
        Run(ServiceSteps.LoadCSV_Localize),

        Event("FN_loading_step5"),
        Run(ServiceSteps.InitAdsV2),
        // After the A/B tests, one of which chooses the catalogue.
        Once(ContentSdkStart.Run),

        Event("FN_loading_step6"),
        Run(TableSteps.LoadConfigTutorialSong),

        Event("FN_loading_step7"),
        Run(TableSteps.OnStepDownloadSongConfig),
        Run(TableSteps.OnStepDownloadHint),

        Event("FN_loading_step8"),
        Run(TableSteps.StepLoadConfigUserLevel),
        Tick,

        Event("FN_loading_step9"),
        Run(TableSteps.StepLoadConfigSongPack),
        Tick,

        Event("FN_loading_step10"),
        Run(TableSteps.StepDownloadConfigOnlineSongs),
        Tick,

        Event("FN_loading_step11"),
        Run(TableSteps.StepArtistDiscoveryConfig),
        Run(TableSteps.LoadFeatureTables),
        Tick,

        Event("FN_loading_step12"),
        Run(() => ConfigManager.Instance.configSurveyPopup = new()),
        Tick,

        // Step 13: the player's data and the services that need it.
        Run(PlayerStart.LoadProfile),
        Run(KidModeStart.RestoreMembership),
        Once(PlaylistStart.Connect),
        Run(() => AdsHelperV2.CheckRemoveAds()),
        Run(_ => TableSteps.LoadKidCatalogue()),
        Run(() => QVNHelper.Instance.FilterNewTable()),
        Run(IngamePopupSystem.Reserve),
        Once(() => ProfileNotices.Instance.Watch()),
        Tick,
        Once(AnalyticsStart.Run),
        Once(AnalyticsStart.MaintainDatabase),
        Event("FN Loading Start"),
        Run(AnalyticsStart.LogReferrer),
        Tick,
        Event("FN_loading_step13"),
        Run(chain => chain.loadingState = "loadingState_21_OnStep6_TapStream"),
        Once(AnalyticsHelper.InitializeTapStream),
        Run(() => LazyConfigLoader.Instance.AfterReload(PlayerDataService.Instance.BuildCacheCategoryPosition)),
        Tick,
        Run(() => LogActionService.Instance.Init()),
        Tick,
        Run(PartyManager.Start),
        Run(() => GlobalService.Instance.Initial()),
        Once(TouchManager.Create),
        Once(() => _ = MyOfferWall.Instance),
        Run(() => GlobalService.Instance.crossPM.Init(CrossPromotionsManager.GetAllData())),
        Tick,
        Run(PlayerStart.LoadOwnSongs),
        Once(() => ChartRankingManager.Instance.Fetch()),
        Once(StoreStart.StartOffers),
        Run(QuestManager.Start),
        Once(AdRewards.Start),
        Once(ProgressionSongReward.Start),
        Once(MegaChestController.PayOwedReward),
        Once(() => GlobalService.Instance.SyncTimeServerProcess(null)),
        Once(() => UserProfileServices.Instance.Initialize()),
        Once(LevelRankingService.StartIfSignedIn),
        Once(RankingStart.Run),
        Once(() => _ = SocketIOManager.Instance),
        Once(SocialSignIn.Resume),

        Run(chain => chain.FinalStep()),
        Run(chain => chain.AccessGame()),
    ];
}
