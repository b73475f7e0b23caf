using Microsoft.Data.Sqlite;
using SQLitePCL;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Runs statements on the local database, each on a connection of its own. A failure is logged and never thrown. Queries can only
/// read, so their text may come from the configuration. Values are passed as parameters and named ?1, ?2 and so on in the text.
/// </summary>
public class SQLiteService
{
    public const string DATABASE_NAME = "SL_DB";

    /// <summary>Virtual-machine steps after which a statement counts as endless; about a second of work.</summary>
    private const int StepLimit = 50_000_000;

    /// <summary>The tables that are known to exist.</summary>
    private static readonly HashSet<string> CreatedTables = [];

    public readonly string DBConnectionString =
        new SqliteConnectionStringBuilder { DataSource = DatabasePath, Pooling = false, DefaultTimeout = 1 }.ToString();

    public static string DatabasePath => Path.Combine(Files.DataFolder, DATABASE_NAME);

    /// <summary>The connection of the statement in progress.</summary>
    public SqliteConnection? DBConnection { get; private set; }

    /// <summary>A desktop has no native side that would need the path, so it only goes to the log.</summary>
    public static void SetDatabasePathNative() => LogV2.Log(LogV2Type.EVENT_ANALYTICS, "SQLiteService database: " + DatabasePath);

    /// <summary>Replaces the typographic quotes that editors put into typed queries.</summary>
    public static string CleanUpQueryString(string query) =>
        query.Replace('\u2018', '\'').Replace('\u2019', '\'').Replace('\u201C', '"').Replace('\u201D', '"');

    public static bool IsTableCreated(string table) => CreatedTables.Contains(table);
    public static void MarkTableCreated(string table) => CreatedTables.Add(table);

    /// <summary>After a failure the result holds the rows read until then.</summary>
    public SQLiteResult ExecuteQuery(string query, object?[]? values = null) => Query("ExecuteQuery1", query, values);

    public void ExecuteQuery(string query, Action<SQLiteResult>? callback)
    {
        var result = Query("ExecuteQuery2", query, null);
        callback?.Invoke(result);
    }

    /// <summary>Returns the number of rows changed; 0 on failure.</summary>
    public int ExecuteNonQuery(string statement, object?[]? values = null) => Change("ExecuteNonQuery1", statement, values) ?? 0;

    public void ExecuteNonQuery(string statement, Action<int>? callback)
    {
        var changed = Change("ExecuteNonQuery2", statement, null) ?? 0;
        callback?.Invoke(changed);
    }

    public void Vacuum() => ExecuteNonQuery("VACUUM;");

    /// <summary>Runs the create statement unless it has succeeded before.</summary>
    internal void EnsureTable(string table, string create)
    {
        if (!IsTableCreated(table) && Change("ExecuteNonQuery1", create, null) != null) MarkTableCreated(table);
    }

    private SQLiteResult Query(string operation, string query, object?[]? values)
    {
        var result = new SQLiteResult();
        Run(operation, query, values, AllowReading, command =>
        {
            using var reader = command.ExecuteReader();
            result.ConvertFrom(reader);
        });
        return result;
    }

    private int? Change(string operation, string statement, object?[]? values)
    {
        int? changed = null;
        Run(operation, statement, values, AllowThisFile, command => changed = Math.Max(0, command.ExecuteNonQuery()));
        // The table may have been dropped or the file deleted: the next write creates it again.
        if (changed == null) CreatedTables.Clear();
        return changed;
    }

    private void Run(string operation, string text, object?[]? values, strdelegate_authorizer authorizer, Action<SqliteCommand> execute)
    {
        try
        {
            using var connection = DBConnection = new SqliteConnection(DBConnectionString);
            connection.Open();
            var handle = connection.Handle!;
            // The binding would wait a second for a lock; this probe fails at once. Nor does a frame wait for the disk.
            SqliteException.ThrowExceptionForRC(raw.sqlite3_exec(handle, "PRAGMA synchronous = OFF; BEGIN EXCLUSIVE; COMMIT"), handle);
            raw.sqlite3_set_authorizer(handle, authorizer, null);
            raw.sqlite3_progress_handler(handle, StepLimit, static _ => 1, null);
            using var command = new SqliteCommand(CleanUpQueryString(text), connection);
            for (var i = 0; i < values?.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i] ?? "");
            execute(command);
        }
        catch (Exception exception)
        {
            EngineLog.Warning($"SQLiteService {operation} error: {exception}");
            if (exception is SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB }) SetAside();
        }
        finally
        {
            DBConnection = null;
        }
    }

    /// <summary>A damaged file would fail every later statement too.</summary>
    private static void SetAside()
    {
        CreatedTables.Clear();
        try
        {
            File.Move(DatabasePath, DatabasePath + ".damaged", overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The damaged database cannot be set aside: {exception.Message}");
        }
    }

    private static int AllowReading(object state, int action, string first, string second, string database, string trigger) =>
        action is raw.SQLITE_SELECT or raw.SQLITE_READ or raw.SQLITE_FUNCTION or raw.SQLITE_RECURSIVE ? raw.SQLITE_OK : raw.SQLITE_DENY;

    /// <summary>ATTACH and VACUUM INTO would write other files; a plain VACUUM attaches one without a name.</summary>
    private static int AllowThisFile(object state, int action, string first, string second, string database, string trigger) =>
        action == raw.SQLITE_PRAGMA || action == raw.SQLITE_ATTACH && first != "" ? raw.SQLITE_DENY : raw.SQLITE_OK;
}
