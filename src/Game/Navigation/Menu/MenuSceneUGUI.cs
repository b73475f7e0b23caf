/*
 * Runs the menu frame that lies above the screens: its bars, its tabs and the way into the next
 * screen. OnCreate hides the bars and registers the frame with SceneManager, and OnSet queues the
 * screen named in its data. SetMenuState brings the bars into use over the merged menu and slides
 * them by state; a change to any other scene hides them and ends their subscriptions. SwitchTab
 * presses a tab button and so can change the scene, whereas SetMenuBtn just marks the tab that is
 * open.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The menu frame, a layer above the screens. Whatever opens from a game passes through it. Its bars show only over the older
/// merged menu; the home and the result have their own.
/// </summary>
public sealed class MenuSceneUGUI : MenuFrame
{
    /// <summary>The screen that the frame opens once it stands, and the data for that screen.</summary>
    public sealed record Data(Scenes nextScene, object? data);

    public Node topbar = null!;
    public Node botbar = null!;
    public AnimMenuControll? menuAnimator;
    public Node? paneleffect;
    public MenuBtnControll? btnOnlineConl;
    public MenuButtonBarX? MenuBarX;

    /// <summary>The offer buttons: state 0 offers membership, 3 all songs, and 6 is the members' badge.</summary>
    public UiStates? buttonVS;

    public UseCurrencyWithConfig? useCurrencyWithConfig;
    public List<Node> listWinParticle = [];

    private int _delayedDiamonds;
    private int _oldDiamonds;

    public MainMenuState currentState { get; private set; } = MainMenuState.None;

    public Scenes sceneNext { get; private set; }

    public static int UnlockAllSongOption => AbtestController.Instance.GetOptionAb(ABName.AB_UNLOCK_ALL_SONGS);
    /// <summary>
    /// An option of -1 means that the offer is off.
    /// </summary>
    public static bool IsActiveUnlockAllSong => UnlockAllSongOption != -1;

    public override void OnCreate()
    {
        base.OnCreate();
        ShowBars(false);
        goLifeCountdown2.Active = false;
        foreach (var particle in listWinParticle) particle.Active = true;
        SceneManager.Instance.RegisterMenu(this);
        this.Listen<Scenes>(MessageBusType.OnChangeScene, scene =>
        {
            // Arriving at the merged menu does not show the bars here; that waits for the next
            // SetMenuState.
            if (scene != Scenes.MergeSceneUI_1) ShowBars(false);
        }, Until.Destroyed);
        // The bus and the pass event outlive the frame and would go on calling its handlers after
        // it is destroyed.
        UntilDestroyed(UnRegisterEvent);
    }

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        // Other data, or none, opens no screen and leaves sceneNext unchanged.
        if (data is not Data next) return;
        sceneNext = next.nextScene;
        OpenLater(next.nextScene, next.data);
    }

    public override void RegisterEvent()
    {
        // This must come first, because the base method begins by undoing all the subscriptions
        // made so far.
        base.RegisterEvent();
        Subscribe(MessageBusType.DiamondChangedDelayForMenuShow, OnDiamondsDelayed);
        Subscribe(MessageBusType.ActiveVipPassByDay, _ => UpdateTopBarUI());
        Subscribe(MessageBusType.LogedintoServer, _ => UpdateTopBarUI());
        DayPass.Ended += UpdateTopBarUI;
        UntilUnRegistered(() => DayPass.Ended -= UpdateTopBarUI);
    }

    /// <summary>Puts the bars into use. Until then they follow their state unseen, and no balance is counted.</summary>
    public void ShowBars(bool isShown)
    {
        topbar.Active = isShown;
        botbar.Active = isShown;
        // Runs in both cases: hiding ends the subscriptions, and showing twice does not double
        // them. Changes made while the bars were hidden went unheard, so the balances are then
        // read afresh.
        UnRegisterEvent();
        if (!isShown) return;
        RegisterEvent();
        OnUserDataChanged();
        UpdateTopBarUI();
    }

    public void SetMenuState(MainMenuState state)
    {
        // Stands before the check for an equal state. After ShowAll, a game and a return with
        // ShowAll, the state is unchanged but the bars are still hidden, and returning early would
        // leave them so.
        if (!topbar.Active && SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_1) ShowBars(true);
        if (state == currentState) return;
        // Diamonds announced while everything was hidden are counted now, as the frame leaves that
        // state.
        if (currentState == MainMenuState.HideAll) ShowDelayedDiamonds();
        var bars = menuAnimator.IfAlive();
        switch (state)
        {
            case MainMenuState.HideAll:
                bars?.SetTop(false);
                bars?.SetBot(false);
                break;
            case MainMenuState.ShowTopBar or MainMenuState.ShowAll:
                paneleffect.IfAlive()?.Active = true;
                bars?.SetTop(true);
                // ShowTopBar also slides the bottom bar out, while HideTopBar below leaves the
                // bottom bar where it is.
                bars?.SetBot(state == MainMenuState.ShowAll);
                break;
            case MainMenuState.HideTopBar:
                bars?.SetTop(false);
                break;
            default:
                LogV2.Log("???");
                break;
        }

        // An unknown state is stored too, so asking for it again returns early and logs nothing.
        currentState = state;
        UpdateTopBarUI();
    }

    public void UpdateTopBarUI()
    {
        var isVip = PlayerDataService.Instance.GetVipPass();
        // Membership outranks the offer of all songs, so a member sees the badge whatever the
        // option says.
        buttonVS.IfAlive()?.Set(isVip ? 6 : IsActiveUnlockAllSong ? 3 : 0);
        useCurrencyWithConfig.IfAlive()?.Refresh();
    }

    /// <summary>Marks a tab as the open one.</summary>
    public void SetMenuBtn(MergeSceneType tab)
    {
        // The notched bar can mark SEARCH under the online tab. In the normal layout SEARCH must
        // be kept out, since ButtonOf would give the songs button for it.
        if (MenuBarX.IfAlive() is { IsNotchScreen: true } bar) bar.SetTab(tab);
        else if (tab is MergeSceneType.ONLINE or MergeSceneType.SOCIAL or MergeSceneType.SONGLIST) ButtonOf(tab)?.SetActive();
    }

    /// <summary>Presses the button of a tab; those without a button of their own lead to the songs.</summary>
    public void SwitchTab(MergeSceneType type) => ButtonOf(type)?.OnClick();

    public void SwitchTab(bool isSonglist) => SwitchTab(isSonglist ? MergeSceneType.SONGLIST : MergeSceneType.SOCIAL);

    public void ChangeToMainGame() => StartGame(Scenes.GamePlay);
    /// <summary>
    /// The text travels as the scene's data and is what sets a replay apart from a normal start.
    /// </summary>
    public void ChangeToMainGameReplay() => StartGame(Scenes.GamePlay, "replay");

    [Bindable] public void OpenLivePopup() => OpenShop(ShopItemType.Lives);
    [Bindable] public void OpenCoinPopup() => OpenShop(ShopItemType.Coin);
    [Bindable] public void OpenDiamondPopup() => OpenShop(ShopItemType.Diamond);

    [Bindable]
    public void OpenVipSubscriptionPopup()
    {
        // The subscription popup needs three things: no first plan stored, no membership, and an
        // option of 0 or more. Otherwise the shop opens at the pass.
        if (Prefs.GetInt(GameConsts.FirstPlanKey, -1) == -1 && !PlayerDataService.Instance.GetVipPass()
            && AbtestController.Instance.GetOptionAb(ABName.AB_VIP_SUBCRIPTION) >= 0)
            VipSubcriptionCtrl.OpenVipSubPopup("home", "menu", "diamond");
        else OpenShop(ShopItemType.VipPass);
    }

    protected override void OnProductPurchased(Message message)
    {
        base.OnProductPurchased(message);
        UpdateTopBarUI();
    }

    private void OnDiamondsDelayed(Message message)
    {
        if (message.data is not ChangedData change) return;
        _delayedDiamonds += change.AddedData;
        // The latest message sets the start of the count, while the gains add up: 10 on 100 and
        // then 5 on 110 leave a start of 110 and a sum of 15.
        _oldDiamonds = change.OldData;
    }

    private void ShowDelayedDiamonds()
    {
        if (_delayedDiamonds == 0) return;
        // A balance that has not risen above the old one is set without counting. Both fields are
        // then cleared, so the same gain is not shown again.
        if (_oldDiamonds < PlayerDataService.Instance.GetRuby()) CountDiamonds(_oldDiamonds);
        else lbDiamond.Value = PlayerDataService.Instance.GetRuby();
        _delayedDiamonds = 0;
        _oldDiamonds = 0;
    }

    private static void OpenShop(ShopItemType item) => SceneManager.Instance.OpenPopup(Scenes.ShopPopup, item);

    /// <summary>
    /// Types without a case, SEARCH and NONE among them, fall to the songs button. The result is
    /// null when the button is unset or destroyed, so callers must allow for that.
    /// </summary>
    private MenuBtnControll? ButtonOf(MergeSceneType tab) =>
        (tab switch { MergeSceneType.ONLINE => btnOnlineConl, MergeSceneType.SOCIAL => btnSocialConl, _ => btnSonglistConl }).IfAlive();
}
