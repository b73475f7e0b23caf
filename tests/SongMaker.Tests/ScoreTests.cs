/*
 * Checks the reader that turns voices in a text notation into notes, and that the shipped charts
 * still equal what their scores produce. Bars here have eight units of an eighth note each.
 */
using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Tests;

public class ScoreTests
{
    private const int Eighth = Ticks.PerQuarter / 2;

    /// <summary>
    /// Expected notes are pitch+length in units. In the first row the key of G makes F 66, =F keeps
    /// it at 65 until the bar line, and the F of the next bar is 66 again.
    /// </summary>
    [Theory]
    [InlineData("accidentals hold for their bar", "G", "F=FF^G G4 | F8 |", "66+1 65+1 65+1 68+1 68+4 66+8")]
    [InlineData("octaves and lengths", "C", "C,c'2 (3GGG c/ c/ B2 |", "48+1 84+2 67+0.667 67+0.667 67+0.667 72+0.5 72+0.5 71+2")]
    [InlineData("dotted pairs and ties", "C", "c>d e2 e4- | e4 z4 |", "72+1.5 74+0.5 76+2 76+8")]
    [InlineData("marks", "C", "!c (d e) [cc] z3 |", "72+1 Pair|74+1 Slide1|76+1 Slide1|72+1 Roll2|72+1 Roll2")]
    public void Voices_are_read(string what, string key, string voice, string expected)
    {
        // Rows whose expectation contains a bar sign also compare gestures and groups.
        var hasMarks = expected.Contains('|');
        var notes = VoiceReader.Read(voice, new Key(key), Eighth, 8 * Eighth, out _).Select(note =>
            FormattableString.Invariant($"{note.Pitch}+{Math.Round((double)note.Length / Eighth, 3)}")
                + (hasMarks ? $" {note.Gesture}{(note.Group > 0 ? note.Group : "")}" : ""));

        Assert.Equal((what, expected), (what, string.Join(hasMarks ? '|' : ' ', notes)));
    }

    [Fact]
    public void A_bar_of_the_wrong_length_is_refused()
    {
        // The second bar has 4 + 2 + 1 = 7 units.
        var error = Assert.Throws<FormatException>(() => VoiceReader.Read("c8 | c4 d2 e | f8 |", new Key("C"), Eighth, 8 * Eighth, out _));

        Assert.StartsWith("bar 2 has 7 units in place of 8", error.Message);
    }

    [Fact]
    public void Shipped_charts_and_the_song_table_were_made_from_the_scores_as_they_stand()
    {
        // A missing file counts as stale too.
        var stale = Workshop.Find().Charts().Where(
            file => !File.Exists(file.Path) || !File.ReadAllBytes(file.Path).AsSpan().SequenceEqual(file.Content));

        Assert.Empty(
            stale.Select(
                file => $"{Path.GetFileName(file.Path)}: run \"SongMaker charts\", or \"SongMaker songs\" when the music changed too"));
    }
}
