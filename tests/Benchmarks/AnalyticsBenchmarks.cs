using System.Diagnostics;
using Starlume.Engine;
using Starlume.Game.Tests;

namespace Starlume.Benchmarks;

/// <summary>The real game with all channels started, in the middle of a song.</summary>
public sealed class AnalyticsBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            using var game = new GameDriver();
            Device.IsForcedOffline = false;
            var song = GameDriver.Song(101);
            game.LoadSong(song.id);
            var session = GamePlayCore.Instance.session!;
            Action[] events =
            [
                () => AnalyticsHelper.LogSongTapStartUnique(song, "normal"),
                () => AnalyticsHelper.LogSongTapStart(song, "normal"),
                session.Start,
                () => AnalyticsTrackingPlayback.Log_ThresholdHit(session, 15000),
                () => AnalyticsHelper.Log_Me_Start(song, "normal"),
                () => AnalyticsHelper.LogFeverEvent(1),
                () => AnalyticsHelper.LogSongEndUnique3Starts(song, "normal"),
                () => AnalyticsHelper.LogSongEnd3Stars(song, "normal"),
                () => AnalyticsHelper.LogSongFail(song, true, "wrong_tile", "normal"),
            ];
            // Only the first run of the process pays for compiling, so this is measured once.
            var first = events.Max(Cost);
            yield return new Benchmark("Analytics: the dearest event of play at its first call", 1, "ms", () => first);
            var next = 0;
            yield return new Benchmark("Analytics: an event of play, with channels and preferences", 1, "ms", () =>
                Cost(events[next++ % events.Length]));

            GamePlayCore.Instance.isAutoplay = true;
            game.Until(game.TapStartTile);
            game.Run(16);
            // A frame in which a tile is hit is not steady: its effects are made in it.
            var frames = Enumerable.Range(0, 1200).Select(_ => Frame(game)).Where(frame => !frame.HasHit).ToList();
            if (!GamePlayCore.Instance.isPlaying) throw new InvalidOperationException("The game is over.");
            yield return new Benchmark("Analytics: a steady frame of play allocates", 0, "bytes",
                () => frames[next++ % frames.Count].Bytes);

            yield return new Benchmark("Analytics: a write to the local database", 4, "ms", () =>
                Cost(() => SQLiteTableIAPInfos.InsertOrUpdateIfExist(new("key", $"{next++}"))));

            // The event itself, the write of the preferences at the end of its frame, and the channel in the next one
            double Cost(Action log)
            {
                game.Until(() => !Background.IsBusy);
                var start = Stopwatch.GetTimestamp();
                log();
                game.Host.Step(2);
                return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }
    }

    private static (long Bytes, bool HasHit) Frame(GameDriver game)
    {
        var hits = Counter.tile_hit;
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.Host.Step();
        return (GC.GetAllocatedBytesForCurrentThread() - before, Counter.tile_hit != hits);
    }
}
