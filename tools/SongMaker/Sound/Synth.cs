/*
 * Render adds each tone to the target, so what is already there stays. For a tone it first sets up
 * the detuned voices, then runs sample by sample: pitch and filter settings are renewed once a
 * block, Oscillate supplies the voices, sub and noise join them, and a filter for each side comes
 * before Envelope's level. Phases count in cycles and steps in cycles per sample throughout.
 */
namespace Starlume.SongMaker.Sound;

/// <summary>Our own subtractive and FM synthesizer: renders the notes of one patch.</summary>
public sealed class Synth(SynthPatch patch) : ISoundSource
{
    private const int Block = 16;

    public void Render(IReadOnlyList<Tone> tones, Stereo target)
    {
        // The index is the seed: the same list renders the same way, while reordering it changes
        // start phases and noise.
        for (var i = 0; i < tones.Count; i++)
            Render(tones[i], target, new Random(i));
    }

    private void Render(Tone tone, Stereo target, Random random)
    {
        var start = (int)(tone.Start * Stereo.Rate);
        var held = (int)(tone.Length * Stereo.Rate);
        // The release rings on after the held time, but is cut at the target's end; a tone
        // starting beyond it gets a total below zero and adds nothing.
        var total = Math.Min(held + (int)(patch.Release * Stereo.Rate), target.Length - start);
        var voices = patch.Voices;
        var phases = new double[voices];
        var steps = new double[voices];
        var (lefts, rights) = (new double[voices], new double[voices]);
        for (var v = 0; v < voices; v++)
        {
            // Runs evenly from -1 to 1; a single voice is handled apart, as it would divide by
            // zero.
            var place = voices == 1 ? 0 : 2.0 * v / (voices - 1) - 1;
            // Voices in step at the attack keep its snap; from then on they drift apart.
            phases[v] = voices == 1 ? 0 : random.NextDouble() * 0.35;
            steps[v] = Math.Pow(2, place * patch.Detune / 1200);
            var pan = place == 0 ? 0 : v % 2 == 0 ? -patch.Spread : patch.Spread;
            // The squares of both shares add up to 1 / voices, so neither panning nor more voices
            // raise the summed power.
            lefts[v] = Math.Sqrt((1 - pan) / 2 / voices);
            rights[v] = Math.Sqrt((1 + pan) / 2 / voices);
        }
        var frequency = 440 * Math.Pow(2, (tone.Pitch - 69) / 12.0) / Stereo.Rate;
        var (filterLeft, filterRight) = (new StateFilter(), new StateFilter());
        double subPhase = 0, modulator = 0, bend = 1;

        for (var i = 0; i < total; i++)
        {
            var time = (double)i / Stereo.Rate;
            // Sample 0 always enters here, which tunes the filters before their first use.
            if (i % Block == 0)
            {
                bend =
                    Math.Pow(2,
                        (patch.Drop * Math.Exp(-time / 0.03)
                            + patch.Vibrato * Math.Min(1, Math.Max(0, time - 0.25) * 4) * Math.Sin(time * 2 * Math.PI * 5.3)) / 12);
                // The cap stays below half the sample rate, where the tangent in Tune would run to
                // infinity. Pitch 60 leaves the cutoff alone, and 36 semitones more double it.
                var cutoff = Math.Min(20000,
                    patch.Cutoff * Math.Pow(2, patch.Sweep * Math.Exp(-time / patch.SweepTime) + (tone.Pitch - 60) / 36.0));
                filterLeft.Tune(cutoff, patch.Resonance);
                filterRight.Tune(cutoff, patch.Resonance);
            }
            var modulation = 0.0;
            if (patch.FmDepth > 0)
            {
                modulator += frequency * bend * patch.FmRatio;
                // Depth is in radians, so it is divided by 2π to fit a phase in cycles.
                modulation = Math.Sin(modulator * 2 * Math.PI) * patch.FmDepth * Math.Exp(-time / patch.FmTime) / (2 * Math.PI);
            }
            double left = 0, right = 0;
            for (var v = 0; v < voices; v++)
            {
                var step = frequency * bend * steps[v];
                phases[v] += step;
                phases[v] -= Math.Floor(phases[v]);
                var sample = Oscillate(phases[v] + modulation, step);
                left += sample * lefts[v];
                right += sample * rights[v];
            }
            if (patch.Sub > 0)
            {
                subPhase += frequency * bend / 2;
                var sub = Math.Sin(subPhase * 2 * Math.PI) * patch.Sub;
                (left, right) = (left + sub, right + sub);
            }
            if (patch.Noise > 0)
            {
                var noise = (random.NextDouble() * 2 - 1) * patch.Noise;
                (left, right) = (left + noise, right + noise);
            }
            var level = Envelope(time, tone.Length) * tone.Level * 0.3;
            target.Left[start + i] += (float)(filterLeft.Low(left) * level);
            target.Right[start + i] += (float)(filterRight.Low(right) * level);
        }
    }

    /// <summary>
    /// After the note's length the level reached there is frozen and falls as a square: halfway
    /// through the release a quarter is left. A note let go during its attack thus fades from where
    /// it got to.
    /// </summary>
    private double Envelope(double time, double length)
    {
        var level = Held(Math.Min(time, length));
        return time <= length ? level : level * Math.Pow(1 - Math.Min(1, (time - length) / patch.Release), 2);

        double Held(double t) =>
            t < patch.Attack ? t / patch.Attack : patch.Sustain + (1 - patch.Sustain) * Math.Exp(-(t - patch.Attack) / patch.Decay * 2);
    }

    private double Oscillate(double phase, double step)
    {
        switch (patch.Wave)
        {
            case Wave.Sine:
                return Math.Sin(phase * 2 * Math.PI) * 1.4;
            case Wave.Triangle:
                return (4 * Math.Abs(phase - 0.5) - 1) * 1.4;
            case Wave.Saw:
                return 2 * phase - 1 - Smooth(phase, step);
            default:
                // The pulse jumps up at phase 0 and down at Width; this is the phase counted from
                // the second jump, so that Smooth can round it too.
                var second = phase + 1 - patch.Width;
                return (phase < patch.Width ? 1 : -1) + Smooth(phase, step) - Smooth(second - Math.Floor(second), step);
        }
    }

    /// <summary>Rounds the jump of a wave over two samples, which keeps it free of aliasing (polyBLEP).</summary>
    private static double Smooth(double phase, double step)
    {
        // Just after a jump the correction goes from -1 to 0, just before it from 0 to 1. A saw
        // therefore passes through 0 at its wrap instead of leaping from 1 to -1.
        if (phase < step)
        {
            var t = phase / step;
            return t + t - t * t - 1;
        }
        if (phase > 1 - step)
        {
            var t = (phase - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }

    /// <summary>A low-pass that stays stable while its cutoff moves.</summary>
    private struct StateFilter
    {
        private double _g, _k, _a, _s1, _s2;

        public void Tune(double cutoff, double resonance)
        {
            _g = Math.Tan(Math.PI * cutoff / Stereo.Rate);
            // Less damping means more resonance: 0 gives 2, and 1 leaves 0.1.
            _k = 2 - 1.9 * resonance;
            _a = 1 / (1 + _g * (_g + _k));
        }

        /// <summary>
        /// Call once per sample and in order, as both stored values carry over to the next call.
        /// </summary>
        public double Low(double x)
        {
            var band = _a * (_s1 + _g * (x - _s2));
            var low = _s2 + _g * band;
            _s1 = 2 * band - _s1;
            _s2 = 2 * low - _s2;
            return low;
        }
    }
}
