/*
 * Returns the repeats alone, as long as the input, for the caller to mix.
 */
namespace Starlume.SongMaker.Sound;

/// <summary>Repeats that walk from side to side and grow duller.</summary>
public sealed class Echo(double seconds)
{
    public Stereo Run(Stereo dry)
    {
        var wet = new Stereo(dry.Length);
        var delay = (int)(seconds * Stereo.Rate);
        double left = 0, right = 0;
        for (var i = delay; i < dry.Length; i++)
        {
            // The dry sound enters on the left only, and the right repeats the left one delay
            // later; moving 0.45 of the way dulls each pass.
            left += (0.5 * (dry.Left[i - delay] + dry.Right[i - delay]) + 0.42 * wet.Right[i - delay] - left) * 0.45;
            right += (0.42 * wet.Left[i - delay] - right) * 0.45;
            (wet.Left[i], wet.Right[i]) = ((float)left, (float)right);
        }
        Biquad.Run(Biquad.HighPass(300), wet);
        return wet;
    }
}
