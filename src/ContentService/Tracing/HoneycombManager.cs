using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// The telemetry exporter, a child of the facade. It tracks the open spans and drops the finished ones: none leaves the device.
/// </summary>
public sealed class HoneycombManager : Component
{
    public const string LibraryName = "qvn-trace";
    public const string LibraryVersion = "1.1.1";

    /// <summary>Milliseconds between the batches of an export.</summary>
    public const int SEND_REQUENCY = 5000;

    private readonly List<Activity> _activities = [];

    /// <summary>Raised for each finished record before it is dropped.</summary>
    internal event Action<TraceData>? Sent;

    public bool UseEventClient => QVNSDK.Instance.GameService.UseEventClient;

    internal IEnumerable<Activity> OpenSpans => _activities.Where(span => !span.IsFinished);

    /// <summary>Does nothing, because nothing is exported.</summary>
    public void Initialize(string endpoint, bool useProxy)
    {
    }

    public void Send(TraceData record) => Sent?.Invoke(record);

    public void AddActivity(Activity span)
    {
        // Killed spans and those born finished never remove themselves.
        _activities.RemoveAll(static known => known.IsFinished);
        _activities.Add(span);
    }

    public void RemoveActivity(Activity span) => _activities.Remove(span);
}

/// <summary>The telemetry data set of each environment.</summary>
public sealed class QVNHoneycombDataSet
{
    public readonly string PRODUCTION = "ms-kwr";
    public readonly string STAGING = "ms-kwr-staging";
    public readonly string QC = "ms-kwr-qc";
    public readonly string DEVELOP = "ms-kwr-dev";
}

/// <summary>The telemetry write key of each environment, from <see cref="SdkDeployment"/>. The game ships none.</summary>
public sealed class QVNHoneycombKey
{
    public string PRODUCTION = "";
    public string STAGING = "";
    public string QC = "";
    public string DEVELOP = "";
}
