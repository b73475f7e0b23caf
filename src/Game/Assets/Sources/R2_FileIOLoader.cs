/*
 * Turns the request's id into a path on disk, decodes that file as the requested type and ends
 * with one call of Complete or Fail. Load relies on the asset and base path that Init of R2_Loader
 * has set.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Loads a file of the local cache folder. One that cannot be decoded counts as missing, so that the web replaces it.</summary>
public sealed class R2_FileIOLoader : R2_Loader
{
    public override string LoaderName => "FileIO";

    public override IEnumerator Load()
    {
        var path = LocalCache.PathForReading(asset.basePath, asset.assetId);
        asset.url = path ?? asset.assetId;
        asset.log?.url = asset.url;
        // A refused id has a null path, for which File.Exists is false, so it ends here too.
        if (!File.Exists(path))
        {
            Fail(false, $" File not found !\n{asset.url}\n{asset}");
            yield break;
        }

        asset.lastModification = File.GetLastWriteTime(path);
        if (!AssetDecoder.Supports(asset.typeT))
        {
            Fail(true, $"Unsupported load type <{asset.typeT}> \n{path}\n{asset}");
            yield break;
        }

        byte[] bytes = [];
        // The reader also keeps the raw bytes, which Complete needs to fill a texture supplied by
        // the caller.
        var load = AssetDecoder.Decode(asset.typeT, () => bytes = File.ReadAllBytes(path), path);
        yield return load;
        if (load.Asset is { } data) Complete(data, bytes);
        else if (asset.typeT == typeof(AssetBundle)) Fail(true, $"File <{path}> exist but is not an AssetBundle!\n{asset}");
        else Fail(true, $"File <{path}> can not be read: {load.Error}\n{asset}");
    }
}
