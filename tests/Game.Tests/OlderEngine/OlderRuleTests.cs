/*
 * Checks the older engine's arithmetic: prices, points, grades, lanes, positions and times. Most
 * tests build an OlderBoard and ask it one question directly, with Counter, the profile or the
 * song set by hand just before. The tests of crowded notes and of boxes let the game run, since
 * those effects show only over time. The board has to exist first, as the shared statics that are
 * read and changed belong to its session.
 */
using Starlume.Engine;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>Rules of the older engine that need no play.</summary>
public class OlderRuleTests
{
    [Fact]
    public void A_continue_costs_more_each_time_and_needs_a_part_of_the_best_score()
    {
        using var game = new OlderBoard(OlderBoard.Notes(20));
        var prices = new List<int>();
        // The loop's step is the continue itself, so each price is read before it is used up. It
        // ends when CanContinue refuses, after four.
        for (; game.Game.CanContinue(); game.Game.ContinueGame(afterPausing: false)) prices.Add(game.Game.GetPriceForContinuePlaying());
        Assert.Equal([5, 10, 15, 20], prices);

        game.Begin();
        // A continue after a pause does not raise the price, so the fresh game still asks 5.
        game.Game.ContinueGame(afterPausing: true);
        Assert.Equal(5, game.Game.GetPriceForContinuePlaying());
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.SongData["1"] = new PlayerSongModel { score = 1000 };
        Counter.score = 799;
        Assert.False(game.Game.CanContinue());
        // With a best score of 1000 the border is 800, that is 80 percent: one point less is
        // refused.
        Counter.score = 800;
        Assert.True(game.Game.CanContinue());
    }

    /// <summary>
    /// Mode 0 adds the 7 handed over and counts no grade. With smooth play at 3, Good and Other
    /// bring a perfect tap's 5 points but are still counted under their own grade.
    /// </summary>
    [Theory]
    [InlineData(0, Perfect, 5, "1 0 0")]
    [InlineData(0, Good, 3, "0 1 0")]
    [InlineData(0, Other, 1, "0 0 1")]
    [InlineData(0, 0, 7, "0 0 0")]
    [InlineData(3, Good, 5, "0 1 0")]
    [InlineData(3, Other, 5, "0 0 1")]
    public void Taps_bring_points_by_their_grade(int smoothPlay, int mode, int points, string counted)
    {
        using var game = new OlderBoard(OlderBoard.Notes(20), configure: () => Prefs.SetInt(ABTestManager.SmoothPlayKey, smoothPlay));
        game.Game.IncreaseAndShowScore(mode, 7);
        Assert.Equal((points, counted), (Counter.score, $"{Counter.pefect} {Counter.good} {Counter.bad}"));
        // A song that is only listened to adds nothing, so the score stays as it was.
        game.Game.isListenThisSong = true;
        game.Game.IncreaseAndShowScore(mode, 7);
        Assert.Equal(points, Counter.score);
    }

    /// <summary>
    /// A tap 400 or more from the line is Other whatever the note does. Nearer taps go by the
    /// note's middle: 200 away is Perfect, 300 is Good and 500 is Other.
    /// </summary>
    [Theory]
    [InlineData(399, 200, Perfect)]
    [InlineData(400, 0, Other)]
    [InlineData(-400, 0, Other)]
    [InlineData(0, 300, Good)]
    [InlineData(0, -500, Other)]
    public void A_tap_near_the_line_is_graded_by_the_note_s_middle(float tapAboveLine, float middleAboveLine, int grade)
    {
        using var game = new OlderBoard(OlderBoard.Notes(20));
        var (note, line) = (game.Next, new System.Numerics.Vector2(0, 5000));
        // A note's Y is its lower edge and its middle is 240 higher. For 200 above the line at
        // 5000 that gives 4960.
        note.Node.Y = line.Y + middleAboveLine - 240;
        Assert.Equal(grade, note.GetModePerfect(line, line with { Y = line.Y + tapAboveLine }));
    }

