/*
 * Opens the file in Start, reads one chunk in each Update and hands over the whole array at the
 * end. A file that can't be opened, or is too long for an int, fails before the base Start, so it
 * takes no slot and runs no start callback.
 */
namespace Starlume;

/// <summary>Reads a file, 2 MiB a frame. It may end inside its constructor, which therefore also takes the error callback.</summary>
public sealed class R2_ReadAllBytesAsync : R2_Loader<R2_ReadAllBytesAsync, byte[]>
{
    private const int ChunkSize = 2 * 1024 * 1024;
    private FileStream? _stream;

    public R2_ReadAllBytesAsync(string? path, Action<byte[]>? onComplete, Action<string>? onError = null)
    {
        this.path = path ?? "";
        if (this.path.Length == 0) LogV2.LogWarning("Path should not be null or empty!");
        else SetOnComplete(onComplete).SetOnError(onError).StartRoutine();
    }

    public string path { get; }
    public int offset { get; private set; }
    public int length { get; private set; }

    protected override void Start()
    {
        try
        {
            _stream = File.OpenRead(path);
            length = checked((int)_stream.Length);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or OverflowException)
        {
            Fail(File.Exists(path) ? exception.Message : "File not exist: " + path);
            return;
        }

        dataT = new byte[length];
        base.Start();
    }

    protected override void Update()
    {
        // Tested before reading, so an empty file ends here with an empty array.
        if (offset >= length)
        {
            EndRoutine();
            return;
        }

        try
        {
            var count = Math.Min(ChunkSize, length - offset);
            _stream!.ReadExactly(dataT!, offset, count);
            offset += count;
            // Counts one chunk ahead: a file of 5 MiB reports 0.8, 1 and 1, and ends in the fourth
            // update.
            ReportProgress(Math.Min(1, ((float)offset + ChunkSize) / length));
        }
        catch (IOException exception)
        {
            Fail(exception.Message);
        }
    }

    protected override void End()
    {
        // Closed before the callbacks, which may want to open or delete the file.
        _stream?.Dispose();
        base.End();
        // Cleared after the callbacks, so the array must be taken from the complete callback.
        dataT = null;
    }
}
