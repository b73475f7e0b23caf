using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The older interface to the song player <see cref="SP"/>, which only the testers' audio bench uses. Without a loaded file its
/// playback operations log a warning and do nothing.
/// </summary>
public sealed class ZelNativeAudio : MonoSingleton<ZelNativeAudio>
{
    public const string IMPORT = "NativeAudio";

    /// <summary>Reported as the buffer size while no sound device is open.</summary>
    private const int DefaultFramesPerBuffer = 512;

    public string fullFilePath = "";
    public bool isLoad;
    public bool hasInited;
    public bool isLog = LogV2.IsDebug;

    /// <summary>Commands given while the file is still being decoded.</summary>
    private Action? _waiting;

    /// <summary>Reports the sound output and lets the pitch follow the speed; only the first call counts.</summary>
    public void Init()
    {
        if (hasInited) return;
        var frames = AudioOutput.Latency > 0 ? (int)Math.Round(AudioOutput.Latency * Mixer.Frequency) : DefaultFramesPerBuffer;
        ShowLog($"Init() {IMPORT} system version: {GetSDKLevel()}");
        ShowLog($"Init() Audio Sample rate: {Mixer.Frequency}");
        ShowLog($"Init() Audio Buffer size: {frames}");
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("event_audio_device_info",
            ["sample_rate", $"{Mixer.Frequency}", "buffer_size", $"{frames}"]);
        SP.preservePitch = false;
        hasInited = true;
    }

    /// <summary>Starts opening a file; returns false if there is none, and then no file is loaded.</summary>
    public bool LoadMusicPlayer(string filePath)
    {
        var isSame = isLoad && filePath == fullFilePath;
        if (!isSame) _waiting = null;
        isLoad = isSame || File.Exists(filePath);
        if (!isLoad)
        {
            ShowLog("LoadMusicPlayer() File Not Exists: " + filePath, LogType.Error);
            return false;
        }

        // Also for the same file: a game may have used the song player meanwhile.
        SP.OpenAudio(filePath);
        fullFilePath = filePath;
        ShowLog((isSame ? "LoadMusicPlayer() File is already loaded: " : "LoadMusicPlayer() File Exists to get Native Audio: ") + filePath);
        return true;
    }

    /// <summary>Seconds.</summary>
    public float GetClipLength() => HasFile() ? SP.duration : 1;

    public float GetCurrentVolume() => HasFile() ? SP.volume : 1;

    /// <summary>Seconds.</summary>
    public float GetCurrentTimeInClip() => HasFile() ? SP.playingPosition : 0;

    public bool IsPlay() => HasFile() && SP.isPlaying;

    public void SetPlayOrPause(bool isPlay) => Command(() => SP.SetPlayPause(isPlay));

    public void PlayMuteAtStart() => Command(() => Play(0, volume: 0, pitch: 1));

    public void PlayAtPostion(long timeMS, float volume, float pitch) => Command(() =>
    {
        Play(timeMS / 1000f, volume, pitch);
        ShowLog($"PlayAtPostion() {timeMS} ms, volume {volume}, pitch {pitch}");
    });

    public void ChangeVolume(float volume) => Command(() => SP.volume = volume);

    public void PlayChangePitchAndVolume(float volume, float pitch) => Command(() => Adjust(volume, pitch));

    public void ChangePitch(float pitch) => Command(() => Adjust(SP.volume, pitch));

    /// <summary>True keeps the tones as they are at any speed.</summary>
    public void SetChangePitch(bool onNoChange) => Command(() => SP.preservePitch = onNoChange);

    /// <param name="seekTo">Seconds.</param>
    public void Seek(float seekTo) => Command(() => SP.playingPosition = seekTo);

    public void ReleaseOldData()
    {
        SP.CloseAudio();
        isLoad = false;
        _waiting = null;
    }

    public void SetActiveLog(bool isLog) => this.isLog = isLog;

    public bool IsLoadedSP() => isLoad;

    /// <summary>The major version of the operating system.</summary>
    public int GetSDKLevel() => Environment.OSVersion.Version.Major;

    public void ShowLog(string log, LogType logType = LogType.Log)
    {
        if (isLog) Write(nameof(ZelNativeAudio), log, logType);
    }

    public override void OnFrame()
    {
        if (SP.isOpeningAudio || _waiting is not { } commands) return;
        _waiting = null;
        if (SP.isReadyToPlay) commands();
    }

    internal static void Write(string sender, string log, LogType logType)
    {
        if (logType == LogType.Exception) LogV2.LogError($"{sender} Exception->{log}");
        else if (logType == LogType.Error) LogV2.LogError($"{sender}->{log}");
        else if (logType == LogType.Warning) LogV2.LogWarning($"{sender}->{log}");
        else LogV2.Log($"{sender}->{log}");
    }

    private static void Play(float seconds, float volume, float pitch)
    {
        Adjust(volume, pitch);
        SP.playingPosition = seconds;
        SP.SetPlayPause(true);
    }

    /// <summary>Unlike a game, the bench may also slow a song down.</summary>
    private static void Adjust(float volume, float pitch)
    {
        SP.volume = volume;
        SP.Source.Pitch = pitch;
    }

    private void Command(Action command, [CallerMemberName] string operation = "")
    {
        if (!HasFile(operation)) return;
        if (SP.isOpeningAudio || _waiting != null) _waiting += command;
        else command();
    }

    private bool HasFile([CallerMemberName] string operation = "")
    {
        if (!isLoad) ShowLog($"{operation}() No file is loaded", LogType.Warning);
        return isLoad;
    }
}
