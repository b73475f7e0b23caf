namespace Starlume;

/// <summary>How a quick match changes the rating of one of its players.</summary>
public static class BattleRating
{
    private const float Weight = 10;

    /// <summary>
    /// Everybody below the player adds their rating's share of the player's, and everybody above takes the player's share of theirs.
    /// A rating that is missing weighs nothing. The result is a whole number, away from 0.
    /// </summary>
    /// <param name="place">0 for the first.</param>
    /// <param name="ratings">Of all players, in the order of their places.</param>
    public static int Change(int place, IReadOnlyList<int> ratings)
    {
        if (place < 0 || place >= ratings.Count) return 0;
        float own = ratings[place], change = 0;
        for (var below = place + 1; below < ratings.Count; below++) change += Share(ratings[below], own);
        for (var above = place - 1; above >= 0; above--) change -= Share(own, ratings[above]);
        return change > 0 ? (int)MathF.Ceiling(change) : -(int)MathF.Ceiling(-change);
    }

    private static float Share(float rating, float of) => of > 0 ? rating / of * Weight : 0;
}
