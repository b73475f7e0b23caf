/*
 * Times a battle frame from the changed scores through the message to the drawing, with autoplay
 * on and the pictures loaded beforehand.
 */
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;
using Starlume.Game.Tests.Battle;

namespace Starlume.Benchmarks;

/// <summary>A battle of four in which every message brings new scores and places.</summary>
public sealed class LiveBoardBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            using var game = new GameDriver();
            var stage = new BattleStage(game).Start();
            BattleStage.Core.isAutoplay = true;
            // A null surface takes the drawing calls but fills no pixels, so their painting is not
            // timed.
            using var nowhere = SKSurface.CreateNull(588, 1045);
            game.WaitForPictures();
            var message = 0;
            yield return new Benchmark("A frame of a battle in which four players change places", 4, () =>
            {
                message++;
                // With four seats the first message adds 1, 2, 3, 0 and the second 2, 3, 0, 1.
                // After four messages each seat has gained 6, so no one runs away.
                for (var seat = 0; seat < stage.Players.Count; seat++) stage.Players[seat].score += (message + seat) % stage.Players.Count;
                stage.Tell();
                World.Frame(1 / 60.0);
                Renderer.Draw(nowhere.Canvas, 588, 1045);
            });
        }
    }
}
