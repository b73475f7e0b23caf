using Starlume.Engine;

namespace Starlume;

/// <summary>Loads bundles from the asset server. There is none yet, so that every request fails.</summary>
public static class Resources2
{
    public static void Load_AssetBundle(string id, Action<Template> onComplete, Action<string> onError, Action<float> onProgress) =>
        onError($"There is no bundle '{id}'.");
}
