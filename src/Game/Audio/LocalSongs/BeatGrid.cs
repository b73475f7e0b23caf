namespace Starlume;

/// <summary>The beats of a sound, also where the tempo moves.</summary>
public sealed class BeatGrid
{
    private const int Slowest = 80;
    private const int Fastest = 200;

    /// <summary>How many steps two beats in a row may differ in length, and what each step costs.</summary>
    private const int MostChange = 2;
    private const float ChangeCost = 0.15f;

    /// <summary>
    /// What an attack halfway between two beats counts beside one on the beat, and what an attack a quarter from a beat costs:
    /// only the true tempo has the one without the other.
    /// </summary>
    private const float HalfShare = 0.7f, QuarterCost = 0.3f;

    /// <summary>Beats to either side that tell where a beat lies.</summary>
    private const int Neighbours = 6;

    /// <param name="levels">A sound of a few seconds at least; a shorter one has no beats.</param>
    public BeatGrid(SoundLevels levels)
    {
        var beats = Follow(Smooth(levels.Attacks()), levels.StepsPerMinute);
        for (var i = 0; i < beats.Count; i++)
        {
            var (place, length) = Straighten(beats, i);
            HalfBeats.Add(place);
            HalfBeats.Add(place + length / 2);
        }
        if (beats.Count > 1) Tempo = (int)Math.Round(levels.StepsPerMinute * (beats.Count - 1) / (beats[^1] - beats[0]));
    }

    /// <summary>The steps at which half beats begin.</summary>
    public List<double> HalfBeats { get; } = [];

    /// <summary>Beats a minute, on average.</summary>
    public int Tempo { get; } = 120;

    /// <summary>
    /// Finds the row of beats on which the attacks are strongest on average, with a price for each change of tempo. It keeps the best row
    /// for each length of its last beat, step by step.
    /// </summary>
    private static List<int> Follow(float[] attacks, double stepsPerMinute)
    {
        var shortest = (int)(stepsPerMinute / Fastest);
        var lengths = (int)(stepsPerMinute / Slowest) - shortest + 1;
        // Half and double the tempo fit nearly as well; listeners tap along near 120.
        var likely = Enumerable.Range(shortest, lengths)
            .Select(length => -0.37f * (float)Math.Pow(Math.Log2(stepsPerMinute / length / 120), 2)).ToArray();
        var sums = new float[shortest + lengths][];
        var changes = new sbyte[attacks.Length * lengths];
        var (end, endLength, best) = (-1, 0, float.MinValue);
        for (var at = 0; at < attacks.Length; at++)
        {
            var row = sums[at % sums.Length] ??= new float[lengths];
            for (var i = 0; i < lengths; i++)
            {
                var length = shortest + i;
                row[i] = 0;
                if (at < length) continue;
                var before = sums[(at - length) % sums.Length];
                var (sum, change) = (before[i], 0);
                for (var k = Math.Max(0, i - MostChange); k <= Math.Min(i + MostChange, lengths - 1); k++)
                {
                    var other = before[k] - Math.Abs(k - i) * ChangeCost;
                    if (other > sum) (sum, change) = (other, k - i);
                }
                var quarters = attacks[at - length / 4] + attacks[at - length * 3 / 4];
                row[i] = sum + (attacks[at] + HalfShare * attacks[at - length / 2] - QuarterCost * quarters + likely[i]) * length / 100;
                changes[at * lengths + i] = (sbyte)change;
                if (at >= attacks.Length - length && row[i] > best) (end, endLength, best) = (at, i, row[i]);
            }
        }

        var beats = new List<int>();
        for (int at = end, i = endLength; at >= 0;)
        {
            beats.Add(at);
            var change = changes[at * lengths + i];
            at -= shortest + i;
            i += change;
        }
        beats.Reverse();
        return beats;
    }

    /// <summary>Where a beat lies, and how long it is, on a straight line through its neighbours.</summary>
    private static (double Place, double Length) Straighten(List<int> beats, int beat)
    {
        var (count, x, y, xx, xy) = (0, 0.0, 0.0, 0.0, 0.0);
        for (var i = Math.Max(0, beat - Neighbours); i <= Math.Min(beats.Count - 1, beat + Neighbours); i++)
        {
            var (dx, dy) = (i - beat, beats[i] - beats[beat]);
            (count, x, y, xx, xy) = (count + 1, x + dx, y + dy, xx + dx * dx, xy + dx * dy);
        }
        var length = count > 1 ? (count * xy - x * y) / (count * xx - x * x) : 0;
        return (beats[beat] + (y - length * x) / count, length);
    }

    /// <summary>In units of the usual strength; single loud strikes count little more than others.</summary>
    private static float[] Smooth(float[] attacks)
    {
        var unit = MathF.Sqrt(attacks.Sum(attack => attack * attack) / attacks.Length) + 1e-9f;
        var clipped = Array.ConvertAll(attacks, attack => Math.Min(attack / unit, 4));
        var smooth = new float[attacks.Length];
        for (var i = 0; i < smooth.Length; i++)
            smooth[i] = (At(i - 2) + 2 * At(i - 1) + 3 * At(i) + 2 * At(i + 1) + At(i + 2)) / 9;
        return smooth;

        float At(int i) => clipped[Math.Clamp(i, 0, clipped.Length - 1)];
    }
}
