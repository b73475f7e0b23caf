/*
 * Checks how taps that land off the place of the first one shift the older board's notes, through
 * IncreasePressSuccessSync and the offset kept in distanTouchFalse. The first test feeds taps to a
 * board that has not been started. The others play a board up to some state and then call Sync,
 * which sends a reference tap and a second one off by the wanted height. The reference has to come
 * before the tap measured against it, and places and counts are read before Sync so that the
 * change can be told.
 */
namespace Starlume.Game.Tests.OlderEngine;

/// <summary>The notes come to where the player taps.</summary>
public class TapSyncTests
{
    /// <summary>
    /// The further off a tap is, the fewer are needed: at 101 the sixth in a row moves the notes,
    /// at -221 the third, at 301 the first. A tap on the other side or at 0 breaks the run, so
    /// three and three around it do not add up. Offsets count from the first tap, not from the last
    /// move, hence 602 and not 903 in the last row.
    /// </summary>
    [Theory]
    [InlineData("301", 301)]
    [InlineData("101 101 101 101 101", 0)]
    [InlineData("101 101 101 101 101 101", 101)]
    [InlineData("101 101 101 -101 101 101 101", 0)]
    [InlineData("101 101 101 0 101 101 101", 0)]
    [InlineData("-221 -221", 0)]
    [InlineData("-221 -221 -221", -221)]
    // The second one in a row at the highest level is only counted.
    [InlineData("301 602", 301)]
    [InlineData("301 602 602", 602)]
    public void Taps_that_land_off_the_first_one_often_enough_move_the_coming_notes(string taps, int moved)
    {
        using var game = new OlderBoard(OlderBoard.Notes(40));
        Tap(0, 0);
        var order = 1;
        foreach (var tap in taps.Split(' ')) Tap(order++, int.Parse(tap, System.Globalization.CultureInfo.InvariantCulture));
        Assert.Equal(moved, game.Board.distanTouchFalse, 0.5f);

        // The board takes world positions, so the height is added to the base of -480 in the line
        // root's own units and then converted.
        void Tap(int note, float height) =>
            game.Board.IncreasePressSuccessSync(new NoteData { noteOrder = note }, game.Board.lineRoot.ToWorld(new(400, -480 + height)));
    }

    [Fact]
    public void Notes_in_view_stay_and_those_above_move_with_the_taps()
    {
        using var game = new OlderBoard(OlderBoard.Notes(40, 0.3f));
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 4);
        // The limit and the places must be read before Sync, which moves the notes.
        var top = game.Board.GetTopPositionY();
        var places = game.Board.listNoteActive.ToDictionary(note => note, note => note.Node.Y);
        Sync(game, 350);
        Assert.All(places, place => Assert.Equal(place.Value >= top ? 350 : 0, place.Key.Node.Y - place.Value, 0.5f));
        // Without a note above the limit, the check before this one would pass with nothing moved.
        Assert.Contains(places, place => place.Value >= top);

        game.Game.ContinueGame(afterPausing: true);
        Assert.All(game.Board.listNoteActive, note => Assert.Equal(note.posNative.Y, note.Node.Y));
    }

    [Theory]
    [InlineData(true, 0)]
    // The generation before leaves the board as it is.
    [InlineData(false, 350)]
    public void Notes_made_after_a_continue_stand_in_line_with_the_others(bool isPutBack, int moved)
    {
        using var game = new OlderBoard(OlderBoard.Notes(40, 0.3f));
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 4);
        Sync(game, 350);
        if (isPutBack) game.Game.ContinueGame(afterPausing: true);
        game.Game.GenerateNextTile2();
        // This tap lies between two generations while cacheForContinue is set. The newest notes
        // must keep the offset of the row, 0 or 350, whatever the tap's own distance.
        game.Board.cacheForContinue = true;
        game.Board.IncreasePressSuccessSync(new NoteData { noteOrder = 30 }, game.Board.lineRoot.WorldPosition);
        game.Game.GenerateNextTile2();
        Assert.All(game.Board.listNoteActive.TakeLast(3), note => Assert.Equal(moved, note.Node.Y - note.posNative.Y, 0.5f));
    }

    [Fact]
    public void Notes_that_would_come_down_onto_others_are_replaced()
    {
        var notes = OlderBoard.Notes(60, 0.3f);
        using var game = new OlderBoard(notes);
        game.PressStart();
        game.PlayUntil(() => Counter.pefect == 6);
        var (made, count) = (game.Game.numTileGenerated, game.Board.listNoteActive.Count);
        Sync(game, -400);
        // More tiles were made while the count of active notes stayed the same, so a new note came
        // for each one taken away.
        Assert.True(game.Game.numTileGenerated > made);
        Assert.Equal(count, game.Board.listNoteActive.Count);
        var heights = game.Board.listNoteActive.Select(note => note.Node.Y).ToArray();
        Assert.Equal(heights.Order(), heights);
        // Playing on to three stars shows that the replaced notes can still be hit in turn.
        game.PlayUntil(() => StarlumeGameplayData.Instance.Star == 3);
    }

    [Theory]
    [InlineData(600, 600)]
    [InlineData(1200, 900)]
    public void A_long_note_that_reaches_out_of_view_makes_room_but_never_grows(int height, int kept)
    {
        var notes = OlderBoard.Notes(20, seconds: 1);
        // A duration is the height divided by 1500, so 600 lasts about 0.4 seconds and 1200 about
        // 0.8.
        foreach (var note in notes) (note.type, note.duration) = (NoteDataType.Multi, height / 1500f + 0.0001f);
        using var game = new OlderBoard(notes);
        game.PressStart();
        // The note starts 100 below the top of the view and ends above it. Coming down by 300, the
        // one of 1200 is cut to 900, while the one of 600 keeps its height.
        game.Host.Until(() => game.Next.Node.Y < game.Board.GetTopPositionY() - 100);
        Sync(game, -300);
        Assert.Equal(kept, game.Next.height, 1f);
    }

    private static void Sync(OlderBoard game, float height)
    {
        // The reference follows the camera, and both taps are built from it, so they differ by
        // exactly the height asked for.
        var reference = game.Board.lineRoot.ToLocal(game.Board.noteCamera.Node.WorldPosition).Y - 480;
        game.Board.IncreasePressSuccessSync(new NoteData { noteOrder = 0 }, game.Board.lineRoot.ToWorld(new(400, reference)));
        // A single tap is enough because the callers pass offsets of 300 or more either way;
        // smaller ones would need a run of taps.
        game.Board.IncreasePressSuccessSync(new NoteData { noteOrder = 30 }, game.Board.lineRoot.ToWorld(new(400, reference + height)));
    }
}
