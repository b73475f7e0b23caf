namespace Starlume.Engine;

/// <summary>A voice's speed and pitch, both in clip samples per mixer frame.</summary>
internal readonly record struct Pace(double Time, double Pitch)
{
    /// <summary>Too small a difference to hear; speeds and pitches that are to cancel out meet only within rounding.</summary>
    private const double Same = 1e-5;

    public bool IsStretched => Time != Pitch;

    public static Pace Of(Voice voice, AudioClip clip)
    {
        double speed = voice.Speed;
        var pitch = (voice.KeepPitch ? 1 : speed) * (voice.Group?.Pitch ?? 1);
        if (Math.Abs(speed - 1) < Same)
            speed = 1;
        if (Math.Abs(pitch - 1) < Same)
            pitch = 1;
        if (Math.Abs(pitch - speed) < Same * speed)
            pitch = speed;
        var rate = (double)clip.Frequency / Mixer.Frequency;
        return new Pace(speed * rate, pitch * rate);
    }
}
