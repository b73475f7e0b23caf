using Starlume.Engine;

namespace Starlume;

/// <summary>How many diamond videos the player may still watch today, by the local clock.</summary>
public static class DiamondVideoLimit
{
    private const string CountKey = "LIMIT_VIDEO_COUNT";
    private const string DayKey = "LIMIT_VIDEO_DAY";

    /// <summary>The day of the month alone would take 5 April for 5 March.</summary>
    private const string DateKey = "LIMIT_VIDEO_DATE";

    /// <summary>Videos a day; below 1 there is no limit.</summary>
    public static int PerDay => ConfigManager.Instance.configsFrb.limitWatchVideoReward;

    public static int Left => IsNewDay ? PerDay : Prefs.GetInt(CountKey, PerDay);

    private static int Today => DateOnly.FromDateTime(Clock.Now).DayNumber;
    private static bool IsNewDay => Prefs.GetInt(DayKey, -1) != Clock.Now.Day || Prefs.GetInt(DateKey, Today) != Today;

    /// <summary>Renews the allowance on a new day, and returns whether a video may be asked for.</summary>
    public static bool CheckAvailable()
    {
        if (PerDay < 1) return true;
        Prefs.SetInt(CountKey, Left);
        Prefs.SetInt(DayKey, Clock.Now.Day);
        Prefs.SetInt(DateKey, Today);
        return Left >= 1;
    }

    /// <summary>Returns whether the count went down.</summary>
    public static bool UseOne()
    {
        var left = Prefs.GetInt(CountKey, PerDay);
        if (PerDay < 1 || left < 1) return false;
        Prefs.SetInt(CountKey, left - 1);
        Prefs.SaveSoon();
        return true;
    }
}
