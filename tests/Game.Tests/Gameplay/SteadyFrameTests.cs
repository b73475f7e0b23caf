/*
 * Lets a board with forty tiles play itself and measures the bytes that this thread allocates over
 * batches of sixty frames. The least of five batches must be zero, so a batch with a chance
 * allocation does no harm.
 */
namespace Starlume.Game.Tests.Gameplay;

public class SteadyFrameTests
{
    [Fact]
    public void Frames_of_play_with_forty_tiles_on_the_board_cost_no_memory()
    {
        const int frames = 60;
        using var game = new BoardGame(BoardGame.Beats(400, 0.15f), speed: 700);
        game.Core.MaxActiveTiles = 40;
        game.Core.isAutoplay = true;
        game.PressStart();
        game.Host.Run(20);
        Assert.Equal(40, game.Core.activeTiles.Count);

        // The test's own notes of what it saw grow now and then.
        Assert.Equal(0, Enumerable.Range(0, 5).Min(_ => Allocated()));

        long Allocated()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Host.Step(frames);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
