/*
 * Fetches song files and artist pictures to local paths and hands each caller the bytes, the
 * timing and a result code. Both public methods turn a content URL into an address and pass it to
 * Fetch, which starts a downloader or joins a transfer already running for that URL. When the
 * downloader ends, Finish takes the entry out of _transfers and answers everyone who asked;
 * Deliver then closes the operation's span and invokes the caller's callback.
 */
namespace Music.QVN;

/// <summary>Downloads of song files and artist pictures, with their spans and events.</summary>
public sealed partial class GameService
{
    private const string FileNotFound = "FileNotFound";

    /// <summary>The files on their way, by address.</summary>
    private readonly Dictionary<string, Transfer> _transfers = [];

    /// <summary>Downloads a song's file with the chosen downloader and enters it into the song-file map.</summary>
    public void ContentFile_Download(
        string songId, string songName, Content content, Activity parent, Action<SdkResponse<DownloadInfo>>? callback,
        Action<float>? onProgress, CancellationToken unwanted = default)
    {
        LogFlow();
        try
        {
            var address = new ContentAddress(content.content_url, MediaBaseUrl);
            // The file name goes in with a null content id. The id follows only after a successful
            // read, so a failed download never enters it.
            _songFiles.UpdateSongIdSlotIdLocalName(songId, content.slot_id, address.FileName, contentId: null);
            _logService.SendEvent_GetSongContent_Condition(content.content_url, songId, address.Cdn, "qvn_remote");
            _logService.SendEvent_DownloadContent_Start(content.content_url, songId, songName, address.Cdn);
            var fileSpan = Describe(parent.CreateChild(HoneycombEvents.DOWNLOAD_FILE), address).SetSongId(songId).SetSongName(songName);
            SetTracingHeader(fileSpan);
            LogFlow($"{nameof(ContentFile_Download)} {Utils.GetDownloadMethod()}");
            // The downloader's own span. Fetch uses it only when this call starts the transfer; a
            // call that joins a running one still finishes its span in the handler below.
            var span = fileSpan.CreateChild(UseFrameDownloader ? HoneycombEvents.DOWNLOADER_FRAME : HoneycombEvents.DOWNLOADER_WEBCLIENT);
            Fetch(address, UseFrameDownloader, span, onProgress, unwanted, (response, retry) =>
            {
                span.FinishSpan(response.ErrorMessage ?? "");
                if (response.Data is { } info)
                {
                    info.content = content;
                    // Only now: until then the file of that name may be an older version.
                    _songFiles.UpdateSongIdSlotIdLocalName(songId, content.slot_id, address.FileName, content.id);
                }

                SendDownloadEvents(response, retry, content.content_url, songId, songName, address.Cdn);
                Deliver(response, Describe(parent, address).SetSongId(songId).SetSongName(songName), callback);
            });
        }
        catch (Exception exception)
        {
            FailWithException(parent, callback, "Download content file has exception: ", exception);
        }
    }

    /// <param name="contentUrl">Relative to the media base URL.</param>
    public void ContentFile_DownloadArtist(string contentUrl, Action<SdkResponse<DownloadInfo>>? callback, Action<float>? onProgress)
    {
        var span = StartRootSpan(HoneycombEvents.DOWNLOAD_ARTIST_CONTENT, _contentSampling).SetDownloadMethod(Utils.GetDownloadMethod());
        try
        {
            var address = new ContentAddress(contentUrl, MediaBaseUrl);
            // The default token can never be cancelled, so a transfer that this call starts or
            // joins is not stopped as unwanted.
            Fetch(address, useFrames: false, Describe(span, address), onProgress, default, (response, _) =>
            {
                // The downloader reports the address that served the file, which may be the
                // backup, so the link and CDN set by Describe are replaced.
                if (response.Data is { } info) span.SetDownloadLink(info.url).SetDownloadCDN(Utils.GetCDNInformation(info.url));
                Deliver(response, span, callback);
            });
        }
        catch (Exception exception)
        {
            FailWithException(span, callback, "Download Artist content has exception: ", exception);
        }
    }

