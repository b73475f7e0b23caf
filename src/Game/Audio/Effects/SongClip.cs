using Starlume.Engine;

namespace Starlume;

/// <summary>The whole audio of a song as a clip: from the device, from what the game ships, or from the song server.</summary>
internal static class SongClip
{
    /// <param name="done">The clip, or null with what went wrong. A downloaded file is kept only when it can be played.</param>
    public static void Load(ConfigSongDataItem song, float timeout, int retries, Action<float>? progress, Action<AudioClip?, string> done)
    {
        var url = song.urlAudioFile;
        var name = song.GetAudioFileName();
        GlobalService.Instance.CheckCachedData(name, (int)song.versionAudioFile, ref url, out var isOnDevice);
        DownloadFileUtil.Instance.OnDownloadFile2(url, (transfer, _) =>
        {
            if (transfer == null)
            {
                done(null, "no answer");
                return;
            }

            var bytes = transfer.Bytes;
            CoroutineHandler.GetStaticCoroutineRunner().StartRoutine(Decode(bytes, url, isOnDevice ? null : name, done));
        }, progress, timeout, retries);
    }

    private static System.Collections.IEnumerator Decode(byte[] bytes, string url, string? keepAs, Action<AudioClip?, string> done)
    {
        // A song takes some tenths of a second to decode.
        var work = Background.Run(() => AudioClip.Decode(bytes, url));
        while (!work.IsCompleted) yield return null;
        if (!work.IsCompletedSuccessfully)
        {
            done(null, work.Exception?.GetBaseException().Message ?? "");
            yield break;
        }

        if (keepAs != null) FileUtilities.SaveFile(bytes, keepAs);
        done(work.Result, "");
    }
}
