using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// Downloads one file: three attempts on its URL, then two on the backup URL. It calls back on the main thread, and ends in
/// exactly one of <see cref="onComplete"/> and <see cref="onFailure"/>.
/// </summary>
public sealed class DownloaderAsync(Activity? parentActivity = null) : IDisposable
{
    private const double FirstByteSeconds = 15;
    private const double AttemptSeconds = 45;

    /// <summary>The file's path, the URL that delivered it, and 2 minus the retries left.</summary>
    public Action<string, string, int>? onComplete;
    public Action<ResultCode, string>? onFailure;
    public Action? onFirstTimeDownload;
    public Action<float>? onProgress;
    public Action? onRetryDownload;

    /// <summary>Asked in every frame: true ends the download as a failure.</summary>
    private Func<bool>? _isUnwanted;

    /// <summary>Retries left.</summary>
    public int retry = QVNConstant.MAX_RETRY;

    private readonly MyWebClient _webClient = new();

    // Not cleared by a retry: a server that has sent something before gets the whole time of an attempt.
    private long _downloadedSize;

    public int retryToComplete => QVNConstant.MAX_RETRY - retry;

    public DownloaderAsync OnProgress(Action<float>? callback) => With(() => onProgress = callback);
    public DownloaderAsync OnDownloadSuccess(Action<string, string, int>? callback) => With(() => onComplete = callback);
    public DownloaderAsync OnDownloadFailure(Action<ResultCode, string>? callback) => With(() => onFailure = callback);
    public DownloaderAsync OnRetryDownload(Action? callback) => With(() => onRetryDownload = callback);
    public DownloaderAsync OnFirstTimeDownload(Action? callback) => With(() => onFirstTimeDownload = callback);
    public DownloaderAsync StopWhen(Func<bool>? isUnwanted) => With(() => _isUnwanted = isUnwanted);
    public DownloaderAsync SetRetry(int count) => With(() => retry = count);
    public DownloaderAsync SetHeader(string name, string value) => With(() => _webClient.Headers.Add((name, value)));
    public DownloaderAsync SetHeader(string name, List<string> values) => SetHeader(name, string.Join(',', values));

    /// <summary>Retries every kind of error, then hands over to a downloader for the backup link, if there is one.</summary>
    public async void DownloadFileAsyncWithRetryAndBackupLink(string url, string fileName, string? backupLink)
    {
        QVNDebug.Log($"Start downloading, url: {url}, filename: {fileName}");
        onFirstTimeDownload?.Invoke();
        var savePath = Utils.ToSavablePath(fileName);
        var failure = await TryAll(url, savePath, isBackup: false);
        if (failure == null || string.IsNullOrEmpty(backupLink) || _isUnwanted?.Invoke() == true)
        {
            Report(failure, savePath, url);
            return;
        }

        QVNDebug.Log($"Retry download on backup link {backupLink} , reason : {failure.Error?.ToString() ?? "TIMEOUT"}");
        new DownloaderAsync(parentActivity)
            .OnProgress(onProgress).OnDownloadSuccess(onComplete).OnDownloadFailure(onFailure).OnRetryDownload(onRetryDownload)
            .OnFirstTimeDownload(onFirstTimeDownload).StopWhen(_isUnwanted).SetRetry(1).DownloadFileAsyncWithRetry(backupLink, fileName);
        Dispose();
    }

    /// <summary>The last resort: it gives up at once on an error of the disk.</summary>
    public async void DownloadFileAsyncWithRetry(string url, string fileName)
    {
        QVNDebug.Log($"Start retry downloading, url: {url}, filename: {fileName}");
        var savePath = Utils.ToSavablePath(fileName);
        Report(await TryAll(url, savePath, isBackup: true), savePath, url);
    }

    /// <summary>Cancels the transfer when no byte has come after 15 seconds, or when it still runs after 45.</summary>
    public async Task RunWithTimeout(Task task)
    {
        _ = RunShortTimeout(task);
        if (!await FrameWait.Until(() => task.IsCompleted, AttemptSeconds)) _webClient.CancelAsync();
    }

