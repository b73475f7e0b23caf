using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The local copies of the tables, enciphered. They have a folder of their own, so that a name taken from an address can never
/// replace another file. All of them are dropped when the shipped tables change.
/// </summary>
public static class TableCache
{
    public const string Folder = "tables";
    public const string StampPrefKey = "shipped_tables_stamp";

    private const int LongestName = 200;
    private static bool _isChecked;

    /// <summary>Drops copies that were made beside other shipped tables, and forgets the addresses they came from.</summary>
    public static void DropOutdated()
    {
        if (_isChecked) return;
        _isChecked = true;
        var stamp = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(ShippedTables.All()))));
        if (Prefs.GetString(StampPrefKey) == stamp) return;
        var folder = FileUtilities.GetWritablePath(Folder);
        if (Directory.Exists(folder) && !Array.TrueForAll(Directory.GetFiles(folder), TryDelete)) return;
        Prefs.Delete(TableSteps.MainSongListPrefKey);
        Prefs.Delete(TableSteps.AlbumPrefKey);
        // The copy of the editors' playlists lies elsewhere; without a version it is renewed.
        Prefs.Delete(PlayerStart.PlaylistVersionKey);
        Prefs.SetString(StampPrefKey, stamp);
    }

    public static bool Exists(string name) => FileUtilities.IsFileExist(PathOf(name));

    /// <summary>The deciphered text, or null when there is no copy.</summary>
    public static string? Read(string name) =>
        FileUtilities.LoadFile(PathOf(name)) is { } bytes ? Decode(Encoding.UTF8.GetString(bytes)) : null;

    public static void Write(string name, string? text)
    {
        if (PathOf(name) is { } path) GenericSaveLoad.SaveTextToFile(text, path);
        else LogV2.LogWarning($"The table '{name}' is not cached: that is no file name.");
    }

    public static void Delete(string name)
    {
        if (Exists(name)) TryDelete(FileUtilities.GetWritablePath(PathOf(name)!));
    }

    /// <summary>Replaces the local copy by the shipped table, where the game ships one.</summary>
    public static void Seed(string name)
    {
        if (ShippedTables.Read(name) is { } text) Write(name, text);
    }

    public static void SeedIfMissing(string name)
    {
        if (!Exists(name)) Seed(name);
    }

    /// <summary>Deciphers a text unless it is plain already; the cipher's output has no tabs or line breaks.</summary>
    public static string Decode(string text) =>
        text.Length == 0 || text.AsSpan().ContainsAny('\t', '\n') ? text : FileUtilities.DecodeData(text);

    private static string? PathOf(string name)
    {
        DropOutdated();
        var isPlain = name.Length is > 0 and <= LongestName && name[0] != '.' && !name.Any(sign => sign is '/' or '\\' or ':' or < ' ');
        return isPlain ? $"{Folder}/{name}" : null;
    }

    private static bool TryDelete(string path)
    {
        try
        {
            Files.Delete(path);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            LogV2.LogWarning(exception.Message);
            return false;
        }
    }
}
