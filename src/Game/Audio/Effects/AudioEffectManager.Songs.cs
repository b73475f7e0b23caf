using Starlume.Engine;

namespace Starlume;

/// <summary>A song as the menus' music.</summary>
public sealed partial class AudioEffectManager
{
    private const string ABTEST_DATA_PREVIEW = "preview";
    private AudioClip? abtestClip;
    private string abtestClipSong = "";
    private ConfigSongDataItem? abtestWantLoading;

    /// <summary>The song whose music the menus were last asked to play.</summary>
    public ConfigSongDataItem? abtestSongClipBg { get; private set; }

    /// <summary>Starts the music of a song, of the current one, or of the menus when there is none.</summary>
    public void PlayDelayBG(ConfigSongDataItem? configSongData)
    {
        if (mute || previewAu.IsPlaying || PlaySongPreviewManager.Instance.IsLoading) return;
        var song = configSongData ?? GlobalService.Instance?.CurrentSongPlay;
        if (song == null)
        {
            PlayOwnMusic();
            return;
        }

        abtestSongClipBg = song;
        if (abtestClip.Alive() && abtestClipSong == song.songName)
        {
            PlayBGWithSong(abtestClip);
        }
        else
        {
            LoadMusic(song);
            if (abtestWantLoading != song) return;
        }

        ShowAsPlaying(song);
    }

    /// <summary>Plays the whole song from its file on the device, or from the content service.</summary>
    public void PlayWithFullSong(ConfigSongDataItem song)
    {
        if (song.forceLinkS3 != 1 && !string.IsNullOrEmpty(song.qvnID)) PlayContentSong(song);
        else SongClip.LoadLocal(song, 5, 2, (clip, _) => TakeClip(song, clip));
    }

    public void ResetBGMusic()
    {
        if (!bgAu.Clip.Alive()) return;
        if (abtestWantLoading == null || abtestWantLoading != GlobalService.Instance.CurrentSongPlay)
        {
            PlayDelayBG(null);
            return;
        }

        bgAu.Stop();
        bgAu.Play();
    }

    /// <summary>Without a connection the music goes on with what is on the device.</summary>
    public void CheckAudioSession()
    {
        if (!Device.IsOnline) PlayDelayBG(null);
    }

    private void PlayOwnMusic() => PlayBGWithSong(introSong.IfAlive() ?? bgEffect);

    /// <summary>The song cannot be had. Its cards stop showing it, and the menus are not left silent.</summary>
    private void GoOnWithout(ConfigSongDataItem? song)
    {
        if (song == null || song != abtestWantLoading) return;
        abtestWantLoading = null;
        if (PlaySongPreviewManager.Instance.IsSongPlaying(song.id, song.qvnID)) PlaySongPreviewManager.Instance.ShowNone();
        if (!bgAu.IsPlaying) PlayOwnMusic();
    }

    /// <summary>Marks the song on its cards.</summary>
    private static void ShowAsPlaying(ConfigSongDataItem song)
    {
        PlaySongPreviewManager.Instance.SetID(song.id, song.qvnID);
        MessageBus.Annouce(new Message(MessageBusType.OnPlayPreview));
    }

    private void LoadMusic(ConfigSongDataItem song)
    {
        abtestWantLoading = song;
        if (AbtestController.Instance.GetDataOptionAb(ABName.AB_REPLACE_BG_MUSIC) != ABTEST_DATA_PREVIEW
            || string.IsNullOrEmpty(song.urlPreview))
        {
            PlayWithFullSong(song);
            return;
        }

        // A song that counts as playing would be stopped.
        var previews = PlaySongPreviewManager.Instance;
        previews.SetID(-1, "");
        previews.PlayPreview(song, (_, clip) => TakeClip(song, clip), failed =>
        {
            // Another request has taken its place.
            if (song != abtestWantLoading || previews.IsSongPlaying(song.id, song.qvnID)) return;
            if (failed != null)
            {
                PlayWithFullSong(song);
                return;
            }

            ForgetClip();
            abtestWantLoading = null;
        });
    }

    /// <summary>A whole song takes some twenty megabytes, and a game opens its own.</summary>
    private void ForgetSongs()
    {
        var preview = previewAu.Clip;
        (bgAu.Clip, previewAu.Clip) = (null, null);
        preview?.Destroy();
        abtestClip?.Destroy();
        abtestClip = null;
    }

    /// <summary>A clip that comes when another song is wanted is dropped.</summary>
    /// <returns>The clip is the menus' music now.</returns>
    private bool TakeClip(ConfigSongDataItem? song, AudioClip? clip, bool shouldPlay = true)
    {
        if (!clip.Alive())
        {
            LogV2.LogWarning("cannot load clip: " + song?.songName);
            if (shouldPlay) GoOnWithout(song);
            return false;
        }

        if (song != abtestWantLoading)
        {
            if (abtestWantLoading != null) LogV2.LogError("trying to load complete another song: " + song?.songName);
            clip.Destroy();
            return false;
        }

        // A whole song is some twenty megabytes.
        if (abtestClip != clip) abtestClip?.Destroy();
        (abtestClip, abtestClipSong) = (clip, song?.songName ?? "");
        if (shouldPlay) PlayBGWithSong(clip);
        return true;
    }

    private void ForgetClip()
    {
        abtestClip?.Destroy();
        (abtestClip, abtestClipSong) = (null, "");
    }
}
