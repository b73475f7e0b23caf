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
            var game = new Lazy<FeverGame>(static () => new FeverGame(ThemedGame.Ids.MaxBy(MedianFrame)!));
            yield return new Benchmark("Scenery: the most expensive theme in fever at 1920 x 1080", 16.7, "ms", () => game.Value.TimeFrame());
            yield return new Benchmark("Scenery: such a frame allocates, unless a tile is hit in it", 0, "bytes", () => BytesOfFrame(game.Value));
            if (game.IsValueCreated) game.Value.Dispose();
        }
    }

    /// <summary>A hit allocates in the board and the score display, the same in every theme.</summary>
    private static double BytesOfFrame(FeverGame game)
    {
        while (true)
        {
            var hits = Counter.tile_hit;
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.TimeFrame();
            if (hits == Counter.tile_hit) return GC.GetAllocatedBytesForCurrentThread() - before;
        }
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
