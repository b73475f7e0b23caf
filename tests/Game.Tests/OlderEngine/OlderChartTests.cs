/*
 * Writes small MIDI charts, has MidiNoteGenerator read them and compares the resulting notes. A
 * note is written as pitch@start+length in ticks, so 960 ticks are one second at the first tempo.
 * The song's sections, speeds and id also shape the result; they reach the reader through
 * GlobalService, and tests change the shared song or configuration before they read. Most charts
 * use difficulty 3, whose notes lie around pitch 96.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Charts;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>Charts with all difficulties, as the older engine reads them. A quarter is 480 ticks and half a second.</summary>
public sealed class OlderChartTests : IDisposable
{
    private readonly Headless _world = new();
    /// <summary>
    /// Three sections start at 0, 2 and 4 seconds, and the middle one runs at double speed.
    /// </summary>
    private readonly ConfigSongDataItem _song = new() { id = 7, str_SongClip = "0;2;4", str_SongSpeed = "1;2;1" };

    public OlderChartTests()
    {
        ConfigManager.Instance.configs = new GameConfigModel();
        GlobalService.Instance.CurrentSongPlay = _song;
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0, "60 64")]
    [InlineData(1, "72 76 90 0")]
    [InlineData(2, "84 88")]
    [InlineData(3, "96 102")]
    [InlineData(4, "120 124")]
    public void Each_difficulty_has_its_band_and_strange_pitches_are_easy(int difficulty, string pitches)
    {
        // 90 and 0 lie in no band and end up in difficulty 1. The notes are half a second apart,
        // so none form pairs or push each other out.
        string[] all = ["60", "64", "72", "76", "84", "88", "90", "96", "102", "120", "124", "0"];
        var notes = Read(string.Join(' ', all.Select((pitch, i) => $"{pitch}@{i * 480}+40")), difficulty);
        Assert.Equal(pitches, string.Join(' ', notes.Select(note => note.nodeID)));
    }

    /// <summary>
    /// 86 ticks are 0.0896 seconds and still a short note, 87 are 0.0906 and a long one. Two ticks
    /// apart make a pair, 48 are too close and lose the second note, and 192 are enough. During a
    /// long note others are dropped, but one that starts at its very end stays.
    /// </summary>
    [Theory]
    [InlineData("96@0+86 96@480+87", "0 Single | 0.5 Multi")]
    [InlineData("96@0+40 97@2+40", "0 Dual_Single")]
    [InlineData("96@0+480 97@2+480", "0 Dual_Multi")]
    [InlineData("96@0+40 97@48+40 98@192+40", "0 Single | 0.2 Single")]
    [InlineData("96@0+480 97@400+100 98@480+40", "0 Multi | 0.5 Single")]
    // The reader hears of a note when it ends: the long one comes after the short one, which leaves it no room.
    [InlineData("96@0+480 97@100+40 98@600+40", "0.1 Single | 0.6 Single")]
    public void Notes_form_pairs_or_give_way(string notes, string expected) =>
        Assert.Equal(expected,
            string.Join(" | ", Read(notes).Select(note => FormattableString.Invariant($"{note.timeAppear:0.#} {note.type}"))));

    [Fact]
    public void The_longest_gap_of_the_configuration_drops_notes_and_two_songs_have_no_pairs()
    {
        ConfigManager.Instance.configs!.TIME_MAXIMUM_SKIP_NOTE = 0.3f;
        // The notes are 0.2 seconds apart, enough without this setting but less than the 0.3 asked
        // for here.
        Assert.Single(Read("96@0+40 97@192+40"));
        // The reader sees this change because GlobalService holds the same song object. Two notes
        // that would form a pair then leave one single note.
        _song.id = 5;
        Assert.Equal(NoteDataType.Single, Assert.Single(Read("96@0+40 97@2+40")).type);
    }

    [Fact]
    public void Sections_speeds_and_milestones_come_from_the_song_and_the_tempo_is_the_first()
    {
        // The second tempo would halve the distances after tick 960. It is ignored: the notes stay
        // a whole second apart.
        var chart = new ChartWriter("", (0, 500_000), (960, 250_000));
        var notes = Read(chart.Notes("main", string.Join(' ', Enumerable.Range(0, 6).Select(i => $"96@{i * 960}+40"))));
        // The stretched time is the section's start plus the time since then, divided by its
        // speed: 3 becomes 2 + 1/2 = 2.5, and 5 becomes 4 + 1/1 = 5. The border note at 4 is still
        // reckoned in the middle section, 2 + 2/2 = 3.
        Assert.Equal([0f, 1, 2, 3, 4, 5], notes.Select(note => note.timeAppear));
        // A note on the border belongs to the new section, but not yet to its stretched time.
        Assert.Equal([0f, 1, 2, 2.5f, 3, 5], notes.Select(note => note.timeAppearScaleApplied));
        Assert.Equal([1, 1, 2, 2, 3, 3], notes.Select(note => note.indexTrack));
        // Each of the three sections has just two notes, a first and a last, so every note here is
        // a milestone.
        Assert.Equal([1, 2, 3, 4, 5, 6], notes.Select(note => note.noteEvent));
        Assert.True(notes[^1].isLastNote);
    }

    [Fact]
    public void Two_notes_in_a_row_share_neither_lane_nor_partner()
    {
        var lanes = Read(string.Join(' ', Enumerable.Range(0, 60).Select(i => $"96@{i * 240}+40"))).Select(note => note.laneIndex).ToList();
        // An odd sum means that an even lane follows an odd one or the reverse. This rules out the
        // same lane as well as the pairs 0 and 2, 1 and 3.
        Assert.All(lanes.Zip(lanes.Skip(1)), pair => Assert.Equal(1, (pair.First + pair.Second) % 2));
        Assert.Equal(4, lanes.Distinct().Count());
    }

    [Fact]
    public void What_is_no_chart_is_told()
    {
        var errors = new List<string>();
        new MidiNoteGenerator().GenerateNotes([], 3, onError: errors.Add);
        new MidiNoteGenerator().GenerateNotes("<html>"u8.ToArray(), 3, onError: errors.Add);
        Assert.Equal(["MIDI file is empty", "Midi Failed to Load!"], errors);
        // Pitch 60 belongs to difficulty 0, so nothing is left for difficulty 3. Read passes no
        // error handler, and the failure arrives as an exception.
        Assert.Throws<InvalidDataException>(() => Read("60@0+40"));
    }

    private static List<NoteData> Read(string notes, int difficulty = 3) => Read(new ChartWriter("").Notes("main", notes), difficulty);

    /// <summary>
    /// Relies on the reader calling onComplete before GenerateNotes returns; otherwise the result
    /// would be null.
    /// </summary>
    private static List<NoteData> Read(ChartWriter chart, int difficulty = 3)
    {
        List<NoteData>? read = null;
        new MidiNoteGenerator().GenerateNotes(chart.ToArray(), difficulty, onComplete: notes => read = notes);
        return read!;
    }
}
