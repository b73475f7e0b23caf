using System.Globalization;
using Starlume.Engine;

namespace ZelAnalytics;

/// <summary>The last time in the foreground. It is kept in a file, because it is reported only when the next one begins.</summary>
public sealed class SessionTracking
{
    private readonly string _filename = Path.Combine(Files.DataFolder, "ZelAnalytics_Session.dat");
    private double _startTime;
    private double _endTime;

    public SessionTracking() => Utils.IgnoreFileErrors(Load);

    /// <summary>The device's metrics as they were when the session began.</summary>
    public string MetricString { get; set; } = "";

    public bool HasSession => _endTime - _startTime > 1;

    public void Resume() => _startTime = Utils.GetCurrentTime();

    public void Suspend()
    {
        _endTime = Utils.GetCurrentTime();
        Utils.IgnoreFileErrors(Save);
    }

    public string JSONSerialize() => $$"""{"_start":{{(long)_startTime}},"_end":{{(long)_endTime}}}""";

    private void Load()
    {
        if (!File.Exists(_filename) || File.ReadAllLines(_filename) is not [var start, var end, .. var rest]) return;
        _startTime = double.TryParse(start, CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        _endTime = double.TryParse(end, CultureInfo.InvariantCulture, out seconds) ? seconds : 0;
        MetricString = rest.FirstOrDefault("");
    }

    private void Save() =>
        Files.Write(_filename, string.Create(CultureInfo.InvariantCulture, $"{_startTime}\n{_endTime}\n{MetricString}\n"));
}
