namespace Starlume;

/// <summary>Makes notes of the note-on and note-off events of a track, in the order in which they end.</summary>
internal sealed class NoteReader(TempoMap tempo, SongSections sections, float tickPerTile)
{
    /// <summary>More than anybody could play; a damaged file must not keep the game busy.</summary>
    private const int MaxCount = 20_000;

    private int made;

    /// <summary>Each note-on with the tick at which its note ends; the latest note-on of a pitch ends first.</summary>
    public static IEnumerable<(MidiEvent On, int OffTick)> Pairs(IEnumerable<MidiEvent> events)
    {
        var open = new Stack<MidiEvent>?[128];
        var count = 0;
        foreach (var midiEvent in events)
        {
            if (midiEvent.Kind == MidiEventKind.NoteOn)
            {
                (open[midiEvent.Code] ??= new Stack<MidiEvent>()).Push(midiEvent);
            }
            else if (midiEvent.Kind == MidiEventKind.NoteOff)
            {
                if (open[midiEvent.Code] is not { Count: > 0 } stack)
                    throw new InvalidDataException($"Note {midiEvent.Code} ends at tick {midiEvent.Tick} without having begun");
                if (++count > MaxCount) throw new InvalidDataException($"The chart has more than {MaxCount} notes");
                yield return (stack.Pop(), midiEvent.Tick);
            }
        }
    }

    public NoteData Read(MidiEvent on, int offTick)
    {
        var seconds = tempo.SecondsAt(on.Tick);
        var section = sections.IndexAt(seconds);
        var length = offTick - on.Tick;
        var realDuration = (float)(tempo.SecondsPerTickAt(on.Tick) * length);
        var duration = length > tickPerTile ? realDuration : 0;
        return new NoteData
        {
            noteOrder = made++,
            nodeID = on.Code,
            midiTimeOn = on.Tick,
            midiDuration = length,
            timeAppear = (float)seconds,
            timeAppearScaleApplied = sections.Scaled(seconds),
            realDuration = realDuration,
            duration = duration,
            durationScaleApplied = duration / sections.Speed(section),
            indexTrack = section + 1,
            speedBegin = sections.Speed(section),
            type = duration > 0 ? NoteDataType.Multi : NoteDataType.Single,
        };
    }
}
