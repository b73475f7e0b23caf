using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Days since the install and sessions in a day, counted in periods of 24 hours and by the calendar.</summary>
public partial class PlayerDataService
{
    private const string InstallDayKey = "CACHE_DAY_INSTALL";
    private const string InstallDay0hKey = "CACHE_DAY_INSTALL_0H";
    private const string SessionInDayKey = "CACHE_SESSION_IN_DAY";
    private const string SessionInDay0hKey = "CACHE_SESSION_IN_DAY_0H";

    /// <summary>A new day has begun without a restart of the game.</summary>
    public static event Action? PlayedPastMidnight;

    private bool from_yesterday;

    /// <summary>Whole periods of 24 hours between the starts since the install.</summary>
    public int install_day { get; private set; }

    public int session_in_day { get; private set; }

    /// <summary>Calendar days since the install.</summary>
    public int install_day_0h { get; private set; }

    public int session_in_day_0h { get; private set; }

    public void CaculateInstallDay()
    {
        var now = Clock.Now;
        install_day = Prefs.GetInt(InstallDayKey);
        session_in_day = Prefs.GetInt(SessionInDayKey) + 1;
        if (ReadTime("CACHE_DAY") is { } last)
        {
            var elapsed = (int)(now - last).TotalDays;
            var sum = install_day + elapsed;
            if (elapsed > 0 || sum < 0)
                session_in_day = 1;
            // Below 0 the clock was set back further than the game is old.
            if (sum >= 0)
                install_day = sum;
        }
        Prefs.SetInt(SessionInDayKey, session_in_day);
        Prefs.SetInt(InstallDayKey, install_day);
        WriteTime("CACHE_DAY", now);
    }

    /// <summary>Runs at the start with 1, and with 0 at each song, since the game may stay open over midnight.</summary>
    public void CalculateInstallDay0h(int nextSession)
    {
        var now = Clock.Now;
        install_day_0h = Prefs.GetInt(InstallDay0hKey);
        session_in_day_0h = Math.Max(1, nextSession + Prefs.GetInt(SessionInDay0hKey));
        if (ReadTime("CACHE_DAY_0H") is { } last && (now < last || now.Date > last.Date))
        {
            session_in_day_0h = 1;
            if (now > last)
            {
                install_day_0h += (now.Date - last.Date).Days;
                if (from_yesterday)
                {
                    PlayedPastMidnight?.Invoke();
                    AnalyticsHelper.LogNormalAnalytic("notkillapp", "", "");
                }
            }
        }
        from_yesterday = true;
        Prefs.SetInt(SessionInDay0hKey, session_in_day_0h);
        Prefs.SetInt(InstallDay0hKey, install_day_0h);
        WriteTime("CACHE_DAY_0H", now);
    }

    private static DateTime? ReadTime(string key) =>
        long.TryParse(Prefs.GetString(key), NumberStyles.None, CultureInfo.InvariantCulture, out var ticks)
        && ticks > 0 && ticks <= DateTime.MaxValue.Ticks ? new DateTime(ticks) : null;

    private static void WriteTime(string key, DateTime time)
    {
        Prefs.SetString(key, time.Ticks.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }
}
