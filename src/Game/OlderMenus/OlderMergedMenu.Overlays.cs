using System.Collections;
using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume;

// The overlays: settings, leaderboard, a song's ranking, challenges and battles. Each is built when it opens.
public abstract partial class OlderMergedMenu<TSlide>
{
    /// <summary>Seconds until an overlay that has arrived takes requests.</summary>
    private const float SettleSeconds = 0.4f;

    /// <summary>The parent of the overlays.</summary>
    public Node root = null!;

    private readonly List<TSlide> _slides = [];

    /// <summary>An overlay is on its way in or out.</summary>
    public bool waitAnim { get; private set; }

    /// <summary>The open overlay.</summary>
    public Node? objTmp { get; private set; }

    /// <summary>Seconds between the starts of a page that leaves and of the one that follows it.</summary>
    protected abstract float ChangeSeconds { get; }

    /// <summary>Seconds until the tab takes requests again.</summary>
    protected abstract float ReturnSeconds { get; }

    [Bindable] public void OpenSettingTab() => Open(SETTING);
    [Bindable] public void OpenLeaderBoard() => Open(LEADERBOARD);
    [Bindable] public void OpenChallenge() => Open(CHALLENGE);
    [Bindable] public void OpenOnlineMenu() => Open(ONLINE);

    /// <param name="message">Its data is the song.</param>
    public void OpenLlRanking(Message message) => Open(LVRANKING, message.data);

    [Bindable]
    public void ItemLeaderBoardClick()
    {
        if (PlayerDataService.Instance.IsLoginedFacebook()) OpenLeaderBoard();
        else LoginFacebook();
    }

    [Bindable] public void SettingBack() => Close(SETTING);
    [Bindable] public void LeaderBoardBack() => Close(LEADERBOARD);
    [Bindable] public void LvRankingBack() => Close(LVRANKING);
    [Bindable] public void ChallengeBack() => Close(CHALLENGE);
    [Bindable] public void OnlineMenuBack() => Close(ONLINE);

    public void ActiveBtnTop() => btnTop.Active = true;
    public void UnActiveBtnTop() => btnTop.Active = false;

    protected abstract string TemplateOf(MergeSceneType overlay);

    /// <summary>Finds the overlay's slide and places it below the screen.</summary>
    protected abstract TSlide Prepare(Node overlay, MergeSceneType type);

    protected abstract void SlideUp(TSlide slide);
    protected abstract void SlideDown(TSlide slide);

    /// <summary>Starts an overlay, if one may open now. From the challenges the player can go on to the battles.</summary>
    protected void Open(MergeSceneType type, object? data = null)
    {
        if (waitAnim || State.ngangRunning || !State.activeInScene) return;
        var mayOpen = objTmp.Alive() ? (StateSwichAnimControl.curent, type) == (CHALLENGE, ONLINE) : OpensOver(type, currenTab);
        if (mayOpen && Template.TryFind(TemplateOf(type)) != null) StartRoutine(SlideIn(type, data));
    }

    protected void Close(MergeSceneType type)
    {
        if (!waitAnim && State.activeInScene && objTmp.Alive() && StateSwichAnimControl.curent == type) StartRoutine(SlideOut(type));
    }

    /// <summary>Shows an overlay without moving the page below it, which must be out of the way already.</summary>
    protected void ShowAtOnce(MergeSceneType type)
    {
        CoverTab();
        State.currenSceneSwichAvtive = type;
        SlideUp(Build(type, null));
    }

    private static bool OpensOver(MergeSceneType overlay, MergeSceneType tab) => overlay switch
    {
        LVRANKING => true,
        LEADERBOARD or ONLINE => tab is SONGLIST or SOCIAL,
        SETTING or CHALLENGE => tab == SOCIAL,
        _ => false,
    };

    private IEnumerator SlideIn(MergeSceneType type, object? data)
    {
        var covered = objTmp;
        waitAnim = true;
        CoverTab();
        if ((covered.Alive() ? SlideOf(covered) : GetAnimSwich(currenTab)) is { } below) SlideDown(below);
        yield return ShowOverlay(type, data);
        if (covered.Alive()) Remove(covered);
        yield return Wait.Seconds(SettleSeconds);
        waitAnim = false;
    }

    private IEnumerator SlideOut(MergeSceneType type)
    {
        var left = objTmp!;
        waitAnim = true;
        if (SlideOf(left) is { } slide) SlideDown(slide);
        if (type == ONLINE && StateSwichAnimControl.before == CHALLENGE)
        {
            yield return ShowOverlay(CHALLENGE, null);
        }
        else
        {
            yield return Wait.Seconds(ChangeSeconds);
            State.currenSceneSwichAvtive = currenTab;
            SceneManager.Instance.SetMenuState(MainMenuState.ShowAll);
            if (GetAnimSwich(currenTab) is { } tab) SlideUp(tab);
            ActiveBtnTop();
            objTmp = null;
        }

        yield return Wait.Seconds(type is LEADERBOARD or LVRANKING ? SettleSeconds : ReturnSeconds);
        Remove(left);
        waitAnim = false;
    }

    private void CoverTab()
    {
        SceneManager.Instance.SetMenuState(MainMenuState.HideAll);
        UnActiveBtnTop();
    }

    private IEnumerator ShowOverlay(MergeSceneType type, object? data)
    {
        State.currenSceneSwichAvtive = type;
        var slide = Build(type, data);
        yield return Wait.Seconds(ChangeSeconds);
        SlideUp(slide);
    }

    private TSlide Build(MergeSceneType type, object? data)
    {
        objTmp = Template.Find(TemplateOf(type)).Build(root);
        if (Part<SettingSceneMerge>() is { } settings) Listen(settings.SettingBack, SettingBack);
        if (Part<GlobalLeaderBoard_UI>() is { } players) Listen(players.LeaderBoardBack, LeaderBoardBack);
        if (Part<SongLevelRanking>() is { } song)
        {
            Listen(song.LvRankingBack, LvRankingBack);
            song.OnSet(data);
        }

        var slide = Prepare(objTmp, type);
        AddAnimSwich(slide);
        return slide;

        T? Part<T>() where T : class => objTmp.GetInChildren<T>(includeInactive: true);
    }

    /// <summary>Not by the type: the battles are a tab too.</summary>
    private TSlide? SlideOf(Node overlay) => _slides.Find(slide => slide.Alive() && slide.Node.IsWithin(overlay));

    private void Remove(Node overlay)
    {
        _slides.RemoveAll(slide => !slide.Alive() || slide.Node.IsWithin(overlay));
        overlay.Destroy();
    }
}
