namespace Starlume.Engine;

/// <summary>The game's one source of random numbers. A test seeds it.</summary>
public static class Rand
{
    private static Random _random = new();

    /// <summary>From 0 inclusive to 1 exclusive.</summary>
    public static float Value => _random.NextSingle();

    public static void Seed(int seed) => _random = new Random(seed);

    /// <summary>An integer from the first value inclusive to the second exclusive.</summary>
    public static int Range(int from, int below) => below <= from ? from : _random.Next(from, below);

    public static float Range(float from, float to) => from + _random.NextSingle() * (to - from);

    public static T Pick<T>(IReadOnlyList<T> list) => list[Range(0, list.Count)];

    public static void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var j = Range(0, i + 1);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }
}
