namespace Starlume.SongMaker.Sound;

/// <summary>Integrated loudness in LUFS after ITU-R BS.1770: how loud a whole sound is to the ear.</summary>
public static class Loudness
{
    public const double Silence = -100;

    public static double Measure(Stereo sound)
    {
        var powers = Powers(sound);
        var blocks = Enumerable.Range(0, Math.Max(0, powers.Length - 3)).Select(i => powers.AsSpan(i, 4).ToArray().Average()).ToList();
        var heard = blocks.Where(power => Of(power) > -70).ToList();
        if (heard.Count == 0)
            return Silence;
        var gate = Of(heard.Average()) - 10;
        return Of(heard.Where(power => Of(power) > gate).Average());
    }

    /// <summary>The loudest tenth of a second, which is what a short effect is heard by.</summary>
    public static double Loudest(Stereo sound) => Of(Powers(sound).Max());

    /// <summary>The weighted power of every tenth of a second.</summary>
    private static double[] Powers(Stereo sound)
    {
        const int step = Stereo.Rate / 10;
        var powers = new double[sound.Length / step];
        foreach (var channel in new[] { sound.Left, sound.Right })
        {
            var head = Biquad.HighShelf(1681.97, 4.0);
            var low = Biquad.HighPass(38.135, 0.5);
            for (var i = 0; i < powers.Length * step; i++)
            {
                var x = low.Next(head.Next(channel[i]));
                powers[i / step] += x * x / step;
            }
        }
        return powers;
    }

    private static double Of(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);
}
