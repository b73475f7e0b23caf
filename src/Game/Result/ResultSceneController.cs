using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen after a game. The result is settled before anything is shown, so that the player may leave at any moment;
/// what follows only tells it: stars, score, experience, and the way on.
/// </summary>
public sealed partial class ResultSceneController : SSController
{
    private const float ScoreSeconds = 0.9f;
    private const float BarSeconds = 0.7f;

    /// <summary>A pause so long tells that the player is no longer playing; nobody is held up for longer than the other.</summary>
    private const float PauseSeconds = 0.6f;
    private const float LongestPlaying = 2;

    public SongCover cover = null!;
    public MoveTextBox title = null!;
    public MoveTextBox artist = null!;
    public StarRow stars = null!;
    public UiNumber score = null!;
    public Node newBest = null!;
    public UiText best = null!;
    public UiText level = null!;
    public UiText experience = null!;
    public UiImage levelBar = null!;
    public UiNumber perfects = null!;
    public UiNumber streak = null!;
    public UiNumber coins = null!;
    public UiNumber diamonds = null!;

    /// <summary>Seen only when there are any.</summary>
    public Node diamondsWon = null!;

    public UiText nextTitle = null!;
    public ResultSuggestions suggestions = null!;

    /// <summary>The main way on is the next song, or another try after a game without a star.</summary>
    public UiStates ways = null!;

    public LevelUpPanel levelUp = null!;

    /// <summary>Children see no currencies.</summary>
    public Node purse = null!;

    /// <summary>All that can be pressed.</summary>
    public UiGroup controls = null!;

    private ConfigSongDataItem? _next;

    /// <summary>The open result screen.</summary>
    public static ResultSceneController? Instance { get; private set; }

    /// <summary>The level bar is moving.</summary>
    public bool expUping { get; private set; }

    public override void OnCreate()
    {
        base.OnCreate();
        IsCache = false;
        Instance = this;
        purse.Active = !ABTestManager.Instance.IsInKidMode;
        AnalyticsHelper.LogScreenView("song_result");
        this.Listen(MessageBusType.ShowProgressionFS, static () => ProgressionFSReward.ShowProgressionFS(
            isProgressionFlow: true, static () => { }, isRewardable: true, "fs_progression_result", "fs_app_resume"), Until.Destroyed);
        // The suggested songs too answer the tap at once, and take no second one.
        this.Listen(MessageBusType.OnMergeSceneShowLoading, static () => SmoothSwichScene.Instance.Show(), Until.Destroyed);
        DayPass.Follow(this, ChooseNext, Until.Destroyed);
    }

    public override void OnDestroy()
    {
        if (Instance == this) Instance = null;
        if (World.IsRunning) GlobalService.Instance.StartRoutine(GlobalService.Instance.CheckSongOfTheDay());
    }

    public override void OnSet(object? data)
    {
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.result;
        if (GameResult.Settle() is not { } result) return;
        if (result.Star > 0) StartRoutine(PassLateClicks());
        TableSteps.DownloadSongConfigOTA();
        TableSteps.DownloadConfigSongPackOTA();
        AnalyticsHelper.Log_Me_Result(result.Song, result.Score, AnalyticsHelper.GetSongProgress(), result.Coins, "normal");
        AnalyticsHelper.LogSongResult(result.Song, "normal");
        FirstRun.Finish();
        MegaChestController.blockPopupTimeOut = false;
        MegaChestController.idSongClickedInReward = null;
        Fill(result);
        ShowPlaylistControls(result);
        StartRoutine(Reveal(result));
    }

    public override void OnShow() => SmoothSwichScene.Instance.Show(false);

    public override void OnKeyBack()
    {
        // The panel still fades when it has passed the key on.
        if (IsManagerFree && !levelUp.Node.Active) Menu();
    }

    [Bindable]
    public void OnNextClick()
    {
        if (_next != null && !SongOffer.Of(_next).IsOpen) ChooseNext();
        if (_next == null || (_next.Equals(GlobalService.Instance.CurrentSongPlay) && OfferIfClosed())) return;
        new SongStart(_next) { Place = GlobalService.Instance.GetDetailSongLoc(0, ""), From = "nextsong" }.ReportClick().Go();
    }

    [Bindable]
    public void OnReplayClick() => IDFAHelper.CheckAndShowPopupToPlay(Replay, "replay");

    /// <summary>Opens the paywall if the pass or the free hours that opened the current song have run out since.</summary>
    private static bool OfferIfClosed()
    {
        if (GlobalService.Instance is not { wasSongOpen: true, CurrentSongPlay: { } song } || SongOffer.Of(song).IsOpen) return false;
        VipSubcriptionCtrl.OpenVipSubPopup("result", "result");
        return true;
    }