    public async Task RunShortTimeout(Task task)
    {
        if (!await FrameWait.Until(() => task.IsCompleted, FirstByteSeconds) && _downloadedSize + _webClient.BytesReceived < 1)
            _webClient.CancelAsync();
    }

    public static bool IsFileLocked(FileInfo file)
    {
        try
        {
            file.Open(FileMode.Open, FileAccess.Read, FileShare.None).Dispose();
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }

    public void Dispose()
    {
        onComplete = null;
        onFailure = null;
        onFirstTimeDownload = null;
        onProgress = null;
        onRetryDownload = null;
        _webClient.Dispose();
    }

    private DownloaderAsync With(Action change)
    {
        change();
        return this;
    }

    private void Report(DownloadFailure? failure, string savePath, string url)
    {
        if (failure == null)
        {
            onComplete?.Invoke(savePath, url, retryToComplete);
        }
        else
        {
            // An older file may lie at the path; a part of the new one never does.
            onFailure?.Invoke(failure.Code, failure.Message);
        }

        Dispose();
    }

    /// <summary>Returns null on success, otherwise the last failure.</summary>
    private async Task<DownloadFailure?> TryAll(string url, string savePath, bool isBackup)
    {
        var tag = isBackup ? "A- " : "";
        while (true)
        {
            var started = Clock.RealTime;
            var failure = await TryOnce(url, savePath, isBackup);
            var facts =
                $"retryTime: {retryToComplete}, elapsedTime: {Clock.RealTime - started:0.###}, host: {Utils.GetCDNInformation(url)}";
            if (failure == null)
            {
                QVNDebug.Log($"{tag}Download succeed, {facts}");
                QVNDebug.Log((isBackup ? "A- Download file successfully at " : "Download file successfully to path : ") + savePath);
                return null;
            }

            failure.Log(url, facts, isBackup);
            if (retry <= 0 || (isBackup && failure.IsDiskError) || _isUnwanted?.Invoke() == true)
            {
                QVNDebug.LogIf(isBackup, "A- Download file failed, invoke callback");
                return failure;
            }

            var reason = failure.Error != null ? $"of error : {failure.Error}" : isBackup ? "of Timeout reached" : "Timeout reached";
            QVNDebug.Log($"{tag}Retrying download {url} because {reason}");
            retry--;
            onRetryDownload?.Invoke();
        }
    }

    private async Task<DownloadFailure?> TryOnce(string url, string savePath, bool isBackup)
    {
        var started = Clock.RealTime;
        var span = parentActivity?.CreateChild(isBackup ? HoneycombEvents.WEBCLIENT_DOWNLOAD_BACKUP : HoneycombEvents.WEBCLIENT_DOWNLOAD)
            .SetDownloadCDN(Utils.GetCDNInformation(url)).SetDownloadRetryTime(retryToComplete);
        var transfer = _webClient.DownloadFileTaskAsync(url, savePath);
        _ = RunWithTimeout(transfer);
        var reported = 0L;
        for (var isOver = false; !isOver;)
        {
            await Task.Yield();
            isOver = transfer.IsCompleted;
            if (_isUnwanted?.Invoke() == true) _webClient.CancelAsync();
            var received = _webClient.BytesReceived;
            if (received == reported) continue;
            if (reported == 0)
            {
                var ttfb = (int)((Clock.RealTime - started) * 1000);
                span?.SetTimeToFirstByte_Milisec(ttfb);
                QVNDebug.LogIf(isBackup, "Time to first byte: " + ttfb);
            }

            reported = received;
            _downloadedSize = received;
            onProgress?.Invoke(_webClient.Percentage / 100f);
        }

        var failure = transfer.IsCompletedSuccessfully ? null : new DownloadFailure(transfer.Exception?.InnerException);
        span?.FinishSpan(failure == null ? "" : failure.Error?.Message ?? "Download cancel by timeout");
        return failure;
    }
}
