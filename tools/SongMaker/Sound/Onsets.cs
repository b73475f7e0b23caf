/*
 * Measures how well a sound's attacks match expected moments. Share compares the rises around each
 * moment with the median rise of the whole sound, while Offset searches the samples themselves for
 * a finer answer.
 */
namespace Starlume.SongMaker.Sound;

/// <summary>Finds where new notes begin in a finished sound, by the energy that appears in bands of the spectrum.</summary>
public static class Onsets
{
    private const int Hop = 441;
    private static readonly double[] Bands = [180, 320, 560, 1000, 1800, 3200, 5600, 10000];

    /// <summary>The share of the given moments at which the sound rises clearly, within 20 ms.</summary>
    public static double Share(Stereo sound, IReadOnlyCollection<double> moments)
    {
        var rise = Rises(sound);
        var usual = rise.Order().ElementAt(rise.Length / 2);
        return moments.Count(moment =>
        {
            // Looks two hops to either side. A moment past the end finds nothing and counts as no
            // rise.
            var at = (int)(moment * Stereo.Rate / Hop);
            return rise.Skip(at - 2).Take(5).DefaultIfEmpty().Max() > usual * 2.5;
        }) / (double)moments.Count;
    }

    /// <summary>Seconds from a moment to the sharpest attack within 60 ms of it.</summary>
    public static double Offset(Stereo sound, double moment)
    {
        const int window = Stereo.Rate / 200;
        const int reach = Stereo.Rate * 60 / 1000;
        var centre = (int)(moment * Stereo.Rate);
        var from = Math.Max(0, centre - reach - window);
        // The extra window on both sides leaves room for the comparison at the edges of the reach.
        var near = sound.Slice(from, 2 * (reach + window));
        Biquad.Run(Biquad.HighPass(400), near);
        // Running totals, so that the energy of any stretch is one subtraction.
        var energy = new double[near.Length + 1];
        for (var i = 0; i < near.Length; i++)
            energy[i + 1] = energy[i] + near.Left[i] * near.Left[i] + near.Right[i] * near.Right[i];
        // Energy after a point minus twice that before it: 1 then 5 scores 3, a steady 4 scores
        // -4.
        var attack = Enumerable.Range(window, near.Length - 2 * window)
            .MaxBy(i => energy[i + window] - energy[i] - 2 * (energy[i] - energy[i - window]));
        return (double)(from + attack - centre) / Stereo.Rate;
    }

    private static double[] Rises(Stereo sound)
    {
        var rises = new double[sound.Length / Hop];
        foreach (var band in Bands)
        {
            var filter = Biquad.BandPass(band, 1.4);
            var (last, before) = (-8.0, -8.0);
            for (var i = 0; i < rises.Length; i++)
            {
                var power = 0.0;
                for (var k = 0; k < Hop; k++)
                {
                    var x = filter.Next((sound.Left[i * Hop + k] + sound.Right[i * Hop + k]) / 2);
                    power += x * x;
                }
                var level = Math.Log10(power / Hop + 1e-8);
                // Only a level above both previous hops counts, so a brief dip is no new note.
                // Silence is -8, like the starting values.
                rises[i] += Math.Max(0, level - Math.Max(last, before));
                (before, last) = (last, level);
            }
        }
        return rises;
    }
}
