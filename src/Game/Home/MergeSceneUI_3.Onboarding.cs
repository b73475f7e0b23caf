using System.Collections;
using Starlume.Engine;

namespace Starlume;

// The highlights that point at the home's buttons.
public sealed partial class MergeSceneUI_3
{
    private const string HeadsetDayKey = "HEADSET_DAY";
    private const string FavoriteGivenKey = "home_favorite_given";
    private const int HeadsetTips = 3;
    private const int HintFontSize = 30;
    private const float HintDelay = 0.25f;

    public Node buttonMissions = null!;
    public Node btnDiscovery = null!;
    public Node btnBattleRect = null!;
    public Node btnShopRect = null!;

    /// <summary>Opens the player's settings.</summary>
    public Node buttonProfile = null!;

    /// <summary>The first-run survey is over; most hints and offers wait for it.</summary>
    private static bool IsSurveyDone => Prefs.GetInt(SurveyController.DoneKey) != 0;

    /// <summary>The step that introduces a tab's button, or null when the tab has none or is not offered. It never comes unasked.</summary>
    public Action? GetOnboardingByBottomTab(MergeSceneType tab) => !controlContentScene.PageOf(tab).Alive() ? null : tab switch
    {
        MergeSceneType.ONLINE when SocialSdk.HasOthers => () => new OnboardingBattleBottom().Execute(btnBattleRect),
        MergeSceneType.DISCOVERY => () => new OnboardingDiscoverBottom().Execute(btnDiscovery),
        MergeSceneType.QUEST => () => new OnboardingMissionBottom().Execute(buttonMissions),
        MergeSceneType.COSMETIC_SHOP => () => new OnboardingCosmeticShopBottom().Execute(btnShopRect),
        _ => null,
    };

    public void CheckToShowVipOnboarding() => CheckOnboardingTutorial();

    public void CheckOnboardingTutorial()
    {
        if (!IsSurveyDone || !OnboardingManager.Instance.CanShowOnboarding) return;
        if (!Tests.IsInKidMode && Profile.PlayerSongCount > 1) GiveFavorite();
        CheckTutorialForBluetooth(HintDelay);
    }

    /// <summary>Tells a player with a headset where the music can be synchronised: once a day, three times in all.</summary>
    public void CheckTutorialForBluetooth(float delay)
    {
        if (AbtestController.Instance.GetOptionAb(ABName.AB_SYNC_MUSIC) < 0) return;
        if (!Headset.IsPluggedIn || !buttonProfile.ActiveInHierarchy) return;
        var shown = Prefs.GetInt(SyncMusicPopup.HeadsetCountKey);
        if (shown >= HeadsetTips || Prefs.GetInt(HeadsetDayKey) == Clock.Now.DayOfYear) return;
        Prefs.SetInt(HeadsetDayKey, Clock.Now.DayOfYear);
        Prefs.SetInt(SyncMusicPopup.HeadsetCountKey, shown + 1);
        OnboardingManager.Instance.Append(
            buttonProfile, Localization.Get("1334"), (int)OnboardingManager.TOOLTIPPOS.BOTTOM, HintFontSize, delay: delay,
            dontNotifyHighlightCallback: true,
            onShow: static () => AnalyticsHelper.LogWithAccumulatedCount("event_tutorial_headset_shown"));
    }

    /// <summary>Only for a player who has not been through the first run.</summary>
    private static void GiveFavorite()
    {
        if (Prefs.Has(OnboardingManager.PREF_ONBOARDING_HOME) || Prefs.Has(FavoriteGivenKey)) return;
        Profile.SetFavorite(ConfigManager.Instance.configSongData?.records.ElementAtOrDefault(1), true, "home");
        // Otherwise the song would come back each time the player takes it off the list.
        Prefs.SetInt(FavoriteGivenKey, 1);
    }

    private void ListenForOnboarding()
    {
        this.Listen(MessageBusType.ProductPurchased, CheckAfterOffer);
        this.Listen(MessageBusType.CloseVipPassReward, CheckAfterOffer);
        this.Listen(MessageBusType.SwitchBackToHome, CheckAfterOffer);
        this.Listen(MessageBusType.DoneInappSurvey, CheckAfterOffer);
        this.Listen(MessageBusType.ClosePlaylist, CheckToShowVipOnboarding);
        this.Listen(MessageBusType.PrivateRoomOnboarding, () => StartRoutine(OnboardOnFlow()));
        this.Listen(MessageBusType.SkipCheckPointOnboarding, () => StartRoutine(OnboardOnFlow()));
        this.Listen(MessageBusType.TryNowPlaylist, OnTryNowPlaylist);
    }

    private void CheckAfterOffer()
    {
        if (IsSurveyDone && !PopupSessionController.IsStackViewOpen) CheckToShowVipOnboarding();
    }

    private void OnTryNowPlaylist()
    {
        if (CurrentTab != MergeSceneType.DISCOVERY) PointAt(btnDiscovery, "new.trynow.playlist.discovery", FeatureScreen.discover_tab);
    }

    private IEnumerator OnboardOnFlow()
    {
        var session = GlobalService.Instance;
        if (session.isPrivateRoomOnboarding && session.CurrentSongPlayType != "battle_mode")
        {
            PointAt(btnBattleRect, "new.onboarding.privateroom1", FeatureScreen.battle_tab, () => session.isPrivateRoomOnboarding = false);
        }
        else if (session.isSkipCheckPointOnboarding && session.CurrentSongPlayType != "home")
        {
            AskForTab(MergeSceneType.HOME);
            yield return Wait.Seconds(HintDelay);
            // If the switch was refused, the message would start this routine again for ever.
            if (session.CurrentSongPlayType == "home") MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboarding));
        }
    }

    private void PointAt(Node button, string textKey, FeatureScreen feature, Action? onExit = null)
    {
        if (!button.ActiveInHierarchy) return;
        OnboardingManager.Instance.AppendVip(
            button, null, Localization.Get(textKey), (int)OnboardingManager.TOOLTIPPOS.TOP, HintFontSize,
            lockBackgroundTouch: true, delay: HintDelay, haveExit: true,
            onShow: () => AnalyticsHelper.LogTutorialPopupShown(feature),
            onHighlightClick: () => AnalyticsHelper.LogTutorialButtonClick(feature),
            onExit: () =>
            {
                onExit?.Invoke();
                CheckOnboardingTutorial();
                AnalyticsHelper.LogTutorialExitClick(feature);
            });
    }
}
