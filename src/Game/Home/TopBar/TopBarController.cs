/*
 * Decides which parts of the top bar show and where the membership buttons stand. RefreshIcon
 * reads membership, kid mode and the purchase switch, builds a TopBarState and applies it through
 * SetState; it runs on enabling, on the listed messages and when a day pass ends. A tab change
 * only applies the kept _state again, with the membership buttons hidden on the leaderboard.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Which groups of the top bar are visible.</summary>
public readonly record struct TopBarState(
    bool userProfiler = false, bool kidModeProfiler = false, bool name = false, bool coin = false, bool diamond = false,
    bool currency = false, bool kidMode = false, bool unlockAll = false, bool vipPass = false);

/// <summary>Chooses the groups of the home's top bar from membership, kid mode and the switch for purchases.</summary>
public sealed class TopBarController : Component
{
    /// <summary>The room that the kid-mode control takes at the right, as an offer and as a switch.</summary>
    private const float KidOfferWidth = 54;
    private const float KidSwitchWidth = 82;

    /// <summary>The profile button. The home's counters are inside it, so they show outside kid mode.</summary>
    public Node objUserProfiler = null!;

    public Node objKidModeProfiler = null!;
    public Node objName = null!;
    public Node? objCoin;
    public Node? objDiamond;
    public Node? objCurrency;
    public Node objKidMode = null!;
    public Node objUnlockAll = null!;
    public Node objVipPass = null!;

    /// <summary>Shown with the profile button; a child has its own settings behind its profile.</summary>
    public Node? objSettings;

    public UseCurrencyWithConfig? useCurrencyWithConfig;
    public KidModeController? kidModeController;

    /// <summary>
    /// The state as asked for, without the leaderboard's hiding, so that leaving that tab brings
    /// the right button back.
    /// </summary>
    private TopBarState _state;
    private bool _hidesOffer;

    public override void OnEnable()
    {
        this.Listen<MergeSceneType>(MessageBusType.OnChangeSceneType, OnTabChanged);
        MessageBusType[] changes =
        [
            MessageBusType.VipPassPurchased, MessageBusType.ActiveVipPassByDay, MessageBusType.ProductPurchased,
            MessageBusType.UserDataChanged, MessageBusType.SwitchGameMode,
        ];
        foreach (var type in changes) this.Listen(type, RefreshIcon);
        // This is not a bus subscription, so it needs its own removal when the component is
        // disabled.
        DayPass.Ended += RefreshIcon;
        UntilDisabled(() => DayPass.Ended -= RefreshIcon);
        RefreshIcon();
    }

    public void RefreshIcon()
    {
        var player = PlayerDataService.Instance;
        var isKidTest = ABTestManager.Instance.IsABTestKidMode;
        var sells = GlobalService.ENABLE_SUBSCRIPTION;
        // A bought kid mode counts as membership only while its test is on.
        var isMember = player.GetVipPass() || (isKidTest && player.IsBoughtKidMode);
        // Coin, diamond and currency are not named, so they are off in both states. Outside kid
        // mode, with selling on, a player without membership gets unlockAll and a member gets
        // vipPass; with selling off, neither shows.
        SetState(isKidTest && ABTestManager.Instance.IsInKidMode
            ? new TopBarState(kidModeProfiler: true, name: true, kidMode: true)
            : new TopBarState(userProfiler: true, kidMode: isKidTest, unlockAll: sells && !isMember, vipPass: sells && isMember));
        if (isKidTest) kidModeController.IfAlive()?.Refresh();
        SetVipPosition(isKidTest);
        // Comes after SetState, which has just switched the currency nodes off.
        useCurrencyWithConfig.IfAlive()?.Refresh();
    }

    public void SetState(TopBarState state)
    {
        _state = state;
        objUserProfiler.Active = state.userProfiler;
        objSettings.IfAlive()?.Active = state.userProfiler;
        objKidModeProfiler.Active = state.kidModeProfiler;
        objName.Active = state.name;
        objCoin.IfAlive()?.Active = state.coin;
        objDiamond.IfAlive()?.Active = state.diamond;
        objCurrency.IfAlive()?.Active = state.currency;
        objKidMode.Active = state.kidMode;
        objUnlockAll.Active = state.unlockAll && !_hidesOffer;
        objVipPass.Active = state.vipPass && !_hidesOffer;
    }

    public void SetVipPosition(bool isKidTest)
    {
        var kidWidth = PlayerDataService.Instance.IsBoughtKidMode ? KidSwitchWidth : KidOfferWidth;
        // Both buttons get an absolute x, so repeated calls do not add up: with the test on it is
        // -82 once kid mode is bought and -54 before; with the test off it is 0.
        foreach (var rect in new[] { objUnlockAll.MakeRect(), objVipPass.MakeRect() })
            rect.AnchoredPosition = rect.AnchoredPosition with { X = isKidTest ? -kidWidth : 0 };
    }

    [Bindable]
    public void OnSettings()
    {
        AnalyticsHelper.LogNormalAnalytic("setting_click");
        SceneManager.Instance.OpenPopup(Scenes.UserProfilerPopup, ProfilerUserPopup.SettingsOnly);
    }

    [Bindable]
    public void OnMember() => VipSubcriptionCtrl.ShowBenefits();

    private void OnTabChanged(MergeSceneType tab)
    {
        _hidesOffer = tab == MergeSceneType.LEADERBOARD;
        SetState(_state);
    }
}
