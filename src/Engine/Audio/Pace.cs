namespace Starlume.Engine;

/// <summary>A voice's speed and pitch, both in clip samples per mixer frame.</summary>
internal readonly record struct Pace(double Time, double Pitch)
{
    /// <summary>Too small a difference to hear.</summary>
    private const double Same = 1e-5;

    public bool IsStretched => Time != Pitch;

    public static Pace Of(Voice voice, AudioClip clip)
    {
        double speed = Math.Abs(voice.Speed - 1) < Same ? 1 : voice.Speed;
        var pitch = voice.KeepPitch ? 1 : speed;
        var rate = (double)clip.Frequency / Mixer.Frequency;
        return new Pace(speed * rate, pitch * rate);
    }
}
