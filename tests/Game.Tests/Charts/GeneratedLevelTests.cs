/*
 * Tests levels made from a music analysis instead of a chart, from whole games down to single
 * steps. The first tests play songs through the driver; the next ones build small analyses with
 * Vocal and Analysis and pass them through Generate, which turns the generator's callbacks into
 * one result. The rest call onset selection, tile merging and lane assignment directly with
 * hand-made notes. Times are milliseconds in an analysis and seconds in the notes.
 */
using Stagemill;
using StagemillSchema;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using Onset = Stagemill.NoteData;

namespace Starlume.Game.Tests.Charts;

public sealed class GeneratedLevelTests
{
    [Theory]
    [InlineData("Ode to Joy")]
    [InlineData("Drunken Sailor")]
    [InlineData("Twinkle, Twinkle, Little Star")]
    public void A_shipped_analysis_gives_a_good_level_that_can_be_played_to_its_end(string name)
    {
        using var game = new GameDriver(framesPerSecond: 30);
        GeneratedLevels.Open();
        game.Tap(name);
        game.Until(game.TapStartTile, 60);
        var core = GamePlayCore.Instance;
        var song = core.Level.Song;
        var notes = core.noteDatas;
        Assert.InRange(song.speedByNoteBot, 14, 24);
        // The speed found for the level belongs to the song being played; the entry in the song
        // list must keep its 0.
        Assert.Equal(0, GameDriver.Song(song.id).speedByNoteBot);
        Assert.InRange(notes.Count(note => note.duration > 0), 5, notes.Count / 3);
        Assert.InRange(notes.Count(GeneratedLanes.IsDouble), 6, notes.Count / 4);
        // No lane may hold fewer than an eighth or more than half of the notes, so a level that
        // leans on one or two lanes fails.
        Assert.All(notes.CountBy(note => note.laneIndex), lane => Assert.InRange(lane.Value, notes.Count / 8, notes.Count / 2));
        Assert.All(notes.Zip(notes.Skip(1)), pair => Assert.NotEqual(pair.First.laneIndex, pair.Second.laneIndex));
        // Zero is allowed because the two notes of a double tile appear together.
        Assert.All(notes.Zip(notes.Skip(1)), pair => Assert.InRange(pair.Second.timeAppear - pair.First.timeAppear, 0, 2.5));

        var stars = 0;
        // Must be attached before the play starts, since the last reported count is what is
        // compared at the end.
        StarCrownManager.onStarChange += (star, _) => stars = star;
        new ScriptedPlayer(game.Host, core).PlayUntil(() => !core.isPlaying);
        // As many hits as notes means that the scripted player missed nothing; a level with an
        // unreachable tile would fall short.
        Assert.Equal((notes.Count, 3), (Counter.tile_hit, stars));
    }

    [Fact]
    public void An_analysis_of_the_content_service_needs_no_test_group()
    {
        using var game = new GameDriver(framesPerSecond: 30);
        var (content, song) = (QVNHelper.Instance, GameDriver.Song(101));
        song.forceLinkS3 = 0;
        song.qvnID = "analysed";
        song.noteTimeUnit = 0;
        // Registers the analysis and its audio in the local cache under the slots the game looks
        // them up by. Both must be there before the device goes offline, as nothing can be fetched
        // after that.
        foreach (var (slot, name) in new[] { (content.CurrentLevelDataSlotId, "1_ode_to_joy.zelbp4"), (content.CurrentBGMSlotId, "1_ode_to_joy.ogg") })
        {
            FileUtilities.SaveFile(BuiltIn.Need<byte[]>("local_song/" + name), name);
            content.GetCacheSongData.UpdateSongIdSlotIdLocalName(song.qvnID, slot, name, "");
        }
        Device.IsForcedOffline = true;

        var core = game.PlaySong(101);
        var played = core.Level.Song;
        // The board distance is derived from the tempo: 124 beats per minute times 15.75 is 1953.
        Assert.Equal((true, "1;1;1", 124 * 15.75f), (played.IsBlueprint, played.str_SongSpeed, played.beginDistanceBySecond));
        Assert.Equal(played.speedByNoteBot, core.currentCameraSpeed);
        Assert.Equal(124, GlobalService.Instance.SongBPM);
    }

