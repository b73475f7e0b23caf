namespace Starlume.SongMaker.Sound;

public enum Wave
{
    Sine,
    Triangle,
    Saw,
    Pulse,
}

/// <summary>The settings of our own synthesizer for one sound. Times are in seconds, frequencies in Hertz.</summary>
public sealed record SynthPatch(Wave Wave)
{
    /// <summary>Oscillators a note, spread evenly over <see cref="Detune"/> cents to both sides.</summary>
    public int Voices { get; init; } = 1;
    public double Detune { get; init; }

    /// <summary>How far apart they lie: 0 is the middle, 1 left and right. An odd one stays in the middle.</summary>
    public double Spread { get; init; } = 0.85;
    public double Width { get; init; } = 0.5;

    /// <summary>Share of a sine an octave below.</summary>
    public double Sub { get; init; }
    public double Noise { get; init; }

    public double Attack { get; init; } = 0.003;
    public double Decay { get; init; } = 0.3;
    public double Sustain { get; init; } = 0.6;
    public double Release { get; init; } = 0.12;

    public double Cutoff { get; init; } = 18000;
    public double Resonance { get; init; } = 0.1;

    /// <summary>Octaves by which the filter opens at the start of a note; they fade over <see cref="SweepTime"/>.</summary>
    public double Sweep { get; init; }
    public double SweepTime { get; init; } = 0.15;

    /// <summary>Frequency modulation of a sine: the modulator's ratio, and its depth, which fades over <see cref="FmTime"/>.</summary>
    public double FmRatio { get; init; }
    public double FmDepth { get; init; }
    public double FmTime { get; init; } = 0.4;

    /// <summary>Depth in semitones of a vibrato that sets in after a quarter of a second.</summary>
    public double Vibrato { get; init; }

    /// <summary>Semitones by which the pitch falls onto the note.</summary>
    public double Drop { get; init; }
}
