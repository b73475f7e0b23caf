/*
 * Chooses, loads and plays the music of the first screens, and plays single songs from the content
 * service. PreloadIntroSong downloads a song when online or else looks for a copy on the device;
 * the result lands in introSong, with bgEffect as the fallback. PlaySoundIntro waits for introSong
 * and then starts it, and ResetIntro cancels that wait. Downloaded files pass through
 * PrepareQvnAudio, whose shouldPlay tells a song to be played now from a preload.
 */
using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>The song of the first screens, and songs of the content service, from which it comes while there is a connection.</summary>
public sealed partial class AudioEffectManager
{
    public const string DEFAULT_INTRO_SONG_ID = "9bc83367-7f25-45b2-9602-a186ea17f7b9";
    private const string IntroWait = "Async_Play_Intro";

    /// <summary>
    /// Not alive until a load has ended or a fallback was chosen; PlaySoundIntro waits on this.
    /// </summary>
    private AudioClip? introSong;

    /// <summary>The first screens' song owns the music; others are refused.</summary>
    public bool InIntro { get; private set; }

    public void SetInIntro(bool value) => InIntro = value;

    /// <summary>Loads the song of the first screens: one of the configured ones, or else the menus' own music.</summary>
    public void PreloadIntroSong()
    {
        InIntro = true;
        var ids = ConfigManager.Instance.configsFrb.introSongIds;
        var id = ids is { Count: > 0 } ? Rand.Pick(ids) : DEFAULT_INTRO_SONG_ID;
        if (Device.IsOnline)
            QVNHelper.Instance.DownloadMp3(id, QVNHelper.Instance.CurrentBGMContentId, OnQVNSoundTrackFailIntro, null, OnQVNIntroSuccess);
        else LoadIntroFromDevice(id);
    }

    public void PlaySoundIntro()
    {
        InIntro = true;
        KillDelayBG();
        if (!introSong.Alive()) PreloadIntroSong();
        Async.Wait(() => introSong.Alive(), () =>
        {
            InIntro = false;
            PlayBGWithSong(introSong);
        }, 0.5f, IntroWait);
    }

    public void ResetIntro()
    {
        // Without this, a song that finishes loading later would still start to play.
        Async.Kill(IntroWait);
        InIntro = false;
        StopBG();
    }

    /// <summary>Without a connection: the chosen song, the usual one, or the menus' own music.</summary>
    private void LoadIntroFromDevice(string id)
    {
        // Stays in force when neither song is found on the device.
        introSong = bgEffect;
        var songs = ConfigManager.Instance.configSongData;
        foreach (var candidate in (string[])[id, DEFAULT_INTRO_SONG_ID])
        {
            if (songs?.GetSongDataItemById(0, candidate) is not { } song) continue;
            var url = song.urlAudioFile;
            GlobalService.Instance.CheckCachedData(song.GetAudioFileName(), (int)song.versionAudioFile, ref url, out var isOnDevice);
            if (!isOnDevice) continue;
            // Clears the fallback, or the wait in PlaySoundIntro could end with bgEffect before
            // this song has loaded.
            introSong = null;
            SongClip.Load(url, null, 10, 3, null, (clip, _) => introSong = clip ?? bgEffect);
            return;
        }
    }

    private void PlayContentSong(ConfigSongDataItem song)
    {
        var content = QVNHelper.Instance;
        var name = content.GetCacheSongData.GetLocalFileNameBySongIdAndSlotId(song.qvnID, content.CurrentBGMSlotId,
            content.CurrentBGMContentId);
        var path = name.Length > 0 ? FileUtilities.GetWritablePath(name) : "";
        if (FileUtilities.IsFileExist(path, true)) PrepareQvnAudio(path, song, shouldPlay: true);
        else content.DownloadMp3(song.qvnID, content.CurrentBGMContentId, error => OnQVNSoundTrackFail(song, error), null,
            OnQVNSoundTrackSuccess);
    }

    /// <summary>
    /// The field abtestSongClipBg is read when the download ends, not when it was asked for.
    /// </summary>
    private void OnQVNSoundTrackSuccess(DownloadInfo info) => PrepareQvnAudio(info.localPath, abtestSongClipBg, shouldPlay: true);
    private void OnQVNIntroSuccess(DownloadInfo info) => PrepareQvnAudio(info.localPath, abtestWantLoading, shouldPlay: false);

    private void OnQVNSoundTrackFail(ConfigSongDataItem song, string error)
    {
        LogV2.Log("xxx preview mp3 fail: " + error);
        GoOnWithout(song);
    }

    private void OnQVNSoundTrackFailIntro(string error)
    {
        LogV2.Log("xxx preview intro mp3 fail: " + error);
        // Setting the fallback also lets a wait in PlaySoundIntro end, which would otherwise go on
        // without a song.
        introSong = bgEffect;
        InIntro = false;
    }

    private void PrepareQvnAudio(string path, ConfigSongDataItem? song, bool shouldPlay)
    {
        QVNHelper.Instance.GetAudioData(path, GiveUp, (clip, _) =>
        {
            if (TakeClip(song, clip, shouldPlay)) introSong = clip;
            else if (!shouldPlay) introSong = bgEffect;
        });

        void GiveUp(string error)
        {
            QVNHelper.Discard(path);
            // Playback is stopped only if this is still the song being waited for; if another has
            // been requested since, its state is left alone.
            if (song == abtestWantLoading)
            {
                StopBGOnly();
                // It may also be the song of the first screens, which is played instead.
                ForgetClip();
                if (shouldPlay) GoOnWithout(song);
                abtestWantLoading = null;
            }

            // A preload whose file cannot be read ends like a failed download.
            if (!shouldPlay) OnQVNSoundTrackFailIntro(error);
        }
    }
}