    private void ChooseNext()
    {
        if (GlobalService.Instance.CurrentSongPlay is not { } song) return;
        _next = NextSong.After(song);
        nextTitle.Text = _next.songName;
    }

    private static void Replay()
    {
        if (GlobalService.Instance.CurrentSongPlay is not { } song || OfferIfClosed()) return;
        AnalyticsHelper.LogSongClick(song);
        AnalyticsHelper.LogSongReplayResult(isNormal: true, song.indexSong, song);
        AnalyticsHelper.LogSongReplay3StarsResult(song);
        GlobalService.Instance.CurrentSongPlayType = "replay";
        GlobalService.Instance.ResetDataForNewGame();
        SmoothSwichScene.Instance.Show();
        SceneManager.Instance.SetSmoothChangeToMainGameRepLay();
    }

    /// <summary>Goes back to the song list.</summary>
    [Bindable]
    public void Menu()
    {
        PlaylistManager.Instance.SetIsPlayingPlaylistMode(false, "");
        // A song from the discovery page leads back to where it was found.
        var tab = ConfigManager.Instance.CurrentSceneType == MergeSceneType.DISCOVERY ? MergeSceneType.DISCOVERY : MergeSceneType.HOME;
        LazyConfigLoader.Instance.AfterReload(() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, tab));
    }

    /// <summary>Everything as it stands before it begins to move.</summary>
    private void Fill(GameResult result)
    {
        cover.Fill(result.Song);
        title.text = result.Song.songName;
        artist.text = result.Song.singerName;
        stars.Show(0);
        score.Value = 0;
        newBest.Active = false;
        best.Text = result.IsNewBest || result.Best == 0 ? "" : $"{Localization.Get("result.best")} {result.Best:N0}";
        ShowLevel(result.Before, result.Before.Share);
        experience.Text = result.Experience > 0 ? Localization.Get("result.xp", result.Experience) : "";
        (perfects.Value, streak.Value, coins.Value, diamonds.Value) = (result.Perfects, result.Streak, result.Coins, result.Diamonds);
        coins.Node.Parent!.Active = purse.Active;
        diamondsWon.Active = purse.Active && result.Diamonds > 0;
        _next = NextSong.After(result.Song);
        nextTitle.Text = _next.songName;
        ways.Set(result.Star > 0 ? "won" : "lost", animated: false);
        suggestions.Fill(result.Song, _next);
    }

    /// <summary>
    /// Whoever has played to the end and caught the last coins still clicks when the result comes up. After a lost game the next try
    /// comes at once.
    /// </summary>
    private IEnumerator PassLateClicks()
    {
        controls.TakesTouches = false;
        try
        {
            yield return Wait.While(static () => SmoothSwichScene.Instance.IsUp);
            var (latest, quiet) = (Clock.RealTime + LongestPlaying, Clock.RealTime);
            while (Clock.RealTime < Math.Min(latest, quiet + PauseSeconds))
            {
                yield return null;
                foreach (var touch in Touches.All)
                    if (touch.Phase == TouchPhase.Began) quiet = Clock.RealTime;
            }
        }
        finally
        {
            // Also when another screen covers this one meanwhile, which ends the routine.
            controls.TakesTouches = true;
        }
    }

    private IEnumerator Reveal(GameResult result)
    {
        Tween.Between(score, 0, result.Score, ScoreSeconds, value => score.Value = (long)value);
        yield return Wait.RealSeconds(0.25);
        yield return stars.Reveal(result.Star);
        score.Value = result.Score;
        if (result.IsNewBest)
        {
            newBest.Active = true;
            newBest.PopIn();
            AudioEffectManager.Instance.PlayNewBestScore();
        }

        expUping = true;
        yield return FillBar(result);
        expUping = false;
        yield return FollowUp(result);
        yield return Wait.While(static () => Overlays.Any);
        if (IsStaying) yield return suggestions.Introduce();
    }

    private IEnumerator FillBar(GameResult result)
    {
        var from = result.Before.Share;
        if (result.Reward != null)
        {
            yield return MoveBar(from, 1);
            from = 0;
        }

        ShowLevel(result.After, from);
        yield return MoveBar(from, result.After.Share);
    }

    private Tween MoveBar(float from, float to) => Tween.Between(levelBar, from, to, BarSeconds, share => levelBar.FillAmount = share);

    private void ShowLevel(LevelProgress progress, float share)
    {
        level.SetKey("ui.level_number", progress.Level);
        levelBar.FillAmount = share;
    }
}
