namespace Starlume;

/// <summary>Stub of the gateway that turns typed calls into flat event records. Nothing creates one yet.</summary>
public sealed class EventGateway
{
    public static EventGateway? Instance { get; set; }

    public Dictionary<string, string> AppInfo { get; } = [];

    public void SetInstallSource(string installSource) => AppInfo["install_source"] = installSource;
}
