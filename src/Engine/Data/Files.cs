namespace Starlume.Engine;

/// <summary>
/// The program's folders and the only way to write files. A file being written when the program is killed is afterwards
/// either the old or the new one, whole.
/// </summary>
public static class Files
{
    private const string Unfinished = ".new";
    private static string? _dataFolder;
    private static string? _contentFolder;

    /// <summary>Whether a write returns only when it would survive a power cut. Headless worlds save that time.</summary>
    internal static bool WaitsForDisk { get; set; } = true;

    /// <summary>The data folder, which holds the player's files; configurable.</summary>
    public static string DataFolder
    {
        get => _dataFolder ??= Open(DefaultDataFolder);
        set => _dataFolder = Open(value);
    }

    /// <summary>The data folder of a player who has not chosen one on the command line.</summary>
    public static string DefaultDataFolder =>
        Environment.GetEnvironmentVariable("STARLUME_DATA") is { Length: > 0 } chosen
            ? chosen
            : Path.Combine(
                Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
                "Starlume");

    /// <summary>What the game ships: beside the program, or in the source tree above it.</summary>
    public static string ContentFolder
    {
        get => _contentFolder ??= FindContent();
        set => _contentFolder = value;
    }

    /// <summary>The full path of a name below a folder, or null when the name leads out of it or names no file.</summary>
    public static string? Inside(string folder, string name)
    {
        if (string.IsNullOrWhiteSpace(name) || name.Contains('\0') || Path.IsPathRooted(name)) return null;
        var root = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        var full = Path.GetFullPath(Path.Combine(root, name));
        return full.StartsWith(root, StringComparison.Ordinal) && full.Length > root.Length ? full : null;
    }

    /// <summary>Writes a file; its previous content can be kept under a second path.</summary>
    public static void Write(string path, byte[] content, string? previous = null) =>
        Write(path, stream => stream.Write(content), previous);

    public static void Write(string path, string content) => Write(path, System.Text.Encoding.UTF8.GetBytes(content));

    /// <summary>Writes a temporary file and renames it.</summary>
    public static void Write(string path, Action<Stream> write, string? previous = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var fresh = $"{path}.{Guid.NewGuid():N}{Unfinished}";
        try
        {
            using (var stream = new FileStream(fresh, FileMode.CreateNew, FileAccess.Write))
            {
                write(stream);
                stream.Flush(WaitsForDisk);
            }

            if (previous == null || !File.Exists(path) || !TryReplace(fresh, path, previous)) File.Move(fresh, path, overwrite: true);
        }
        finally
        {
            if (File.Exists(fresh)) File.Delete(fresh);
        }
    }

    /// <summary>Windows refuses while a virus scanner reads the new file, which can still be moved. The older copy stays then.</summary>
    private static bool TryReplace(string fresh, string path, string previous)
    {
        try
        {
            File.Replace(fresh, path, previous);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public static void Delete(string path)
    {
        if (File.Exists(path)) File.Delete(path);
    }

    /// <summary>Creates the folder and deletes temporary files that a killed program left in it.</summary>
    private static string Open(string folder)
    {
        var full = Directory.CreateDirectory(folder).FullName;
        var reachable = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        foreach (var file in Directory.EnumerateFiles(full, "*" + Unfinished, reachable).Where(IsTemporary))
        {
            try
            {
                File.Delete(file);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                EngineLog.Warning($"'{file}' cannot be cleared away: {exception.Message}");
            }
        }

        return full;
    }

    /// <summary>The folder may hold files of the player's own.</summary>
    private static bool IsTemporary(string file) =>
        Guid.TryParseExact(Path.GetExtension(Path.GetFileNameWithoutExtension(file)).TrimStart('.'), "N", out _);

    private static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "Resources"))) return content;
        }

        throw new DirectoryNotFoundException("The folder 'content' is missing beside the program.");
    }
}
