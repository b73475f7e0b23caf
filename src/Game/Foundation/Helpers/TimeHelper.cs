using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Dates, ticks and time stamps against the game's clock.</summary>
public static class TimeHelper
{
    /// <summary>The game's local time. The session replaces it with the server's.</summary>
    public static Func<DateTime> GameTime { get; set; } = static () => Clock.Now;

    /// <summary>The game's UTC time. The session replaces it with the server's.</summary>
    public static Func<DateTime> GameUtcTime { get; set; } = static () => Clock.UtcNow;

    private static readonly DateTime Epoch = DateTime.UnixEpoch;

    public static DateTime UnixTimeStampToDateTime(double seconds) => Epoch.AddMilliseconds(Math.Round(seconds * 1000));

    /// <summary>Seconds since 1970, whatever the date's time zone.</summary>
    public static double DateTimeToUnixTimeStamp(DateTime date) => (date.Ticks - Epoch.Ticks) / (double)TimeSpan.TicksPerSecond;

    public static int GetDifferenceDayBetweenTimestampsWithNow(string? ticks) =>
        long.TryParse(ticks, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
        && number >= 0 && number <= DateTime.MaxValue.Ticks
            ? GetDifferenceDayBetweenTimestampsWithNow(number)
            : 0;

    public static int GetDifferenceDayBetweenTimestampsWithNow(long ticks) => (int)(Clock.Now - new DateTime(ticks)).TotalDays;

    public static TimeSpan GetDifferenceTimeSpanBetweenTimestampsWithNow(long ticks) =>
        (GameTime() - new DateTime(ticks)).Duration();

    public static DateTime ParseLongToDateTime(long ticks) => new(ticks);

    /// <summary>What is left until the date plus some hours, by the game's UTC time.</summary>
    public static TimeSpan GetTimeSpanUTCInServer(long ticks, int hours) =>
        new DateTime(ticks).AddHours(hours) - GameUtcTime();

    /// <summary>What is left until the date plus some minutes, by the device's time.</summary>
    public static TimeSpan GetTimeSpanCountDownLocal(long ticks, int minutes) => new DateTime(ticks).AddMinutes(minutes) - Clock.Now;

    public static bool IsClosingDate(long ticks) => ticks >= GameUtcTime().Ticks;

    /// <summary>"2026-12-26" with the given separator; the first day of 1970 when it is not a date.</summary>
    public static DateTime ConvertStringToDate(string? text, char separator)
    {
        var parts = (text ?? "").Split(separator);
        return parts.Length >= 3 && DateTime.TryParseExact(
            string.Join('-', parts.Take(3).Select(part => part.Trim().PadLeft(2, '0'))), "yyyy-MM-dd", CultureInfo.InvariantCulture,
            DateTimeStyles.None, out var date)
            ? date
            : new DateTime(1970, 1, 1);
    }

    /// <summary>The later date lies on a later calendar day.</summary>
    public static bool IsNextDay(DateTime earlier, DateTime later) => later.Date > earlier.Date;
}
