using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;
using Starlume.Game.Tests.Home;

namespace Starlume.Benchmarks;

/// <summary>The home with five tabs, drawn by one core.</summary>
public sealed class HomeTabBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            using var game = new GameDriver(prepare: HomePages.ProvideFive);
            using var surface = SKSurface.Create(new SKImageInfo(588, 1045));
            game.WaitForPictures();
            yield return new Benchmark("The worst frame of a tab change", 16.7, "ms", () => WorstFrame(surface));
        }
    }

    /// <summary>Visits every tab and returns to the songs.</summary>
    private static double WorstFrame(SKSurface surface)
    {
        var frame = new Benchmark("", 0, () =>
        {
            World.Frame(1 / 60.0);
            Renderer.Draw(surface.Canvas, 588, 1045);
        });
        frame.Value();
        var worst = 0.0;
        foreach (var (tab, _) in Enumerable.Reverse(HomePages.Five))
        {
            MessageBus.Annouce(new Message(MessageBusType.SetSceneType, tab));
            for (var i = 0; i < 36; i++)
            {
                worst = Math.Max(worst, frame.Value());
                // The system stalls a real-time process that never sleeps.
                Thread.Sleep(1);
            }
        }

        return worst;
    }
}
