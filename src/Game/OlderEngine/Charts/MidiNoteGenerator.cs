using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Reads charts for the older engine. Such a chart holds all difficulties, each in a band of pitches of its own; one of them is
/// kept. It has one tempo, and the lanes are drawn. The current engine has its own readers (<see cref="MidiGeneratorNew"/>).
/// </summary>
public sealed class MidiNoteGenerator
{
    public const int MicrosecondsPerSecond = 1_000_000;

    /// <summary>The bands, both bounds included, by <see cref="Difficulty"/>.</summary>
    public static readonly byte[] lowestNotes = [60, 72, 84, 96, 120];
    public static readonly byte[] highestNotes = [64, 76, 88, 102, 124];

    private const string LogTag = LogV2Type.NOTE_GENERATIOR_META;

    /// <summary>What a file without a tempo has, in microseconds for a quarter note.</summary>
    private const int StandardTempo = 500_000;

    /// <summary>A longer note is held.</summary>
    private const int LongestTap = 86;

    /// <summary>In seconds: notes this close together are a chord.</summary>
    private const float Together = 0.005f;

    /// <summary>In seconds: no note begins so soon after a short one.</summary>
    private const float ShortNote = 0.1f;

    /// <summary>Reads a chart. The callbacks run before the call returns.</summary>
    /// <exception cref="InvalidDataException">The chart has no note of this difficulty, or is damaged.</exception>
    public void GenerateNotes(
        byte[]? source, int difficulty, Action<float, List<NoteData>>? onProgress = null, Action<List<NoteData>>? onComplete = null,
        Action<string>? onError = null)
    {
        if (source is not { Length: > 0 })
        {
            LogV2.LogWarning("Trying to parse note data from empty MIDI content, stopping progress...");
            onError?.Invoke("MIDI file is empty");
            return;
        }

        MidiFile file;
        try
        {
            file = MidiReader.Read(source);
        }
        catch (InvalidDataException exception)
        {
            LogV2.LogWarning(exception.Message);
            onError?.Invoke("Midi Failed to Load!");
            return;
        }

        var tempo = file.MetaEvents.Where(midiEvent => midiEvent.IsTempo).Select(midiEvent => midiEvent.MicrosecondsPerQuarter)
            .FirstOrDefault(StandardTempo);
        var secondsPerTick = (double)tempo / MicrosecondsPerSecond / file.TicksPerQuarter;
        LogV2.Log(string.Format(
            CultureInfo.InvariantCulture, "MIDI file loaded, BPM: {0}, Seconds/Beat: {1}, MPQN: {2} deltaTicksPerQuarterNote: {3}",
            60f * MicrosecondsPerSecond / tempo, secondsPerTick, tempo, file.TicksPerQuarter));

        var events = MidiFile.Combine(file.Tracks).Events;
        LogV2.Log(LogTag, $"Count midi event: {events.Count}\t secondsPerPulse: {secondsPerTick}");
        if (LogV2.IsEnabled(LogTag))
            foreach (var midiEvent in events.Where(midiEvent => midiEvent.Kind != MidiEventKind.Meta))
                LogV2.Log(LogTag, $"{midiEvent.Tick} {midiEvent.Kind} {midiEvent.Code}");

        var notes = ReadNotes(events, difficulty, secondsPerTick, GlobalService.Instance.CurrentSongPlay ?? StandardSong());
        onProgress?.Invoke(1, notes);
        onComplete?.Invoke(notes);
    }

    /// <summary>The difficulty in whose band a pitch lies; other pitches count as easy.</summary>
    public static int GetSuitableDifficulty(int pitch)
    {
        for (var i = 0; i < lowestNotes.Length; i++)
            if (lowestNotes[i] <= pitch && pitch <= highestNotes[i]) return i;
        return (int)Difficulty.Easy;
    }

