using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume;

/// <summary>
/// What both generations of the merged menu share: pages side by side, one for each tab, and overlays that slide up over the
/// current one. The bars are those of the menu frame. A request that comes during a slide is dropped.
/// </summary>
/// <typeparam name="TSlide">The component that slides a page.</typeparam>
public abstract partial class OlderMergedMenu<TSlide> : SSController, IMergedMenu where TSlide : Component
{
    public List<ObjecSceneType> listSceneSwich = [];
    public StateSwichAnimControl stateSwichctrTmp = null!;

    /// <summary>Leads to the current home. An overlay hides it.</summary>
    public Node btnTop = null!;

    public MergeSceneType currenTab { get; private set; }

    /// <summary>The tab to go back to.</summary>
    public MergeSceneType beforeTab { get; private set; } = SONGLIST;

    /// <summary>Opens as soon as the menu stands: an overlay needs a page below it.</summary>
    protected MergeSceneType FirstOverlay { get; set; }

    protected static StateSwichAnimControl State => StateSwichAnimControl.Instance!;

    /// <summary>A menu that stayed loaded could come back in the middle of a slide.</summary>
    public override void OnCreate()
    {
        base.OnCreate();
        IsCache = false;
        StateSwichAnimControl.Instance = stateSwichctrTmp;
        if (ConfigManager.Instance.configs.USING_CODE_ONOFF_MULTITOUCH) Touches.IsMultiTouchOn = false;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.MenuBtnLeaderBoardClick, OpenLeaderBoard);
        this.Listen(MessageBusType.LevelRankingClick, (Message message) => OpenLlRanking(message));
        this.Listen(MessageBusType.OnMergeSceneShowLoading, static () => SmoothSwichScene.Instance.Show());
    }

    public override void OnStart()
    {
        base.OnStart();
        Open(FirstOverlay);
    }

    public override void OnShow() => SmoothSwichScene.Instance.Show(false);

    /// <summary>Opens a tab, or an overlay if the tab has no page.</summary>
    /// <param name="data">For the tab's page.</param>
    public void OpenObjecScene(MergeSceneType type, object? data = null)
    {
        if (GetTabByType(type) is not { } page)
        {
            Open(type, data);
            return;
        }

        if (type == currenTab || waitAnim || State.docRunning || objTmp.Alive()) return;
        State.activeInScene = false;
        Enter(type);
        MessageBus.Annouce(new Message(MessageBusType.ToggleActiveHomeBtn, type));
        page.Node.Active = true;
        if (data != null) page.OnSet(data);
        SlideTo(page);
    }

    public void BackToBeforeTab() => OpenObjecScene(beforeTab);

    public MergeSceneType GetCurrenTab() => currenTab;

    /// <summary>The tab to the left.</summary>
    public MergeSceneType GetBackScene() => currenTab < SONGLIST ? SHOP : currenTab - 1;

    public ObjecSceneType? GetTabByType(MergeSceneType tab) => listSceneSwich.Find(page => page.type == tab);

    public void SetActive(MergeSceneType tab, bool isActive) => GetTabByType(tab)?.Node.Active = isActive;

    public TSlide? GetAnimSwich(MergeSceneType page) => _slides.Find(slide => slide.Alive() && TabOf(slide) == page);

    public void AddAnimSwich(TSlide slide)
    {
        if (!_slides.Contains(slide)) _slides.Add(slide);
    }

    public void RemoveAnimSwich(TSlide slide) => _slides.Remove(slide);

    public override void OnKeyBack()
    {
        if (!IsManagerFree || waitAnim || !State.activeInScene) return;
        if (objTmp.Alive()) Close(StateSwichAnimControl.curent);
        else if (currenTab != SONGLIST) OpenObjecScene(SONGLIST);
        else AskToQuit();
    }

    [Bindable]
    public void GoHome() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, HOME);

    [Bindable]
    public void LoginFacebook() => GlobalService.Instance.LoginFacebook();

    protected abstract MergeSceneType TabOf(TSlide slide);

    /// <summary>Slides the page in and that of <see cref="beforeTab"/> out.</summary>
    protected abstract void SlideTo(ObjecSceneType page);

    protected virtual void AskToQuit()
    {
        SceneManager.Instance.QuitGame();
        AnalyticsHelper.LogNormalAnalytic("ExitGame_Popup_Show");
    }

    /// <summary>Makes a tab the current one, without moving its page.</summary>
    protected void Enter(MergeSceneType tab)
    {
        beforeTab = currenTab == NONE ? SONGLIST : currenTab;
        currenTab = tab;
        State.currenSceneSwichAvtive = tab;
        SceneManager.Instance.SetMenuState(MainMenuState.ShowAll);
        SceneManager.Instance.SetMenuBtn(tab);
    }
}
