using Starlume.Engine;

namespace Starlume;

/// <summary>How often something was done today, as one number in the preferences: a stamp of the day times 1,000, plus the count.</summary>
/// <param name="key">The preference's name.</param>
public readonly struct DailyCount(string key)
{
    private const int PerDay = 1000;

    private static int Today => Clock.Now.Year + Clock.Now.DayOfYear;

    /// <summary>Begins the count of a new day where it reads one of another.</summary>
    public int Read()
    {
        var value = Prefs.GetInt(key);
        if (value / PerDay == Today) return value % PerDay;
        Prefs.SetInt(key, Today * PerDay);
        return 0;
    }

    public void Add()
    {
        Prefs.SetInt(key, Today * PerDay + Read() + 1);
        Prefs.Save();
    }
}
