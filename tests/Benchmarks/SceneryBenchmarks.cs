using System.Diagnostics;
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;
using Starlume.Game.Tests.Themes;

namespace Starlume.Benchmarks;

/// <summary>The most expensive theme with all its stars' pieces, in fever, drawn by the processor as the window draws it.</summary>
public sealed class SceneryBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            // Trying all themes takes long, so it waits until a row is wanted.
            var id = new Lazy<string>(static () => ThemedGame.Ids.MaxBy(MedianFrame)!);
            var frames = new Lazy<(double Milliseconds, double Bytes)[]>(() => Play(id.Value));
            var next = 0;
            yield return new Benchmark("Scenery: the most expensive theme in fever at 1920 x 1080", 16.7, "ms", () => Next().Milliseconds);
            yield return new Benchmark("Scenery: such a frame allocates", 0, "bytes", () => Next().Bytes);

            (double Milliseconds, double Bytes) Next() => frames.Value[next = (next + 1) % frames.Value.Length];
        }
    }

    /// <summary>
    /// Twenty seconds of play, with its hits and changes of mood. The warm-up lasts until the first star has been celebrated:
    /// until then texts and pictures appear for the first time, which fills caches.
    /// </summary>
    private static (double Milliseconds, double Bytes)[] Play(string id)
    {
        using var game = new FeverGame(id);
        var hasStar = false;
        StarCrownManager.onStarChange += (_, _) => hasStar = true;
        while (!hasStar) game.TimeFrame();
        for (var i = 0; i < 3 * 60; i++) game.TimeFrame();
        var frames = new (double, double)[20 * 60];
        for (var i = 0; i < frames.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            frames[i] = (game.TimeFrame(), GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return frames;
    }

    private static double MedianFrame(string id)
    {
        using var game = new FeverGame(id);
        return Enumerable.Range(0, 41).Select(_ => game.TimeFrame()).Order().ElementAt(20);
    }

    private sealed class FeverGame : IDisposable
    {
        private readonly GameDriver _game = LocalServices.StartGame();
        private readonly SKBitmap _bitmap = new(1920, 1080, SKColorType.Bgra8888, SKAlphaType.Opaque);
        private readonly SKPixmap _pixels;
        private readonly StripRenderer _renderer;

        public FeverGame(string id)
        {
            _pixels = _bitmap.PeekPixels();
            _renderer = new StripRenderer(_pixels);
            var core = ThemedGame.Play(_game, id);
            for (var star = 1; star <= 3; star++) MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, star));
            _game.Until(core.IsInFeverMode, 60, "Fever");
            _game.Run(1);
            _renderer.Draw();
        }

        public double TimeFrame()
        {
            if (!GamePlayCore.Instance.IsInFeverMode()) throw new InvalidOperationException("The fever is over.");
            var start = Stopwatch.GetTimestamp();
            _game.Host.Step();
            _renderer.Draw();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        public void Dispose()
        {
            _renderer.Dispose();
            _pixels.Dispose();
            _bitmap.Dispose();
            _game.Dispose();
        }
    }
}
