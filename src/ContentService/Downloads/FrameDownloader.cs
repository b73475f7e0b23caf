/*
 * Fetches a file over HTTP in a routine that polls one WebCall at a time and saves the bytes under
 * a local path. Create hangs the component on a fresh node, the chained setters fill in the backup
 * link and the callbacks, and StartDownload then starts TryDownload. That routine runs Download
 * once per attempt, and Conclude either saves the answer and sets _succeeded or adds to errors.
 * Through these two fields an attempt tells TryDownload whether to go on and what to report. Set
 * the link and the callbacks before StartDownload, since the routine reads them as it runs.
 */
using System.Collections;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// Downloads one file with the engine's polled request: three attempts on its URL, then three on the backup URL. It lives on a
/// node of its own, which it destroys after its one answer.
/// </summary>
public sealed class FrameDownloader : Component
{
    private const int Attempts = 3;
    private const double FirstByteSeconds = 15;
    private const double AttemptSeconds = 45;

    // An attempt that has more than half of the file shortly before its end gets half as much time again.
    private const double ExtendAtSeconds = 43;
    private const double ExtendedSeconds = 67.5;

    /// <summary>The file's path, the URL that delivered it, the attempts made on that URL, and the seconds taken.</summary>
    public Action<string, string, int, float>? onComplete;

    /// <summary>The code, the last error and the seconds taken.</summary>
    public Action<ResultCode, string, float>? onFailure;
    /// <summary>
    /// Gets the call's progress at each poll, and 1 when an answer arrives without an error. A
    /// retry polls a new call, so the value can fall back, and 1 comes before the file is saved.
    /// </summary>
    public Action<float>? onProgress;

    /// <summary>One for each failed attempt.</summary>
    public readonly List<string> errors = [];
    public string url = "";
    public string filename = "";
    public string backupLink = "";

    private readonly string _randCode = Utils.RandomCode(2);
    private readonly CustomizedStopWatch _stopwatch = new();
    private Activity? _parentActivity;
    private bool _succeeded;

    public static FrameDownloader Create(string url, string filename, Activity? parentActivity)
    {
        var node = new Node(nameof(FrameDownloader));
        // A scene load must not end the download without an answer.
        node.Keep();
        var downloader = new FrameDownloader { url = url, filename = filename, _parentActivity = parentActivity };
        node.Add(downloader);
        return downloader;
    }

    public FrameDownloader SetBackupLink(string link) => With(() => backupLink = link);
    public FrameDownloader OnDownloadSuccess(Action<string, string, int, float>? callback) => With(() => onComplete = callback);
    public FrameDownloader OnDownloadFailure(Action<ResultCode, string, float>? callback) => With(() => onFailure = callback);
    public FrameDownloader OnProgress(Action<float>? callback) => With(() => onProgress = callback);

    public void StartDownload() => StartRoutine(TryDownload());

    /// <summary>
    /// Keeps paused time out of the elapsed seconds given to the callbacks. The limits of an
    /// attempt are measured with Clock.RealTime and do not depend on this stopwatch.
    /// </summary>
    public override void OnAppPause(bool paused)
    {
        if (paused) _stopwatch.Stop();
        else _stopwatch.Start();
    }

    private FrameDownloader With(Action change)
    {
        change();
        return this;
    }

