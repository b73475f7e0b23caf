/*
 * Translates the exception of a failed attempt into a result code, a message and log lines.
 * DownloaderAsync creates one per failed attempt, logs it, and gives the code and message of the
 * last one to its failure callback. On the backup URL it also asks IsDiskError whether to stop
 * retrying.
 */
namespace Music.QVN;

/// <summary>Why an attempt of <see cref="DownloaderAsync"/> failed.</summary>
/// <param name="Error">Null for a time-out.</param>
internal sealed record DownloadFailure(Exception? Error)
{
    /// <summary>
    /// Combined with a system error number this gives the whole HResult: 112 is 0x70, so a full
    /// disk is 0x80070070. The cast needs unchecked because the constant exceeds the range of int.
    /// </summary>
    private const int WindowsError = unchecked((int)0x80070000);

    public ResultCode Code => Kind.Code;
    public string Message => Error?.Message ?? "Download request is timeout";

    /// <summary>Another attempt would fail alike.</summary>
    public bool IsDiskError => Code is not (ResultCode.DownloadFailure or ResultCode.DownloadTimeOut);

    // Windows reports its system error number in the low 16 bits; other systems report a bare errno.
    private (ResultCode Code, string Text) Kind => Error switch
    {
        null => (ResultCode.DownloadTimeOut, ""),
        IOException { HResult: (WindowsError | 80) or 17 } => (ResultCode.DownloadFileAlreadyExist, "The file already exists."),
        IOException { HResult: (WindowsError | 39) or (WindowsError | 112) or 28 } => (ResultCode.DownloadFullDisk, "Device full disk"),
        IOException { HResult: WindowsError | 32 } => (ResultCode.DownloadSharingViolation, "There is a sharing violation."),
        IOException => (ResultCode.DownloadFailure,
            $"An exception occurred:\nError code: {Error.HResult & 0xFFFF}\nMessage: {Error.Message}"),
        _ => (ResultCode.DownloadFailure, "OtherException"),
    };

    public void Log(string url, string facts, bool isBackup)
    {
        var tag = isBackup ? "A- " : "";
        // A cancelled transfer has no exception to print, so it gets a single line.
        if (Error == null)
        {
            QVNDebug.Warning($"{tag}Download was cancel by TimeOut, {facts}, taskId: {Task.CurrentId}");
            return;
        }

        QVNDebug.Log($"{tag}Download error, {facts}");
        QVNDebug.Warning($"{tag}Download at {url} has encountered an error : {Error}");
        QVNDebug.LogIf(isBackup, Kind.Text);
    }
}
