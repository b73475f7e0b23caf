/*
 * Times single frames of the discovery page: the one that follows a change of the search text, and
 * the slowest one of a tour through its lists. Both cases share one game, whose songs are replaced
 * before the tab is opened. WorstFrame takes one step of the tour, then advances and draws frames
 * into a surface in memory. Game and surface are disposed when the enumeration ends, so each
 * benchmark has to run before that.
 */
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;
using Starlume.Game.Tests.Songs;

namespace Starlume.Benchmarks;

/// <summary>The discovery page and its search with a catalogue of 5,000 songs.</summary>
public sealed class DiscoveryBenchmarks : IBenchmarks
{
    private const int Songs = 5000;
    /// <summary>
    /// Half a second at 60 frames a second, enough for the scrolls of 0.4 seconds, which take 24
    /// frames.
    /// </summary>
    private const int FramesPerStep = 30;

    public IEnumerable<Benchmark> All
    {
        get
        {
            using var game = new GameDriver();
            ConfigManager.Instance.configSongData = SongTable.Load([.. Enumerable.Range(1, Songs).Select(SongTable.FullRow)]);
            // The summary gets the same records as the table, before the tab is tapped.
            ConfigManager.Instance.ConfigSongDataSummary.Replace(ConfigManager.Instance.configSongData.records, SongConfigType.Main);
            game.Tap("DiscoverTab");
            game.Run(1);
            var page = GameDriver.Find<LayoutDiscovery>();
            using var surface = SKSurface.Create(new SKImageInfo(588, 1045));

            // The widest queries: nearly every song matches each of them.
            string[] typed = ["s", "so", "son", "song", "song 4", "song 42", "song 4", "si"];
            var key = 0;
            // Neighbours in the list differ, also from the last back to the first, so each run
            // brings a real change of text. The frame is advanced but not drawn.
            yield return new Benchmark("Discovery: results follow a keystroke, 5,000 songs", 10, () =>
            {
                page.search.box.inputField.Text = typed[key++ % typed.Length];
                World.Frame(1 / 60.0);
            });

            // The order matters: the back key follows a category that was opened and scrolled, and
            // the first step leaves the page, whatever the tour before it left in the search.
            Action[] tour =
            [
                () => MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.HOME)),
                () => MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.DISCOVERY)),
                () => page.scrollview.rows.ScrollTo(4, 0.4f),
                () => page.scrollview.rows.ScrollTo(0, 0.4f),
                () => page.SeeAll(DiscoveryKind.ARTIST),
                () => page.ShowCategory(DiscoveryKind.GENRE, "pop", null, skipAnim: false),
                () => page.songs.rows.ScrollTo(40, 0.4f),
                page.PressedBackKey,
                () => SongListSearchCache.CheckInitSearchData(force: true),
                () => page.search.box.inputField.Text = "so",
            ];
            yield return new Benchmark("Discovery: the worst frame of a tour, 5,000 songs", 16.7, "ms",
                () => tour.Max(step => WorstFrame(step, surface)));
        }
    }

    /// <summary>In real time, so that pictures have the time to load that they have in the game.</summary>
    private static double WorstFrame(Action step, SKSurface surface)
    {
        var worst = 0.0;
        for (var frame = 0; frame < FramesPerStep; frame++)
        {
            var isFirst = frame == 0;
            // Serves as a stopwatch here; its name and limit go unused. The step runs inside the
            // first frame, so its own cost counts too.
            var time = new Benchmark("", 0, () =>
            {
                if (isFirst) step();
                World.Frame(1 / 60.0);
                Renderer.Draw(surface.Canvas, 588, 1045);
            }).Value();
            worst = Math.Max(worst, time);
            // A frame of 5 ms is followed by a sleep of about 11.7 ms, which is not part of its
            // time.
            if (time < 1000 / 60.0) Thread.Sleep(TimeSpan.FromMilliseconds(1000 / 60.0 - time));
        }

        return worst;
    }
}
