using System.Diagnostics;
using Starlume.Game.Tests;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Benchmarks;

/// <summary>From the choice of a shipped song to its game, and from a lost game to the next try, at the pace of real frames.</summary>
public sealed class PlayScreenBenchmarks : IBenchmarks
{
    private const double FrameSeconds = 1.0 / 60;

    public IEnumerable<Benchmark> All
    {
        get
        {
            yield return new Benchmark("A chosen song's start tile takes a tap", 1, "s", () => Open(static game => game.TakesTap()));
            yield return new Benchmark("The cover over a chosen song is gone", 2, "s", () => Open(static _ => PlayScreen.IsUncovered));
            yield return new Benchmark("From the offer after a lost tile to the next try's first tile", 4, "s", TryAgain);
        }
    }

    private static double Open(Func<PlayScreen, bool> isReady)
    {
        using var game = new PlayScreen(1 / FrameSeconds);
        PlayScreen.Choose(PlayScreen.Song(101));
        return Pace(game, () => isReady(game));
    }

    /// <summary>A player who clicks whatever leads on as soon as it can be clicked.</summary>
    private static double TryAgain()
    {
        using var game = new PlayScreen(1 / FrameSeconds);
        game.Play(PlayScreen.Song(101));
        game.Host.Until(static () => ContinuePopUpAB_Apr1.isActivePopup, what: "The offer to go on");
        var seconds = 0.0;
        foreach (var button in new[] { "Sheet/CloseLater", "Replay" })
        {
            seconds += Pace(game, () => GameDriver.CanReach(button));
            game.Host.Tap(game.Driver.PlaceOf(button));
        }

        seconds += Pace(game, game.TakesTap);
        return seconds + Pace(game, static () => PlayScreen.Core.activeTiles is [{ reachedSync: true }, ..]);
    }

    /// <summary>Runs the game in real time until a condition holds; returns the seconds that this took.</summary>
    private static double Pace(PlayScreen game, Func<bool> isReady)
    {
        var watch = Stopwatch.StartNew();
        for (var frame = 1; !isReady(); frame++)
        {
            game.Host.Step();
            var ahead = frame * FrameSeconds - watch.Elapsed.TotalSeconds;
            if (ahead > 0) Thread.Sleep(TimeSpan.FromSeconds(ahead));
        }

        return watch.Elapsed.TotalSeconds;
    }
}
