using Starlume.Engine;

namespace Starlume;

/// <summary>Reports how long it took from the start of the program to the first home screen.</summary>
public static class LaunchTimeTracker
{
    private static bool _isLog;

    /// <summary>Takes the tracker's events.</summary>
    public static Action<string, Dictionary<string, object>>? logEventFunction { get; set; }

    /// <summary>Only the first call of a run reports.</summary>
    public static void LogLaunchTime()
    {
        if (_isLog) return;
        _isLog = true;
        LogEvent("app_launch_time", WithDevice(new() { ["time"] = (float)Clock.RealTime }));
    }

    public static void LogEvent(string name, Dictionary<string, object> data) => logEventFunction?.Invoke(name, data);

    internal static Dictionary<string, object> WithDevice(Dictionary<string, object> data)
    {
        data["device_name"] = Device.Model;
        data["device_os_version"] = Device.OperatingSystem;
        return data;
    }
}
