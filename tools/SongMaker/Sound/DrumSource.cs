namespace Starlume.SongMaker.Sound;

/// <summary>A drum or effect made by a recipe once and then mixed in at every note.</summary>
/// <param name="recipe">Gives the sample at a time in seconds, from 0 on; filters keep their state inside.</param>
public sealed class DrumSource(double seconds, Func<Random, Func<double, double>> recipe) : ISoundSource
{
    public void Render(IReadOnlyList<Tone> tones, Stereo target)
    {
        var sample = recipe(new Random(7));
        var hit = new float[(int)(seconds * Stereo.Rate)];
        for (var i = 0; i < hit.Length; i++)
        {
            var end = Math.Min(1, (hit.Length - i) / 200.0);
            hit[i] = (float)(sample((double)i / Stereo.Rate) * end * 0.5);
        }
        foreach (var tone in tones)
        {
            var start = (int)(tone.Start * Stereo.Rate);
            for (var i = 0; i < Math.Min(hit.Length, target.Length - start); i++)
            {
                target.Left[start + i] += hit[i] * (float)tone.Level;
                target.Right[start + i] += hit[i] * (float)tone.Level;
            }
        }
    }

    /// <summary>A falling sine with a click: the deeper the fall, the harder the kick.</summary>
    public static DrumSource Kick(double low, double fall, double length, double click) => new(length * 2.5, random =>
    {
        var phase = 0.0;
        return time =>
        {
            phase += low * (1 + fall * Math.Exp(-time / 0.022)) / Stereo.Rate;
            var body = Math.Sin(phase * 2 * Math.PI) * Math.Exp(-Math.Pow(time / length, 1.6));
            return Math.Tanh(2.2 * body) + Noise(random) * click * Math.Exp(-time / 0.003);
        };
    });

    public static DrumSource Snare(double tone, double brightness, double length) => new(length * 5, random =>
    {
        var (rattle, air) = (Biquad.BandPass(brightness, 0.6), Biquad.HighPass(700));
        return time => 0.7 * Math.Sin(2 * Math.PI * tone * time * (1 + 0.4 * Math.Exp(-time / 0.01))) * Math.Exp(-time / 0.07)
            + 2.2 * rattle.Next(air.Next(Noise(random))) * Math.Exp(-time / length);
    });

    /// <summary>Three short bursts and a tail, as of several hands.</summary>
    public static DrumSource Clap(double length) => new(length * 5, random =>
    {
        var band = Biquad.BandPass(1500, 0.9);
        return time =>
        {
            var burst = time < 0.027 ? Math.Exp(-time % 0.009 / 0.003) : Math.Exp(-(time - 0.027) / length);
            return 2.6 * band.Next(Noise(random)) * burst;
        };
    });

    /// <summary>High noise: hi-hats, shakers, rides and crashes differ in pitch, length and softness of the attack.</summary>
    public static DrumSource Metal(double hertz, double length, double attack = 0, double ring = 0.3) => new(length * 5, random =>
    {
        var high = Biquad.HighPass(hertz, 0.9);
        return time =>
        {
            var metal = 0.0;
            for (var i = 0; i < 5; i++)
                metal += Math.Sign(Math.Sin(2 * Math.PI * time * hertz * (0.41 + 0.173 * i)));
            return high.Next(Noise(random) + ring * metal) * Math.Min(1, time / (attack + 1e-6)) * Math.Exp(-time / length);
        };
    });

    /// <summary>A short pitched knock: rims, woodblocks and toms.</summary>
    public static DrumSource Knock(double hertz, double length, double noise) => new(length * 6, random => time =>
        Math.Sin(2 * Math.PI * hertz * (time + 0.006 * (1 - Math.Exp(-time / 0.03)))) * Math.Exp(-time / length)
            + noise * Noise(random) * Math.Exp(-time / 0.008));

    /// <summary>The dust of an old record.</summary>
    public static DrumSource Crackle(double seconds) => new(seconds, random =>
    {
        var band = Biquad.BandPass(2600, 0.8);
        return _ => band.Next(0.02 * Noise(random) + (random.NextDouble() < 0.0006 ? 12 * Noise(random) : 0));
    });

    private static double Noise(Random random) => random.NextDouble() * 2 - 1;
}