    /// <summary>
    /// Runs one of the two downloaders, unless the file is on its way already, and reads its file. The callback also gets the
    /// downloader's retry count.
    /// </summary>
    private void Fetch(
        ContentAddress address, bool useFrames, Activity span, Action<float>? onProgress, CancellationToken unwanted,
        Action<SdkResponse<DownloadInfo>, int> done)
    {
        // When two calls ask for the same URL, the first creates the Transfer and starts the
        // downloader. The second only adds its handlers and token, and both receive the same
        // response; the second call's useFrames and span have no effect here.
        var isOnItsWay = _transfers.TryGetValue(address.Url, out var transfer);
        transfer ??= _transfers[address.Url] = new();
        transfer.OnProgress += onProgress;
        transfer.Done += done;
        // Must happen before the downloader starts, because an empty list of askers counts as
        // unwanted.
        transfer.Askers.Add(unwanted);
        if (isOnItsWay) return;
        if (useFrames)
        {
            // This downloader measures its own seconds, so it needs no stopwatch and its handlers
            // go straight to Finish.
            FrameDownloader.Create(address.Url, address.LocalPath, span).SetBackupLink(address.BackupUrl).OnProgress(Report)
                .OnDownloadSuccess((path, url, retry, seconds) => Finish(ReadDownload(path, url, seconds), retry))
                .OnDownloadFailure((code, message, _) => Finish(new(code, message), 0))
                .StartDownload();
            return;
        }

        var watch = new CustomizedStopWatch();
        Stopwatches.Add(watch);
        // The success handler reads the elapsed time before End ends the watch. The stop condition
        // is evaluated anew on each poll, so an asker who joins later with a live token keeps the
        // download going.
        new DownloaderAsync(span).OnFirstTimeDownload(watch.Start).OnProgress(Report).StopWhen(() => transfer.IsUnwanted)
            .OnDownloadSuccess((path, url, retry) => End(ReadDownload(path, url, watch.ElapsedTime.TotalSeconds), retry))
            .OnDownloadFailure((code, message) => End(new(code, message), 0))
            .DownloadFileAsyncWithRetryAndBackupLink(address.Url, address.LocalPath, address.BackupUrl);

        // Success and failure both pass through here, or the watch would stay in Stopwatches.
        void End(SdkResponse<DownloadInfo> response, int retry)
        {
            watch.EndLife();
            Stopwatches.Remove(watch);
            Finish(response, retry);
        }

        // Reads the delegate at each report, so askers who join midway get progress from then on.
        void Report(float progress) => transfer.OnProgress?.Invoke(progress);

        void Finish(SdkResponse<DownloadInfo> response, int retry)
        {
            // Removed before the handlers run, so that a callback may ask for the same URL again.
            // With the entry still there, it would join a transfer that has ended and get no
            // answer.
            _transfers.Remove(address.Url);
            transfer.Done?.Invoke(response, retry);
        }
    }

    /// <summary>
    /// Loads the whole file into memory. A missing file gives DownloadFailure and an unreadable one
    /// ExceptionFlow; other exceptions pass through. Milliseconds are cut, not rounded: 1.2345
    /// seconds become 1234.
    /// </summary>
    private static SdkResponse<DownloadInfo> ReadDownload(string path, string url, double seconds)
    {
        if (!File.Exists(path)) return new(ResultCode.DownloadFailure, FileNotFound);
        try
        {
            var info =
                new DownloadInfo { url = url, localPath = path, downloadedTime = (int)(seconds * 1000), bytes = File.ReadAllBytes(path) };
            return new(ResultCode.Success, info);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            QVNDebug.Warning("Download content file has exception: " + exception);
            return new(ResultCode.ExceptionFlow, exception.Message);
        }
    }

    // The events' file-type field carries the content URL.
    private void SendDownloadEvents(
        SdkResponse<DownloadInfo> response, int retry, string contentUrl, string songId, string songName, string cdn)
    {
        // A success names the CDN that served the file, a failure the one first asked.
        // ExceptionFlow, a file that arrived but could not be read, sends neither event.
        if (response.Data is { } info)
        {
            var from = Utils.GetCDNInformation(info.url);
            _logService.SendEvent_DownloadContent_Success(contentUrl, songId, songName, from, info.downloadedTime, retry, info.Length);
            _logService.SendEvent_GetSongContent_Result(contentUrl, songId, from, "qvn_result_success");
        }
        else if (response.ResultCode != ResultCode.ExceptionFlow)
        {
            _logService.SendEvent_DownloadContent_Fail(contentUrl, songId, songName, cdn, response.ErrorMessage ?? "");
            _logService.SendEvent_GetSongContent_Result(contentUrl, songId, cdn, "qvn_result_fail");
        }
    }

    private static void Deliver(SdkResponse<DownloadInfo> response, Activity span, Action<SdkResponse<DownloadInfo>>? callback)
    {
        if (response.Data is { } info)
        {
            // 3,000,000 bytes in 1500 ms give 2,000,000 bytes per second. The product,
            // 3,000,000,000, exceeds an int, hence 1000L; a time of 0 ms counts as 1, and a result
            // too large for an int is capped.
            var bytesPerSecond = int.CreateSaturating(info.Length * 1000L / Math.Max(info.downloadedTime, 1));
            span.SetCompleteTime(info.downloadedTime).SetFileSize(info.Length).SetDownloadSpeed(bytesPerSecond);
        }

        // The span closes before the callback runs, so the caller's own work is not part of it.
        Conclude(span, response.ResultCode, response.ErrorMessage ?? "");
        callback?.Invoke(response);
    }

    private Activity Describe(Activity span, ContentAddress address) =>
        span.SetFileType(address.FileType).SetDownloadCDN(address.Cdn).SetCDNName(CDNProvider).SetDownloadLink(address.Url);

    /// <summary>A file on its way, with all who asked for it.</summary>
    private sealed class Transfer
    {
        /// <summary>
        /// One token per request. A cancelled asker keeps its place and its handlers, and is still
        /// called back when the transfer ends.
        /// </summary>
        public readonly List<CancellationToken> Askers = [];
        public Action<float>? OnProgress;
        public Action<SdkResponse<DownloadInfo>, int>? Done;

        /// <summary>
        /// With one token cancelled and another live this is false; it turns true when the last
        /// live one is cancelled.
        /// </summary>
        public bool IsUnwanted => Askers.TrueForAll(static unwanted => unwanted.IsCancellationRequested);
    }
}
