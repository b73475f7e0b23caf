/*
 * Fetches the files of catalogue songs through the SDK and loads audio files as clips. ApplySlotId
 * copies the slots of the current catalogue into _slots, and most download methods read their slot
 * from there at the moment of the call. The path of a delivered audio file can then go to
 * GetAudioData, which reads it in a routine and reports through callbacks. Discard serves callers
 * whose file turned out to be unreadable.
 */
using System.Collections;
using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>The files of catalogue songs: each kind lives in a slot with a fixed id. Any callback may be null.</summary>
public partial class QVNHelper
{
    public const string BGM_SlotID = "bcf4bf01-4569-4fa6-8c1e-5a0c1b143b50";
    public const string BGM_SlotID_Test = "e601cfb9-1b80-4b68-b8b7-bc432d12fd20";
    public const string BGM_SlotID_KWR = "c84beec6-e66e-4ec0-9d72-af7554a75d9b";
    public const string LEVELDATA_SlotID = "a1f35c00-b68c-4739-996d-5aa88ceb10d6";
    public const string LEVELDATA_SlotID_Test = "69e86f08-6a52-4316-a209-52ce71320457";
    public const string LEVELDATA_SlotID_KWR = "b261d554-88cc-4421-9463-dec5c262c07d";
    public const string PREVIEW_BGM_SlotID = "0a602f0b-d254-4c04-a429-b86312c86215";
    public const string PREVIEW_BGM_SlotID_Test = "be8e45e7-207d-4906-b273-70fe9cdbc091";
    public const string PREVIEW_BGM_SlotID_KWR = "c2f8a0ea-96a1-4b1c-84a0-5e812d97b771";
    public const string SONG_IMG_SlotID_KWR = "82fa2f2d-020e-4b6c-94d0-16ed80d8cb93";
    public const string ARTIST_IMG_SlotID_KWR = "1b2a8940-0745-4cb9-9bef-240f11d10054";
    public const string SONG_CARD_BG_SlotID_SL = "f3e15c7f-f4d7-4172-ad9b-e3457eb93d1d";

    private const string FileScheme = "file://";

    /// <summary>
    /// Stays at the default catalogue until ApplySlotId runs; a change of Mode alone does not reach
    /// the downloads.
    /// </summary>
    private ContentMode _slots = ContentMode.Default;

    public string CurrentBGMSlotId => _slots.Audio;
    public string CurrentLevelDataSlotId => _slots.Chart;
    public string CurrentPreviewSlotId => _slots.Preview;
    /// <summary>
    /// Only the alternate catalogue names image slots; with the other two this and the portrait
    /// slot are empty.
    /// </summary>
    public string CurrentSongImgSlotId => _slots.Cover;
    public string CurrentArtistImgSlotId => _slots.Portrait;

    // Testers choose a content inside the slot; empty means the slot's default.
    public string CurrentBGMContentId { get; set; } = "";
    /// <summary>
    /// DownloadLevelData does not read this: a tester's choice takes effect only when the caller
    /// passes it as contentId.
    /// </summary>
    public string CurrentLevelDataContentId { get; set; } = "";

    /// <summary>
    /// Taken from the SDK on first use and then kept, so the saving in SaveCacheSearch and
    /// OnAppPause works on the same object as every other reader.
    /// </summary>
    public CacheSongService GetCacheSongData => field ??= Sdk.GetCacheSongData();

    /// <summary>Puts the slots of the current catalogue into use.</summary>
    public void ApplySlotId() => _slots = Mode;

    /// <summary>
    /// The slot id is handed over as a string, so a later ApplySlotId does not redirect a download
    /// that has begun. The default token never cancels.
    /// </summary>
    public virtual void DownloadMp3(
        string songId, string? contentId, Action<string>? onError, Action<float>? onProgress, Action<DownloadInfo>? onSuccess,
        CancellationToken unwanted = default) =>
        Sdk.DownloadContent(CurrentBGMSlotId, songId, contentId, onError, onSuccess, onProgress, unwanted);

    public virtual void DownloadLevelData(
        string songId, string? contentId, Action<string>? onError, Action<float>? onProgress, Action<DownloadInfo>? onSuccess,
        CancellationToken unwanted = default) =>
        Sdk.DownloadContent(CurrentLevelDataSlotId, songId, contentId, onError, onSuccess, onProgress, unwanted);

    public void DownloadPreviewMp3(
        string songId, string? contentId, Action<string>? onError, Action<float>? onProgress, Action<DownloadInfo>? onSuccess) =>
        Sdk.DownloadContent(CurrentPreviewSlotId, songId, contentId, onError, onSuccess, onProgress);

    public void DownloadSongImage(
        string songId, string? contentId, Action<string>? onError, Action<float>? onProgress, Action<DownloadInfo>? onSuccess) =>
        Sdk.DownloadContent(CurrentSongImgSlotId, songId, contentId, onError, onSuccess, onProgress);

    /// <summary>
    /// The slot is a constant, so the choice of catalogue does not affect these images.
    /// </summary>
    public void DownloadSongCardImage(
        string songId, string? contentId, Action<string>? onError, Action<float>? onProgress, Action<DownloadInfo>? onSuccess) =>
        Sdk.DownloadContent(SONG_CARD_BG_SlotID_SL, songId, contentId, onError, onSuccess, onProgress);

    /// <summary>Deletes a downloaded file that proved unreadable, so that it is fetched anew. A packaged file stays.</summary>
    public static void Discard(string localPath)
    {
        // Only files directly in the data folder match, not those in its subfolders. The separator
        // is trimmed because GetDirectoryName returns the folder without one, and the two texts
        // would otherwise differ.
        if (Path.GetDirectoryName(localPath) == Path.TrimEndingDirectorySeparator(Files.DataFolder))
            FileUtilities.DeleteFile(localPath, true);
    }

    /// <summary>Loads an audio file as a clip. The success callback also gets the file's URL. Loads may overlap.</summary>
    public void GetAudioData(string? localPath, Action<string>? onError, Action<AudioClip, string>? onSuccess)
    {
        // This refusal and the next are reported before GetAudioData returns, so a caller must be
        // ready for onError during the call itself.
        if (string.IsNullOrEmpty(localPath))
        {
            onError?.Invoke("Null Path");
        }
        else if (localPath.AsSpan().ContainsAny(Path.GetInvalidPathChars()))
        {
            QVNDebug.Log("Path is Invalid " + localPath);
            onError?.Invoke("Path is Invalid " + localPath);
        }
        else
        {
            StartRoutine(GetAudioClipFromPath(localPath, onError, onSuccess));
        }
    }

    private static IEnumerator GetAudioClipFromPath(string path, Action<string>? onError, Action<AudioClip, string>? onSuccess)
    {
        QVNDebug.Log("url: " + path);
        var url = path.Contains(FileScheme) ? path.Replace('\\', '/') : FileScheme + path;
        using var call = WebCall.Get(url).Start();
        yield return call;
        if (call.Error is { } error)
        {
            QVNDebug.Log("fail here " + error);
            onError?.Invoke("error = " + error);
            // Ends the routine so that a failed call is not also read as a clip, which could
            // report a second time; the call is still disposed.
            yield break;
        }

        SongClip.Read(call.Bytes, path, null, (clip, _) =>
        {
            // A file that loads but yields no living clip counts as a failure. On success the
            // caller gets the URL with its scheme, which Discard would not recognise as lying in
            // the data folder; it needs the plain path.
            if (clip.Alive()) onSuccess?.Invoke(clip, url);
            else onError?.Invoke("error = Clip error");
        });
    }
}
