// What the play screen asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

/// <summary>Bundles of the asset server; there is none yet, so that every request fails.</summary>
internal static class Resources2
{
    public static void Load_AssetBundle(string id, Action<Template> onComplete, Action<string> onError, Action<float> onProgress) =>
        onError($"There is no bundle '{id}'.");
}

/// <summary>Fetches songs before they are chosen.</summary>
internal sealed class PreDownloadSongManager : Singleton<PreDownloadSongManager>
{
    public bool IsDownloading(string songId) => false;

    public void UpdateSongState(string songId, bool isDone)
    {
    }
}
