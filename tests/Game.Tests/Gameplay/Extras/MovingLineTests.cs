/*
 * Tests the line that moves to where the player presses, and the cases in which it must stay.
 * Charts from BoardGame.Beats run on a BoardGame whose configure action joins the tests that let
 * the line move; this happens before the board is built. A ScriptedPlayer hits tiles up to a
 * chosen count, then PressNext makes one press at an exact distance from the line. After that the
 * tests check the line's height, the tiles still to come and their timing against the clicks
 * heard.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class MovingLineTests
{
    /// <summary>The line moves for this player.</summary>
    internal static void Adapt()
    {
        BoardGame.Join("AB_MOVING_PERFECT_LINE", "");
        BoardGame.Join("AB_PERFECT_LINE_OPTIMIZATION3", "", option: 1);
    }

    /// <summary>
    /// The line rests at -4.3734. A press 1.1 away leaves it there, and one 3 above takes it to
    /// -1.3734. Larger moves stop at limits: 4 below would give -8.3734 but ends at -6.3467, and 11
    /// above ends at 2.9156. Without the second test the line moves as with option 1; option 0
    /// keeps it fixed.
    /// </summary>
    [Theory]
    [InlineData(1.1f, 1, -4.3734f)]
    [InlineData(-1.1f, 1, -4.3734f)]
    [InlineData(3, 1, -1.3734f)]
    [InlineData(-4, 1, -6.3467f)]
    [InlineData(11, 1, 2.9156f)]
    [InlineData(3, null, -1.3734f)]
    [InlineData(3, 0, -4.3734f)]
    public void A_press_outside_the_band_moves_a_line_that_is_not_fixed(float aboveLine, int? option, float expected)
    {
        using var game = new BoardGame(BoardGame.Beats(12, 1), configure: () =>
        {
            BoardGame.Join("AB_MOVING_PERFECT_LINE", "");
            if (option != null) BoardGame.Join("AB_PERFECT_LINE_OPTIMIZATION3", "", option.Value);
        });
        game.PressStart();
        new ScriptedPlayer(game).PlayUntil(() => Counter.tile_hit == 2);
        PressNext(game, aboveLine);
        // The third hit counts in each case, whether or not the line moves.
        Assert.Equal((3, expected), (Counter.tile_hit, MathF.Round(game.Core.perfectLine.Y, 4)));
    }

    [Theory]
    [InlineData(0, 5)]
    [InlineData(0, -1.8f)]
    [InlineData(3, 5)]
    [InlineData(3, -1.8f)]
    public void Later_tiles_meet_the_moved_line_when_their_notes_sound(int note, float aboveLine)
    {
        using var game = new BoardGame(BoardGame.Beats(30, 1.3f), configure: Adapt);
        var player = new ScriptedPlayer(game);
        game.PressStart();
        player.PlayUntil(() => Counter.tile_hit == note);
        PressNext(game, aboveLine);
        // The tile pressed by hand is hit already and must not be pressed again. The half second
        // that follows is shorter than the 1.3 seconds between notes.
        player.Skips = tile => tile.isHit;
        game.Host.Run(0.5);
        player.LookAgain();
        player.PlayUntil(() => Counter.tile_hit == 29);
        Assert.Equal(-4.3734f + aboveLine, game.Core.perfectLine.Y, 0.01f);
        // Makes sure that enough tiles were seen for the timing check to mean something.
        Assert.True(player.Crossings.Count > 20);
        player.AssertInTime(game.HeardClicks);
    }

    [Fact]
    public void Late_keys_leave_the_line_alone()
    {
        using var game = new BoardGame(BoardGame.Beats(8), configure: Adapt);
        game.PressStart();
        // Late is a distance below the line. A tap 3 below would be outside the band, but a key
        // press has no height to move the line to.
        new ScriptedPlayer(game, usesKeys: true) { Late = 3 }.PlayUntil(() => Counter.tile_hit == 8);
        Assert.Equal(-4.3734f, game.Core.perfectLine.Y);
    }

    /// <summary>
    /// A short tile and one of 0.35 seconds are dropped, while one of a second stays and is cut.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.35f, false)]
    [InlineData(1, true)]
    public void A_line_that_sinks_drops_the_tile_without_room_or_cuts_a_long_one(float seconds, bool isCut)
    {
        var notes = BoardGame.Beats(3, 0.32f);
        // Just above the screen when the second note is pressed
        notes[2].timeAppearScaleApplied = notes[2].timeAppear = notes[1].timeAppear + 1.16f;
        notes[2].durationScaleApplied = notes[2].duration = seconds;
        notes[2].type = seconds > 0 ? NoteDataType.Multi : NoteDataType.Single;
        // The next notes begin at 5.007 seconds, well clear of the one under test.
        notes.AddRange(BoardGame.Beats(20).Skip(8));
        using var game = new BoardGame(notes, configure: Adapt);
        game.PressStart();
        new ScriptedPlayer(game).PlayUntil(() => Counter.tile_hit == 1);
        var core = game.Core;
        // Tile and top are taken before the press, since the tile may leave the list with it.
        var tile = core.activeTiles.Single(tile => tile.noteData == notes[2]);
        var top = tile.GetYTop();
        PressNext(game, -1.9f);

        Assert.Equal(isCut, core.activeTiles.Exists(tile => tile.noteData == notes[2]));
        // The top sinks by the same 1.9 as the line.
        if (isCut) Assert.Equal(top - 1.9f, tile.GetYTop(), 0.01f);
        var coming = core.activeTiles.FindAll(tile => !tile.isHit);
        // After a dropped tile the sides must still alternate: lane 0 may be followed by 1 or 3,
        // but not by 2.
        Assert.All(coming.Zip(coming.Skip(1)), pair => Assert.NotEqual(pair.First.lane % 2, pair.Second.lane % 2));
    }

    [Fact]
    public void A_tile_missed_after_a_move_comes_back_to_the_new_line()
    {
        using var game = new BoardGame(BoardGame.Beats(20, 0.35f), configure: Adapt);
        game.PressStart();
        new ScriptedPlayer(game).PlayUntil(() => Counter.tile_hit == 2);
        PressNext(game, 4);
        // Nobody plays on, so the next tile is missed; the second after it gives the tile time to
        // come back.
        game.Host.Until(() => game.Core.isEnded);
        game.Host.Run(1);
        Assert.Equal(game.Core.perfectLine.WorldPosition.Y, GamePlayLoseLogic.Instance.GetLowestTile()!.MiddleY, 0.01f);
    }

    [Theory]
    [InlineData(CosmeticController.THEME_DEFAULT)]
    [InlineData("OST")]
    public void A_fixed_line_stands_at_its_height_in_any_theme_with_the_lane_flashes_on_it(string theme)
    {
        using var game = LocalServices.StartGame();
        // Both preferences are set before the song is played. The height is a share of the view,
        // so it is compared in viewport coordinates.
        Prefs.SetInt("PREF_IS_FIXED_PERFECT_LINE", 1);
        Prefs.SetFloat("PREF_PERFECT_LINE_POSITION", 0.32f);
        var core = Themes.ThemedGame.Play(game, theme);
        Assert.Equal(0.32f, core.cam.WorldToViewport(core.perfectLine.WorldPosition).Y, 0.001f);
        Assert.All(GameDriver.Find<TapEffects>().beams,
            beam => Assert.Equal(core.perfectLine.WorldPosition.Y, beam.Node.WorldPosition.Y, 0.001f));
    }

    /// <summary>With the shipped configuration. Set STARLUME_ALL_SONGS to try every shipped song.</summary>
    [Fact]
    public void A_player_whose_presses_wander_up_and_down_finishes_shipped_songs_with_all_stars()
    {
        List<int> songs = [101];
        if (Environment.GetEnvironmentVariable("STARLUME_ALL_SONGS") != null)
        {
            // This game is there to read the song list, and is closed before each song gets its
            // own. The numbers tried are 101 to 199, without those that have no song.
            using var game = new GameDriver();
            songs = [.. Enumerable.Range(101, 99).Where(id => ConfigManager.Instance.configSongData!.GetSongDataItemById(id) != null)];
        }

        Assert.All(songs, id =>
        {
            using var game = new GameDriver();
            var core = game.PlaySong(id);
            var player = new ScriptedPlayer(game.Host, core);
            var moves = 0;
            MessageBus.Instance.Subscribe(MessageBusType.SyncLineChanged, _ => moves++);
            // Heights in the view, by small steps and by leaps between the line's limits
            float[] heights = [-4.4f, -1.5f, 0.5f, -1, -2.5f, 2.8f, -6];
            // Each height serves three hits in turn: hits 0 to 2 use -4.4, 3 to 5 use -1.5, and 21
            // begins again. With the line at -4.4 and a height of -1.5, Late is -2.9, which means
            // a press above the line.
            core.OnTileHit_PointerDown += (_, _) => player.Late = core.perfectLine.Y - heights[Counter.tile_hit / 3 % heights.Length];
            // The last condition ends the wait when the song is over with fewer stars, so that the
            // check below fails instead of the wait.
            player.PlayUntil(() => Counter.star == 3 || core.isEnded || core.isExtendCoinEndGame && core.activeTiles.Count == 0);
            Assert.Equal((3, "", 0), (Counter.star, GamePlaySceneController.reasonGameLose, Counter.continue_count));
            // Guards against a song finished with a line that hardly moved.
            Assert.True(moves > 10, $"The line moved {moves} times.");
        });
    }

    /// <summary>Presses the next tile when its middle is so far above the line.</summary>
    private static void PressNext(BoardGame game, float aboveLine)
    {
        var core = game.Core;
        // Without an unhit tile the comparison with null is false, so the wait goes on. A negative
        // distance lets the tile pass below the line first.
        game.Host.Until(() => core.activeTiles.Find(tile => !tile.isHit)?.MiddleY <= core.perfectLine.WorldPosition.Y + aboveLine);
        var place = new Vector2(core.LaneX(core.activeTiles.Find(tile => !tile.isHit)!.lane), core.perfectLine.WorldPosition.Y + aboveLine);
        game.Host.Tap(core.cam.WorldToScreen(place));
    }
}
