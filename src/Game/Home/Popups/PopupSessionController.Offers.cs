/*
 * Holds the checks with which the home's arrival flow and its message listeners offer a
 * membership, gifts, album promotions, diamonds and tournament rewards. Some checks open a popup
 * at once, others only register one in the scene manager's queue, which the arrival flow later
 * lets show. What arrives late goes through ShowWhenBare, which waits until nothing covers the
 * home. The wait for the server's time is tracked by isCheckingDailyFreeDiamond and one event
 * handler, which are set and cleared together.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

// The membership offer, the members' time check, and checks for other features' popups.
public sealed partial class PopupSessionController
{
    public const string SPECIAL_GIFT = SpecialGift.TimeKey;
    public const string SPECIAL_GIFT_START = SpecialGift.StartKey;

    internal const string BattleInvitationKey = "ONBOARDING_ONLINE";

    /// <summary>
    /// Set when the first login popup closes and not cleared afterwards, so later closings start no
    /// second check.
    /// </summary>
    private Routine? _delayedCheck;
    /// <summary>
    /// The pending wait for the diamonds, kept so that a newer request can replace it.
    /// </summary>
    private Routine? _laterDiamonds;

    /// <summary>The daily-diamond check waits for the server's time.</summary>
    public bool isCheckingDailyFreeDiamond { get; private set; }

    public static bool HasInternet() => Device.IsOnline;

    /// <summary>
    /// Returns true only when the offer was opened. The arrival flow passes the result on as
    /// hasOffered, and then no queued popup follows on that arrival.
    /// </summary>
    public static bool CheckShowVipsubPopup3()
    {
        // Subscriptions are compared by number: above weekly nothing is offered, exactly weekly
        // can get only the monthly offer, and below weekly the general offer applies.
        const int weekly = (int)StorePackage.VIP_subscription_1week;
        if (Player.GetUnLockAllFreeSongs() || !GlobalService.ENABLE_SUBSCRIPTION || !VipSubcriptionCtrl.CanShowVipPromote
            || !VipSubPopup5.ShouldShowSubscriptionPopup() || NotificationDeepLink.OpenFromDeepLink
            || NotificationDeepLink.HasDeepLinkAction
            || IsStackViewOpen || !Tests.SessionSubOptmize || Player.currentVipSubscription > weekly)
            return false;

        var placement = "session";
        if (Player.currentVipSubscription == weekly)
        {
            if (Prefs.GetInt(PaywallBody.PREF_DONT_SHOW_MONTHLY) != 0 || !ConfigManager.Instance.configsFrb.enableMonthlyOffer)
                return false;
            placement = "new_monthly_offer";
        }
        else if (Tests.AbSubSegmentEnabled && AnalyticsHelper.GetAccumulatedCount("VIP_activate", 1) >= 2
                 && !Player.GetVipPass() && !Prefs.Has(VipSubcriptionCtrl.PrefShownSessionMaintain))
        {
            // The key is stored before the popup opens, so this placement is used once. The next
            // eligible arrival finds the key and falls back to "session".
            VipSubcriptionCtrl.retainMonthlyPackage = true;
            Prefs.SetInt(VipSubcriptionCtrl.PrefShownSessionMaintain, 1);
            Prefs.Save();
            placement = "session_maintain";
        }

        // The tournament's reward is handed over as a callback instead of being opened here, where
        // it would compete with the offer.
        VipSubcriptionCtrl.OpenVipSubPopup(placement, "intro", "diamond", ShowTournamentRewardPopup, asPopup: false);
        VipSubPopup5.SaveOpenSubscriptionPopupTime();
        return true;
    }

    public static void ShowTournamentRewardPopup()
    {
        var session = GlobalService.Instance;
        // A null list and an empty one are treated alike: with no reward in the session, the
        // ranking controller is asked to check for an old one.
        if (session.tournamentReward is not { Count: > 0 } rewards)
        {
            APIRankingController.Instance.CheckOldPersonalReward();
            return;
        }

        Tournament.ShowReward(type: 1, rewards, showAnim: true, session.tournamentRank);
    }

    /// <summary>Asks for the server's time, on which the members' daily diamonds depend. It opens no popup.</summary>
    public void CheckVipDailyFreeDiamond(bool forceShow)
    {
        var session = GlobalService.Instance;
        // Clears what an earlier request left, both handler and flag, so that the handler is never
        // subscribed twice, even when a check below returns early.
        OnServerTime();
        if (!VipSubcriptionCtrl.CanShowFreeDiamondByDay || !Player.GetVipPass() || session.CanGetTimeServer() || !HasInternet()) return;
        if (ConfigManager.Instance.configsFrb.globalConfig.freediamondvip <= 0) return;
        // Subscribed and flagged before the request starts, so that an answer arriving at once
        // still finds its handler.
        session.OnUpdateTimeServer += OnServerTime;
        isCheckingDailyFreeDiamond = true;
        session.SyncTimeServerProcess(null);
    }

    public void CheckAndShowVipDailyFreeDiamond()
    {
        // A request already on its way is left to finish, since starting again would send a second
        // one.
        if (!isCheckingDailyFreeDiamond) CheckVipDailyFreeDiamond(false);
    }

    public void OnVipPassPurchased() => CheckAndShowVipDailyFreeDiamond();

    public void onLoginPopupClosed() => _delayedCheck ??= StartRoutine(CheckDiamondsLater());

    public void CheckShowOnboardingOnline()
    {
        // Stored before the popup opens, so the invitation counts as shown whatever the player
        // answers.
        Prefs.SetInt(BattleInvitationKey, 1);
        Prefs.Save();
        SceneManager.Instance.OpenPopup(Scenes.OnboardingOnline, (bool isYes) =>
        {
            if (isYes) MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.ONLINE));
            else ContinueProgressScene();
        });
    }

    public static void ActiveOnboardingOnline() => LogV2.LogError("Call active online Boarding here");
    public static bool isShowPopupSuggestOnlineMode() => false;
    public static bool CheckShowRewardTutorialSong() => false;
    public static bool CheckWordHuntSongReward() => Player.GetPlayerData().SyncLocalData.wordHuntReward;

    /// <summary>Queues the gift after a result, at most once in a run.</summary>
    public static void CheckSpecialGift()
    {
        var scenes = SceneManager.Instance;
        if (scenes.checkedShowGift || scenes.BeforeScene != Scenes.ResultUI) return;
        // Set before the gift is tested, so a gift that is not yet due uses up the check as well.
        scenes.checkedShowGift = true;
        if (SpecialGift.IsDue)
            scenes.RegisterPopupFlowShow(Scenes.GiftPopUp, StackPopUpShowFlow.SpecialGift, callback: SpecialGift.MarkTaken);
    }

    public static void CheckAndShowPromoteVIPAlbum(string albumId)
    {
        // It may have been queued before the player became a member.
        if (Player.GetVipPass()) SceneManager.Instance.RemovePopupFlowShow(Scenes.VIPAlbumPromotePopup);
        if (PromoteAlbumHelper.HasShownAlbum(albumId) || Player.GetVipPass()) return;
        var data = VIPAlbumPromotePopup.PromoteData.For(albumId);
        // Both are asked, so that one popup uses up the thresholds of both.
        if (!(PromoteAlbumHelper.CheckSongStart(albumId, data.songStart) | PromoteAlbumHelper.CheckLevel(albumId, data.level))) return;
        // Only queued here. ShowQueue runs this for each active album before it asks HomePopup for
        // the next popup, so the promotion can still be chosen on the same arrival.
        SceneManager.Instance.RegisterPopupFlowShow(Scenes.VIPAlbumPromotePopup, StackPopUpShowFlow.AlbumPromotePopup, data);
    }

    /// <summary>Fetches the first hundred places ahead of their screen.</summary>
    public static void CheckAndGetGlobalRankingData()
    {
        if (SceneManager.Instance is { CurrentScene: Scenes.MergeSceneUI_1 or Scenes.MergeSceneUI_3, firstloadSonglist: true }
            && HasInternet() && FacebookManager.Instance.IsLogin())
            LevelRankingService.Instance.GetGlobalRankingData(false, 100, 0, null);
    }

    /// <summary>Shows a member today's diamonds once the home is bare, so that a new one need not play a song first.</summary>
    private void ShowDiamondsLater()
    {
        // A purchase and an activated pass may both announce themselves. Stopping the earlier wait
        // keeps the diamonds from being shown by two routines.
        StopRoutine(_laterDiamonds);
        if (VipDailyDiamonds.IsDue) _laterDiamonds = StartRoutine(ShowWhenBare(static () => VipDailyDiamonds.ShowIfDue()));
    }

    /// <summary>A tournament's reward may arrive after the first popups of the home were chosen.</summary>
    private void ShowTournamentRewardLater()
    {
        // The news is tested again when the wait ends, because another popup may have told it by
        // then.
        if (Tournament.HasNews) StartRoutine(ShowWhenBare(static () => CheckShowTournamentReward()));
    }

    private static IEnumerator ShowWhenBare(Action show)
    {
        // A missing scene manager counts as busy here, because the pattern matches only an
        // existing one that is idle. The arrival flow's own wait treats a missing one as idle.
        yield return Wait.While(static () => Overlays.Any || ANavigate.isNavigating || OnboardingManager.Instance.IsTaskRunning()
            || SceneManager.Instance.IsGameComing || SSSceneManager.Instance is not { M_IsBusy: false }
            || SceneTree.Find<BecomeVipPopup>().Alive());
        // Tested after the wait, since the mode may have changed meanwhile. In kid mode the popup
        // is dropped, not postponed.
        if (!Tests.IsInKidMode) show();
    }

    /// <summary>
    /// Serves as the event's handler and as the reset before a new request. It unsubscribes itself,
    /// so each request is answered once.
    /// </summary>
    private void OnServerTime()
    {
        GlobalService.Instance.OnUpdateTimeServer -= OnServerTime;
        isCheckingDailyFreeDiamond = false;
    }

    private IEnumerator CheckDiamondsLater()
    {
        yield return Wait.Seconds(0.75);
        CheckAndShowVipDailyFreeDiamond();
    }
}
