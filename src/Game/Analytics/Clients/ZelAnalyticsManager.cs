namespace Starlume;

/// <summary>Stub of our own HTTP analytics client: it keeps the last profile and sends nothing.</summary>
public sealed class ZelAnalyticsManager : MonoSingleton<ZelAnalyticsManager>
{
    /// <summary>When false, no request is built or sent.</summary>
    public new bool Enabled { get; set; } = true;

    public UserProfile? Profile { get; private set; }

    public static void SendProfile(UserProfile profile) => Instance.Profile = profile;

    public void Set(string appHost, string appKey, int updateInterval, int eventSendThreshold, int queueLimit, int maxRetries)
    {
    }
}

/// <summary>What our own analytics server knows of the player.</summary>
public sealed class UserProfile
{
    public string Name { get; set; } = "";
    public Dictionary<string, string> Custom { get; } = [];

    public static void InitModule() { }

    public static void StartModule() { }
}
