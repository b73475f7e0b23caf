/*
 * Each tone becomes noise through a moving band-pass, added to the target; one height between 0
 * and 1 steers both the band and the loudness.
 */
namespace Starlume.SongMaker.Sound;

/// <summary>Wind that rises or falls over the length of its note: leads into a new part, or out of one.</summary>
public sealed class SweepSource(bool rising) : ISoundSource
{
    public void Render(IReadOnlyList<Tone> tones, Stereo target)
    {
        foreach (var tone in tones)
        {
            var (start, count) = ((int)(tone.Start * Stereo.Rate), (int)(tone.Length * Stereo.Rate));
            foreach (var (channel, seed) in new[] { (target.Left, 1), (target.Right, 2) })
            {
                // Fixed seeds make every render alike, and two different ones keep left and right
                // from carrying the same noise.
                var random = new Random(seed);
                var filter = Biquad.BandPass(500, 1.2);
                for (var i = 0; i < Math.Min(count, channel.Length - start); i++)
                {
                    var height = rising ? (double)i / count : 1 - (double)i / count;
                    if (i % 256 == 0)
                        filter.Move(Biquad.BandPass(300 * Math.Pow(2, height * 4.6), 1.2));
                    // Both ends fade over 400 samples, about 9 ms, because the loud end would
                    // otherwise click.
                    var fade = Math.Min(1, (count - i) / 400.0) * Math.Min(1, i / 400.0);
                    channel[start + i] += (float)(filter.Next(random.NextDouble() * 2 - 1) * height * height * fade * tone.Level * 0.5);
                }
            }
        }
    }
}