    [Fact]
    public void Loud_segments_get_a_double_tile_and_every_segment_a_mood_after_the_opening()
    {
        using var host = new Headless();
        // A note every half second from 0.4 s on; the first is quiet and the one at 10.4 s is long.
        var analysis = Analysis(Enumerable.Range(0, 100).Select(i => Vocal(400 + 500 * i, i == 20 ? 950 : 300, i == 0 ? 0 : 90)));
        // The segments starting at 20, 30 and 40 s have no note at their very start. Notes lie at
        // 0.4 s plus multiples of 0.5 s, so their doubles and moods are expected at 20.4, 30.4 and
        // 40.4 s.
        analysis.NovelSegment = [new() { Arousal = 0.1f }, new() { Time = 20_000, Arousal = 0.5f }, new() { Time = 30_000, Arousal = 0.7f },
            new() { Time = 40_000, Arousal = 0.9f }];
        var (chart, speed, error) = Generate(analysis);
        var notes = chart.Notes;

        Assert.Null(error);
        Assert.Equal(9.6f, speed, 0.001f);
        Assert.Equal([15.4f, 20.4f, 30.4f, 40.4f, 44.4f, 48.4f],
            notes.Where(GeneratedLanes.IsDouble).Select(note => note.timeAppear).Distinct());
        Assert.Equal([1, 3], notes.Where(note => note.timeAppear == 15.4f).Select(note => note.laneIndex));
        Assert.Equal([(15.4f, 1), (20.4f, 2), (30.4f, 3), (40.4f, 4)], chart.Moods);
        // Note 20 starts at 400 + 20 * 500 = 10,400 ms and lasts 950 ms; it alone is long enough
        // to become a hold.
        Assert.Equal((10.4f, 0.95f),
            notes.Where(note => note.type == NoteDataType.Multi).Select(note => (note.timeAppear, note.duration)).Single());
        Assert.Equal((1, 6, true), (notes[0].noteEvent, notes[^1].noteEvent, notes[^1].isLastNote));
        Assert.Equal(124, chart.BeatsPerMinute);
    }

    [Fact]
    public void The_songs_own_gap_and_speed_count_and_a_song_too_short_to_measure_still_has_ticks()
    {
        using var host = new Headless();
        var analysis = Analysis([Vocal(100), Vocal(500), Vocal(700), Vocal(1000), Vocal(1500)]);
        // The song brings its own gap of 250 and speed of 12. The onset at 0.7 s is 200 ms behind
        // the one at 0.5 s and goes, while 1 s and 1.5 s stay.
        var (chart, speed, _) = Generate(analysis, new ConfigSongDataItem { noteTimeUnit = 250, autoContentSpeed = 12 });
        Assert.Equal([0.5f, 1, 1.5f], chart.Notes.Select(note => note.timeAppear));
        Assert.Equal((12, 48), (speed, chart.Notes[0].midiDuration));
    }

    [Theory]
    [InlineData("one note", "fewer than two notes")]
    [InlineData("no beats", "beatNotes must NOT be null")]
    [InlineData("no melody", "no melody")]
    [InlineData("no segments", "no segments")]
    [InlineData("bad genres", "metadata")]
    [InlineData("endless", "no melody")]
    public void An_analysis_that_gives_no_level_is_reported(string fault, string message)
    {
        using var host = new Headless();
        // Faults not named here start from two sound notes, so that the single change made below
        // is the sole reason for the error.
        var analysis = Analysis(fault switch { "one note" => [Vocal(500)], "no melody" => [], _ => [Vocal(500), Vocal(1000)] });
        if (fault == "no beats") analysis.OnsetBeat = [];
        if (fault == "no segments") analysis.NovelSegment = [];
        if (fault == "bad genres") analysis.Genre = "Pop=1,";
        if (fault == "endless") analysis.OnsetVocal[1].Time = uint.MaxValue;
        // The message is part of a pattern: the fixed prefix must open the error, and the rest may
        // stand anywhere after it.
        Assert.Matches($"^GenVane: exception: .*{message}", Generate(analysis).Error);
    }

    /// <summary>
    /// Compare the second and third rows: the onset at 2.5 s overlaps the long one at 2 s in both,
    /// but is dropped only with priority 2. A larger number therefore gives way to a smaller one,
    /// and a missing priority counts as 0.
    /// </summary>
    [Theory]
    [InlineData("2+0.1", "1")]
    [InlineData("2+1 2.5+0.3/2", "2")]
    [InlineData("2+1 2.5+0.3", "")]
    [InlineData("2+0.4/2 2.2+0.3", "1 2")]
    [InlineData("2+0.4 2.2+0.3", "1")]
    [InlineData("2+0.5/2 2.2+0.3", "")]
    [InlineData("2+1 2.2+0.1 2.5+0.3", "2")]
    [InlineData("2+0.2 2.3+0.9/1 2.6+0.2/2 2.65+0.2 3.5+0.2", "3 4")]
    public void Short_and_overlapping_onsets_are_dropped(string middle, string dropped)
    {
        // "time+duration/priority", between two notes that are too short but stay.
        var onsets = $"1+0.1 {middle} 9+0.1".Split(' ').Select(text => Array.ConvertAll($"{text}/0".Split('+', '/'), float.Parse))
            .Select(numbers => new Onset(numbers[0], numbers[1], 0, 0) { Priority = (int)numbers[2] });
        // Dropped returns positions in the whole list. The onset at 1 s is number 0, so "1" means
        // the first onset of the middle part.
        Assert.Equal(dropped, string.Join(' ', OnsetSelection.Dropped([.. onsets]).Order()));
    }

