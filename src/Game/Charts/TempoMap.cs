namespace Starlume;

/// <summary>
/// Turns the ticks of a chart into seconds. Time begins at the first tempo event: makers put it where the song starts.
/// </summary>
internal sealed class TempoMap
{
    /// <summary>What the standard says for a file that names no tempo: 120 beats a minute.</summary>
    private const int StandardTempo = 500_000;

    private readonly int[] ticks;
    private readonly double[] seconds;
    private readonly double[] secondsPerTick;

    public TempoMap(MidiFile file)
    {
        var tempos = file.MetaEvents.Where(midiEvent => midiEvent.IsTempo)
            .Select(midiEvent => (midiEvent.Tick, Tempo: midiEvent.MicrosecondsPerQuarter))
            .DefaultIfEmpty((Tick: 0, Tempo: StandardTempo))
            .GroupBy(change => change.Tick, (_, changes) => changes.Last()).OrderBy(change => change.Tick).ToArray();
        ticks = [.. tempos.Select(change => change.Tick)];
        secondsPerTick = [.. tempos.Select(change => change.Tempo / 1e6 / file.TicksPerQuarter)];
        seconds = new double[ticks.Length];
        for (var i = 1; i < ticks.Length; i++)
        {
            seconds[i] = seconds[i - 1] + (ticks[i] - ticks[i - 1]) * secondsPerTick[i - 1];
        }
        BeatsPerMinute = (int)Math.Round(60e6 / tempos[^1].Tempo);
    }

    /// <summary>The last tempo of the file.</summary>
    public int BeatsPerMinute { get; }

    /// <summary>The moments, in seconds, from which on a tempo holds.</summary>
    public IEnumerable<(double Seconds, double SecondsPerTick)> Changes => seconds.Zip(secondsPerTick);

    public double SecondsAt(int tick)
    {
        var index = IndexAt(tick);
        return seconds[index] + Math.Max(0, tick - ticks[index]) * secondsPerTick[index];
    }

    public double SecondsPerTickAt(int tick) => secondsPerTick[IndexAt(tick)];

    /// <summary>The last change at or before the tick; the first one for ticks before all.</summary>
    private int IndexAt(int tick)
    {
        var index = Array.BinarySearch(ticks, tick);
        return index >= 0 ? index : Math.Max(0, ~index - 1);
    }
}
