/*
 * Plays ten songs in one game and returns by how many megabytes the process has grown between the
 * results of the second and the tenth. PlaySongs starts a song from the list, ends it by a message
 * after 120 frames, waits for the result screen and goes on from there. Its local functions draw
 * every frame they step, so that the memory for drawing is included.
 */
using System.Diagnostics;
using SkiaSharp;
using Starlume.Engine;
using Starlume.Game.Tests;

namespace Starlume.Benchmarks;

/// <summary>Ten songs in a row: list, game, result, next game.</summary>
public sealed class RoundBenchmarks : IBenchmarks
{
    private const int Songs = 10;

    public IEnumerable<Benchmark> All
    {
        get
        {
            yield return new Benchmark("The memory that a tenth song needs more than a second one", 10, "MB", PlaySongs);
        }
    }

    private static double PlaySongs()
    {
        using var game = new GameDriver();
        var world = game.Host;
        using var surface = SKSurface.Create(new SKImageInfo(588, 1045));
        Until(() => IsOpen(Scenes.MergeSceneUI_3) && SceneTree.Find<SongCardUGUI>() != null);
        SceneTree.Find<SongCardUGUI>()!.OnSongPlay();
        double second = 0;
        for (var song = 1; ; song++)
        {
            // The condition also acts: in each frame it closes the invitation if there is one and
            // tries the start tile, until that tap succeeds.
            Until(() =>
            {
                // The invitation to choose a perfect line.
                if (GameDriver.CanReach("no")) game.Tap("no");
                return game.TapStartTile();
            });
            for (var frame = 0; frame < 120; frame++) Show();
            MessageBus.Annouce(new Message(MessageBusType.EndGame, "benchmark"));
            Until(() => IsOpen(Scenes.ResultUI));
            for (var frame = 0; frame < 60; frame++) Show();
            // A song that is being decoded takes twice its memory.
            Until(() => !Background.IsBusy);
            // The second song is the base, because the first also loads what all songs share. With
            // 400 MB here and 407 MB after the tenth, the result is 7.
            if (song == 2) second = Memory();
            if (song == Songs) return Memory() - second;
            ResultSceneController.Instance!.OnNextClick();
        }

        void Until(Func<bool> condition) => world.Until(() =>
        {
            Renderer.Draw(surface.Canvas, 588, 1045);
            return condition();
        });

        void Show()
        {
            world.Step();
            Renderer.Draw(surface.Canvas, 588, 1045);
        }
    }

    /// <summary>
    /// A screen counts as open only when no change of scenes is under way, so that the next step
    /// does not act too early.
    /// </summary>
    private static bool IsOpen(Scenes screen) =>
        SSSceneManager.Instance is { M_IsBusy: false } stacks && stacks.IsSceneActive(screen.GetName());

    private static double Memory()
    {
        // The first collection finds objects with finalizers, the wait lets these run, and the
        // second collection frees the objects themselves.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        using var self = Process.GetCurrentProcess();
        return self.WorkingSet64 / 1e6;
    }
}
