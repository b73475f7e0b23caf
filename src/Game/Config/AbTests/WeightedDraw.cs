using Starlume.Engine;

namespace Starlume;

/// <summary>The weighted draw behind the A/B tests.</summary>
internal static class WeightedDraw
{
    /// <summary>
    /// The drawn index, or the first one whose weight forces it. When every weight is 0 it is the last one, for an empty list 0.
    /// </summary>
    public static int Index(IReadOnlyList<int> weights, Predicate<int> forces)
    {
        var draw = Rand.Range(0, weights.Sum());
        var result = 0;
        for (int i = 0, start = 0; i < weights.Count; start += weights[i], i++)
        {
            if (forces(weights[i]))
                return i;
            if (start <= draw)
                result = i;
        }

        return result;
    }
}
