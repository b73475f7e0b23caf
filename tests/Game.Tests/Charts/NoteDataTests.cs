/*
 * Checks how a note is copied and how it is printed. The copy test fills the public fields through
 * reflection, so a field added to NoteData is covered without touching the test, provided that
 * Value knows its type. The log test pins the initial values of a new note through its text.
 */
namespace Starlume.Game.Tests.Charts;

public class NoteDataTests
{
    [Fact]
    public void A_clone_has_every_value_but_the_tutorial_mark_and_shares_no_list()
    {
        var source = new NoteData();
        var next = 3;
        // The counter gives numeric fields different values, so a copy that mixes up two of them
        // is noticed as well as one that forgets a field.
        foreach (var field in typeof(NoteData).GetFields())
        {
            field.SetValue(source, Value(field.FieldType, next++));
        }

        var copy = source.Clone();

        foreach (var field in typeof(NoteData).GetFields().Where(f => f.Name != nameof(NoteData.tutorial2_firstNote)))
        {
            // Lists are compared by their elements here, so a shared list would pass too; emptying
            // the lists of the copy below is what shows that they are separate.
            Assert.Equal(field.GetValue(source), field.GetValue(copy));
        }
        Assert.False(copy.tutorial2_firstNote);
        copy.segmentLane!.Clear();
        copy.segmentMidi!.Clear();
        copy.segmentDurationScaled!.Clear();
        Assert.True(source.segmentLane!.Count == 1 && source.segmentMidi!.Count == 1 && source.segmentDurationScaled!.Count == 1);
        // Lists that were never set are null, and cloning must leave them null instead of failing
        // on them.
        Assert.Null(new NoteData().Clone().segmentLane);
    }

    [Fact]
    public void The_log_line_of_a_fresh_note_shows_the_initial_values() => Assert.Equal(
        "[NoteData] indexTrack: 0 noteOrder: 0 timeAppear: 0 timeAppearScaleApplied: 0 duration: 0"
        + " durationScaleApplied: 0 noteEvent: -1 speedBegin: 1 type: Single nodeID: 0 stringIndex: 0"
        + " timeKeepSong: 0.2 isLastNote: False",
        new NoteData().ToString());

    /// <summary>
    /// A field of any other type throws, which fails the copy test until a branch for that type is
    /// added.
    /// </summary>
    private static object Value(Type type, int n) =>
        type == typeof(int) ? n
        : type == typeof(float) ? n + 0.5f
        : type == typeof(bool) ? true
        : type == typeof(NoteDataType) ? NoteDataType.Slide
        : type == typeof(List<int>) ? new List<int> { n }
        : type == typeof(List<float>) ? new List<float> { n }
        : throw new NotSupportedException(type.Name);
}
