/*
 * Supplies the templates, times and slide calls that OlderMergedMenu needs for a menu of songs and
 * friends. The base decides when a tab or an overlay may move and does the waiting. OnCreate
 * registers the slides of the pages, because the base looks there for the page to move away under
 * an overlay.
 */
using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume;

/// <summary>The oldest merged menu: two pages, songs and friends, whose rows slide one by one. Battles are an overlay here.</summary>
public sealed class MergeSceneUI : OlderMergedMenu<AnimSwichTabControll>
{
    public SongListViewFillter slview = null!;

    public static MergeSceneUI? Instance { get; private set; }

    protected override float ChangeSeconds => 0.4f;
    /// <summary>
    /// Closing the settings takes 0.4 + 0.6 = 1 second before requests count again; the leaderboard
    /// and a song's ranking wait for SettleSeconds instead of this.
    /// </summary>
    protected override float ReturnSeconds => 0.6f;

    public override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        foreach (var page in listSceneSwich) AddAnimSwich(page.animSwich!);
    }

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        var wanted = data as MergeSceneType? ?? SOCIAL;
        // For CHALLENGE, the friends' page is entered below and OnStart then opens the challenges
        // over it.
        if (wanted is ONLINE or CHALLENGE) FirstOverlay = wanted;
        Enter(wanted == SONGLIST ? SONGLIST : SOCIAL);
        foreach (var page in listSceneSwich) page.animSwich!.Place(page.type == currenTab);
    }

    protected override void AskToQuit()
    {
        // If SetDefaultTab returns true, the back key is used up and QuitGame isn't called.
        if (!slview.SetDefaultTab()) base.AskToQuit();
    }

    protected override string TemplateOf(MergeSceneType overlay) => "Scene/" + overlay switch
    {
        SETTING => "AnimationSetting2",
        LEADERBOARD => "LeaderBoardAvatar",
        LVRANKING => "LevelRanking",
        CHALLENGE => "ChallengeListUI",
        _ => "ModeMenu",
    };

    protected override MergeSceneType TabOf(AnimSwichTabControll slide) => slide.tabtype;
    protected override void SlideUp(AnimSwichTabControll slide) => slide.SwichAnimUP();
    protected override void SlideDown(AnimSwichTabControll slide) => slide.SwichAnimDown();

    protected override AnimSwichTabControll Prepare(Node overlay, MergeSceneType type)
    {
        var slide = overlay.Need<AnimSwichTabControll>();
        slide.tabtype = type;
        slide.WaitBelow();
        return slide;
    }

    protected override void SlideTo(ObjecSceneType page)
    {
        // Enter has already run, so beforeTab names the page that leaves.
        foreach (var moved in listSceneSwich)
            if (moved == page || moved.type == beforeTab) moved.OnChangeScene(page.type, beforeTab);
    }
}
