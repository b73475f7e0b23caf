using Starlume.Engine;

namespace Starlume;

/// <summary>Where downloads are kept: a URL becomes nested folders (scheme, host, path) that never lead out of the cache folder.</summary>
internal static class LocalCache
{
    private const string FileScheme = "file://";

    /// <summary>
    /// Also accepts a "file://" address, and the full path of a file in the data folder. Null for an id that leads elsewhere.
    /// </summary>
    public static string? PathForReading(string folder, string assetId)
    {
        if (assetId.StartsWith(FileScheme, StringComparison.Ordinal)) return Uri.UnescapeDataString(assetId[FileScheme.Length..]);
        if (assetId.Contains('\0')) return null;
        return Path.IsPathRooted(assetId) ? Files.Inside(Files.DataFolder, Path.GetRelativePath(Files.DataFolder, assetId))
            : PathOf(folder, assetId);
    }

    /// <summary>Writes on a worker thread. A failure only means that the file is downloaded again next time.</summary>
    public static void Write(string folder, string assetId, byte[] bytes)
    {
        if (assetId.StartsWith(FileScheme, StringComparison.Ordinal)) return;
        if (PathOf(folder, assetId) is { } path) Background.Run(() => Try(path, () => Files.Write(path, bytes)));
        else LogV2.LogWarning($"<{assetId}> is not cached: it leads out of the cache folder");
    }

    /// <summary>A file that cannot be deleted is only worth a warning.</summary>
    public static void Delete(string path) => Try(path, () => Files.Delete(path));

    private static string? PathOf(string folder, string assetId)
    {
        var name = Uri.UnescapeDataString(assetId.Replace("://", "/")).Replace('\\', '/');
        // Inside the folder, ".." could still overwrite the copy of another address.
        if (folder.Length == 0 || name.Split('/').Contains("..")) return null;
        return Files.Inside(Path.TrimEndingDirectorySeparator(folder), string.Concat(name.Select(Escape)));
    }

    /// <summary>The characters that some file system forbids are escaped on all of them.</summary>
    private static string Escape(char c) => char.IsControl(c) || ":?*\"<>|".Contains(c) ? $"%{(int)c:X2}" : c.ToString();

    private static void Try(string path, Action change)
    {
        try
        {
            change();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The cache file '{path}' cannot be changed: {exception.Message}");
        }
    }
}
