/*
 * Builds one scene in a headless world and measures a frame of it in time and in allocated bytes,
 * with and without a changing score. The benchmarks share the board, the score and two surfaces:
 * Update draws to the null surface, and Allocated adds a drawing on the real one. The scene
 * belongs to the iterator and is disposed when the enumeration ends, so a benchmark has to run
 * before that.
 */
using System.Numerics;
using SkiaSharp;
using Starlume.Engine;
using Starlume.Engine.Tests.Stage;

namespace Starlume.Benchmarks;

/// <summary>A scene of play: 12 tiles that move, 200 particles, 20 texts and a full backdrop.</summary>
public sealed class StageBenchmarks : IBenchmarks
{
    private const double FrameSeconds = 1.0 / 60;

    public IEnumerable<Benchmark> All
    {
        get
        {
            using var world = new Headless();
            var board = new PlayBoard(tiles: 12);
            var score = AddTexts(20);
            using var surface = SKSurface.Create(new SKImageInfo(588, 1045));
            using var nowhere = SKSurface.CreateNull(588, 1045);
            var points = 0;
            // Two simulated seconds (120 frames of 1/60) pass first, so the check for 190
            // particles sees a scene that is under way.
            for (var i = 0; i < 120; i++) World.Frame(FrameSeconds);
            Renderer.Draw(surface.Canvas, 588, 1045);
            if (board.Sparks.Live.Length < 190) throw new InvalidOperationException("The scene lacks particles.");

            yield return new Benchmark("A frame of play: update, layout and sorting", 0.5, Update);
            yield return new Benchmark("A frame of play while the score changes", 0.5, UpdateScore);
            yield return new Benchmark("A frame of play allocates, drawing included", 0, "bytes", () => Allocated(Update));
            yield return new Benchmark("A frame of play allocates while the score changes", 0, "bytes", () => Allocated(UpdateScore));

            void Update()
            {
                // A tile sinks by 0.1 a frame and returns to 12 once it is below -12, so the scene
                // keeps moving however often this runs.
                foreach (var tile in board.Tiles) tile.Node.Y = tile.Node.Y < -12 ? 12 : tile.Node.Y - 0.1f;
                World.Frame(FrameSeconds);
                // Sorts and gives all drawing orders, which nobody carries out.
                Renderer.Draw(nowhere.Canvas, 588, 1045);
            }

            void UpdateScore()
            {
                score.Value = points++ % 10_000;
                Update();
            }

            void Draw() => Renderer.Draw(surface.Canvas, 588, 1045);

            double Allocated(Action update)
            {
                // The counter covers the current thread alone, so what other threads allocate does
                // not show here.
                var before = GC.GetAllocatedBytesForCurrentThread();
                update();
                Draw();
                return GC.GetAllocatedBytesForCurrentThread() - before;
            }
        }
    }

    /// <summary>Texts over the whole screen; the last one is the score.</summary>
    private static UiNumber AddTexts(int count)
    {
        var canvas = UiCanvas.Create("Texts", 1).Node;
        for (var i = 1; i < count; i++)
        {
            // Rows are 80 apart and columns 290: text 13 stands at (290, 240).
            var text = canvas.AddRect<UiText>("Text").At(Vector2.Zero, new Vector2(i / 10 * 290, i % 10 * 80), new Vector2(280, 60));
            text.Text = $"Ode to Joy {i}";
            text.Size = 28;
        }

        var score = canvas.AddRect<UiNumber>("Score").At(new Vector2(0.5f, 1), new Vector2(0, -60), new Vector2(400, 100));
        score.Size = 96;
        return score;
    }
}
