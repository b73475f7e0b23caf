using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The server's clock: the last time that a server told, and the real time since. Until one came in this run, the device's
/// clock answers. The time told last also goes into the profile, but the run's own copy counts, since taking over a profile
/// from the server brings an old one.
/// </summary>
public partial class GlobalService
{
    private const string TimeZoneKey = "time_zone";

    private static readonly DateTime Epoch = DateTime.UnixEpoch;

    /// <summary>Hours from UTC to the clock by which the shop's sales open.</summary>
    private const int SaleZone = -5;

    /// <summary>Seconds by which the device's clock may differ from real time before the server is asked again.</summary>
    private const double LongestDrift = 60;

    private bool isGetTimeServer;
    private double realTimeSinceSync;
    private DateTime deviceTimeAtSync;
    private DateTime utcTime = Epoch;
    private DateTime serverLocalTime;
    private double lastAutoSyncTime;

    /// <summary>Seconds by which testers move the server clock.</summary>
    public long secondCheatAdd;

    /// <summary>A server time arrived.</summary>
    public event Action? OnUpdateTimeServer;

    private double SinceSync => Clock.RealTime - realTimeSinceSync;

    /// <summary>Real time stands still while a computer sleeps, and the server's clock with it.</summary>
    private bool HasSlept => isGetTimeServer && Math.Abs((Clock.UtcNow - deviceTimeAtSync).TotalSeconds - SinceSync) > LongestDrift;

    private bool UsesServerClock => isGetTimeServer && Prefs.GetInt("gm_tool_set_localtime") != 1;

    private static TimeSpan ZoneOffset => TimeZoneInfo.Local.GetUtcOffset(Clock.UtcNow);

    public bool CanGetTimeServer() => isGetTimeServer;

    /// <summary>The time by which the game's dates count.</summary>
    public DateTime GetCurrentTime() => !ConfigManager.Instance.configs.IS_SERVER_TIME ? Clock.Now : GetCurrentTimeServer();

    /// <summary>The server clock in local time.</summary>
    public DateTime GetCurrentTimeServer() => UsesServerClock ? serverLocalTime.AddSeconds(SinceSync + secondCheatAdd) : Clock.Now;

    /// <summary>
    /// A date from a service as <see cref="GetCurrentTimeServer"/> counts it. That clock keeps its first distance from UTC, also when
    /// summer time begins.
    /// </summary>
    public DateTime ToServerClock(DateTime date) =>
        UsesServerClock ? date.ToUniversalTime() + (serverLocalTime - utcTime) : date.ToLocalTime();

    public DateTime GetCurrentUTCTime() => isGetTimeServer && utcTime.Year > Epoch.Year ? utcTime.AddSeconds(SinceSync) : Clock.UtcNow;

    public DateTime GetCurrentServerTimeWithTimeZone() => GetCurrentUTCTime() + ZoneOffset;

    /// <summary>The clock of the shop's sales, or 1970 while no server time is known.</summary>
    public DateTime GetCurrentUSATimeServer() =>
        isGetTimeServer && utcTime.Year > Epoch.Year ? utcTime.AddSeconds(SinceSync + secondCheatAdd).AddHours(SaleZone) : Epoch;

    public DateTime GetTimeLocal() => Clock.Now;

    public DateTime GetYesterdayTimeLocal() => Clock.Now.AddDays(-1);

    /// <summary>Takes a server time, in milliseconds since 1970.</summary>
    public void SaveCurrentTimeServer(long javaScriptTime)
    {
        if (javaScriptTime < 1)
            return;
        isGetTimeServer = true;
        serverLocalTime = UnixTimeToDateTime(javaScriptTime);
        (realTimeSinceSync, deviceTimeAtSync) = (Clock.RealTime, Clock.UtcNow);
        RoutineSaveCurrentTime();
        PlayerDataService.Instance.GetPlayerData().NeedSaveOnly();
        OnUpdateTimeServer?.Invoke();
    }

    /// <summary>The local time of a server time, which is kept in UTC as well.</summary>
    public DateTime UnixTimeToDateTime(long javaTimeStamp)
    {
        utcTime = Epoch.AddSeconds(javaTimeStamp / 1000);
        var offset = Prefs.GetInt(TimeZoneKey, -1);
        if (offset < 0)
        {
            offset = (int)ZoneOffset.TotalSeconds;
            Prefs.SetInt(TimeZoneKey, offset);
        }
        return DateTime.SpecifyKind(utcTime.AddSeconds(offset), DateTimeKind.Local);
    }

    public void RoutineSaveCurrentTime() => PlayerDataService.Instance.SetCurrentGameTimeSyncData(GetCurrentTimeServer().Ticks);

    /// <summary>Asks for the server time again when the last answer is old.</summary>
    public void AutoSyncTime()
    {
        if (!isInitial || Clock.RealTime - lastAutoSyncTime <= ConfigManager.Instance.configs.COFF_UPDATE_TIME_SERVER)
            return;
        lastAutoSyncTime = Clock.RealTime;
        SyncTimeServerProcess(null);
    }

    /// <summary>The shop's sale runs from Friday evening to Sunday.</summary>
    public bool CheckOpenSaleIap()
    {
        if (VipSubcriptionCtrl.StopFeatures)
            return false;
        var config = ConfigManager.Instance.configsFrb;
        if (config.testingWeeklySale_Christmas)
            return true;
        if (config.offSale_Christmas)
            return false;
        var now = GetCurrentUSATimeServer();
        return now.Year > Epoch.Year
            && (now.DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday || now is { DayOfWeek: DayOfWeek.Friday, Hour: >= 18 });
    }
}
