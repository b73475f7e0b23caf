namespace Stagemill;

public enum NoteChannel { Vocal, Melody, Drum, Instrument, Peak, Beat }

/// <summary>Something at a moment of the song.</summary>
public interface INoteData
{
    /// <summary>Seconds.</summary>
    float Time { get; }
}

/// <summary>One onset of a channel. Times are seconds.</summary>
public class NoteData(float time, float duration, float power, int confidence, int priority, int midi, string extra, NoteChannel channel)
    : INoteData
{
    public NoteData(float time, float duration, float power, int confidence)
        : this(time, duration, power, confidence, 0, 0, "", NoteChannel.Vocal) { }

    public virtual float Time { get; set; } = time;
    public virtual float Duration { get; set; } = duration;

    /// <summary>0 to 255.</summary>
    public virtual float Power { get; set; } = power;
    public virtual int Confidence { get; set; } = confidence;

    /// <summary>The rank in a combined list: 0 main channel, 1 melody, 2 drums, 3 instruments.</summary>
    public int Priority { get; set; } = priority;

    /// <summary>The pitch as a MIDI note number; 0 for none.</summary>
    public virtual int Midi { get; set; } = midi;
    public virtual string Extra { get; set; } = extra;
    public virtual NoteChannel Channel { get; set; } = channel;

    public virtual NoteData DeepCopy() => new(Time, Duration, Power, Confidence, Priority, Midi, Extra, Channel);

    /// <summary>Finds an index m of a sorted list with notes[m - 1] &lt;= time &lt;= notes[m]; -1 for a time outside the list.</summary>
    public static int BinarySearchIndexAfterNoteTime(IReadOnlyList<INoteData> notes, float time)
    {
        var (low, high) = (0, notes.Count - 1);
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (time <= notes[middle].Time && time >= notes[Math.Max(0, middle - 1)].Time) return middle;
            if (time < notes[middle].Time) high = middle - 1;
            else low = middle + 1;
        }
        return -1;
    }
}

/// <summary>One beat of the song.</summary>
public sealed class BeatData(float time, float duration, float power, int confidence, int label, int priority = 0)
    : NoteData(time, duration, power, confidence, priority, 0, "", NoteChannel.Beat)
{
    public int Label { get; set; } = label;

    public override BeatData DeepCopy() => new(Time, Duration, Power, Confidence, Label);
}
