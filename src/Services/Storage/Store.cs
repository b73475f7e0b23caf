using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Starlume.Services;

/// <summary>
/// The server's one SQLite file, opened at first use. Statements are interpolated strings whose holes become parameters, so a
/// value can never change the SQL. Calls are serialised and may come from any thread.
/// </summary>
public sealed class Store(string path, Action<string>? logError = null) : IDisposable
{
    public const string FileName = "services.db";

    // SQLITE_CORRUPT and SQLITE_NOTADB
    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    private readonly Lock _lock = new();
    private readonly Queue<(string Service, string[] Steps)> _schemas = new();
    private SqliteConnection? _connection;
    private bool _isDisposed;

    /// <summary>Declares a service's tables. Each step runs once in the life of a file: append new steps, never edit old ones.</summary>
    public void AddSchema(string service, params string[] steps)
    {
        lock (_lock) _schemas.Enqueue((service, steps));
    }

    /// <summary>Returns the number of rows changed.</summary>
    public int Execute(FormattableString sql)
    {
        lock (_lock)
        {
            using var command = Command(Open(), sql);
            return command.ExecuteNonQuery();
        }
    }

    public List<T> Query<T>(FormattableString sql, Func<SqliteDataReader, T> readRow)
    {
        lock (_lock)
        {
            using var command = Command(Open(), sql);
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read()) rows.Add(readRow(reader));
            return rows;
        }
    }

    /// <summary>Runs the statements of <paramref name="work"/> with nobody in between, and undoes them when it throws.</summary>
    public T Transaction<T>(Func<T> work)
    {
        lock (_lock)
        {
            using var transaction = Open().BeginTransaction();
            var result = work();
            transaction.Commit();
            return result;
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _isDisposed = true;
            _connection?.Dispose();
        }
    }

    private SqliteConnection Open()
    {
        ObjectDisposedException.ThrowIf(_isDisposed, this);
        _connection ??= ConnectToSoundFile();
        for (; _schemas.TryPeek(out var schema); _schemas.Dequeue()) Migrate(_connection, schema.Service, schema.Steps);
        return _connection;
    }

    /// <summary>A damaged file is kept aside. Left in its place, it would fail every service at each start.</summary>
    private SqliteConnection ConnectToSoundFile()
    {
        try
        {
            return Connect();
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode is Corrupt or NotADatabase)
        {
            var kept = path + ".damaged";
            logError?.Invoke($"{path} is damaged. It is kept as {kept}, and a new one begins: {exception.Message}");
            foreach (var file in (string[])["", "-wal", "-shm"])
            {
                File.Delete(kept + file);
                if (File.Exists(path + file)) File.Move(path + file, kept + file);
            }

            return Connect();
        }
    }

    private SqliteConnection Connect()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            connection.Open();
            Run(connection, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON");
            Run(connection, "CREATE TABLE IF NOT EXISTS schemas (service TEXT PRIMARY KEY, steps INTEGER NOT NULL)");
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    private static void Migrate(SqliteConnection connection, string service, string[] steps)
    {
        using var transaction = connection.BeginTransaction();
        using var read = Command(connection, $"SELECT steps FROM schemas WHERE service = {service}");
        var done = (int)(read.ExecuteScalar() as long? ?? 0);
        if (done >= steps.Length) return;
        foreach (var step in steps[done..]) Run(connection, step);
        using var write = Command(connection, $"INSERT OR REPLACE INTO schemas VALUES ({service}, {steps.Length})");
        write.ExecuteNonQuery();
        transaction.Commit();
    }

    private static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private static SqliteCommand Command(SqliteConnection connection, FormattableString sql)
    {
        var command = connection.CreateCommand();
        var names = new object[sql.ArgumentCount];
        for (var i = 0; i < names.Length; i++)
            names[i] = command.Parameters.AddWithValue($"@p{i}", sql.GetArgument(i) ?? DBNull.Value).ParameterName;
        command.CommandText = string.Format(CultureInfo.InvariantCulture, sql.Format, names);
        return command;
    }
}