    /// <summary>The moment of a note when its section is stretched by its speed; the sections before it are not.</summary>
    public static float GetNoteTimeScaleApplied(MidiEvent noteOn, double secondsPerTick, ConfigSongDataItem songItem)
    {
        var time = (float)(noteOn.Tick * secondsPerTick);
        var section = Math.Max(0, songItem.SongTrackClip.FindLastIndex(clip => clip < time));
        var start = songItem.SongTrackClip[section];
        return start + (time - start) / songItem.SongTrackSpeed[section];
    }

    private static ConfigSongDataItem StandardSong() =>
        new() { id = 35, str_SongClip = "0;35;70", str_SongSpeed = "1;1.05263158;1.111111111111" };

    private static List<NoteData> ReadNotes(IReadOnlyList<MidiEvent> events, int difficulty, double secondsPerTick, ConfigSongDataItem song)
    {
        var sections = new SongSections(song);
        var shortestGap = ConfigManager.Instance.configs.TIME_MAXIMUM_SKIP_NOTE;
        var hasPairs = song.id is not (5 or 8);
        var notes = new List<NoteData>();
        NoteData? previous = null;
        foreach (var (on, offTick) in NoteReader.Pairs(events))
        {
            if (GetSuitableDifficulty(on.Code) != difficulty) continue;
            var time = (float)(on.Tick * secondsPerTick);
            if (Blocker(notes, time, shortestGap) is { } blocker)
            {
                if (Math.Abs(blocker.timeAppear - time) >= Together) continue;
                if (hasPairs) blocker.type = Paired(blocker.type);
                previous = blocker;
                continue;
            }

            var section = sections.IndexAt(time);
            var duration = offTick - on.Tick > LongestTap ? (float)((offTick - on.Tick) * secondsPerTick) : 0;
            previous = new NoteData
            {
                timeAppear = time,
                timeAppearScaleApplied = GetNoteTimeScaleApplied(on, secondsPerTick, song),
                duration = duration,
                nodeID = on.Code,
                type = duration > 0 ? NoteDataType.Multi : NoteDataType.Single,
                indexTrack = section + 1,
                speedBegin = sections.Speed(section),
                laneIndex = DrawLane(previous),
                noteOrder = notes.Count,
            };
            notes.Add(previous);
        }

        if (notes.Count == 0) throw new InvalidDataException("The chart has no notes of the difficulty " + (Difficulty)difficulty);
        Mark(notes, sections.Count);
        return notes;
    }

    /// <summary>The latest of the last two notes that leaves no room for one at this moment.</summary>
    private static NoteData? Blocker(List<NoteData> notes, float time, float shortestGap)
    {
        for (var i = notes.Count - 1; i >= Math.Max(0, notes.Count - 2); i--)
        {
            var note = notes[i];
            var distance = Math.Abs(note.timeAppear - time);
            var end = note.timeAppear + (note.duration > 0 ? note.duration : ShortNote);
            if (distance < Together || distance < shortestGap || end > time) return note;
        }

        return null;
    }

    private static NoteDataType Paired(NoteDataType type) => type switch
    {
        NoteDataType.Single => NoteDataType.Dual_Single,
        NoteDataType.Multi => NoteDataType.Dual_Multi,
        _ => type,
    };

    /// <summary>Neither the lane of the previous note nor that of its partner, two lanes away.</summary>
    private static int DrawLane(NoteData? previous) =>
        previous == null ? Rand.Range(0, 4) : (previous.laneIndex + 1 + 2 * Rand.Range(0, 2)) % 4;

    /// <summary>Marks where stars are counted, see <see cref="NoteData.noteEvent"/>.</summary>
    private static void Mark(List<NoteData> notes, int sectionCount)
    {
        notes[^1].isLastNote = true;
        notes[0].noteEvent = 1;
        notes[^1].noteEvent = 2 * sectionCount;
        for (var i = 1; i <= notes.Count - 3; i++)
        {
            if (notes[i].indexTrack == notes[i + 1].indexTrack) continue;
            notes[i].noteEvent = 2 * notes[i].indexTrack;
            notes[i + 1].noteEvent = 2 * notes[i].indexTrack + 1;
        }
    }
}
