using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The whole audio of a song as a clip: from the device, from what the game ships, or from the song server.</summary>
internal static class SongClip
{
    /// <param name="done">The clip, or null with what went wrong. A downloaded file is kept only when it can be played.</param>
    public static void Load(ConfigSongDataItem song, float timeout, int retries, Action<float>? progress, Action<AudioClip?, string> done)
    {
        var (url, name) = Find(song, out var isOnDevice);
        Load(url, isOnDevice ? null : name, timeout, retries, progress, done);
    }

    /// <summary>The same without the song server.</summary>
    public static void LoadLocal(ConfigSongDataItem song, float timeout, int retries, Action<AudioClip?, string> done)
    {
        var (url, _) = Find(song, out var isOnDevice);
        if (isOnDevice) Load(url, null, timeout, retries, null, done);
        else done(null, "not on this device");
    }

    /// <param name="keepAs">Name for the file on the device, if it is to stay there.</param>
    public static void Load(string url, string? keepAs, float timeout, int retries, Action<float>? progress,
        Action<AudioClip?, string> done)
    {
        var error = "no answer";
        DownloadFileUtil.Instance.OnDownloadFile2<byte[]>(url, (transfer, _) =>
        {
            if (transfer is not { error: null }) done(null, transfer?.error ?? error);
            else Read(transfer.bytes, url, keepAs, done);
        }, progress, timeout, retries, onDownloadError: (_, reason) => error = reason);
    }

    /// <summary>Decodes a file on another thread: a song takes some tenths of a second.</summary>
    public static void Read(byte[] bytes, string name, string? keepAs, Action<AudioClip?, string> done) =>
        CoroutineHandler.GetStaticCoroutineRunner().StartRoutine(Decode(bytes, name, keepAs, done));

    private static (string Url, string Name) Find(ConfigSongDataItem song, out bool isOnDevice)
    {
        var (url, name) = (song.urlAudioFile, song.GetAudioFileName());
        // The player may have changed the file of an imported song since its last game.
        isOnDevice = song.typeData == ItemSongType.LOCAL_SONG;
        if (!isOnDevice) GlobalService.Instance.CheckCachedData(name, (int)song.versionAudioFile, ref url, out isOnDevice);
        return (url, name);
    }

    private static IEnumerator Decode(byte[] bytes, string name, string? keepAs, Action<AudioClip?, string> done)
    {
        var work = Background.Run(() => AudioClip.Decode(bytes, name));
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
