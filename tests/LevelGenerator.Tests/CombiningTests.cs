/*
 * Checks how onsets of several channels become one list of notes, and how TPMSettings measures and
 * limits the rate of notes. Notes opens a song through the fixture's generator and passes it to
 * TPMControlDownbeat with the shared settings. xUnit makes a new instance of the class for each
 * test, so a test may change the song and the settings freely.
 */
using StagemillSchema;
using static Stagemill.Tests.Fixture;

namespace Stagemill.Tests;

public class CombiningTests
{
    private readonly TPMSettings _settings = new(100, 25, 300, 30);
    private readonly GeneralT _song = new()
    {
        Duration = 10_000,
        OnsetBeat = [new()],
        OnsetMelody = [.. new uint[] { 200, 1600, 2950, 3200 }.Select(time => new OnsetMelodyT { Time = time, Duration = 300, Midi = 60 })],
    };

    [Fact]
    public void Lower_channels_fill_the_gaps_of_the_vocal_line_with_copies()
    {
        _song.OnsetVocal = [new() { Time = 1000, Duration = 500, Midi = 70 }, new() { Time = 3000, Duration = 500, Midi = 70 }];
        _song.OnsetDrum = [.. new uint[] { 0, 1200, 2000, 2300, 10_000 }.Select(time => new OnsetDrumT { Time = time, Duration = 50 })];
        _song.OnsetInstrument = [new() { Time = 2100, Duration = 300 }, new() { Time = 9500, Duration = 900, Midi = 50 }];
        var generator = Open(_song);
        // Times go from milliseconds to seconds, and the priority tells the channel: 0 voice, 1
        // melody, 2 drums, 3 instruments. The drum at 1.2 falls into the voice's 1 to 1.5 and is
        // dropped, while the one at 2 fits and is lengthened from 0.05 to 0.2. The last instrument
        // is cut at the song's end, from 0.9 to 0.5.
        Assert.Equal(
            [(0.2f, 0.3f, 1, 60), (1, 0.5f, 0, 70), (1.6f, 0.3f, 1, 60), (2, 0.2f, 2, 40), (2.3f, 0.2f, 2, 40), (2.95f, 0.2f, 1, 60),
                (3, 0.5f, 0, 70), (9.5f, 0.5f, 3, 40)],
            Notes(generator)!.Select(note => (note.Time, note.Duration, note.Priority, note.Midi)));
        // The drums of the generator keep their own values, so the lengthened notes above must be
        // copies.
        Assert.All(generator.DrumOnset!, drum => Assert.Equal((0.05f, 0, 0), (drum.Duration, drum.Priority, drum.Midi)));
    }

    [Fact]
    public void The_melody_leads_without_a_voice_and_beats_are_required()
    {
        Assert.Equal([0, 0, 0, 0], Notes(Open(_song))!.Select(note => note.Priority));
        _song.OnsetMelody = [];
        Assert.Null(Notes(Open(_song)));
        // The melody is still empty, so the exception also shows that missing beats count before
        // missing notes.
        _song.OnsetBeat = [];
        Assert.Throws<NoteTPMControlDownbeatException>(() => Notes(Open(_song)));
    }

    [Fact]
    public void The_rate_is_measured_in_windows_that_end_before_the_last_note()
    {
        _settings.UpdateCalculatedTPMAndAVGTPM([.. Enumerable.Range(0, 11).Select(second => new NoteData(second, 0.1f, 0, 0))]);
        _settings.UpdateMaxMinEffectiveTPM();
        // The numbers fit a window of 3 seconds moved by 0.2: it holds 4 notes from a whole
        // second, 80 a minute, and otherwise 3, which is 60.
        Assert.Equal((35, 80, 60), (_settings.CalculatedTPM!.Length, _settings.CalculatedTPM[0], _settings.CalculatedTPM[1]));
        // Of the 35 windows 7 have 80 and 28 have 60, so the average is (560 + 1680) / 35 = 64.
        Assert.Equal((64, 60, 80), (_settings.EffectiveAVG, _settings.EffectiveMin, _settings.EffectiveMax));
    }

    [Fact]
    public void Settings_are_clamped_and_compared_by_value()
    {
        var rates = new TPMSettings(0, 25, 5000, 0, 3, 30);
        Assert.Equal((1, 1000, 0.01f), (rates.TargetAVG, rates.MaxAllowed, rates.TimeStep));
        var changed = new OnsetCombineSettings { MinValidBeatPowerDB = 1 };
        Assert.True(changed == new OnsetCombineSettings(changed) && changed != new OnsetCombineSettings() && changed != null);
    }

    private List<NoteData>? Notes(StagemillGenerator generator) => new TPMControlDownbeat().GetTPMNotes(generator, _settings);
}
