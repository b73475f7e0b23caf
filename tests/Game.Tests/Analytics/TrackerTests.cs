/*
 * Checks how FPSTracker measures a run, stores it as semicolon-separated text and reports it
 * through logEventFunction. One test drives the tracker with chosen frame lengths, one parses
 * stored text, and one goes through a whole game with a start, a pause and a kill. The tracker is
 * static, so each report callback must be set before the call that reports.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Analytics;

public sealed class TrackerTests
{
    [Fact]
    public void A_slow_window_after_a_fast_one_counts_one_drop()
    {
        using var host = new Headless();
        var reports = new List<Dictionary<string, object>>();
        FPSTracker.logEventFunction = (_, data) => reports.Add(data);
        FPSTracker.EnableTracker("Result");
        // 182 frames at 60 take just over 3 seconds and 80 at 25 take 3.2. The two single frames
        // at 10 give the lowest rate, yet only one drop is counted.
        foreach (var (rate, frames) in new[] { (60, 182), (25, 80), (10, 1), (25, 5), (10, 1) })
        {
            host.FrameSeconds = 1.0 / rate;
            host.Step(frames);
        }

        FPSTracker.DisableTracker();
        host.Run(4);
        FPSTracker.DisableTracker();
        var report = Assert.Single(reports);
        Assert.Equal("41 60 10 1 6.3", string.Join(' ', report.Values.Take(5).Select(EventText.Of)));
        Assert.Equal("", FPSTracker.GetData());
    }

    /// <summary>
    /// In the second row the count 2 covers x and 4: x is no number and falls out, and 5 lies past
    /// the count. In the third, reading ends at the question mark, so even the valid 22 becomes 0.
    /// </summary>
    [Theory]
    [InlineData("58;61;22;95.5;Action Phase;1;40.2", "58;61;22;95.5;Action Phase;1;40.2")]
    [InlineData("58;61;22;9;A;2;x;4;5", "58;61;22;9;A;2;4")]
    [InlineData("58;?;22", "58;0;0;0;;0")]
    public void A_stored_run_is_read_as_far_as_it_goes(string stored, string read)
    {
        using var host = new Headless();
        var data = new FPSTrackerData();
        data.FromString(stored);
        Assert.Equal(read, data.ToString());
    }

    [Fact]
    public void The_start_reports_its_time_and_the_game_that_was_killed()
    {
        EventLog log = null!;
        using var game = new GameDriver(prepare: _ =>
        {
            // Listening and the stored run must be in place before the game starts, because the
            // start itself sends the report.
            log = EventLog.Listen();
            Prefs.SetString(FPSTracker.PREF_FPS_TRACKER_DATA, "58;61;22;95.5;Action Phase;0");
        });
        Assert.Equal("58", log.Last("full_duration_fps_calculated")["avg_fps"]);
        game.LoadSong();
        GamePlayCore.Instance.isAutoplay = true;
        game.Until(game.TapStartTile);
        // The 300 seconds in the background must not enter the duration, which stays at 3 point
        // something.
        game.Minimise(300);
        game.Run(3.5);
        Assert.Matches("^60;60;60;3[.0-9]*;Action Phase;0$", FPSTracker.GetData());
        game.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
        Assert.Single(log.Names, "app_launch_time");

        FPSTracker.EnableTracker("Killed");
        game.Run(3.1);
        game.Host.Restart(kill: true);
        // Set again after the restart and before Init, which reports the killed run through it.
        FPSTracker.logEventFunction = (_, data) => log.Lines.Add($"{data["game_context"]} {data["avg_fps"]}");
        FPSTracker.Init();
        Assert.Equal(("Killed 60", ""), (log.Lines[^1], FPSTracker.GetData()));
    }
}
