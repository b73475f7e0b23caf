/*
 * Loads a built-in asset asynchronously and hands it to Complete, or fails for good if nothing of
 * the requested type is found.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Loads from the built-in resources, by path without extension.</summary>
public sealed class R2_ResourcesLoader : R2_Loader
{
    private const int Weight = 10240;

    public override string LoaderName => "Resources";

    public override IEnumerator Load()
    {
        // Cuts off the extension: "icons/star.png" becomes "icons/star", and a path without one
        // stays whole.
        var path = asset.url[..^Path.GetExtension(asset.url).Length];
        var load = BuiltIn.LoadAsync(path, asset.typeT);
        if (!load.IsDone) yield return load;
        Progress(Weight, Weight);
        if (load.Asset is { } data) Complete(data);
        else Fail(true, $"Resource <{path}> does not exist or not of requested type <{asset.typeT.Name}>");
    }
}
