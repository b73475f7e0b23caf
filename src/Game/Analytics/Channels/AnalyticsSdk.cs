namespace Starlume;

/// <summary>Whether the analytics SDK can work on this machine.</summary>
public enum DependencyStatus { Available, Disabled, Invalid, Missing, Permission, UpdateRequired, Updating, Other }

/// <summary>A parameter of an SDK event. The value is a text or a 64-bit integer.</summary>
public sealed record SdkParameter(string Name, object Value)
{
    public override string ToString() => Name + "=" + EventText.Of(Value);
}

/// <summary>Stands in for an analytics service: what it is told ends in the log.</summary>
public static class AnalyticsSdk
{
    private static readonly Dictionary<string, string> Properties = [];

    /// <summary>Starts the check; its answer comes on the main thread. Tests replace it.</summary>
    public static Action<Action<DependencyStatus>> CheckDependencies { get; set; } =
        static answer => MainThread.Do(() => answer(DependencyStatus.Available));

    public static bool IsCollecting { get; set; }
    public static string UserId { get; private set; } = "";
    public static IReadOnlyDictionary<string, string> UserProperties => Properties;

    public static void LogEvent(string name, SdkParameter[] parameters)
    {
        if (IsCollecting) Write("AnalyticsSdk: " + name + " with " + parameters.Length + " parameters");
    }

    public static void SetUserProperty(string name, string value)
    {
        Properties[name] = value;
        Write("AnalyticsSdk: property " + name + "=" + value);
    }

    /// <summary>An empty id means that the user is unknown.</summary>
    public static void SetUserId(string id)
    {
        ArgumentNullException.ThrowIfNull(id);
        UserId = id;
    }

    internal static void Write(string line) => LogV2.Log(LogV2Type.EVENT_ANALYTICS, line);
}

/// <summary>The platform's id for advertisers.</summary>
public static class Advertising
{
    /// <summary>Empty, because desktop systems have none.</summary>
    public static string Id { get; set; } = "";
}
