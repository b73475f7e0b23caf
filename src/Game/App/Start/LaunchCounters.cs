using Starlume.Engine;

namespace Starlume;

/// <summary>What the start counts in the preferences: launches, sessions and the return on another day.</summary>
public static class LaunchCounters
{
    public const string SessionKey = "session_id";
    private const string ReturnKey = "RR1";
    private const int Absent = -1;
    private const int ReturnSent = -2;

    /// <summary>Where the count starts for a player who had the game before there was one.</summary>
    private const int FirstCountOfOldPlayer = 5;

    /// <summary>A player is new during the first launch only.</summary>
    public static void CountLaunch()
    {
        var flag = Prefs.GetInt(GameConsts.IS_NEW_USER, Absent);
        if (flag == Absent) FirstRun.IsBasicsLessonDue = true;
        if (flag is Absent or 0) Prefs.SetInt(GameConsts.IS_NEW_USER, flag + 1);
        Prefs.SetInt(SessionKey, Prefs.GetInt(SessionKey) + 1);
        Prefs.Save();
    }

    public static void IncreaseGameSessionCount()
    {
        var count = Prefs.GetInt(GameConsts.OpenCountKey);
        Prefs.SetInt(GameConsts.OpenCountKey, count == 0 && !GlobalService.Instance.IsNewUser ? FirstCountOfOldPlayer : count + 1);
    }

    /// <summary>Tells the attribution channel once that the player came back on another day of the month.</summary>
    public static void LogNextDayReturn()
    {
        var firstDay = Prefs.GetInt(ReturnKey, Absent);
        var today = Clock.Now.Day;
        if (firstDay == Absent)
        {
            Prefs.SetInt(ReturnKey, today);
        }
        else if (firstDay != ReturnSent && firstDay != today)
        {
            AnalyticsHelper.LogAFAnalyticNotDic(ReturnKey);
            Prefs.SetInt(ReturnKey, ReturnSent);
        }
    }
}
