using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// What a deployment sets in the built-in resource "QVNDeployment": who the application is and where its service answers.
/// </summary>
public sealed class SdkDeployment
{
    // The game sets these two from its own constants before it creates the facade.
    public string identifier = "";
    public string version = "";

    public string productName = "";
    public string companyName = "";

    // The four environments of the content API.
    public string production = "";
    public string staging = "";
    public string qc = "";
    public string development = "";

    public string backupMedia = "";
    public QVNHoneycombKey telemetryKeys = new();

    public static SdkDeployment Current =>
        field ??= JsonMapper.General.Read<SdkDeployment>(BuiltIn.Load<string>("QVNDeployment") ?? "{}");
}
