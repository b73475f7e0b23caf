using Starlume.Engine;

namespace Starlume;

/// <summary>The numbers of the game being played. <see cref="Clear"/> starts a new game.</summary>
public static class Counter
{
    public const string KeyScore = "Score";
    public const string KeyHeart = "Heart";
    public const string KeyBonus = "Bonus";
    public const string KeyStar = "Star";
    public const string KeyCrown = "Crown";

    /// <summary>Stars and crowns that a game can reach.</summary>
    public const int maxSegenment = 6;

    /// <summary>Fingers on the screen, summed over every press.</summary>
    public static int touches;

    // Judged hits, by judgement and together
    public static int pefect;
    public static int great;
    public static int good;
    public static int bad;
    public static int tile_hit;

    /// <summary>The longest run of good judgements, and the current one.</summary>
    public static int perfect_streak;
    public static int current_perfect_streak;

    /// <summary>In seconds.</summary>
    public static float time_played;
    public static int continue_count;
    public static int cache_ads_continue;
    public static int coin_collected;
    public static int diamond_collected;
    public static bool user_not_play_endless;
    public static int score;

    /// <summary>Stars and crowns reached, 0 to 6.</summary>
    public static int star;

    /// <summary>Those that a checkpoint has brought along.</summary>
    public static int startStar;
    public static int bonusTileHit;

    /// <summary>Where <see cref="sagaCurrentPoint"/> comes from, when something sets it.</summary>
    public static Func<int>? getSagaPointFunc;

    public static readonly Dictionary<string, int> countData = [];

    /// <summary>Every value counted under <see cref="KeyScore"/>, in order.</summary>
    public static readonly List<int> listScore = [];

    private static int _sagaCurrentPoint;

    public static int sagaCurrentPoint => _sagaCurrentPoint = getSagaPointFunc?.Invoke() ?? _sagaCurrentPoint;

    /// <summary>Adds to a quantity and returns the sum.</summary>
    public static int Count(string key, int value)
    {
        if (key == KeyScore)
            listScore.Add(value);
        return countData[key] = countData.GetValueOrDefault(key) + value;
    }

    public static int GetQuantity(string key) => key == KeyScore ? score : countData.GetValueOrDefault(key);

    public static void Remove(string key)
    {
        countData.Remove(key);
        if (key == KeyScore)
            listScore.Clear();
    }

    /// <summary>Replaces the score; it does not add.</summary>
    public static void AddScore(int value) => score = value;

    public static int GetHideScore() => score;

    public static void Clear()
    {
        countData.Clear();
        listScore.Clear();
        touches = pefect = great = good = bad = tile_hit = 0;
        perfect_streak = current_perfect_streak = 0;
        time_played = 0f;
        continue_count = cache_ads_continue = coin_collected = diamond_collected = 0;
        user_not_play_endless = false;
        score = star = startStar = bonusTileHit = 0;
    }

    /// <summary>Which of the closing words fits the game: 1 to 5 by judgement, 6 to 9 after a continue, 10 for a flawless one.</summary>
    public static int GetTextStateWhenFinishSong()
    {
        if (continue_count > 0)
            return Rand.Range(6, 10);
        if (good > 0 || bad > 0)
            return Rand.Range(2, 6);
        return perfect_streak == current_perfect_streak ? 10 : 1;
    }
}
