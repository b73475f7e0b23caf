/*
 * Shrinks the local database with a statement from the configuration and reports the outcome as an
 * analytics event. CheckCleanDB measures the file, lets CheckIfCleanable decide, runs the
 * statement and logs the size before and after. The callback runs before ExecuteNonQuery returns,
 * so the whole clean-up happens within the call.
 */
namespace Starlume;

/// <summary>Runs the configured clean-up statement once the local database has reached the configured size.</summary>
public static class SQLiteDBCleaner
{
    public const string EVENT_CHECK_CLEAN_SQLITE_DONE = "check_clean_sqlite_done";
    public const string PARAM_RESULT = "result";
    public const string PARAM_SIZE_KB_BEFORE = "size_kb_before";
    public const string PARAM_SIZE_KB_AFTER = "size_kb_after";

    public static void CheckCleanDB()
    {
        var config = InitializeConfig();
        var before = GetDBFileSizeInKB();
        if (!CheckIfCleanable(before, config)) return;
        var database = new SQLiteService();
        database.ExecuteNonQuery(config.handleQuery, changed =>
        {
            // Deleted rows leave free pages inside the file; VACUUM gives them back, so it must
            // come before the second measurement. A count of 0 means that the statement failed or
            // changed no row, and both are logged as "fail".
            if (changed > 0) database.Vacuum();
            LogCheckCleanDBDone(changed > 0 ? "success" : "fail", before, GetDBFileSizeInKB());
        });
    }

    public static SQLiteDBCleanConfig InitializeConfig() => ConfigManager.Instance.configsFrb.sqliteDBCleanConfig;

    /// <summary>Rounded down; -1 when there is no database.</summary>
    public static long GetDBFileSizeInKB() => new FileInfo(SQLiteService.DatabasePath) is { Exists: true } file ? file.Length / 1024 : -1;

    /// <summary>
    /// A limit below 1 turns the clean-up off, which also rules out the size of -1 for a missing
    /// file. With a limit of 2000, a file of 2,048,000 bytes is 2000 KB and qualifies.
    /// </summary>
    public static bool CheckIfCleanable(long sizeKB, SQLiteDBCleanConfig config) =>
        config.sizeExceedKB >= 1 && sizeKB >= config.sizeExceedKB && !string.IsNullOrWhiteSpace(config.handleQuery);

    public static void LogCheckCleanDBDone(string result, long before, long after) => AnalyticsHelper.LogEventWithAccummulatedUpdate(
        EVENT_CHECK_CLEAN_SQLITE_DONE, new() { [PARAM_RESULT] = result, [PARAM_SIZE_KB_BEFORE] = before, [PARAM_SIZE_KB_AFTER] = after });
}
