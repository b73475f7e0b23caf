/*
 * Reports a new player's games to analytics, above all how long the first one lasts.
 * EventSetUpGame runs while the board is prepared; EventSongStart fills a queue of time marks,
 * OnFrame works through it, and EventSongEnd empties it. Only a game before the tutorial is done
 * fills the queue.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What the analytics learn about the games of a new player, and how long the first one holds them.</summary>
public sealed partial class GamePlaySceneController
{
    /// <summary>Seconds of the first game that are reported as they pass.</summary>
    private static readonly int[] FirstPlayMarks = [15, 30, 45, 60, 90];

    private readonly Queue<int> _timeEventQueue = new();
    private float _songPlayTime;

    private static bool IsNewUser => GlobalService.Instance.IsNewUser;
    private static bool IsFirstPlay => IsNewUser && !PlayerDataService.Instance.isTutorialDone;
    private static string SongOrigin => GlobalService.Instance.isInChartList ? "ChartList" : "Single";

    public override void OnFrame() => CheckLogEventSongPlayTime();

    private static void EventSetUpGame()
    {
        if (IsFirstPlay) AnalyticsHelper.LogNormalAnalytic("FN Tutorial Start");
    }

    private void EventSongStart()
    {
        var session = GlobalService.Instance;
        if (IsFirstPlay)
        {
            _songPlayTime = 0;
            foreach (var mark in FirstPlayMarks) _timeEventQueue.Enqueue(mark);
        }
        else if (IsNewUser && (session.isInChartList || session.PlayMode != GAME_PLAY_MODE.TRIALTHEMES))
        {
            AnalyticsHelper.LogNormalAnalytic("FN Song Start All", "From", SongOrigin);
        }

        if (ConfigABThemeSelection.RunSelectionThemeTiles || ConfigABThemeSelection.RunSelectionTheme)
            AnalyticsHelper.LogNormalAnalytic("theme_start", "name", _previousTileSet?.tileSet?.name.ToLowerInvariant() ?? "default");
    }

    private void CheckLogEventSongPlayTime()
    {
        // An empty queue stops the clock too, so time adds up only while marks are left. At most
        // one mark is reported a frame: reaching 15 seconds logs FN_Song_15s, and 30 is next.
        if (!_timeEventQueue.TryPeek(out var mark)) return;
        _songPlayTime += Clock.Delta;
        if (_songPlayTime >= mark) AnalyticsHelper.LogNormalAnalytic($"FN_Song_{_timeEventQueue.Dequeue()}s");
    }

    private void EventSongEnd()
    {
        // Marks not reached are dropped, so a game that ends at 40 seconds never reports 45.
        _timeEventQueue.Clear();
        if (IsFirstPlay) AnalyticsHelper.LogNormalAnalytic("FN Song End Tutorial");
        // IsFirstPlay is read afresh here, so the tutorial must not yet be marked done if this
        // game is to count as "Tutorial".
        if (IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN Song End All", "From", IsFirstPlay ? "Tutorial" : SongOrigin);
    }
}
