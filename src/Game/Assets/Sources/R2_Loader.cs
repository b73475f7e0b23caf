using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Fetches a request from one source and reports to the request's <see cref="R2_AssetUpdater"/>.</summary>
public abstract class R2_Loader
{
    public R2_Asset asset { get; private set; } = null!;
    public Action<object>? onComplete { get; set; }

    /// <summary>Receives whether trying again is pointless, and the message.</summary>
    public Action<bool, string>? onError { get; set; }

    public abstract string LoaderName { get; }
    public virtual bool IsCached => false;

    public virtual R2_Loader Init(R2_Asset asset, string? basePath)
    {
        this.asset = asset;
        asset.basePath = basePath ?? "";
        asset.url = Resources2.IsAbsoluteURL(asset.assetId) ? asset.assetId : asset.basePath + asset.assetId;
        if (asset.log is not { } log) return this;
        log.url = asset.url;
        log.loader = LoaderName;
        log.startTime = Clock.RealTime;
        log.status = R2_LogStatus.START;
        log.progress = 0;
        return this;
    }

    public abstract IEnumerator Load();

    protected void Complete(object data)
    {
        CloseLog(null);
        onComplete?.Invoke(data);
    }

    /// <summary>Completes with a decoded file; a picture goes into the caller's texture if there is one.</summary>
    protected void Complete(object data, byte[] file) =>
        Complete(data is Texture && asset.tempTex.Alive() && asset.tempTex.Load(file) ? asset.tempTex : data);

    protected void Fail(bool critical, string message)
    {
        CloseLog(message);
        onError?.Invoke(critical, message);
    }

    protected void Progress(double loaded, double expected) => asset.TriggerOnProgress((ulong)loaded, (ulong)expected);

    private void CloseLog(string? error)
    {
        if (asset.log is not { } log) return;
        log.finishTime = Clock.RealTime;
        log.status = error == null ? R2_LogStatus.COMPLETE : R2_LogStatus.ERROR;
        log.progress = error == null ? 1 : 0;
        log.errorMessage = error;
        asset.log = null;
    }
}
