using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume;

/// <summary>
/// The screen <see cref="Scenes.MergeSceneUI_1"/>: the main menu before the present home, with the tabs songs, friends, battles and
/// search. Screens of its time still lead to it.
/// </summary>
public sealed class MergeSceneUGUI : OlderMergedMenu<AnimHorizontal>
{
    /// <summary>The screen's data may also be a tab in this form.</summary>
    public sealed record CustomMersceneType(MergeSceneType s_type);

    public AnimControllerUGUI animControllerUGUI = null!;

    // The columns between which the pages slide.
    public Node center = null!;
    public Node right = null!;
    public Node top = null!;
    public Node left = null!;
    public Node bottom = null!;

    public static MergeSceneUGUI? Instance { get; private set; }

    protected override float ChangeSeconds => 0.3f;
    protected override float ReturnSeconds => 0.5f;

    public override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        foreach (var page in listSceneSwich)
            if (page.Node.GetInChildren<AnimHorizontal>(includeInactive: true) is { } slide) Adopt(slide, page.type);
        animControllerUGUI.OnUpdateAnim += AddAnimSwich;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.JumpToDiscovery, OnJumpToAlbum);
    }

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        var wanted = data is CustomMersceneType custom ? custom.s_type : data as MergeSceneType? ?? SONGLIST;
        // Where the player was before a song counts for more than the usual first tab.
        var stored = ConfigManager.Instance.CurrentSceneType;
        var tab = wanted == SONGLIST && GetTabByType(stored).Alive() ? stored : wanted;
        var page = GetTabByType(tab);
        if (!page.Alive()) FirstOverlay = wanted;
        handcodeForceDisplay(page?.type ?? SOCIAL);
    }

    public override void OnStart()
    {
        base.OnStart();
        if (SceneManager.Instance.fromPopular && Scenes.PopularPopup.HasTemplate()) SceneManager.Instance.OpenPopup(Scenes.PopularPopup);
        SceneManager.Instance.fromPopular = false;
    }

    /// <summary>Puts a tab in place without a slide.</summary>
    public void handcodeForceDisplay(MergeSceneType tab)
    {
        Enter(tab);
        animControllerUGUI.SetDefault(tab);
        Load(GetTabByType(tab)!, static () => { });
    }

    [Bindable]
    public void OpenSearch() => OpenObjecScene(SEARCH);

    [Bindable]
    public void OpenDailyQuest()
    {
        AnalyticsHelper.LogNormalAnalytic("dailyquest_icon_click");
        SceneManager.Instance.OpenPopup(Scenes.DailyAchivement);
    }

    /// <summary>Shows the battles at once, for a player who comes from a result.</summary>
    public void OpenOnlineMenuForce()
    {
        if (waitAnim || State.ngangRunning || objTmp.Alive()) return;
        // The page below must be where the way back expects it.
        GetAnimSwich(currenTab)?.SetDefaltPos(down: true);
        ShowAtOnce(ONLINE);
    }

    protected override string TemplateOf(MergeSceneType overlay) => "Scene/UGUI/" + overlay switch
    {
        SETTING => "UGUI_Setting",
        LEADERBOARD => "UGUI_GlobalLeaderBoard",
        LVRANKING => "UGUI_SongLeaderBoard",
        CHALLENGE => "UGUI_Challenge",
        _ => "UGUI_ModeOnline",
    };

    protected override MergeSceneType TabOf(AnimHorizontal slide) => slide.tabType;
    protected override void SlideUp(AnimHorizontal slide) => slide.SwitchDown(false);
    protected override void SlideDown(AnimHorizontal slide) => slide.SwitchDown(true);

    protected override AnimHorizontal Prepare(Node overlay, MergeSceneType type)
    {
        var slide = overlay.GetInChildren<AnimHorizontal>(includeInactive: true)!;
        Adopt(slide, type);
        slide.SetDefaltPos(down: true);
        return slide;
    }

    protected override void SlideTo(ObjecSceneType page) => Load(page, () => animControllerUGUI.OnChangeScene(currenTab));

    /// <summary>The pages for battles and search are built when they are first opened.</summary>
    private void Load(ObjecSceneType page, Action done)
    {
        if (page.Get<PrefabLoader>() is not { isLoaded: false } loader)
        {
            done();
            return;
        }

        loader.Load(WhileEnabled<Node?>(loaded =>
        {
            if (loaded?.GetInChildren<AnimHorizontal>() is not { } slide)
            {
                BackToBeforeTab();
                return;
            }

            Adopt(slide, page.type);
            if (page.type == ONLINE) animControllerUGUI.SetAnimOnline(slide);
            else animControllerUGUI.SetAnimSearch(slide);
            done();
        }));
    }

    private void Adopt(AnimHorizontal slide, MergeSceneType type)
    {
        (slide.centerPos, slide.rightPos, slide.leftPos, slide.topPos, slide.bottomPos) = (center, right, left, top, bottom);
        slide.tabType = type;
        slide.SetTarget(slide.Node);
        slide.baseUpdown = [slide.Node];
        AddAnimSwich(slide);
    }

    private void OnJumpToAlbum()
    {
        ConfigManager.Instance.CurrentSceneType = SONGLIST;
        OpenObjecScene(SONGLIST);
    }
}
