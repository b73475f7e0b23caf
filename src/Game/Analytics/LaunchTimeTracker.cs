namespace Starlume;

/// <summary>Stub of the tracker that reports how long the start took.</summary>
public static class LaunchTimeTracker
{
    /// <summary>Takes the tracker's events.</summary>
    public static Action<string, Dictionary<string, object>>? logEventFunction { get; set; }
}
