using System.Diagnostics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Benchmarks;

/// <summary>From the choice of a shipped song to its game, at the pace of real frames.</summary>
public sealed class PlayScreenBenchmarks : IBenchmarks
{
    private const double FrameSeconds = 1.0 / 60;

    public IEnumerable<Benchmark> All
    {
        get
        {
            yield return new Benchmark("A chosen song's start tile takes a tap", 1, "s", () => Open(static game => game.TakesTap()));
            yield return new Benchmark("The cover over a chosen song is gone", 2, "s", () => Open(static _ => PlayScreen.IsUncovered));
        }
    }

    private static double Open(Func<PlayScreen, bool> isReady)
    {
        using var game = new PlayScreen(1 / FrameSeconds);
        var watch = Stopwatch.StartNew();
        PlayScreen.Choose(PlayScreen.Song(101));
        for (var frame = 1; !isReady(game); frame++)
        {
            game.Host.Step();
            var ahead = frame * FrameSeconds - watch.Elapsed.TotalSeconds;
            if (ahead > 0) Thread.Sleep(TimeSpan.FromSeconds(ahead));
        }

        return watch.Elapsed.TotalSeconds;
    }
}
