/*
 * Wires up the social page of the oldest menu and carries out its shortcuts. The buttons that
 * depend on remote settings or on the variant are chosen once on creation, the event and reward
 * bar anew at each enabling. The friends' board is refreshed only when the page's slide has
 * settled, because RefeshOnEnable hangs on finishActiveInScene and OnEnable does not call it
 * directly. The static Variant is also read by the profile blocks, the profile menu and the
 * movable panel, so they all follow one choice.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The social page of the oldest menu: the player, the friends' board and shortcuts.</summary>
public sealed class MergeScene_Aug2_Op_3_4 : Component
{
    public LeaderBoardHome leaderBoard = null!;
    public ClipPanel panelScale = null!;
    public AnimSwichTabControll animSwich = null!;

    /// <summary>The ways to the settings, which one of the page's variants lacks.</summary>
    public List<Node> btnSetting = [];

    // The bar with the event and the daily reward, in its three forms.
    public Node groupAllParent = null!;
    public Node group1EventAndDailyReward = null!;
    public Node group2Dailyreward = null!;
    public Node group3Event = null!;

    public Node MoreGameButton = null!;
    public Node MoreGameButtonAndAppleMusic = null!;

    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    public static ABSceneThemesAug2 Variant => ABTestManager.Instance.currThemes;

    public override void OnCreate()
    {
        // The two nodes are alternatives, so exactly one of them is active, whatever the remote
        // setting says.
        MoreGameButton.Active = !Remote.showAppleMusicButton;
        MoreGameButtonAndAppleMusic.Active = Remote.showAppleMusicButton;
        if (Variant == ABSceneThemesAug2.Op2) btnSetting.ForEach(static button => button.Active = false);
    }

    public override void OnStart()
    {
        // In that variant the panel makes room for the profile menu.
        if (Variant != ABSceneThemesAug2.Op4) SetupScreen();
    }

    public override void OnEnable()
    {
        // At most one form shows: with an event but no reward it is group3Event, with both it is
        // the first group. With neither, the parent goes too, so no empty bar is left.
        var (hasEvent, hasReward) = (Remote.isActivePopupEvent, Remote.isActiveDailyBonus);
        group1EventAndDailyReward.Active = hasEvent && hasReward;
        group2Dailyreward.Active = !hasEvent && hasReward;
        group3Event.Active = hasEvent && !hasReward;
        groupAllParent.Active = hasEvent || hasReward;
        // The handler must go again on disabling, or each further enabling would add one more and
        // a single settling would refresh the board several times.
        animSwich.finishActiveInScene += RefeshOnEnable;
        UntilDisabled(() => animSwich.finishActiveInScene -= RefeshOnEnable);
    }

    /// <summary>
    /// Each pair is y and height in units of a screen 1280 high. At 9:16 the tallness is 1 and the
    /// first pair applies; 2:3 gives about 0.84 and the second; 3:4 gives 0.75 and the third, so a
    /// wider screen gets a shorter panel.
    /// </summary>
    public void SetupScreen() => panelScale.Fit(new Vector2(114, 906), new Vector2(201, 728), new Vector2(260, 610));

    public void RefeshOnEnable()
    {
        leaderBoard.SetActive();
        if (!SceneManager.Instance.activeOnboardingControll) return;
        // Cleared before the wait, so that a page which settles again meanwhile does not schedule
        // a second move to the online menu.
        SceneManager.Instance.activeOnboardingControll = false;
        Tween.Call(this, 3, GoOnlineFromOnboarding);
    }

    public void GoOnlineFromOnboarding()
    {
        SceneManager.Instance.SetLoadingVisible(false);
        OpenOnlineMode();
    }

    [Bindable]
    public void OpenOnlineMode()
    {
        // The delayed call from the onboarding also ends here, when the merged menu may be gone.
        // Then nothing opens and no click is logged.
        if (!MergeSceneUI.Instance.Alive()) return;
        MergeSceneUI.Instance.OpenOnlineMenu();
        AnalyticsHelper.LogNormalAnalytic("MP_Click", "from", "Social");
    }

    /// <summary>Opens the present home, which also has the battles.</summary>
    [Bindable] public void PlayBattleModeTap() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

    [Bindable] public void ChallengeModeTap() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, MergeSceneType.CHALLENGE);

    [Bindable] public void MoreGame() => SceneManager.Instance.OpenPopup(Scenes.CrossPromotionPopup);

    [Bindable] public void ShowDailyReward() => SceneManager.Instance.OpenPopup(Scenes.DailyRewardPopUp);

    [Bindable] public void AppleMusic() => Device.OpenUrl(Remote.appleMusicLink);

    [Bindable] public void ShowOfferwallButtonClicked() => FreeDiamondsTap();

    [Bindable] public void FreeDiamondsTap() => AdHelper.Instance.ShowRewardedVideoAds(TypeReward.Ruby, "Social tab", "DiamondSocial");
}
