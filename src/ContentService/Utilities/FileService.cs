using System.Collections.Concurrent;
using System.Text;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>File access of the SDK's caches. The asynchronous operations report failures through their task.</summary>
public interface IFileService
{
    Task<byte[]> ReadBytesAsync(string localPath);
    Task<string> ReadTextAsync(string localPath);
    Task WriteAsync(string localPath, string data, bool isOverWrite);
    Task WriteAsync(string localPath, byte[] bytes, bool isOverWrite);
    bool FileExist(string filePath);
    string ReadText(string filePath);
    void DeleteFile(string filePath);
}

/// <summary>Reads and writes real files. A write replaces its file as a whole, and of overlapping changes the later one wins.</summary>
public sealed class FileService : IFileService
{
    private static readonly ConcurrentDictionary<string, Changes> ChangesByPath = new();

    public Task<byte[]> ReadBytesAsync(string localPath) => Background.Run(() => File.ReadAllBytes(localPath));

    public Task<string> ReadTextAsync(string localPath) => Background.Run(() => File.ReadAllText(localPath));

    public Task WriteAsync(string localPath, string data, bool isOverWrite) =>
        WriteAsync(localPath, Encoding.UTF8.GetBytes(data), isOverWrite);

    /// <param name="isOverWrite">Makes no difference: new bytes are never mixed with the rest of an old file.</param>
    public Task WriteAsync(string localPath, byte[] bytes, bool isOverWrite) =>
        Background.Run(Schedule(localPath, () => Files.Write(localPath, bytes)));

    public bool FileExist(string filePath) => File.Exists(filePath);

    public string ReadText(string filePath)
    {
        if (FileExist(filePath)) return File.ReadAllText(filePath);
        QVNDebug.Warning("Should not read text with given filePath not exist");
        return "";
    }

    /// <summary>Deletes the file, and with it any write that has not begun.</summary>
    public void DeleteFile(string filePath)
    {
        QVNDebug.WarningIf(!FileExist(filePath), filePath + " does not exist");
        Schedule(filePath, () => Files.Delete(filePath))();
    }

    public string GetStreamingAssetPath() => Utils.StreamingAssetPath;

    /// <summary>Wraps a change so that it runs alone, and not at all once a later change of the same file was asked for.</summary>
    private static Action Schedule(string path, Action change)
    {
        var changes = ChangesByPath.GetOrAdd(path, static _ => new Changes());
        var number = Interlocked.Increment(ref changes.Count);
        return () =>
        {
            lock (changes)
            {
                if (number == Volatile.Read(ref changes.Count)) change();
            }
        };
    }

    private sealed class Changes
    {
        public int Count;
    }
}
