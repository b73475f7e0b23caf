namespace Starlume.Engine;

/// <summary>
/// Makes a folder the data folder of this program alone: two programs on one folder would overwrite each other's saves. The lock
/// is held by the operating system, so it also ends when the program is killed.
/// </summary>
public sealed class DataFolderClaim : IDisposable
{
    private const string LockName = "lock";
    private const string ProbeName = "write-test";

    private FileStream? _lock;

    private DataFolderClaim() { }

    /// <summary>Why nothing can be saved in the folder; null when it can be written.</summary>
    public string? WriteError { get; private set; }

    /// <summary>
    /// Sets <see cref="Files.DataFolder"/>; returns null, without touching the folder, when another program has claimed it.
    /// A folder that cannot be written is still read. One that cannot be opened at all is replaced by a temporary one.
    /// </summary>
    public static DataFolderClaim? TryTake(string folder)
    {
        var claim = new DataFolderClaim();
        try
        {
            Directory.CreateDirectory(folder);
            // Before the folder is opened, which deletes unfinished files.
            if (!claim.TryLock(Path.Combine(folder, LockName))) return null;
            Files.DataFolder = folder;
            claim.WriteError = TestWrite(Path.Combine(folder, ProbeName));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Files.DataFolder = Directory.CreateTempSubdirectory("starlume-").FullName;
            claim.WriteError = exception.Message;
        }

        return claim;
    }

    public void Dispose() => _lock?.Dispose();

    private bool TryLock(string path)
    {
        try
        {
            _lock = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException exception) when (IsSharingViolation(exception))
        {
            return false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The data folder cannot be locked: {exception.Message}");
        }

        return true;
    }

    /// <summary>ERROR_SHARING_VIOLATION on Windows, EWOULDBLOCK elsewhere.</summary>
    private static bool IsSharingViolation(IOException exception) =>
        exception.HResult == (OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsLinux() ? 11 : 35);

    private static string? TestWrite(string path)
    {
        try
        {
            Files.Write(path, "test");
            Files.Delete(path);
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return exception.Message;
        }
    }
}