    private IEnumerator TryDownload()
    {
        var savePath = Utils.ToSavablePath(filename);
        var current = url;
        // The post-increment hands Download an index from 0 and leaves the count of attempts here:
        // success at the second try gives the span 1 and onComplete 2.
        var retryTime = 0;
        _stopwatch.Start();
        while (!_succeeded && retryTime < Attempts) yield return Download(current, savePath, HoneycombEvents.FRAME_DOWNLOAD, retryTime++);
        if (!_succeeded && backupLink.Length > 0)
        {
            current = backupLink;
            retryTime = 0;
            while (!_succeeded && retryTime < Attempts)
                yield return Download(current, savePath, HoneycombEvents.FRAME_DOWNLOAD_BACKUP, retryTime++);
        }

        _stopwatch.EndLife();
        var elapsed = (float)_stopwatch.ElapsedTime.TotalSeconds;
        // No yield follows, so the rest runs in this same step, and the callbacks are called after
        // Destroy.
        Node.Destroy();
        if (_succeeded)
        {
            QVNDebug.Log($"Download succeed, retyTime: {retryTime}, elapsedTime: {elapsed:#0.00s}, url: {current}");
            onComplete?.Invoke(savePath, current, retryTime, elapsed);
            yield break;
        }

        // Each failed attempt adds an entry, so errors[^1] exists here and belongs to the URL
        // tried last.
        QVNDebug.Warning($"Download failed, elapsedTime: {elapsed}, error: {errors[^1]}, url: {current}");
        onFailure?.Invoke(ResultCode.DownloadFailure, errors[^1], elapsed);
    }

    private IEnumerator Download(string from, string savePath, string spanName, int retryTime)
    {
        var span = _parentActivity?.CreateChild(spanName).SetDownloadCDN(Utils.GetCDNInformation(from)).SetDownloadRetryTime(retryTime);
        var started = Clock.RealTime;
        var hasFirstByte = false;
        var isFirstByteChecked = false;
        var isExtensionChecked = false;
        using var call = WebCall.Get(from);
        call.Headers[APIConstant.Header.COOKIE] = MyWebClient.Cookie;
        call.TimeLimit = AttemptSeconds;
        call.Start(Lifetime);
        while (true)
        {
            yield return null;
            var seconds = Clock.RealTime - started;
            if (!hasFirstByte && call.BytesReceived > 0)
            {
                hasFirstByte = true;
                span?.SetTimeToFirstByte_Milisec((int)(seconds * 1000));
                QVNDebug.Log("Time to first byte: " + (int)(seconds * 1000));
            }

            if (!isFirstByteChecked && seconds >= FirstByteSeconds)
            {
                // Abort does not leave the loop. Polling goes on until IsDone is set, so an
                // aborted call also ends in Conclude.
                isFirstByteChecked = true;
                QVNDebug.WarningIf(!hasFirstByte, "Timeout for download fist byte");
                if (!hasFirstByte) call.Abort();
            }

            // Decided once, at the first poll from 43 seconds on: a call at 0.6 may run to 67.5
            // seconds, while one at 0.5 keeps the limit of 45 even if it speeds up afterwards.
            if (!isExtensionChecked && seconds >= ExtendAtSeconds)
            {
                isExtensionChecked = true;
                if (call.Progress > 0.5f) call.TimeLimit = ExtendedSeconds;
                QVNDebug.LogIf(call.TimeLimit > AttemptSeconds, "Extend timeout: " + ExtendedSeconds * 1000);
            }

            if (call.IsDone) break;
            onProgress?.Invoke(call.Progress);
        }

        Conclude(call, savePath, span);
        QVNDebug.Log($"[{_randCode}] Download finish, retry: {retryTime}, elapsedTime: {Clock.RealTime - started:#0.00s}, url: {from}");
    }

    private void Conclude(WebCall call, string savePath, Activity? span)
    {
        if (call.Error != null)
        {
            var error = (call.IsNetworkError ? "Network error: " : "Http error: ") + call.Error;
            Fail(error, $"{error}, url: {call.Url}");
            return;
        }

        try
        {
            // Inside the try, an exception from this callback counts as a failed attempt, as one
            // from Files.Write does, and the retry loop goes on.
            onProgress?.Invoke(1);
            if (call.Bytes.Length == 0)
            {
                Fail("Downloadhandler is null", "DownloadHandler is null");
                return;
            }

            Files.Write(savePath, call.Bytes);
            span?.FinishSpan();
            QVNDebug.Log("File is saved, path: " + savePath);
            _succeeded = true;
        }
        catch (Exception exception)
        {
            Fail(exception.Message, "Download exception: " + exception);
        }

        void Fail(string spanError, string text)
        {
            span?.FinishSpan(spanError);
            errors.Add(text);
            QVNDebug.Warning(text);
        }
    }
}
