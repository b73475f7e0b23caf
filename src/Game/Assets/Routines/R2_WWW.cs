/*
 * Follows a WebTransfer, either passed in or created in Start, until it is done or its time is up.
 * Update watches it, and End turns its data into dataT or an error before the base class picks the
 * callback.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Downloads an address as text, bytes, texture, audio clip or bundle, with an optional time limit.</summary>
public sealed class R2_WWW<T> : R2_Loader<R2_WWW<T>, T> where T : class
{
    public R2_WWW(string url, bool autoStart = true)
    {
        this.url = url;
        if (autoStart) StartRoutine();
    }

    public R2_WWW(WebTransfer? www)
    {
        if (www == null) LogV2.LogWarning("R2R_WWW : www should not be null!");
        this.www = www;
        url = www?.url ?? "";
        StartRoutine();
    }

    public string url { get; }
    public WebTransfer? www { get; private set; }

    /// <summary>Seconds for the whole download; 0 or less sets no limit.</summary>
    public float timeout { get; set; }
    public double stTime { get; private set; }

    protected override void Start()
    {
        www ??= new WebTransfer(url, typeof(T));
        // Taken at the start, so time spent waiting for a slot does not count towards the timeout.
        stTime = Clock.RealTime;
        base.Start();
    }

    protected override void Update()
    {
        if (www!.IsDone)
        {
            EndRoutine();
            return;
        }

        ReportProgress(www.Progress);
        // With a timeout of 5 and a start at 12.0, it fails from 17.0 on, unless the transfer was
        // found done above.
        if (timeout <= 0 || Clock.RealTime - stTime < timeout) return;
        www.Dispose();
        Fail("Timeout loading \n" + url);
    }

    protected override void End()
    {
        // Skipped after a timeout, as the transfer is already disposed by then.
        if (!isError) TakeData(www!);
        if (isError) LogV2.LogWarning("Error loading dataT : " + error);
        base.End();
        www = null;
    }

    private void TakeData(WebTransfer transfer)
    {
        // Data of another type becomes null here and ends as an error, not as an empty result.
        dataT = transfer.Data as T;
        if (transfer.error != null) error = transfer.error + "\n" + transfer.url;
        else if (dataT == null) error = $"Unsupport loading files of type <{typeof(T).Name}>";
    }
}
