namespace Starlume;

/// <summary>Measures how smoothly a part of the game runs. So far the log only tells when one begins.</summary>
public static class FPSTracker
{
    /// <summary>Takes the tracker's events.</summary>
    public static Action<string, Dictionary<string, object>>? logEventFunction { get; set; }

    public static void EnableTracker(string gameContext) => LogV2.Log($"FPSTracker: {gameContext}");

    public static void DisableTracker() => LogV2.Log("FPSTracker: off");

    public static void Init() { }
}
