using Starlume.Engine;

namespace Starlume;

/// <summary>A file beside the player's data that answers in place of the configuration service, for trying out values.</summary>
public static class RemoteConfigFile
{
    public const string FileName = "remote_config.json";

    /// <summary>The file's address, or null when there is none.</summary>
    public static string? Url => Path.Combine(Files.DataFolder, FileName) is var path && File.Exists(path) ? "file://" + path : null;
}
