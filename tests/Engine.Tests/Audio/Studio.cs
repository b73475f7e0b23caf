namespace Starlume.Engine.Tests;

/// <summary>A mixer pulled by the test's own clock, 10 ms at a time, that keeps all that it played.</summary>
sealed class Studio
{
    public const int Rate = Mixer.Frequency;

    readonly List<float> left = [];

    public Studio() => Mixer = new Mixer(() => Now);

    public Mixer Mixer { get; }

    public double Now { get; private set; }

    /// <summary>The left channel of everything played.</summary>
    public float[] Played => [.. left];

    public Voice Voice(AudioClip clip)
    {
        var voice = new Voice(Mixer);
        voice.Clip = clip;
        return voice;
    }

    /// <summary>Plays on for this many seconds and returns the left channel of that time.</summary>
    public float[] Play(double seconds, Action? eachPull = null)
    {
        var from = left.Count;
        var stereo = new float[960];
        for (var pulls = Math.Round(seconds * 100); pulls > 0; pulls--)
        {
            eachPull?.Invoke();
            Mixer.Read(stereo);
            Now += 0.01;
            for (var i = 0; i < stereo.Length; i += 2)
                left.Add(stereo[i]);
        }

        return [.. left[from..]];
    }
}
