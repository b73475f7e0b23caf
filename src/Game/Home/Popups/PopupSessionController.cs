using System.Collections;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Decides, once for each home screen, which popup the player meets on arrival. It shows nothing itself.</summary>
public sealed partial class PopupSessionController : Component
{
    public const string PREF_GOT_REWARD_SONG_TO_CLAIM = RewardSongs.WaitingKey;

    private const double SplashSeconds = 1.5;
    private const double ShortPause = 0.05;

    private static bool _hasSeenSongList;
    private Routine? _flow;

    /// <summary>The flow has run to its end once in this run of the program.</summary>
    public static bool firstOpenSongList { get; set; }

    /// <summary>A reserved in-game popup may show from now on.</summary>
    public static bool haveSeenMainSonglist
    {
        get => _hasSeenSongList || NotificationDeepLink.HasStartedSong;
        set => _hasSeenSongList = value;
    }

    /// <summary>The optional update was closed, and the link that waited for it has run.</summary>
    public bool processUpdateOptional { get; private set; }

    internal static bool IsStackViewOpen => StackViewController.Instance.IfAlive()?.Peek().Alive() == true;

    private static bool IsSubListOpen => IsStackViewOpen || GlobalService.Instance.IsShowingDiscoveryList();
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static ABTestManager Tests => ABTestManager.Instance;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.VipPassPurchased, OnVipPassPurchased);
        this.Listen(MessageBusType.OnConflictDataPopupClosed, onLoginPopupClosed);
        this.Listen(MessageBusType.FinishSyncLevelRanking, CheckAndGetGlobalRankingData);
        this.Listen<MergeSceneType>(MessageBusType.SetSceneType, OnSetSceneType);
        this.Listen(MessageBusType.ProductPurchased, ShowDiamondsLater);
        this.Listen(MessageBusType.ActiveVipPassByDay, ShowDiamondsLater);
        this.Listen(MessageBusType.UpdateHomeTournament, ShowTournamentRewardLater);
        ContinueProgressScene();
    }

    public override void OnDisable() => StopRoutine(_flow);

    public void ContinueProgressScene()
    {
        if (IsWorking) _flow ??= StartRoutine(CheckAndShowPopupWithFlow());
    }

    /// <summary>A message is neither for a child nor for the cover of a mode switch.</summary>
    public static void OnSetSceneType(MergeSceneType tab)
    {
        if (tab == MergeSceneType.HOME && !Tests.IsInKidMode && !Overlays.Any) CheckShowIngamePopup();
    }

    public static bool CheckShowRewardSongPopup() => RewardSongs.OfferWaiting("home");

    /// <summary>Tells what the last tournament has brought. The rewards are the player's already.</summary>
    public static bool CheckShowTournamentReward()
    {
        if (!Tournament.HasNews || IsSubListOpen) return false;
        ShowTournamentRewardPopup();
        return true;
    }

    public static void CheckShowRatePopup() => RatingRequest.Check();

    public static bool CheckShowIngamePopup()
    {
        if (!haveSeenMainSonglist || ANavigate.isNavigating || !IngamePopupSystem.IsReserved || IngamePopupSystem.IsShowing)
        {
            haveSeenMainSonglist = true;
            return false;
        }

        IngamePopupSystem.instance.Show();
        IngamePopupSystem.IsReserved = false;
        return true;
    }

    /// <summary>Returns whether there still was a splash.</summary>
    internal static bool RemoveSplash()
    {
        if (SplashSceneUGUI.me.IfAlive() is not { } splash) return false;
        splash.Node.Destroy();
        return true;
    }

    private IEnumerator CheckAndShowPopupWithFlow()
    {
        // The screen manager takes no request until the home has finished opening.
        yield return null;
        yield return Wait.While(static () => SSSceneManager.Instance is { M_IsBusy: true });
        NotificationDeepLink.Activate();
        if (Player.IsInForceTutorial())
        {
            ShowForcedProfile();
            yield break;
        }

        if (RequireUpdatePopupHandler.Instance.IsOptionalUpdate()) yield return OfferUpdate();
        else if (NotificationDeepLink.HasDeepLinkAction) yield return NotificationDeepLink.HandleDeeplink();

        if (Tests.IsInKidMode)
        {
            yield return Wait.Seconds(SplashSeconds);
            RemoveSplash();
        }
        // What would open over the tournament's panel waits for the next arrival.
        else if (Overlays.Any || CheckShowRewardSongPopup() || CheckShowTournamentReward())
        {
            yield return ShowQueue(hasOffered: false);
        }
        else if (!IsSubListOpen && Tests.IsShowNewVipBenefit && Player.GetVipPass())
        {
            MessageBus.Annouce(new Message(MessageBusType.VIPOnboarding, 0));
            yield return firstOpenSongList ? null : Wait.Seconds(ShortPause);
            RemoveSplash();
            // Members must not lose the queued rewards to their tour.
            if (!CheckShowIngamePopup()) yield return ShowQueue(hasOffered: false);
        }
        else if (Prefs.Has(GameConsts.WelcomeShownKey))
        {
            yield return null;
            if (!RemoveSplash()) yield return Wait.Seconds(ShortPause);
            MessageBus.Annouce(new Message(MessageBusType.OnPopupClose));
        }
        else if (!CheckShowIngamePopup())
        {
            yield return ShowQueue(hasOffered: CheckShowVipsubPopup3());
        }
    }

    /// <summary>A replayed tutorial leads back to the settings that started it.</summary>
    private static void ShowForcedProfile()
    {
        Player.SetTutorialState(false);
        if (Tests.IsInKidMode)
            SceneManager.Instance.OpenScreen(Scenes.KidModeProfilePopup, new KidModeProfilePopupData { showSetting = true });
        else SceneManager.Instance.OpenPopup(Scenes.UserProfilerPopup, ProfilerUserPopup.SettingsOnly);
        MessageBus.Annouce(new Message(MessageBusType.ForceBGFromTut));
    }

    private IEnumerator OfferUpdate()
    {
        var updates = RequireUpdatePopupHandler.Instance;
        updates.LogOptionalUpdateShown(ConfigManager.Instance.configsFrb.requireUpdateConfig?.optionalVersion, GameConsts.VERSION);
        updates.ShowRequireUpdatePopup(isForce: false, WhileEnabled(() => StartRoutine(FollowLink())));
        updates.StoreCheckedOptionalUpdateVersion();
        yield return Wait.Seconds(SplashSeconds);
        RemoveSplash();
        yield return Wait.Until(() => processUpdateOptional);
    }

    private IEnumerator FollowLink()
    {
        yield return NotificationDeepLink.HandleDeeplink();
        processUpdateOptional = true;
    }

    private IEnumerator ShowQueue(bool hasOffered)
    {
        yield return null;
        if (OnboardingManager.Instance.IsTaskRunning())
        {
            RemoveSplash();
            yield break;
        }

        if (SceneManager.Instance.BeforeScene == Scenes.ResultUI) CheckShowRatePopup();
        PromoteAlbumHelper.ActiveAlbums.ForEach(CheckAndShowPromoteVIPAlbum);
        if (Overlays.Any) ShowDiamondsLater();
        // A queued popup can wait: it covers neither another popup nor the target of a link.
        else if (!hasOffered && !IsSubListOpen && !ANavigate.isNavigating && !VipDailyDiamonds.ShowIfDue() && firstOpenSongList)
            HomePopup.ShowNext();
        yield return Wait.Seconds(1);
        if (!firstOpenSongList && AdsHelperV2.enableBanner && !hasOffered) MessageBus.Annouce(new Message(MessageBusType.RefreshBannerSL));
        firstOpenSongList = true;
        RemoveSplash();
    }
}
