namespace Starlume.SongMaker.Scores;

/// <summary>What the player does on a melody note: tap, press with both thumbs, slide along a slur, or hammer a big tile.</summary>
public enum Gesture
{
    Tap,
    Pair,
    Slide,
    Roll,
}

/// <summary>A note of a score. Places and lengths are in ticks; notes of one slide or roll share their group number.</summary>
public sealed record Note(int Tick, int Length, int Pitch, Gesture Gesture = Gesture.Tap, int Group = 0)
{
    public int End => Tick + Length;
}

/// <summary>Ticks are the common measure of scores, arrangements and charts.</summary>
public static class Ticks
{
    public const int PerQuarter = 480;
    public const int PerStep = PerQuarter / 4;

    /// <summary>A note value such as "1/8" or "3/16" in ticks.</summary>
    public static int OfValue(string value)
    {
        var parts = value.Split('/');
        if (parts.Length == 2 && int.TryParse(parts[0], out var count) && int.TryParse(parts[1], out var part) && part > 0)
            return count * 4 * PerQuarter / part;
        throw new FormatException($"\"{value}\" is no note value such as 1/8");
    }
}
