using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Downloads single files as bytes or as assets that are decoded on a worker thread: gives up when nothing arrives for a while, and
/// tries again. "file://" addresses work as well.
/// </summary>
public class DownloadFileUtil : SingletonMono<DownloadFileUtil>
{
    private const float SecondsBeforeRetry = 2;

    /// <summary>The transfers of large files, and how many callers follow each.</summary>
    private readonly Dictionary<WebTransfer, int> _followers = [];

    /// <summary>Downloads a file and keeps the transfer, so that whoever asks for the same address again has it at once.</summary>
    /// <param name="resultCallback">
    /// The finished transfer, which has an error if there is no such file or it is no such asset; null after the last failure.
    /// </param>
    public void OnDownloadFile<T>(
        string url, Action<WebTransfer?> resultCallback, Action<float>? processCallback, float secondTimeout, int maxRetry = 3,
        float wait = 0,
        Action<int, string>? onDownloadError = null) =>
        StartRoutine(Download<T>(url, (transfer, _) => resultCallback(transfer), processCallback, secondTimeout, maxRetry, wait,
            onDownloadError, isKept: true));

    public void OnDownloadFile(
        string url, Action<WebTransfer?> resultCallback, Action<float>? processCallback, float secondTimeout, int maxRetry = 3,
        float wait = 0,
        Action<int, string>? onDownloadError = null) =>
        OnDownloadFile<byte[]>(url, resultCallback, processCallback, secondTimeout, maxRetry, wait, onDownloadError);

    /// <summary>
    /// Downloads a file that may be large: the transfer lives only until the callback returns. Whoever asks for a file that is on its
    /// way follows the same transfer, and it ends when the routines of all its followers have been stopped.
    /// </summary>
    /// <param name="resultCallback">The same, and the number of the try.</param>
    /// <param name="processCallback">0 to 1.</param>
    /// <param name="secondTimeout">Seconds without news after which a try has failed.</param>
    /// <param name="wait">Seconds before the first try.</param>
    /// <param name="onDownloadError">Told why the first try failed.</param>
    public Routine OnDownloadFile2<T>(
        string url, Action<WebTransfer?, int> resultCallback, Action<float>? processCallback, float secondTimeout, int maxRetry = 3,
        float wait = 0,
        Action<int, string>? onDownloadError = null) =>
        StartRoutine(Download<T>(url, resultCallback, processCallback, secondTimeout, maxRetry, wait, onDownloadError, isKept: false));

    private IEnumerator Download<T>(
        string url, Action<WebTransfer?, int> resultCallback, Action<float>? processCallback, float secondTimeout, int maxRetry, float wait,
        Action<int, string>? onDownloadError, bool isKept)
    {
        if (url.Length == 0)
        {
            resultCallback(null, 0);
            yield break;
        }

        if (wait > 0) yield return Wait.RealSeconds(wait);
        for (var retry = 0; ; retry++)
        {
            if (ResourceLoaderManager.Instance.GetWWW(url) is { IsUsable: true, Data: T } known)
            {
                resultCallback(known, retry);
                processCallback?.Invoke(1);
                yield break;
            }

            var transfer = Follow(url, typeof(T), secondTimeout < 0 ? 1 : secondTimeout, isKept);
            string error;
            try
            {
                while (!transfer.IsDone)
                {
                    processCallback?.Invoke(transfer.Progress);
                    yield return null;
                }

                if (IsFinal(transfer))
                {
                    if (isKept) ResourceLoaderManager.Instance.AddWWW(url, transfer);
                    resultCallback(transfer, retry);
                    yield break;
                }

                error = transfer.error == WebTransfer.TimedOut ? "timeout" : transfer.error ?? "";
            }
            finally
            {
                if (!isKept || !IsFinal(transfer)) Leave(transfer);
            }

            if (retry >= maxRetry) resultCallback(null, retry);
            if (retry == 0) onDownloadError?.Invoke(retry, error);
            if (retry >= maxRetry) yield break;
            if (!isKept) yield return Wait.RealSeconds(SecondsBeforeRetry);
        }
    }

    /// <summary>The file is there, or the server says that there is none, as it would again.</summary>
    private static bool IsFinal(WebTransfer transfer) => transfer.Status is (>= 200 and < 300) or 403 or 404 or 410;

    public override void OnStart() => Node.GetOrAdd<GlobalData>();

    private WebTransfer Follow(string url, Type type, float stallSeconds, bool isKept)
    {
        if (isKept) return new(url, type, stallSeconds);
        var transfer = _followers.Keys.FirstOrDefault(other => other.url == url && other.type == type && !other.IsDone)
            ?? new(url, type, stallSeconds);
        _followers[transfer] = _followers.GetValueOrDefault(transfer) + 1;
        return transfer;
    }

    private void Leave(WebTransfer transfer)
    {
        if (_followers.GetValueOrDefault(transfer) > 1)
        {
            _followers[transfer]--;
            return;
        }

        _followers.Remove(transfer);
        transfer.Dispose();
    }
}
