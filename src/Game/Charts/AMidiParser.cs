namespace Starlume;

/// <summary>
/// Reads charts with a main track. Four pitches of it are the lanes of ordinary notes and four others mark phases of
/// companion tiles; velocities mark doubled, merged and big tiles. The two kinds of main track differ in which notes
/// keep their lane.
/// </summary>
public abstract class AMidiParser(ChartFeatures features)
{
    /// <summary>First pitch of the four lanes of ordinary notes.</summary>
    public const int NOTE_MAIN = 96;

    /// <summary>First pitch of the four lanes of companion notes.</summary>
    public const int NOTE_SUPPORT = 84;

    /// <summary>Height of one tile in world units.</summary>
    public const float SIZE_Y_TILE = 4.8f;

    /// <summary>Absorbs the rounding of the tempo when a tile's length is rounded up to whole ticks.</summary>
    private const double TickTolerance = 1e-3;

    /// <summary>Speeds that differ by less are one speed.</summary>
    private const float SpeedTolerance = 1e-4f;

    protected ChartFeatures Features { get; } = features;

    /// <exception cref="InvalidDataException">The chart cannot be played; the message tells why.</exception>
    public Chart ParseDataME(ConfigSongDataItem songItem, MidiFile file, ChartTracks tracks)
    {
        var tempo = new TempoMap(file);
        var sections = new SongSections(songItem);
        var events = tracks.Support is { Events.Count: > 0 } support
            ? MidiFile.Combine([tracks.Main, support]).Events
            : tracks.Main.Events;
        var tickPerTile = TileLength(tempo, file, songItem.NoteTimeUnit);

        var reader = new NoteReader(tempo, sections, tickPerTile);
        var keepsLane = KeepsLane(tracks.Motif);
        var notes = new List<NoteData>();
        foreach (var (on, offTick) in NoteReader.Pairs(events))
        {
            var note = reader.Read(on, offTick);
            note.velocity = on.Velocity;
            note.laneIndex = Lane(on);
            note.laneSlider = -1;
            note.forceLanePos = keepsLane(on.Tick);
            notes.Add(note);
        }
        if (notes.Count == 0) throw new InvalidDataException("The chart has no notes");
        notes[^1].isLastNote = true;

        var firstOn = events.First(midiEvent => midiEvent.Kind == MidiEventKind.NoteOn).Tick;
        var moods = Features.MoodChange && tracks.Relation != null ? Moods(tracks.Relation, firstOn, tempo, sections, tickPerTile) : [];
        var played = new SpecialTiles([.. notes.OrderBy(note => note.midiTimeOn)], tickPerTile, Features).Run();
        Milestones.Mark(played, sections.Count);
        var speeds = Features.TempoFollow ? TempoSpeeds(tempo, tickPerTile) : null;
        return new Chart(played, moods, tickPerTile, tempo.BeatsPerMinute) { TempoSpeeds = speeds };
    }

    /// <summary>Tells of a note's start tick whether the game keeps the note's lane.</summary>
    protected abstract Func<int, bool> KeepsLane(MidiTrack? motifTrack);

    private static int Lane(MidiEvent on)
    {
        var lane = on.Code - (on.Code < NOTE_MAIN ? NOTE_SUPPORT : NOTE_MAIN);
        return lane is >= 0 and <= 3 ? lane : throw new InvalidDataException($"Note {on.Code} at tick {on.Tick} belongs to no lane");
    }

    private static float TileLength(TempoMap tempo, MidiFile file, float tileSeconds)
    {
        var ticks = Math.Ceiling(tileSeconds / tempo.SecondsPerTickAt(file.MetaEvents.First().Tick) - TickTolerance);
        return ticks is >= 1 and <= int.MaxValue ? (float)ticks : throw new InvalidDataException($"A tile of {tileSeconds} s is of no use");
    }

    /// <summary>The speeds at which a tile passes in its own duration.</summary>
    private static List<(float time, float speed)> TempoSpeeds(TempoMap tempo, float tickPerTile)
    {
        var speeds = new List<(float time, float speed)>();
        foreach (var (seconds, secondsPerTick) in tempo.Changes)
        {
            var speed = (float)(SIZE_Y_TILE / (secondsPerTick * tickPerTile));
            if (speeds.Count == 0 || Math.Abs(speeds[^1].speed - speed) > SpeedTolerance) speeds.Add(((float)seconds, speed));
        }
        return speeds;
    }

    /// <summary>The mood signals after the first note, each half a tile early so that the change shows in time.</summary>
    private static List<(float time, int mood)> Moods(
        MidiTrack relation, int firstOn, TempoMap tempo, SongSections sections, float tickPerTile)
    {
        var moods = new List<(float time, int mood)>();
        var (lastMood, lastTick) = (-1, -1);
        foreach (var signal in relation.Events.Where(midiEvent => midiEvent is { Kind: MidiEventKind.NoteOn, Code: <= 5 }))
        {
            var mood = signal.Velocity switch { <= 38 => 0, <= 75 => 1, <= 94 => 2, <= 124 => 3, _ => 4 };
            if (mood == lastMood || signal.Tick < 1 || signal.Tick <= firstOn) continue;
            if (signal.Tick == lastTick)
            {
                LogV2.LogError("duplicate signal moodchange");
                continue;
            }
            var lead = tempo.SecondsPerTickAt(signal.Tick) * tickPerTile * 0.5;
            moods.Add(((float)(sections.Scaled(tempo.SecondsAt(signal.Tick)) - lead), mood));
            (lastMood, lastTick) = (mood, signal.Tick);
        }
        return moods;
    }
}
