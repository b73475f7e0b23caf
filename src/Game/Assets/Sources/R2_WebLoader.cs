/*
 * Init attaches a transfer to the request, shared through a static cache, and Load polls it
 * between yields until it is done, then reports the result. Init must therefore run before Load.
 */
using System.Collections;

namespace Starlume;

/// <summary>
/// Loads from a URL or the streaming-assets folder. Requests for one address share a transfer while any of them holds it.
/// </summary>
public sealed class R2_WebLoader : R2_Loader
{
    private static readonly R2_Cache Transfers = new(null, 0);

    public override string LoaderName => "Web";

    public override R2_Loader Init(R2_Asset asset, string? basePath)
    {
        base.Init(asset, basePath);
        // The type is part of the key because a transfer decodes its bytes as one type; a request
        // with a hash is keyed by that instead of its address.
        var key = $"{asset.typeT} {asset.hash128?.ToString() ?? asset.url}";
        if (Transfers.Get<WebTransfer>(key) is not { IsUsable: true } transfer)
        {
            transfer = asset.hash128 is { } hash ? WebTransfer.VersionedBundle(asset.url, hash.ToString())
                : new WebTransfer(asset.url, asset.typeT);
            Transfers.Add(key, transfer);
        }

        asset.www = transfer;
        return this;
    }

    public override IEnumerator Load()
    {
        var transfer = asset.www!;
        while (!transfer.IsDone)
        {
            // The total is estimated from the fraction: 50 bytes at 0.25 give 200. At zero there
            // is nothing to divide by.
            if (transfer.Progress > 0) Progress(transfer.bytesDownloaded, transfer.bytesDownloaded / transfer.Progress);
            yield return null;
        }

        if (transfer.error is { } error) Fail(false, error);
        else if (transfer.Data is { } data) Complete(data, transfer.bytes);
        else Fail(false, $"Unsupported load type <{asset.typeT}> \n{asset.url}");
    }
}
