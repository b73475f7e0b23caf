using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The home's content area: it loads one page a tab, slides between them and follows navigation requests.
/// <see cref="IsOffered"/> says which tabs the player has. Ask for a tab with <see cref="MessageBusType.SetSceneType"/>.
/// </summary>
public sealed partial class ContentSceneController : Component
{
    // Names of the slots that a game mode can take away.
    public const string QUEST = "QuestGroup";
    public const string ONLINE = "OnlineGroup";
    public const string SHOP = "ShopGroup";

    private const float BottomBarHeight = 85;

    public Node Center = null!;
    public Node Top = null!;
    public Node Bot = null!;
    public Node Left = null!;
    public Node Right = null!;

    /// <summary>The pages from left to right.</summary>
    public List<LayoutSceneType> listScene = [];

    private MergeSceneType _currentSceneType;

    public int TotalSceneCount { get; private set; }
    public int CurrentSceneInit { get; private set; }
    public Action? OnFinishInitScene { get; private set; }
    public Dictionary<MergeSceneType, int> listSceneOrder { get; } = [];

    /// <summary>Tab requests are ignored.</summary>
    public bool stopSwitch { get; private set; }

    /// <summary>All pages are loaded and placed.</summary>
    public bool isInit { get; private set; }

    /// <summary>Once the area is set up, a tab that is not offered is refused.</summary>
    public MergeSceneType CurrentSceneType
    {
        get => _currentSceneType;
        set
        {
            if (isInit && IsAdultsProfile(value))
            {
                // The tapped button already looks current.
                AnnounceTab();
                SceneManager.Instance.OpenScreen(Scenes.KidModeProfilePopup);
                return;
            }

            var page = PageOf(value);
            if (isInit && !page.Alive())
            {
                WarnNoPage(value);
                return;
            }

            var left = SlotOf(_currentSceneType);
            _currentSceneType = page?.mySceneType ?? value;
            ConfigManager.Instance.CurrentSceneType = _currentSceneType;
            if (!isInit || page == left) return;
            Switch(left!, page!);
        }
    }

    /// <summary>What the bars show. A single tab needs no bar.</summary>
    public MainMenuState BarState =>
        PlayerDataService.Instance.IsHideBottomBar() || listScene.Count(IsOffered) < 2 ? MainMenuState.ShowTopBar : MainMenuState.ShowAll;

    public override void OnEnable()
    {
        this.Listen<MergeSceneType>(MessageBusType.SetSceneType, OnSetSceneType);
        this.Listen(MessageBusType.JumpToDiscovery, OnJumpToDiscovery);
        this.Listen<bool>(MessageBusType.ShowBattleRankingTut, isShowing => stopSwitch = isShowing);
        this.Listen(MessageBusType.SwitchGameMode, OnSwitchGameMode);
    }

    public void InitSceneType(MergeSceneType tab, Action? done = null)
    {
        if (isInit)
        {
            OnSwitchGameMode();
            if (tab != MergeSceneType.NONE) CurrentSceneType = tab;
            Reveal();
            return;
        }

        CurrentSceneType = tab == MergeSceneType.NONE || IsAdultsProfile(tab) ? MergeSceneType.HOME : tab;
        OnFinishInitScene = done;
        if (TotalSceneCount > 0) return;
        TotalSceneCount = listScene.Count;
        foreach (var (order, slot) in listScene.Index())
        {
            slot.MyOrder = order;
            slot.InitPrefab(() => OnPageLoaded(slot));
        }
    }

    public void SetStateHideBottom(bool isHidden) => Node.MakeRect().SetBottom(isHidden ? 0 : BottomBarHeight);

    /// <summary>The page of a tab that is offered now. The battle page also answers to its older id.</summary>
    public LayoutSceneType? PageOf(MergeSceneType tab) =>
        SlotOf(tab) is { } slot ? IsOffered(slot) ? slot : null
        : tab == MergeSceneType.ONLINE ? PageOf(MergeSceneType.BATTLE_MODE) : null;

