namespace Starlume;

/// <summary>Counts events for the personalisation model. No model is loaded, so nothing is counted.</summary>
public static class NYXAAnalytics
{
    /// <summary>May be called on any thread.</summary>
    public static void CountEvent(string name, Dictionary<string, object> data)
    {
    }
}