    [Fact]
    public void Notes_avoid_the_lanes_of_those_before_them_and_rise_with_the_loops()
    {
        var notes = OlderBoard.Notes(4, seconds: 20);
        foreach (var note in notes) note.laneIndex = 1;
        notes[2].type = NoteDataType.Dual_Single;
        (notes[3].laneIndex, notes[3].duration) = (3, 1);
        using var game = new OlderBoard(notes);
        var active = game.Board.listNoteActive;
        // Twice in lane 1: the second one moves. The pair is in lanes 1 and 3, and what follows it in neither.
        Assert.Equal([1, 2, 1, 3, 0], active.Take(5).Select(note => note.indexColumn));
        // The first round has five entries, four notes and a partner, so entry 5 opens the second
        // round. It lies 63 s of 1500 units and a gap of 2000 higher, 96500 in all.
        Assert.Equal((61 + 1 + 1) * 1500 + 2000, active[5].posNative.Y - active[0].posNative.Y);
        // The last note of a round, at 61 s, keeps the song for whatever remains of the clip.
        Assert.Equal(game.Sound.Clip!.Length - 61, notes[3].timeKeepSong, 0.01);
    }

    [Fact]
    public void Notes_that_would_come_up_in_view_are_skipped_but_their_stars_count()
    {
        // 0.05 s are only 75 units, far less than a note's height, so the board cannot keep up
        // with all of them.
        var notes = OlderBoard.Notes(60, seconds: 0.05f);
        using var game = new OlderBoard(notes);
        Assert.Equal(10, game.Board.listNoteActive.Count);
        game.PressStart();
        game.PlayUntil(() => StarlumeGameplayData.Instance.Star == 3);
        Assert.True(Counter.pefect + Counter.good + Counter.bad < notes.Count);
        // Skipped notes are not tapped but still add their press point; otherwise the stars would
        // be out of reach.
        Assert.True(StarlumeGameplayData.Instance.InGamePointPress >= notes.Count);
    }

    [Fact]
    public void Times_of_the_chart_become_times_of_the_sound()
    {
        using var game = new OlderBoard(OlderBoard.Notes(20));
        var song = GlobalService.Instance.CurrentSongPlay!;
        song.UpdateSongTrackClip("0;60");
        song.UpdateSongSpeed("1;2");
        // The second part starts at 60 s and runs at double speed: 50 stays 50, and 70 becomes 60
        // + 10 / 2 = 65.
        Assert.Equal([50, 65], new[] { 50f, 70f }.Select(RovevazaZoundControlSyncOp3.GetClipTime));

        game.Board.audio1!.PlaySound(new NoteData(), 5, 0.5f, speed: 4);
        // A speed of 4 is cut to a pitch of 3.
        Assert.Equal((3, true), (game.Sound.Pitch, game.Sound.IsPlaying));
    }

    [Fact]
    public void Three_boxes_ride_beside_the_notes_of_a_game()
    {
        using var game = new OlderBoard(OlderBoard.Notes(60));
        GameConsts.isPlayAuto = true;
        game.PressStart();
        var seen = new HashSet<NoteBonus>();
        var diamonds = PlayerDataService.Instance.GetPlayerData().Ruby;
        game.Host.Until(() =>
        {
            foreach (var box in game.Board.lineRoot.AllInChildren<NoteBonus>())
            {
                // A riding box must be two lanes from its note. Once it is finished or its note is
                // gone, its lane is compared with itself, which holds.
                Assert.Equal(box.isFinish || !box.noteFollow.Alive() ? box.indexColumn : (box.noteFollow.indexColumn + 2) % 4,
                    box.indexColumn);
                // Tapped once, on first being seen below the line; `seen` keeps later frames from
                // tapping it again.
                if (box.Node.Y < game.Line && seen.Add(box)) game.Host.Tap(game.At(box, 240));
            }

            return seen.Count == 3;
        }, 200);
        // Each of the three boxes brought one diamond.
        Assert.Equal((diamonds + 3, 3), (PlayerDataService.Instance.GetPlayerData().Ruby, GlobalService.Instance.BoxEventInGame));
    }
}
