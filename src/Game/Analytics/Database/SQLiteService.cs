namespace Starlume;

/// <summary>Stub of the local database.</summary>
public static class SQLiteService
{
    public static void SetDatabasePathNative() { }
}
