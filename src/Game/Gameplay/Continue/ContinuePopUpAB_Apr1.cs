using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Offers to go on with a lost game: for diamonds, for a video, or free for members. A count-down hurries the player, and ends the
/// game when nothing is chosen. The answer is given once. The other files of this class hold the count-down and the ways on.
/// </summary>
public sealed partial class ContinuePopUpAB_Apr1 : SSController
{
    internal const string ForcedVideoKey = "force_show_reward_revive_count";

    /// <summary>From this share of the way to the next star on, the player is told that it was close.</summary>
    private const float Close = 0.6f;

    public UiText title = null!;

    /// <summary>Rectangle, ring or tile.</summary>
    public UiStates visualState = null!;
    public UiStates backgroundBtnVState = null!;

    /// <summary>The way out once the count-down has stopped.</summary>
    public Node[] xBtn = [];
    public Node[] closeButtons = [];
    public Node[] noThanksBtns = [];

    // The ways on
    public Node chartcontinueObj = null!;
    public Node videoContinueObj = null!;
    public Node freeContinueObj = null!;
    public Node vipContinueObj = null!;
    public UiText diamondText = null!;

    /// <summary>On the sheet; the tiles have their own.</summary>
    public NextRankHint nextGoal = null!;

    private static Continue2ButtonConfig? continue2Button;

    /// <summary>The screen of the older engine, when its game was lost.</summary>
    private IOlderGameScreen? maingame;
    private ProgressLose progress;
    private int numContinue;
    private int priceToContinue;

    /// <summary>The answer was given; nothing counts any more.</summary>
    private bool endGame;

    /// <summary>A way on is being gone; others have to wait.</summary>
    private bool continueTap;

    /// <summary>The popup is open.</summary>
    public static bool isActivePopup { get; private set; }

    /// <summary>How often it was opened in this run.</summary>
    public static int reviveTimesEachSession { get; private set; }

    private static GameConfigFirebase Config => ConfigManager.Instance.configsFrb;

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        reviveTimesEachSession++;
        maingame = data as IOlderGameScreen;
        progress = maingame == null ? (ProgressLose)data! : new(AnswerOlder, maingame.numContinue);
        numContinue = progress.numContinue;
        if (maingame == null) Counter.continue_count = numContinue;
        InitPriceForContinue();
        isActivePopup = true;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.revive;
        this.Listen(MessageBusType.ProductPurchased, OnPurchased);
        this.Listen(MessageBusType.RewardForContinueGame, ShowVideoRewardSuccess);
        if (Song is { } song) AnalyticsHelper.LogEventSongReviveImpression(song, "normal");
    }

    public override void OnDisable()
    {
        base.OnDisable();
        ForgetVideo();
        isActivePopup = false;
    }

    public override void OnKeyBack()
    {
        if (IsManagerFree) BackgroundTap();
    }

    /// <summary>Two ways side by side, a video and membership; the configuration says at which continues.</summary>
    public static bool CheckShow2ButtonState(int numContinue)
    {
        if (PlayerDataService.Instance.GetVipPass() || GetContinue2ButtonConfig() is not { } config) return false;
        if (!ContinueChoices.IsIn(ABName.AB_CONTINUE_2_BUTTON) && !config.enable) return false;
        if (config.all_time) return true;
        var launch = PlayerDataService.Instance.session_in_day - 1;
        var start = GlobalService.Instance.songStartEachSession - 1;
        return launch >= 0 && launch < config.session_each_day.Count
            && config.session_each_day[launch]?.revive_times is { } times && start >= 0 && start < times.Count
            && times[start] == numContinue + 1;
    }

    public static Continue2ButtonConfig? GetContinue2ButtonConfig(bool reload = false)
    {
        if (continue2Button != null && !reload) return continue2Button;
        continue2Button = ConfigManager.Instance.configsFrb.defaultConfig.continue2ButtonConfig;
        var data = AbtestController.Instance.GetDataOptionAb(ABName.AB_CONTINUE_2_BUTTON);
        if (data.Length > 0 && JsonMapper.Plain.TryRead(data, out Continue2ButtonConfig? tested, out _)) continue2Button = tested;
        return continue2Button;
    }

    /// <summary>The tiles stand on the current engine's board.</summary>
    private string Layout =>
        AbtestController.Instance.GetOptionAb(ABName.AB_CONTINUE_V2) is 0 or 1
            ? "rectangle" : maingame == null && IsActiveABReviveTile() ? "tile" : "ring";

    private static ConfigSongDataItem? Song => GlobalService.Instance.CurrentSongPlay;

    private void InitPriceForContinue()
    {
        (endGame, continueTap, shouldContinue, isVideoPending, hasVideoFailed) = (false, false, false, false, false);
        priceToContinue = Config.startingPriceToContinue * (numContinue + 1);
        title.Key = StarCrownManager.IsInstanceValid() && StarCrownManager.Instance.ShareOfNextStar >= Close
            ? "game.almost" : "game.missed";
        diamondText.Text = "×" + priceToContinue;
        Show(closeButtons, false);
        Show(noThanksBtns, false);
        Show(xBtn, false);
        visualState.Set(Layout, animated: false);
        nextGoal.Show(maingame == null ? Song : null);
        if (Layout == "tile") ShowTiles();
        if (ContinueChoices.IsIn(ABName.AB_COLOR_REVIVE_BTN))
            backgroundBtnVState.Set(Math.Min(AbtestController.Instance.GetOptionAb(ABName.AB_COLOR_REVIVE_BTN) + 1,
                backgroundBtnVState.States.Count - 1), animated: false);
        ShowWays();
        BeginCountdown();
    }

    private void AnswerOlder(bool isContinue)
    {
        if (isContinue) maingame!.ContinueGame(afterPause: false);
        else maingame!.EndGame();
    }

    private void ShowWays()
    {
        var ways = ContinueChoices.For(numContinue);
        chartcontinueObj.Active = ways.HasFlag(ContinueWays.Diamonds);
        videoContinueObj.Active = ways.HasFlag(ContinueWays.Video);
        freeContinueObj.Active = ways.HasFlag(ContinueWays.Free);
        vipContinueObj.Active = ways.HasFlag(ContinueWays.Membership);
        // The only way on is the one that Enter goes.
        chartcontinueObj.Need<UiButton>().IsMain = ways == ContinueWays.Diamonds;
    }

    private static void Show(Node[] nodes, bool isShown)
    {
        foreach (var node in nodes) node.Active = isShown;
    }
}
