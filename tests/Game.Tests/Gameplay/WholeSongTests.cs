/*
 * Plays whole loops in a headless host and compares what was seen, heard and scored. The scripted
 * player presses tiles and notes the real time at which they cross the line; the board notes the
 * judgements and the clicks that were heard, and AssertInTime allows 10 ms between a crossing and
 * its nearest click. Other tests pause or minimise the game on the way, or make single presses by
 * hand, and check that neither time nor score is lost. The counters are read straight from Counter
 * once the wanted loop or number of hits is reached.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class WholeSongTests
{
    [Fact]
    public void A_song_and_its_two_faster_loops_are_played_to_the_end_and_every_tile_is_in_time_with_its_sound()
    {
        using var game = new BoardGame(BoardGame.Beats(40));
        var player = new ScriptedPlayer(game);
        game.PressStart();
        player.PlayUntil(() => game.EndReason != null);

        Assert.Equal("user_quit", game.EndReason);
        Assert.All(game.Hits, hit => Assert.Equal(HitPrecision.PERFECT, hit));
        // Three loops of 40 notes make 120 hits, and at 5 points for a perfect one the score is
        // 120 * 5 = 600. The streak is one less than the number of hits.
        Assert.Equal((600, 119, 120), (Counter.score, Counter.perfect_streak, Counter.tile_hit));
        Assert.Equal(1.5f, game.Core.CurrentScale);
        Assert.Equal(120, player.Crossings.Count);
        player.AssertInTime(game.HeardClicks);
    }

    /// <summary>
    /// Ten pauses make small errors add up: a slip of only 2 ms at each resume would grow to 20 ms,
    /// twice what AssertInTime allows. Crossings and clicks are both in real time, so the pauses
    /// themselves shift them alike.
    /// </summary>
    [Fact]
    public void After_ten_pauses_the_tiles_are_still_in_time()
    {
        using var game = new BoardGame(BoardGame.Beats(40));
        var player = new ScriptedPlayer(game);
        game.PressStart();
        for (var pause = 1; pause <= 10; pause++)
        {
            player.PlayUntil(() => game.Core.elapsedTime > pause * 1.37);
            game.Core.Pause();
            game.Host.Run(0.61);
            game.Core.Resume();
        }

        player.PlayUntil(() => game.Core.currentLoop == 1);
        Assert.Equal(40, Counter.pefect);
        player.AssertInTime(game.HeardClicks);
    }

    /// <summary>
    /// The distances, in world units, lie on both sides of each change of judgement: perfect ends
    /// between 0.7 and 1.1, great between 1.6 and 1.95, good between 3.0 and 3.4.
    /// </summary>
    [Theory]
    [InlineData(0.7f, HitPrecision.PERFECT, 5)]
    [InlineData(1.1f, HitPrecision.GREAT, 3)]
    [InlineData(1.6f, HitPrecision.GREAT, 3)]
    [InlineData(1.95f, HitPrecision.GOOD, 2)]
    [InlineData(3.0f, HitPrecision.GOOD, 2)]
    [InlineData(3.4f, HitPrecision.BAD, 1)]
    public void A_late_player_is_judged_by_the_distance_from_the_line(float late, HitPrecision judgement, int points)
    {
        using var game = new BoardGame(BoardGame.Beats(20));
        game.PressStart();
        // The player presses in the first frame in which the tile is at least this far past the
        // line, so the true distance can be greater by what the board moves in one frame. Values
        // set close to a limit would make the test fragile.
        new ScriptedPlayer(game) { Late = late }.PlayUntil(() => game.Core.currentLoop == 1);

        Assert.Equal(Enumerable.Repeat(judgement, 20), game.Hits);
        Assert.Equal(20 * points, Counter.score);
    }

    [Theory]
    [InlineData(0, HitPrecision.GREAT)]
    [InlineData(0.9, HitPrecision.PERFECT)]
    public void A_tap_is_judged_at_the_moment_of_the_press_not_of_the_frame_that_shows_it(double shareOfFrame, HitPrecision judgement)
    {
        using var game = new BoardGame(BoardGame.Beats(5));
        game.PressStart();
        var core = game.Core;
        // The way the board moves in one frame. The loop below stops with the tile at most 0.89 of
        // it outside the perfect reach; after 0.9 of a frame the tile is therefore inside by at
        // least 0.01 of it.
        var climb = core.currentCameraSpeed * (float)game.Host.FrameSeconds;
        // The first tile comes within the reach of a perfect tap during the next frame.
        while (core.activeTiles.Count == 0 || core.activeTiles[0].MiddleY - core.perfectLine.WorldPosition.Y > core.getDistantPerfect
            + climb * 0.89f) game.Host.Step();
        var tile = core.activeTiles[0];
        // The touch carries its own time, a share of a frame ahead of now, although the game
        // handles it in the next step. With 0 the tile is judged where it is now, with 0.9 where
        // it will be near the end of the frame.
        Touches.Begin(1, core.cam.WorldToScreen(new(tile.Node.X, tile.MiddleY)), Clock.RealTime + game.Host.FrameSeconds * shareOfFrame);
        game.Host.Step();
        Assert.Equal([judgement], game.Hits);
    }

    [Fact]
    public void Tiles_are_seen_at_the_line_when_their_notes_sound_however_long_the_pictures_take()
    {
        using var game = new BoardGame(BoardGame.Beats(24));
        var player = new ScriptedPlayer(game);
        Clock.PictureShown(0.03);
        game.PressStart();
        player.PlayUntil(() => Counter.tile_hit == 8);
        player.AssertInTime(game.HeardClicks.Select(click => click - 0.03).Append(player.Crossings[^1]));

        Clock.PictureShown(0.012);
        player.PlayUntil(() => Counter.tile_hit == 14);
        // Six more tiles give the board time to settle on the new delay. The older crossings must
        // go, as they were made for 30 ms and would be 18 ms off against 12 ms. Of the 24 tiles,
        // 24 - 14 = 10 are left to cross.
        player.LookAgain();
        player.PlayUntil(() => game.Core.currentLoop == 1);
        Assert.Equal(10, player.Crossings.Count);
        player.AssertInTime(game.HeardClicks.Select(click => click - 0.012));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_minimised_game_waits_for_a_tap_and_goes_on_in_time(bool isOnTile)
    {
        using var game = new BoardGame(BoardGame.Beats(20, 1));
        var player = new ScriptedPlayer(game);
        game.PressStart();
        player.PlayUntil(() => Counter.pefect == 5);
        // Half of the one second between beats, so no tile falls due while the player is not
        // acting.
        game.Host.Run(0.5);
        World.SetPaused(true);
        game.Host.Step();
        World.SetPaused(false);
        // Two seconds are longer than the gap between beats: a game that went on by itself would
        // have run past the next tile.
        game.Host.Run(2);
        Assert.Equal((false, true), (game.Core.isPlaying, game.Core.noteResume!.Active));
        var next = game.Core.activeTiles.Find(static tile => !tile.isHit)!;
        game.Host.Tap(isOnTile ? game.Core.cam.WorldToScreen(new(next.Node.X, next.MiddleY)) : new(20, 20));
        Assert.Equal((true, false), (game.Core.isPlaying, game.Core.noteResume.Active));
        player.PlayUntil(() => game.Core.currentLoop == 1);
        Assert.Equal(20, Counter.pefect);
        player.AssertInTime(game.HeardClicks);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("F")]
    [InlineData("Return")]
    public void What_resumes_a_minimised_game_plays_no_tile_early(string? key)
    {
        using var game = new BoardGame(BoardGame.Beats(20, 1));
        var player = new ScriptedPlayer(game);
        game.PressStart();
        player.PlayUntil(() => Counter.pefect == 5);
        // Leaves the next tile about 0.2 s before its beat, near enough to the line for a stray
        // press to matter.
        game.Host.Run(0.8);
        var next = game.Core.activeTiles.Find(static tile => !tile.isHit)!;
        // Puts the tile in a known lane. The resume tile must keep out of that lane each time the
        // game is interrupted, which the loop tries ten times over.
        next.UpdateLanePos(0, game.Core.LaneX(0));
        for (var i = 0; i < 10; i++)
        {
            World.SetPaused(true);
            World.SetPaused(false);
            Assert.NotEqual(next.Node.X, game.Core.noteResume!.X);
        }

        if (key != null)
        {
            game.Host.PressKey(key);
        }
        else
        {
            // As if every lane had a waiting tile.
            game.Core.noteResume!.X = next.Node.X;
            // The resume tile now lies in the lane of the waiting tile, and the tap lands above
            // the waiting tile's origin. It may only resume: next.isHit must stay false.
            game.Host.Tap(game.Core.cam.WorldToScreen(new(next.Node.X, next.Node.Y + 1)));
        }

        Assert.Equal((true, false, false), (game.Core.isPlaying, game.Core.noteResume!.Active, next.isHit));
        player.PlayUntil(() => game.Core.currentLoop == 1);
        Assert.Equal(20, Counter.pefect);
    }

    [Fact]
    public void A_loop_that_begins_after_a_minimised_one_waits_for_no_tap()
    {
        using var game = new BoardGame(BoardGame.Beats(20, 1));
        game.PressStart();
        game.Host.Run(1);
        // The game is stopped while it still waits for the tap. The pause in the new loop is an
        // ordinary one, and must not be taken for the interruption of the old loop.
        World.SetPaused(true);
        game.Host.Step();
        World.SetPaused(false);
        game.Core.Stop();
        Assert.True(game.Core.StartGame());
        game.Core.Pause();
        Assert.Equal((false, false), (game.Core.IsPausedByInterupt(), game.Core.noteResume!.Active));
    }

    [Fact]
    public void A_start_that_completes_the_tutorial_leads_to_the_endless_offer()
    {
        using var game = new BoardGame(BoardGame.Beats(3), configure: static () => PlayerDataService.Instance.isTutorialDone = false);
        // The flag turns true during the start itself, so it matters that the end of the song goes
        // by its present value and not by one kept from before the start.
        game.Core.OnGameFirstStart += static () => PlayerDataService.Instance.isTutorialDone = true;
        game.Screen.AcceptsEndless = false;
        game.PressStart();
        new ScriptedPlayer(game).PlayUntil(() => game.EndReason != null);
        Assert.Equal(("user_quit", true), (game.EndReason, Counter.user_not_play_endless));
    }

    [Fact]
    public void Tiles_are_in_time_through_the_sections_of_a_song_and_after_a_big_tile()
    {
        using var game = BoardGame.Of("can_can", isHeard: false);
        var player = new ScriptedPlayer(game);
        game.PressStart();
        player.PlayUntil(() => game.Core.currentLoop == 2);
        // The player notes no crossings for big tiles, so only the other notes count, once in each
        // of the two loops.
        Assert.Equal(2 * game.Core.noteDatas.Count(note => note.type != NoteDataType.Big_Tile), player.Crossings.Count);
        player.AssertInTime(game.HeardClicks);
    }

    [Theory]
    [InlineData("ode_to_joy", false)]
    [InlineData("ode_to_joy", true)]
    [InlineData("can_can", false)]
    [InlineData("can_can", true)]
    public void Fingers_and_keys_play_every_kind_of_tile_of_a_shipped_song(string song, bool usesKeys)
    {
        using var game = BoardGame.Of(song, isHeard: true);
        var completed = new HashSet<NoteData>();
        game.Core.OnTileHit_Completed += tile => completed.Add(tile.noteData);
        game.PressStart();
        // Also stops when the game has ended, so that a lost game is reported below with its
        // reason and not as a timeout.
        new ScriptedPlayer(game, usesKeys).PlayUntil(() => game.Core.currentLoop == 1 || game.Core.isEnded);

        Assert.Equal("", GamePlaySceneController.reasonGameLose);
        // Names the type and time of each note that was never completed, so a failure says which
        // tile the player could not manage.
        Assert.Empty(game.Core.noteDatas.Except(completed).Select(note => $"{note.type} at {note.timeAppear:0.0}"));
    }
}