    [Fact]
    public void Notes_within_the_merge_window_lengthen_the_last_tile_or_pair()
    {
        // Holds from 0.875 s on; the window is 0.2 s.
        var level = new GeneratedLevel(new LevelGrid(NotesPerMinute: 200, ShortestGap: 0.5f, MinimumSpeed: 0));
        // The window runs from the start of a tile, not from the last merged note. 1.05 and 1.15
        // join the tile at 1 s and make 3 * 0.5 = 1.5 s; 1.25 is only 0.1 s after the last of them
        // but 0.25 s after the tile, so it opens a new one. The note at 2.1 s lengthens both
        // halves of the double.
        foreach (var time in new[] { 1, 1.05f, 1.15f, 1.25f, 2, 2.1f })
            level.Place(level.MakeNote(new Onset(time, 0.5f, 0, 0) { Midi = 61 }, 0), isDouble: time == 2);
        // Just under the hold limit, so the duration becomes 0, while the ticks keep the true
        // length: 0.85 s at 240 ticks per second is 204.
        level.Place(level.MakeNote(new Onset(3, 0.85f, 0, 0) { Midi = 61 }, 0), isDouble: false);
        Assert.Equal(
            [
                (NoteDataType.Multi, 1.5f, 360), (NoteDataType.Single, 0, 120), (NoteDataType.Dual_Multi, 1, 240),
                (NoteDataType.Dual_Multi, 1, 240),
                (NoteDataType.Single, 0, 204),
            ],
            level.Notes.Select(note => (note.type, note.duration, note.midiDuration)));
    }

    /// <summary>
    /// In rows that open with single notes far from a double, the first lane is the pitch modulo 4:
    /// 61 gives 1 and 63 gives 3. Rising pitches step to the right and wrap from 3 to 0. Next to a
    /// double on 1 and 3 a single must take 0 or 2, which is why 60 before "d1 d3" starts on 2.
    /// </summary>
    [Theory]
    [InlineData("61", "1")]
    [InlineData("60 62 62 62 59", "0 1 0 1 0")]
    [InlineData("63 64 65 66", "3 0 1 2")]
    [InlineData("60 d1 d3 70", "2 1 3 2")]
    [InlineData("61 62 d2 d0 70 71", "1 1 2 0 1 2")]
    [InlineData("60 61 62 63 d0 d2 70 71", "0 1 2 1 0 2 1 0")]
    [InlineData("60 61 d1 d3 59 58 57", "0 2 1 3 2 1 0")]
    [InlineData("60 61 d1 d3 70 d0 d2 71 72", "0 2 1 3 1 0 2 1 0")]
    [InlineData("60 61 62 63 d3 d1 70 71 72 73", "0 1 2 0 3 1 2 3 0 1")]
    [InlineData("61 62 63 d3 d1 62", "1 2 0 3 1 2")]
    public void Lanes_follow_the_tune_and_keep_clear_of_doubles(string pitches, string lanes)
    {
        // Before Assign runs, the lane of a single note holds its pitch, which Assign replaces. A
        // "d" marks half of a double, whose lane is already final and must come out unchanged.
        var notes = pitches.Split(' ')
            .Select(text => new NoteData
            {
                laneIndex = int.Parse(text.TrimStart('d')),
                type = text[0] == 'd' ? NoteDataType.Dual_Single : NoteDataType.Single,
            })
            .ToList();
        GeneratedLanes.Assign(notes);
        Assert.Equal(lanes, string.Join(' ', notes.Select(note => note.laneIndex)));
    }

    private static OnsetVocalT Vocal(int time, int duration = 300, int power = 90) =>
        new() { Time = (uint)time, Duration = (uint)duration, Power = (byte)power, Midi = 61 };

    /// <summary>
    /// The smallest analysis that passes the checks for beats and segments; a test that wants a
    /// fault takes one of these away.
    /// </summary>
    private static GeneralT Analysis(IEnumerable<OnsetVocalT> vocal) =>
        new() { Bpm = 124, Duration = 60_000, OnsetVocal = [.. vocal], OnsetBeat = [new()], NovelSegment = [new()] };

    /// <summary>
    /// Relies on the generator calling back before GenerateScoreVane returns, as the result is read
    /// right after it. The initial "no answer" turns a generator that calls neither callback into
    /// an error instead of an empty success.
    /// </summary>
    private static (Chart Chart, float Speed, string? Error) Generate(GeneralT analysis, ConfigSongDataItem? song = null)
    {
        GlobalService.Instance.CurrentSongPlay = song ?? new();
        var none = new Chart([], [], 0, 0);
        (Chart, float, string?) result = (none, 0, "no answer");
        new MidiGeneratorNew(new ChartFeatures()).GenerateScoreVane(
            StagemillWriter.Write(analysis, GlobalKey.Instance.GetLevelKey()), "0;0;0", "1;1;1",
            onComplete: (chart, speed) => result = (chart, speed, null), onError: error => result = (none, 0, error));
        return result;
    }
}
