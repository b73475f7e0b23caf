namespace Starlume;

/// <summary>What the file browser needs of the platform: the drives, and the permission to read them.</summary>
public static class DeviceStorage
{
    private static readonly string[] MountFolders = ["/media/", "/run/media/", "/mnt/", "/Volumes/"];

    /// <summary>The home folder, then the other drives. Tests put folders of their own here.</summary>
    public static Func<IEnumerable<string>> GetExternalDrives { get; set; } = Mounted;

    /// <summary>A desktop never asks. Testers set another value to see the game's explanation.</summary>
    public static FileBrowser.Permission Permission { get; set; } = FileBrowser.Permission.Granted;

    /// <summary>Answers at once, without a dialog: yes, unless it was denied for good.</summary>
    public static FileBrowser.Permission RequestPermission() =>
        Permission == FileBrowser.Permission.Denied ? Permission : Permission = FileBrowser.Permission.Granted;

    // By name only: asking a drive whether it is ready can block for minutes when it is on a network.
    private static IEnumerable<string> Mounted() => Directory.GetLogicalDrives()
        .Where(
            drive => OperatingSystem.IsWindows() || MountFolders.Any(folder => (drive + "/").StartsWith(folder, StringComparison.Ordinal)))
        .Prepend(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile));
}
