/*
 * Loads a sample song in one of several ways and lets a tester play, pause and inspect it. The
 * managed way runs Load, DownloadAndCacheFile, Decode and Replace, which passes the clip to
 * ZelSoundControl. The native ways give a file path to ZelSoundControl or ZelNativeAudio instead.
 * Each way reports through status, which also shows the playback controls after a success and
 * hides them otherwise.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

public enum LoadingAudioStatus { Load_StreamingAsset = 1, Load_FromInternet, Load_Success, Load_Fail, None }

/// <summary>The testers' bench for <see cref="ZelSoundControl"/> and <see cref="ZelNativeAudio"/>.</summary>
public sealed class NativeAudioSamples : StateView
{
    private const string CacheFolder = "Data/";

    public Node groupUIControl = null!;
    public UiText textInfo = null!;
    public string sampleUrl = Deployment.Home + "songs/BurnInMe.mp3";
    public bool isPause;

    /// <summary>
    /// The clip decoded last. This view owns it, and Replace destroys it when another takes its
    /// place or the view is hidden.
    /// </summary>
    private AudioClip? _clip;

    /// <summary>
    /// The initial value goes straight to the backing field without running the setter, so the
    /// nodes are first brought in line when OnSet assigns None.
    /// </summary>
    public LoadingAudioStatus status
    {
        get;
        set
        {
            field = value;
            groupUIControl.Active = value == LoadingAudioStatus.Load_Success;
            textInfo.Text = value.ToString();
        }
    } = LoadingAudioStatus.None;

    public static void Open() => ViewFramework.OpenPopup(nameof(NativeAudioSamples));

    public override void OnSet(object? data)
    {
        ZelNativeAudio.Instance.Init();
        status = LoadingAudioStatus.None;
    }

    public override void OnAfterHide()
    {
        Replace(null);
        if (ZelNativeAudio.Instance.IsLoadedSP()) ZelNativeAudio.Instance.ReleaseOldData();
    }

    [Bindable]
    public void LoadFileFromAssetSteam() =>
        Load(LoadingAudioStatus.Load_StreamingAsset, "file://" + BuiltIn.FileOf("Firstsnow.mp3"), isUseCache: false);

    [Bindable]
    public void LoadFileFromInternet() => Load(LoadingAudioStatus.Load_FromInternet, sampleUrl, isUseCache: true);

    /// <summary>Hands the cached download of that address to the native player.</summary>
    public void LoadNative(string url) => ZelSoundControl.Instance.LoadNativeFromPersistentPath(
        FileUtilities.GetWritablePath(CacheName(url)),
        isLoaded => status = isLoaded ? LoadingAudioStatus.Load_Success : LoadingAudioStatus.Load_Fail);

    [Bindable]
    public void LoadNativeSample() => LoadNative(sampleUrl);

    [Bindable]
    public void LoadNativeAudio() => status = ZelNativeAudio.Instance.LoadMusicPlayer(FileUtilities.GetWritablePath("test.mp3"))
        ? LoadingAudioStatus.Load_Success
        : LoadingAudioStatus.Load_Fail;

    [Bindable]
    public void GetInfo()
    {
        var player = ZelNativeAudio.Instance;
        // The time is multiplied by 1000 and rounded to a whole number: 12.3456 is shown as 12346.
        textInfo.Text = $"Info:{player.GetCurrentTimeInClip() * 1000:0},{player.GetCurrentVolume()},{player.IsPlay()}";
        LogV2.Log(textInfo.Text);
    }

    [Bindable]
    public void Play() => ZelSoundControl.Instance.PlaySound(0, speed: 1, volume: 1);

    [Bindable]
    public void Seek10() => ZelSoundControl.Instance.PlaySound(10, speed: 1, volume: 1);

    [Bindable]
    public void Stop() => ZelSoundControl.Instance.StopSound();

    [Bindable]
    public void Pause()
    {
        isPause = !isPause;
        ZelSoundControl.Instance.SetPause(isPause);
    }

    /// <summary>Starts the native player from the beginning, or pauses it.</summary>
    [Bindable]
    public void ToggleNative()
    {
        if (ZelNativeAudio.Instance.IsPlay()) ZelNativeAudio.Instance.SetPlayOrPause(false);
        else ZelNativeAudio.Instance.PlayAtPostion(0, volume: 1, pitch: 1);
    }

    /// <summary>The callback receives the finished request, or null after an error.</summary>
    public IEnumerator DownloadAndCacheFile(string url, bool isUseCache, Action<WebCall?> callback)
    {
        // A cached file is read through the same request code, only with a file address, so
        // callers need not tell the two cases apart.
        var isCached = isUseCache && FileUtilities.IsFileExist(CacheName(url));
        var finalUrl = isCached ? "file://" + FileUtilities.GetWritablePath(CacheName(url)) : url;
        using var request = WebCall.Get(finalUrl).Start(Lifetime);
        yield return request;
        LogV2.Log("Finish www:" + FileUtilities.WithoutQuery(finalUrl));
        // Only a fresh download that succeeded is written, so an error never replaces a cached
        // file.
        if (request.Error != null) LogV2.LogError(request.Error);
        else if (isUseCache && !isCached) FileUtilities.SaveFile(request.Bytes, CacheName(url));
        // The request is disposed once this routine ends, so the callback has to take what it
        // needs before it returns.
        callback(request.Error == null ? request : null);
    }

    /// <summary>
    /// Drops the query and the folders: "songs/a.mp3?v=2" becomes "Data/a.mp3". The file name alone
    /// identifies a cached song.
    /// </summary>
    private static string CacheName(string url) => CacheFolder + Path.GetFileName(FileUtilities.WithoutQuery(url));

    private void Load(LoadingAudioStatus loading, string url, bool isUseCache)
    {
        // Ends a download or a wait for decoding that is still under way, so that an older load
        // cannot overwrite the clip or status of this one.
        StopAllRoutines();
        isPause = false;
        status = loading;
        StartRoutine(DownloadAndCacheFile(url, isUseCache, request =>
        {
            if (request == null) status = LoadingAudioStatus.Load_Fail;
            else StartRoutine(Decode(request.Bytes));
        }));
    }

    private IEnumerator Decode(byte[] file)
    {
        // Decoding runs in the background while this routine waits frame by frame; the clip is
        // then handed over from the routine.
        var decoding = Background.Run(() => AudioClip.Decode(file));
        yield return Wait.Until(() => decoding.IsCompleted);
        // After a failed decode the previous clip stays loaded, but the status hides its controls.
        if (decoding.IsCompletedSuccessfully) Replace(decoding.Result);
        status = decoding.IsCompletedSuccessfully ? LoadingAudioStatus.Load_Success : LoadingAudioStatus.Load_Fail;
    }

    private void Replace(AudioClip? clip)
    {
        // The order matters: ZelSoundControl gets the new clip, or null, before the old one is
        // destroyed, so it is not left holding a destroyed clip.
        ZelSoundControl.Instance.LoadAudioClip(clip);
        _clip?.Destroy();
        _clip = clip;
    }
}
