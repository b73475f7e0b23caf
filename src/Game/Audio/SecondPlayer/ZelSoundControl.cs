using System.Collections;
using Starlume.Engine;

namespace Starlume;

public enum ZelSoundStatus { NOT_READY = 1, READY, PLAYING, PAUSE, PAUSE_BY_BACKGROUND, STOP, UNKNOWN }

/// <summary>
/// Loads a file into <see cref="ZelNativeAudio"/>, or plays a clip on a source of its own. That source runs silently while it is
/// stopped, so that it starts without delay.
/// </summary>
public sealed class ZelSoundControl : MonoSingleton<ZelSoundControl>
{
    /// <summary>Marks a file inside the game's package.</summary>
    private const string Packaged = "jar:file://";
    private const string CachePrefix = "Zel_Native_";

    public bool isShowLog;
    public AudioSource? audioSource;
    public AudioClip? mainClip;
    public ZelSoundStatus audioStatus = ZelSoundStatus.UNKNOWN;

    /// <summary>The clip's length in seconds.</summary>
    public float timeClip;

    private AudioSource Source => audioSource = audioSource.IfAlive() ?? Node.Add<AudioSource>();

    public override void OnStart() => audioSource = Source;

    /// <summary>Loads the file of that name from the data folder; a packaged file is copied there first.</summary>
    public void LoadNativeMusicFromPath(string path, Action<bool>? action)
    {
        audioStatus = ZelSoundStatus.UNKNOWN;
        var isPackaged = path.Contains(Packaged);
        var name = (isPackaged ? CachePrefix : "") + Path.GetFileName(path);
        var fullPath = FileUtilities.GetWritablePath(name);
        if (!isPackaged || File.Exists(fullPath))
        {
            LoadNativeFromPersistentPath(fullPath, action);
            return;
        }

        StartRoutine(CacheFromStreammingAssetToPersistent(path, name, isCached =>
        {
            if (!isCached)
            {
                action?.Invoke(false);
                return;
            }
            ShowLog("LoadNativeMusicFromPath From Persistent Path:" + fullPath);
            LoadNativeFromPersistentPath(fullPath, action);
        }));
    }

    public void LoadNativeFromPersistentPath(string path, Action<bool>? action)
    {
        var isLoaded = ZelNativeAudio.Instance.LoadMusicPlayer(path);
        if (isLoaded)
        {
            audioStatus = ZelSoundStatus.READY;
            SetupInfo();
            SetupForReduceLatency();
        }
        action?.Invoke(isLoaded);
    }

    /// <summary>Copies a file into the data folder. A failed download leaves no file, since that would count as cached.</summary>
    public IEnumerator CacheFromStreammingAssetToPersistent(string url, string pathCache, Action<bool>? callback)
    {
        using var request = WebCall.Get(url.Replace(Packaged, "file://")).Start(Lifetime);
        yield return request;
        var isSaved = request.Error == null && FileUtilities.SaveFile(request.Bytes, pathCache) != null;
        yield return Wait.Seconds(0.1);
        callback?.Invoke(isSaved);
    }

    /// <summary>The clip stays the caller's to destroy.</summary>
    public void LoadAudioClip(AudioClip? clip)
    {
        mainClip = clip;
        SetupInfo();
        SetupForReduceLatency();
    }

    public void SetupInfo()
    {
        Source.Clip = mainClip;
        timeClip = mainClip.Alive() ? mainClip.Length : 1;
    }

    public void SetupForReduceLatency()
    {
        Source.Volume = 0;
        Source.Play();
    }

    public void PlaySound(float fromTime, float speed, float volume)
    {
        audioStatus = ZelSoundStatus.PLAYING;
        Source.Pitch = speed;
        Source.Time = fromTime;
        Source.Volume = volume;
        if (!Source.IsPlaying) Source.Play();
    }

    public void StopSound()
    {
        audioStatus = ZelSoundStatus.STOP;
        Source.Volume = 0;
    }

    public void SetPause(bool isPause)
    {
        if (isPause) Source.Pause();
        else if (!Source.IsPlaying) Source.Play();
    }

    public bool IsPlaying() => Source.IsPlaying;

    public float GetTimeInPlayNow() => (float)Source.Time;

    public float GetCurrentClipLength() => timeClip;

    public ZelSoundStatus GetStatus() => audioStatus;

    public void ShowLog(string log, LogType logType = LogType.Log)
    {
        if (isShowLog) ZelNativeAudio.Write(nameof(ZelSoundControl), log, logType);
    }
}
