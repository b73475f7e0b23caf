namespace Starlume.Engine.Tests;

/// <summary>Sounds made by formula, and what tests measure of them.</summary>
static class Signals
{
    public static AudioClip Clip(Func<double, double> wave, double seconds = 2, int frequency = 48000, int channels = 1)
    {
        var samples = new float[(int)(seconds * frequency) * channels];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (float)wave((double)(i / channels) / frequency);
        return new AudioClip("test", samples, channels, frequency);
    }

    public static AudioClip Sine(double pitch, double seconds = 2, int frequency = 48000, double volume = 0.5) =>
        Clip(t => volume * Math.Sin(2 * Math.PI * pitch * t), seconds, frequency);

    /// <summary>One sample of full scale at every whole multiple of the interval except the first.</summary>
    public static AudioClip Clicks(double interval, double seconds = 10, int frequency = 48000)
    {
        var samples = new float[(int)(seconds * frequency)];
        for (var click = interval; click < seconds - 1e-9; click += interval)
            samples[(int)Math.Round(click * frequency)] = 1;
        return new AudioClip("clicks", samples, 1, frequency);
    }

    public static float[] Samples(AudioClip clip)
    {
        var samples = new float[clip.Samples * clip.Channels];
        clip.GetSamples(samples);
        return samples;
    }

    /// <summary>Frequency of the strongest tone between two bounds, found by correlation, to about 0.1 %.</summary>
    public static double Pitch(ReadOnlySpan<float> sound, double low, double high)
    {
        double best = 0, found = 0;
        for (var pitch = low; pitch < high; pitch *= 1.001)
        {
            var power = Power(sound, pitch);
            if (power > best)
                (best, found) = (power, pitch);
        }

        return found;
    }

    /// <summary>Amplitude of one tone.</summary>
    public static double Power(ReadOnlySpan<float> sound, double pitch)
    {
        double real = 0, imaginary = 0;
        for (var i = 0; i < sound.Length; i++)
        {
            var window = 1 - Math.Cos(2 * Math.PI * i / sound.Length);
            var (sin, cos) = Math.SinCos(2 * Math.PI * pitch * i / Studio.Rate);
            real += sound[i] * cos * window;
            imaginary += sound[i] * sin * window;
        }

        return 2 * Math.Sqrt(real * real + imaginary * imaginary) / sound.Length;
    }

    /// <summary>Places, in samples, where the sound peaks above a level; one for each burst of 5 ms.</summary>
    public static List<int> Peaks(ReadOnlySpan<float> sound, float level = 0.25f)
    {
        var peaks = new List<int>();
        for (var i = 0; i < sound.Length; i++)
        {
            if (Math.Abs(sound[i]) < level)
                continue;
            var best = i;
            for (var end = Math.Min(i + 240, sound.Length); i < end; i++)
                best = Math.Abs(sound[i]) > Math.Abs(sound[best]) ? i : best;
            peaks.Add(best);
        }

        return peaks;
    }
}