    /// <summary>A component of a tab's page, also while the page is hidden.</summary>
    public T? FindOnPage<T>(MergeSceneType tab) where T : class => PageOf(tab)?.Node.GetInChildren<T>(includeInactive: true);

    private LayoutSceneType? SlotOf(MergeSceneType tab) => listScene.Find(slot => slot.mySceneType == tab);

    /// <summary>In kid mode the tab leads to the child's own profile, which has neither prices nor a sign-in.</summary>
    private static bool IsAdultsProfile(MergeSceneType tab) => tab == MergeSceneType.PROFILE && ABTestManager.Instance.IsInKidMode;

    private static bool IsOffered(LayoutSceneType slot)
    {
        var tests = ABTestManager.Instance;
        return slot.Name switch
        {
            ONLINE => !tests.IsInKidMode,
            QUEST => !tests.IsInKidMode && (tests.ABTestNextEvolution.isUsingMission || tests.ABTestWordHunt.enabled),
            SHOP => !tests.IsInKidMode && tests.EnableCosmeticShop,
            _ => true,
        };
    }

    private void OnPageLoaded(LayoutSceneType slot)
    {
        listSceneOrder[slot.mySceneType] = slot.MyOrder;
        CurrentSceneInit++;
        ApplyGameMode(slot);
        // Pages arrive in different frames; none may show over another meanwhile.
        slot.PlaceBeside(PageOf(_currentSceneType)?.MyOrder ?? 0);
        if (CurrentSceneInit < TotalSceneCount) return;

        OnFinishInitScene?.Invoke();
        if (!PageOf(_currentSceneType).Alive()) WarnNoPage(_currentSceneType);
        var current = PageOf(_currentSceneType) ?? listScene[0];
        CurrentSceneType = current.mySceneType;
        foreach (var page in listScene) page.InitAnimStatus(current.MyOrder, Center, Top, Bot, Left, Right);
        isInit = true;
        AnnounceTab();
        Reveal();
    }

    private void Reveal()
    {
        // A link may have opened another screen meanwhile, which needs the cover.
        if (SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3) SmoothSwichScene.Instance.Hide(0.1f);
        CheckNavigateData();
    }

    private void Switch(LayoutSceneType left, LayoutSceneType entered)
    {
        // Here, since buttons, the back key and links all lead from tab to tab.
        ScenePopupTracking.StoreCurrentScene(entered.mySceneType.ToString());
        AnnounceTab();
        left.StartAnim(entered.MyOrder);
        entered.PlaceBeside(left.MyOrder);
        entered.StartAnim(entered.MyOrder);
        OnVisit(entered);
        MessageBus.Annouce(new Message(MessageBusType.SetMainMenuState, BarState));
    }

    private void OnSetSceneType(MergeSceneType tab)
    {
        if (!stopSwitch) CurrentSceneType = tab;
        // The tapped button already looks current.
        else if (isInit && tab != _currentSceneType) AnnounceTab();
    }

    private void OnSwitchGameMode()
    {
        if (!isInit) return;
        foreach (var slot in listScene.Where(static slot => slot.Node.Active != IsOffered(slot))) ApplyGameMode(slot);
        if (!PageOf(_currentSceneType).Alive()) CurrentSceneType = MergeSceneType.HOME;
        MessageBus.Annouce(new Message(MessageBusType.SetMainMenuState, BarState));
    }

    private static void ApplyGameMode(LayoutSceneType slot)
    {
        slot.Node.Active = IsOffered(slot);
        AnnounceButton(slot, slot.Node.Active);
    }

    /// <summary>Sent at once, so that no frame shows a button without a page.</summary>
    private static void AnnounceButton(LayoutSceneType slot, bool isShown) => MessageBus.Instance.SendMessage(
        new Message(MessageBusType.SetVisibilityBotBtn, new object[] { slot.mySceneType, isShown }), immidiately: true);

    private void AnnounceTab() => MessageBus.Annouce(new Message(MessageBusType.OnChangeSceneType, _currentSceneType));

    private static void WarnNoPage(MergeSceneType tab) => LogV2.LogWarning("Fail to init current Scene Type: " + tab, verbose: true);
}
