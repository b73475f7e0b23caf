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

    /// <summary>Frequency of the strongest tone between two bounds, found by correlation, to about 0.2 %.</summary>
    public static double Pitch(ReadOnlySpan<float> sound, double low, double high)
    {
        sound = sound[..Math.Min(sound.Length, Studio.Rate / 2)];
        double best = 0, found = 0;
        for (var pitch = low; pitch < high; pitch *= 1.002)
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

    /// <summary>Root of the mean square.</summary>
    public static double Loudness(ReadOnlySpan<float> sound)
    {
        var sum = 0.0;
        foreach (var sample in sound) sum += sample * sample;
        return Math.Sqrt(sum / sound.Length);
    }

    public static double LargestStep(float[] sound) => sound.Skip(1).Zip(sound, static (next, last) => Math.Abs(next - last)).Max();

    /// <summary>The difference of neighbours: noise stays, low tones go.</summary>
    public static float[] WithoutBass(float[] sound) => [.. sound.Skip(1).Zip(sound, static (next, last) => next - last)];

    /// <summary>How suddenly the sound grows in each millisecond, as the logarithm of its energy, low tones aside.</summary>
    public static double[] Rises(float[] sound)
    {
        var treble = WithoutBass(sound);
        var energy =
            Enumerable.Range(0, treble.Length / 48 - 1).Select(
                at => Math.Log(Math.Pow(Loudness(treble.AsSpan(at * 48, 96)), 2) * 96 + 1e-7)).ToArray();
        return [.. energy.Select((now, at) => at < 3 ? 0 : Math.Max(0, now - energy[at - 3]))];
    }

    /// <summary>Places, in samples, where the sound passes a level for the first time after so many quieter seconds.</summary>
    public static List<int> Strikes(ReadOnlySpan<float> sound, float level = 0.25f, double apart = 0.01)
    {
        var strikes = new List<int>();
        var last = int.MinValue / 2;
        for (var i = 0; i < sound.Length; i++)
        {
            if (Math.Abs(sound[i]) < level) continue;
            if (i - last > apart * Studio.Rate) strikes.Add(i);
            last = i;
        }

        return strikes;
    }
}
