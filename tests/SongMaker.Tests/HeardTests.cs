/*
 * Compares the notes that the game reads from a shipped chart with the onsets heard in its
 * finished sound, phase by phase. GenerateNotes hands its notes to a callback, which must have run
 * before the loop.
 */
using Starlume.SongMaker.Sound;

namespace Starlume.SongMaker.Tests;

public class HeardTests
{
    /// <summary>The song's phases are played 5 and 10 % faster than they are written.</summary>
    [Fact]
    public void The_game_places_notes_where_the_finished_sound_has_them_also_in_livelier_phases()
    {
        var chart = Workshop.Find().Charts().Select(file => file.Path).Single(path => path.EndsWith("korobeiniki.mid"));
        var sound = OggFile.Read(Path.ChangeExtension(chart, ".ogg"));
        var notes = new List<NoteData>();
        new MidiGeneratorNew(new ChartFeatures()).GenerateNotes(File.ReadAllBytes(chart), new ConfigSongDataItem { noteTimeUnit = 250 },
            onComplete: read => notes = read.Notes);

        foreach (var phase in notes.GroupBy(note => note.indexTrack))
        {
            var offsets = phase.Select(note => Onsets.Offset(sound, note.timeAppearScaleApplied)).Order().ToList();
            // The median has to lie within 5 ms; a few misheard onsets hardly move it.
            Assert.Equal(0, offsets[offsets.Count / 2], 0.005);
        }
        Assert.Equal(3, notes.Select(note => note.indexTrack).Distinct().Count());
    }
}
