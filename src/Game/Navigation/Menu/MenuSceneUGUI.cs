using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The menu frame, a layer above the screens. Whatever opens from a game passes through it. Its bars show only over the older
/// merged menu; the home and the result have their own.
/// </summary>
public sealed partial class MenuSceneUGUI : SSController
{
    /// <summary>The screen that the frame opens once it stands, and the data for that screen.</summary>
    public sealed record Data(Scenes nextScene, object? data);

    public Node topbar = null!;
    public Node botbar = null!;
    public AnimMenuControll? menuAnimator;
    public Node? paneleffect;
    public MenuBtnControll? btnSonglistConl;
    public MenuBtnControll? btnSocialConl;
    public MenuBtnControll? btnOnlineConl;
    public MenuButtonBarX? MenuBarX;

    /// <summary>The offer buttons: state 0 offers membership, 3 all songs, and 6 is the members' badge.</summary>
    public UiStates? buttonVS;

    public UseCurrencyWithConfig? useCurrencyWithConfig;
    public List<Node> listWinParticle = [];

    public MainMenuState currentState { get; private set; } = MainMenuState.None;

    /// <summary>A frame that has started once stays ready, also for later data.</summary>
    public bool readyStart => IsStarted;

    public Scenes sceneNext { get; private set; }

    public static int UnlockAllSongOption => AbtestController.Instance.GetOptionAb(ABName.AB_UNLOCK_ALL_SONGS);
    public static bool IsActiveUnlockAllSong => UnlockAllSongOption != -1;

    private static bool IsOnResult => SceneManager.Instance.CurrentScene == Scenes.ResultUI;

    public override void OnCreate()
    {
        base.OnCreate();
        ShowBars(false);
        goLifeCountdown2.Active = false;
        foreach (var particle in listWinParticle) particle.Active = true;
        SceneManager.Instance.RegisterMenu(this);
        this.Listen<Scenes>(MessageBusType.OnChangeScene, static scene =>
        {
            if (scene != Scenes.MergeSceneUI_1) SceneManager.Instance.mainMenu?.ShowBars(false);
        }, Until.Destroyed);
        UntilDestroyed(UnRegisterEvent);
    }

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        if (data is not Data next) return;
        sceneNext = next.nextScene;
        StartRoutine(OpenLater(next));
    }

    /// <summary>Puts the bars into use. Until then they follow their state unseen, and no balance is counted.</summary>
    public void ShowBars(bool isShown)
    {
        topbar.Active = isShown;
        botbar.Active = isShown;
        UnRegisterEvent();
        if (!isShown) return;
        RegisterEvent();
        OnUserDataChanged();
        UpdateTopBarUI();
    }

    public void SetMenuState(MainMenuState state)
    {
        if (!topbar.Active && SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_1) ShowBars(true);
        if (state == currentState) return;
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
                bars?.SetBot(state == MainMenuState.ShowAll);
                break;
            case MainMenuState.HideTopBar:
                bars?.SetTop(false);
                break;
            default:
                LogV2.Log("???");
                break;
        }

        currentState = state;
        UpdateTopBarUI();
    }

    public void UpdateTopBarUI()
    {
        var isVip = PlayerDataService.Instance.GetVipPass();
        var offersSongs = !isVip && IsActiveUnlockAllSong && !(UnlockAllSongOption == 1 && IsOnResult);
        buttonVS.IfAlive()?.Set(isVip && !IsOnResult ? 6 : offersSongs ? 3 : 0);
        if (IsOnResult && ConfigManager.Instance.SongSuggestionOption.isInAbtest) SetMenuState(MainMenuState.HideTopBar);
        useCurrencyWithConfig.IfAlive()?.Refresh();
    }

    /// <summary>Marks a tab as the open one.</summary>
    public void SetMenuBtn(MergeSceneType tab)
    {
        if (MenuBarX.IfAlive() is { IsNotchScreen: true } bar) bar.SetTab(tab);
        else if (tab is MergeSceneType.ONLINE or MergeSceneType.SOCIAL or MergeSceneType.SONGLIST) ButtonOf(tab)?.SetActive();
    }

    /// <summary>Presses the button of a tab; those without a button of their own lead to the songs.</summary>
    public void SwitchTab(MergeSceneType type) => ButtonOf(type)?.OnClick();

    public void SwitchTab(bool isSonglist) => SwitchTab(isSonglist ? MergeSceneType.SONGLIST : MergeSceneType.SOCIAL);

    public void ChangeToMainGame() => StartRoutine(StartGame(null));
    public void ChangeToMainGameReplay() => StartRoutine(StartGame("replay"));

    [Bindable] public void OpenLivePopup() => OpenShop(ShopItemType.Lives);
    [Bindable] public void OpenCoinPopup() => OpenShop(ShopItemType.Coin);
    [Bindable] public void OpenDiamondPopup() => OpenShop(ShopItemType.Diamond);

    [Bindable]
    public void OpenVipSubscriptionPopup()
    {
        if (Prefs.GetInt("cache_vip_sub", -1) == -1 && !PlayerDataService.Instance.GetVipPass()
            && AbtestController.Instance.GetOptionAb(ABName.AB_VIP_SUBCRIPTION) >= 0)
            VipSubcriptionCtrl.OpenVipSubPopup("home", "menu", "diamond");
        else OpenShop(ShopItemType.VipPass);
    }

    private static void OpenShop(ShopItemType item) => SceneManager.Instance.TryOpenPopup(Scenes.ShopPopup, item);

    private MenuBtnControll? ButtonOf(MergeSceneType tab) =>
        (tab switch { MergeSceneType.ONLINE => btnOnlineConl, MergeSceneType.SOCIAL => btnSocialConl, _ => btnSonglistConl }).IfAlive();

    private static IEnumerator StartGame(object? data)
    {
        SmoothSwichScene.Instance.Show();
        yield return Wait.Seconds(0.25);
        SceneManager.Instance.OpenScene(Scenes.GamePlay, data);
    }

    private IEnumerator OpenLater(Data next)
    {
        yield return Wait.Until(() => readyStart);
        yield return Wait.RealSeconds(ConfigManager.Instance.configsFrb?.TIME_WAIT_LOAD_MENU ?? 0);
        SceneManager.Instance.OpenSceneNormal(next.nextScene, next.data);
    }
}
