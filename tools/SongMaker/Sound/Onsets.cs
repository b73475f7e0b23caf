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
            var at = (int)(moment * Stereo.Rate / Hop);
            return rise.Skip(at - 2).Take(5).DefaultIfEmpty().Max() > usual * 2.5;
        }) / (double)moments.Count;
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
                rises[i] += Math.Max(0, level - Math.Max(last, before));
                (before, last) = (last, level);
            }
        }
        return rises;
    }
}
