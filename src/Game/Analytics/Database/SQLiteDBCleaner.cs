using Starlume.Engine;

namespace Starlume;

/// <summary>Keeps the local database small. So far it only measures it.</summary>
public static class SQLiteDBCleaner
{
    /// <summary>Rounded down; -1 when there is no database.</summary>
    public static long GetDBFileSizeInKB() =>
        new FileInfo(Path.Combine(Files.DataFolder, "SL_DB")) is { Exists: true } file ? file.Length / 1024 : -1;
}
