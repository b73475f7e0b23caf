using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Starlume.Services;

/// <summary>
/// Opens the database file and looks after it. A damaged one is kept aside, and what is legible of it goes on in a new one. Each
/// day a sound copy is made, from which the rest is taken. All these files belong to their user alone.
/// </summary>
internal sealed class DatabaseFile : IDisposable
{
    private static readonly TimeSpan CopyAge = TimeSpan.FromDays(1);
    private static readonly TimeSpan FirstLook = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan NextLook = TimeSpan.FromHours(1);

    private readonly Lock _copying = new();
    private readonly string _path;
    private readonly string _copy;
    private readonly Action<string> _logError;
    private Timer? _timer;
    private FileStream? _use;

    public DatabaseFile(string path, Action<string> logError)
    {
        _path = Path.GetFullPath(path);
        _copy = _path + ".copy";
        _logError = logError;
    }

    /// <summary>Set when a statement met damage that the check did not see.</summary>
    public bool IsDamaged { get; set; }

    /// <param name="addTables">Brings the tables up to date.</param>
    public SqliteConnection Open(Action<SqliteConnection> addTables)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
        Use(FileShare.Read);
        if (IsDamaged || !IsSound())
        {
            // Another program, or the daily copy, would go on with the file that is replaced.
            Use(FileShare.None);
            lock (_copying) Repair(addTables);
            Use(FileShare.Read);
        }

        IsDamaged = false;
        var connection = Connect(_path);
        try
        {
            connection.Run(
                "PRAGMA journal_mode = WAL; PRAGMA journal_size_limit = 16777216; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON");
            addTables(connection);
            _timer ??= new Timer(_ => KeepCopy(), null, FirstLook, NextLook);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Replaces the copy if it is a day old. Others read and write meanwhile.</summary>
    public void KeepCopy()
    {
        lock (_copying)
        {
            // Also after the clock was set back
            if (File.Exists(_copy) && (DateTime.UtcNow - File.GetLastWriteTimeUtc(_copy)).Duration() < CopyAge) return;
            try
            {
                if (!IsSound())
                {
                    _logError($"{_path} is damaged. The next start repairs it; until then the last copy stays.");
                    return;
                }

                var unfinished = _copy + ".new";
                File.Delete(unfinished);
                using (var source = Connect(_path))
                using (var target = Connect(unfinished))
                    source.BackupDatabase(target);
                File.Move(unfinished, _copy, overwrite: true);
            }
            catch (Exception exception) when (exception is SqliteException or IOException or UnauthorizedAccessException)
            {
                _logError($"The daily copy of {_path} failed: {exception.Message}");
            }
        }
    }

    public void Dispose()
    {
        _timer?.Dispose();
        // One that has begun is finished.
        lock (_copying) _timer = null;
        _use?.Dispose();
    }

    public static SqliteConnection Connect(string path)
    {
        KeepPrivate(path);
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            connection.Open();
            connection.CreateFunction("name_look", (string name) => PlayerNames.LookOf(name), isDeterministic: true);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>SQLite gives the files beside it the same mode.</summary>
    private static void KeepPrivate(string path)
    {
        const UnixFileMode own = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        // An existing one is not opened: closing it would end the locks of this program's other connections.
        if (!File.Exists(path))
        {
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = own;
            File.Open(path, options).Dispose();
        }
        else if (!OperatingSystem.IsWindows())
        {
            foreach (var file in Parts(path).Where(File.Exists)) File.SetUnixFileMode(file, own);
        }
    }

    /// <exception cref="IOException">Another program uses the database, and one of the two wants it alone.</exception>
    private void Use(FileShare share)
    {
        var mark = _path + ".lock";
        _use?.Dispose();
        KeepPrivate(mark);
        _use = new FileStream(mark, FileMode.Open, FileAccess.Read, share);
    }

    private static IEnumerable<string> Parts(string path) => [path, path + "-wal", path + "-shm"];

    private bool IsSound()
    {
        // A file that went missing is made again from its copy, which an empty one would soon replace.
        if (!File.Exists(_path)) return !File.Exists(_copy);
        try
        {
            using var connection = Connect(_path);
            using var check = connection.Command($"PRAGMA quick_check(1)");
            return check.ExecuteScalar() is "ok";
        }
        catch (SqliteException exception) when (exception.IsDamage())
        {
            return false;
        }
    }

    /// <summary>The damaged file stays in its place until the new one is complete, so that a crash meanwhile costs nothing.</summary>
    private void Repair(Action<SqliteConnection> addTables)
    {
        var name = string.Create(CultureInfo.InvariantCulture, $"{_path}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}");
        var kept = Enumerable.Range(1, int.MaxValue).Select(number => number == 1 ? name : $"{name}-{number}").First(
            free => !File.Exists(free));
        foreach (var (from, to) in Parts(_path).Zip(Parts(kept)))
            if (File.Exists(from)) File.Copy(from, to);
        var repaired = _path + ".new";
        File.Delete(repaired);
        List<string> lost;
        using (var target = Connect(repaired))
        {
            addTables(target);
            lost = Salvage.Run(target, _path, _copy);
        }

        // The new file must not meet the old one's log.
        foreach (var log in Parts(_path).Skip(1)) File.Delete(log);
        File.Move(repaired, _path, overwrite: true);
        _logError((File.Exists(kept) ? $"{_path} was damaged. It is kept as {kept}. " : $"{_path} was missing. ")
            + (lost.Count == 0 ? "Nothing is lost." : "These tables may lack their newest rows: " + string.Join(", ", lost)));
    }
}
