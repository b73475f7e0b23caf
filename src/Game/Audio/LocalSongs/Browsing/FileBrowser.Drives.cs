using Starlume.Engine;

namespace Starlume;

/// <summary>The drives, the permission to read them, and helpers for paths.</summary>
public sealed partial class FileBrowser
{
    public enum Permission { Denied, Granted, ShouldAsk }

    private const string PermissionKey = "FileBrowserPermission";

    private static readonly List<FileData> Drives = [];

    /// <summary>The first drive, or the documents folder when there is none.</summary>
    public static string? DEFAULT_PATH { get; private set; }

    /// <summary>A refusal counts as final only when the player has been asked.</summary>
    public static Permission CheckPermission() =>
        DeviceStorage.Permission == Permission.Denied && Prefs.GetInt(PermissionKey, (int)Permission.ShouldAsk) == (int)Permission.ShouldAsk
            ? Permission.ShouldAsk
            : DeviceStorage.Permission;

    public static Permission RequestPermission()
    {
        var outcome = DeviceStorage.RequestPermission();
        if (outcome == Permission.ShouldAsk || Prefs.GetInt(PermissionKey, -1) == (int)outcome) return outcome;
        Prefs.SetInt(PermissionKey, (int)outcome);
        Prefs.Save();
        return outcome;
    }

    public static void OpenPermissionSettings() => LogV2.Log("A desktop has no page for the game's permissions.");

    /// <summary>Reads the drives.</summary>
    public static void Init()
    {
        Drives.Clear();
        foreach (var path in DeviceStorage.GetExternalDrives().Select(GetPathWithoutTrailingDirectorySeparator).OfType<string>().Distinct())
        {
            // The folder in which a stick or disk appears has its name; on Windows there is only the letter.
            var name = Path.GetFileName(path) is { Length: > 0 } folder ? folder : path;
            Drives.Add(new FileData(Localization.Get(Drives.Count == 0 ? "Internal Storage" : "External Storage", name), path,
                FileData.Type.FOLDER));
        }

        DEFAULT_PATH = Drives.Count > 0 ? Drives[0].path : Environment.GetFolderPath(Environment.SpecialFolder.MyDocuments);
    }

    public static void UpdateCurrentPath(string path) => _currentPath = path;

    /// <summary>Null for an empty path; a root keeps its separator.</summary>
    public static string? GetPathWithoutTrailingDirectorySeparator(string? path) =>
        string.IsNullOrEmpty(path) ? null : Path.TrimEndingDirectorySeparator(path);

    public static bool HasFilterFiles(DirectoryInfo folder) =>
        folder.EnumerateFiles().Any(file => Filters.Contains(file.Extension.ToLowerInvariant()));

    public static bool IsDirectoryEmpty(string path) => Directory.Exists(path) && !Directory.EnumerateFileSystemEntries(path).Any();

    /// <summary>The folder to begin in. Forgets the current one.</summary>
    public static string? GetInitialPath(string? path)
    {
        var initial = Directory.Exists(path) ? path : _currentPath.Length > 0 ? _currentPath : DEFAULT_PATH;
        _currentPath = "";
        return initial;
    }
}
