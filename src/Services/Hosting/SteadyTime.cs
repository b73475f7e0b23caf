namespace Starlume.Services;

/// <summary>For waits and spans of time. The calendar may be set forward or back at any moment, this clock may not.</summary>
internal static class SteadyTime
{
    public static TimeSpan Elapsed(this TimeProvider time) => time.GetElapsedTime(0);
}
