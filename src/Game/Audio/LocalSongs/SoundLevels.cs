using System.Runtime.Intrinsics;
using Starlume.Engine;

namespace Starlume;

/// <summary>How loud a sound is in each octave and in each semitone, step by step; and where notes begin in it.</summary>
public sealed class SoundLevels
{
    /// <summary>Steps a second, or a few more.</summary>
    private const int Rate = 200;

    /// <summary>Samples a second are enough for what is measured, or a few more.</summary>
    private const int SampleRate = 22050;

    /// <summary>Hertz in the middle of the lowest octave.</summary>
    private const double LowestOctave = 75;

    /// <summary>Hertz. Chords lie below most tunes.</summary>
    private const double LowestSemitone = 400;

    private const int Bands = 8;

    /// <summary>Eight octaves, then forty semitones.</summary>
    private const int Groups = 6;

    /// <summary>The energy of <see cref="Groups"/> times eight bands for each step.</summary>
    private readonly Vector256<float>[] _energies;

    /// <summary>How loud each octave is on average.</summary>
    private readonly Vector256<float> _usual;

    public SoundLevels(AudioClip clip)
    {
        Step = Math.Max(1, clip.Frequency / Rate);
        StepsPerMinute = 60.0 * clip.Frequency / Step;
        _energies = Measure(clip, Step);
        var usual = Vector256.Create(1e-9f);
        for (var i = 0; i < Steps; i++) usual += _energies[i * Groups] / Steps;
        _usual = Vector256.Sqrt(usual);
    }

    /// <summary>Samples per channel in a step.</summary>
    public int Step { get; }

    public double StepsPerMinute { get; }

    public int Steps => _energies.Length / Groups;

    /// <summary>How much louder the octaves become in each step, less the average. Quiet notes count nearly as much as drums.</summary>
    public float[] Attacks()
    {
        // A low tone is louder and softer within each of its waves; only what is louder than a few steps before is an attack.
        const int before = 3;
        var levels = new Vector256<float>[Steps];
        for (var i = 0; i < levels.Length; i++) levels[i] = Loudness(Vector256.Sqrt(_energies[i * Groups]));
        var attacks = new float[levels.Length];
        for (var i = before; i < levels.Length; i++)
        {
            var loudest = Vector256.Max(levels[i - 1], Vector256.Max(levels[i - 2], levels[i - 3]));
            attacks[i] = Vector256.Sum(Vector256.Max(levels[i] - loudest, Vector256<float>.Zero));
        }
        var average = attacks.DefaultIfEmpty().Average();
        return Array.ConvertAll(attacks, attack => attack - average);
    }

    /// <summary>How much louder the semitones are just after a step than before it. Tunes stand out, drums and basses do not.</summary>
    public float NewTones(int step)
    {
        const int after = 10;
        const int before = 5;
        var sum = 0f;
        for (var group = 1; group < Groups; group++)
            sum += CubesOfRises(Level(group, step - 1 - before, before), Level(group, step + 2, after));
        return MathF.Cbrt(sum);
    }

    /// <summary>The same for the octaves, as shares of what was heard before: a faint bass or drum stands out as well as a tune.</summary>
    public float NewSounds(int step)
    {
        const int width = 10;
        return MathF.Cbrt(CubesOfRises(Loudness(Level(0, step - 1 - width, width)), Loudness(Level(0, step + 2, width))));
    }

    /// <summary>One strong tone counts more than a chord of weaker ones.</summary>
    private static float CubesOfRises(Vector256<float> before, Vector256<float> after)
    {
        var louder = Vector256.Max(after - before, Vector256<float>.Zero);
        return Vector256.Sum(louder * louder * louder);
    }

    private Vector256<float> Loudness(Vector256<float> octaves) => Vector256.Log(Vector256<float>.One + 30 * octaves / _usual);

    private Vector256<float> Level(int group, int from, int count)
    {
        var sum = Vector256<float>.Zero;
        for (var i = Math.Max(0, from); i < from + count && i < Steps; i++) sum += _energies[i * Groups + group];
        return Vector256.Sqrt(sum / count);
    }

    private static Vector256<float>[] Measure(AudioClip clip, int step)
    {
        // Band-pass filters side by side.
        var (gain, turn, decay) = (new Vector256<float>[Groups], new Vector256<float>[Groups], new Vector256<float>[Groups]);
        var skip = Math.Max(1, clip.Frequency / SampleRate);
        for (var group = 0; group < Groups; group++)
        {
            var (gains, turns, decays) = (new float[Bands], new float[Bands], new float[Bands]);
            for (var band = 0; band < Bands; band++)
            {
                var (hertz, sharpness) = group == 0 ? (LowestOctave * (1 << band), 1.4)
                    : (LowestSemitone * Math.Pow(2, ((group - 1) * Bands + band) / 12.0), 17);
                var angle = Math.Tau * Math.Min(hertz * skip / clip.Frequency, 0.45);
                var width = Math.Sin(angle) / (2 * sharpness);
                gains[band] = (float)(width / (1 + width));
                turns[band] = (float)(2 * Math.Cos(angle) / (1 + width));
                decays[band] = (float)((1 - width) / (1 + width));
            }
            (gain[group], turn[group], decay[group]) = (Vector256.Create(gains), Vector256.Create(turns), Vector256.Create(decays));
        }

        var energies = new Vector256<float>[clip.Samples / step * Groups];
        var (first, second) = (new Vector256<float>[Groups], new Vector256<float>[Groups]);
        var samples = new float[step * clip.Channels];
        var share = 1f / (skip * clip.Channels);
        for (var i = 0; i < energies.Length; i += Groups)
        {
            clip.GetSamples(samples, i / Groups * step);
            for (var at = 0; at < samples.Length;)
            {
                // Denormal numbers, as in silence, would be slow.
                var value = 1e-9f;
                for (var end = Math.Min(at + skip * clip.Channels, samples.Length); at < end; at++) value += samples[at] * share;
                for (var group = 0; group < Groups; group++)
                {
                    var input = gain[group] * value;
                    var output = input + first[group];
                    first[group] = second[group] + turn[group] * output;
                    second[group] = -input - decay[group] * output;
                    energies[i + group] += output * output;
                }
            }
        }
        return energies;
    }
}
