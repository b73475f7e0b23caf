using System.Globalization;
using System.Net;
using Microsoft.Data.Sqlite;

namespace Starlume.Services;

/// <summary>
/// The server's one SQLite file, opened at first use. Statements are interpolated strings whose holes become parameters, so a
/// value can never change the SQL. Calls are serialised and may come from any thread. What a call has written is on the disk
/// when it returns.
/// </summary>
public sealed class Store : IDisposable
{
    public const string FileName = "services.db";
    private const long LargestFile = 2L << 30;
    private const int PageSize = 4096;

    // SQLITE_FULL
    private const int Full = 13;

    private static readonly AsyncLocal<IPAddress?> CurrentWriter = new();

    private readonly Lock _lock = new();
    private readonly List<(string Service, string[] Steps)> _schemas = [];
    private readonly DatabaseFile _file;
    private readonly Limiter<IPAddress>? _growth;
    private SqliteConnection? _connection;
    private int _migrated;
    private bool _isBusy;
    private bool _isDisposed;

    /// <param name="growth">Bytes by which each network address may enlarge the file.</param>
    public Store(string path, Action<string>? logError = null, Limiter<IPAddress>? growth = null)
    {
        _file = new DatabaseFile(path, logError ?? (static _ => { }));
        _growth = growth;
    }

    /// <summary>The network address for whose request this flow of control works.</summary>
    internal static IPAddress? Writer { set => CurrentWriter.Value = value; }

    /// <summary>Declares a service's tables. Each step runs once in the life of a file: append new steps, never edit old ones.</summary>
    public void AddSchema(string service, params string[] steps)
    {
        lock (_lock) _schemas.Add((service, steps));
    }

    /// <summary>Opens the file at once, for a program that wants to know whether it can be used.</summary>
    public void Open() => Run(isWriting: true, static _ => true);

    /// <summary>Returns the number of rows changed.</summary>
    public int Execute(FormattableString sql) => Run(isWriting: true, connection =>
    {
        using var command = connection.Command(sql);
        return command.ExecuteNonQuery();
    });

    public List<T> Query<T>(FormattableString sql, Func<SqliteDataReader, T> readRow) =>
        Run(isWriting: !sql.Format.StartsWith("SELECT", StringComparison.Ordinal), connection =>
        {
            using var command = connection.Command(sql);
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read()) rows.Add(readRow(reader));
            return rows;
        });

    /// <summary>Runs the statements of <paramref name="work"/> with nobody in between, and undoes them when it throws.</summary>
    public T Transaction<T>(Func<T> work) => Run(isWriting: true, connection =>
    {
        using var transaction = connection.BeginTransaction();
        var result = work();
        transaction.Commit();
        return result;
    });

    /// <summary>Makes the daily copy if the last one is older; otherwise it runs by itself.</summary>
    public void KeepCopy() => _file.KeepCopy();

    public void Dispose()
    {
        _file.Dispose();
        lock (_lock)
        {
            _isDisposed = true;
            _connection?.Dispose();
        }
    }

    private T Run<T>(bool isWriting, Func<SqliteConnection, T> work)
    {
        lock (_lock)
        {
            // A statement of a transaction
            if (_isBusy) return work(_connection!);
            ObjectDisposedException.ThrowIf(_isDisposed, this);
            _isBusy = true;
            try
            {
                _connection ??= _file.Open(connection => Migrate(connection, from: 0));
                if (_migrated < _schemas.Count) Migrate(_connection, _migrated);
                return isWriting ? Grow(_connection, work) : work(_connection);
            }
            catch (SqliteException exception) when (exception.IsDamage() && _connection != null)
            {
                // The next call opens the file anew, and so repairs it.
                _file.IsDamaged = true;
                _connection.Dispose();
                _connection = null;
                throw;
            }
            finally
            {
                _isBusy = false;
            }
        }
    }

    /// <summary>Lets the file grow by no more than the writer has left.</summary>
    private T Grow<T>(SqliteConnection connection, Func<SqliteConnection, T> work)
    {
        var writer = _growth == null ? null : CurrentWriter.Value;
        var pages = connection.Number($"PRAGMA page_count");
        var most = LargestFile / PageSize;
        if (writer != null) most = (long)Math.Min(most, pages + _growth!.LeftFor(writer) / PageSize);
        connection.Run(string.Create(CultureInfo.InvariantCulture, $"PRAGMA max_page_count = {Math.Max(1, most)}"));
        try
        {
            return work(connection);
        }
        catch (SqliteException exception) when (exception.SqliteErrorCode == Full)
        {
            throw new Refusal(StatusCodes.Status507InsufficientStorage, "full");
        }
        finally
        {
            if (writer != null) _growth!.Take(writer, (connection.Number($"PRAGMA page_count") - pages) * PageSize);
        }
    }

    /// <param name="from">The first schema that the file may lack.</param>
    private void Migrate(SqliteConnection connection, int from)
    {
        using var transaction = connection.BeginTransaction();
        connection.Run("CREATE TABLE IF NOT EXISTS schemas (service TEXT PRIMARY KEY, steps INTEGER NOT NULL)");
        foreach (var (service, steps) in _schemas[from..])
        {
            var done = (int)connection.Number($"SELECT steps FROM schemas WHERE service = {service}");
            if (done >= steps.Length) continue;
            foreach (var step in steps[done..]) connection.Run(step);
            using var write = connection.Command($"INSERT OR REPLACE INTO schemas VALUES ({service}, {steps.Length})");
            write.ExecuteNonQuery();
        }

        transaction.Commit();
        _migrated = _schemas.Count;
    }
}
