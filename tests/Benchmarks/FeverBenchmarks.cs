/*
 * Times whole frames of play, game logic and drawing together, while the fever lasts. An
 * autoplayed song is run until the fever begins, and the three cases then go on in that same game,
 * one after another. Each adds its own load and calls Frame, which steps the game and draws it
 * into a bitmap.
 */
using System.Diagnostics;
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Benchmarks;

/// <summary>The real play screen in fever, drawn by the processor as the window draws it.</summary>
public sealed class FeverBenchmarks : IBenchmarks
{
    private const int Width = 1920;
    private const int Height = 1080;

    public IEnumerable<Benchmark> All
    {
        get
        {
            using var game = new PlayScreen();
            using var bitmap = new SKBitmap(Width, Height, SKColorType.Bgra8888, SKAlphaType.Opaque);
            // A view of the bitmap's own memory, into which the renderer draws. The renderer is
            // disposed first and the bitmap after the view, since usings end in reverse order.
            using var pixels = bitmap.PeekPixels();
            using var renderer = new StripRenderer(pixels);
            game.Play(PlayScreen.Song(101));
            var core = PlayScreen.Core;
            core.isAutoplay = true;
            game.Host.Until(core.IsInFeverMode, 60, "Fever");
            yield return new Benchmark("A whole frame of play in fever at 1920 x 1080", 16.7, Frame);

            var mood = 0;
            yield return new Benchmark("The same in fever while the background changes every second", 16.7, "ms", () =>
            {
                // Sent before the watch starts, so the message itself is not timed, but the frame
                // that follows is. The moods go round as 1, 2, 3, 4, 1.
                if (Clock.Frame % 60 == 0) MessageBus.Annouce(new Message(MessageBusType.MoodChange, mood++ % 4 + 1));
                var watch = Stopwatch.StartNew();
                Frame();
                var taken = watch.Elapsed.TotalSeconds;
                // At the pace of real frames, since the new background is prepared while it begins to fade in.
                Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, game.Host.FrameSeconds - taken)));
                return taken * 1000;
            });

            // Coins, an event box and a shield's glow on top of the song's own tiles
            var bonus = core._endLoopBonusControl!;
            var box = SceneTree.Find<BonusTileManager>()!.tileBonus[0];
            yield return new Benchmark("The same in fever with coins, an event box and a shield", 16.7, () =>
            {
                // Bonus, box and shield can end between runs, so whatever is missing is set up
                // again. That work falls inside the measured time.
                if (!bonus.IsActiveBonusTime)
                {
                    bonus.StartBonusTime();
                    bonus.SetupBonusTiles(core.LaneX(0), core.top.WorldPosition.Y);
                }

                if (!box.Node.Active) box.Setup(core.activeTiles[1]);
                if (!core.shield!.IsShieldActive) core.shield.SetupShieldOneTime();
                core.shield.ActivateShield();
                Frame();
            });

            void Frame()
            {
                // Without this check, frames after the fever or the game would be timed as if they
                // still carried its load.
                if (!core.IsInFeverMode() || !core.isPlaying) throw new InvalidOperationException("The fever is over.");
                game.Host.Step();
                renderer.Draw();
            }
        }
    }
}
