using Starlume.Engine;

namespace Starlume;

public sealed partial class AudioEffectManager
{
    public const string DEFAULT_INTRO_SONG_ID = "9bc83367-7f25-45b2-9602-a186ea17f7b9";
    private const string ABTEST_DATA_PREVIEW = "preview";
    private AudioClip? introSong;
    private AudioClip? abtestClip;
    private string abtestClipSong = "";
    private ConfigSongDataItem? abtestWantLoading;

    /// <summary>The song whose music the menus were last asked to play.</summary>
    public ConfigSongDataItem? abtestSongClipBg { get; private set; }

    /// <summary>The first screens' song owns the music; others are refused.</summary>
    public bool InIntro { get; private set; }

    public void SetInIntro(bool value) => InIntro = value;

    /// <summary>Starts the music of a song, of the current one, or of the menus when there is none.</summary>
    public void PlayDelayBG(ConfigSongDataItem? configSongData)
    {
        if (previewAu.IsPlaying) return;
        var song = configSongData ?? GlobalService.Instance?.CurrentSongPlay;
        if (song == null)
        {
            PlayBGWithSong(introSong ?? bgEffect);
            return;
        }

        abtestSongClipBg = song;
        if (abtestClip.Alive() && abtestClipSong == song.songName)
        {
            PlayBGWithSong(abtestClip);
            return;
        }

        abtestWantLoading = song;
        if (AbtestController.Instance.GetDataOptionAb(ABName.AB_REPLACE_BG_MUSIC) == ABTEST_DATA_PREVIEW && !string.IsNullOrEmpty(song.urlPreview))
        {
            PlaySongPreviewManager.Instance.PlayPreview(song, (model, clip) => TakeClip(model, clip), _ => PlayWithFullSong(song));
        }
        else
        {
            PlayWithFullSong(song);
        }

        PlaySongPreviewManager.Instance.SetID(song.id, song.qvnID);
        MessageBus.Annouce(new Message(MessageBusType.OnPlayPreview));
    }

    /// <summary>Plays the whole song from its file on the device.</summary>
    public void PlayWithFullSong(ConfigSongDataItem song) => SongClip.Load(song, 5, 2, null, (clip, _) =>
    {
        if (!clip.Alive()) LogV2.LogWarning("cannot load clip: " + song.songName);
        else TakeClip(song, clip);
    });

    public void ResetBGMusic()
    {
        if (!bgAu.Clip.Alive()) return;
        if (abtestWantLoading == null || abtestWantLoading != GlobalService.Instance.CurrentSongPlay) PlayDelayBG(null);
        else bgAu.Play();
    }

    /// <summary>Without a connection the music goes on with what is on the device.</summary>
    public void CheckAudioSession()
    {
        if (!Device.IsOnline) PlayDelayBG(null);
    }

    /// <summary>Loads the song of the first screens: one of the configured ones, or else the menus' own music.</summary>
    public void PreloadIntroSong()
    {
        InIntro = true;
        var ids = ConfigManager.Instance.configsFrb?.introSongIds;
        var id = ids is { Count: > 0 } ? Rand.Pick(ids) : DEFAULT_INTRO_SONG_ID;
        var songs = ConfigManager.Instance.configSongData;
        var song = songs?.GetSongDataItemById(0, id) ?? songs?.GetSongDataItemById(0, DEFAULT_INTRO_SONG_ID);
        if (song == null || string.IsNullOrEmpty(song.qvnID)) introSong = BuiltIn.Load<AudioClip>(MenuMusic);
        else SongClip.Load(song, 10, 3, null, (clip, _) => introSong = clip ?? BuiltIn.Load<AudioClip>(MenuMusic));
    }

    public void PlaySoundIntro()
    {
        InIntro = true;
        KillDelayBG();
        Async.Wait(() => introSong.Alive(), () =>
        {
            InIntro = false;
            PlayBGWithSong(introSong);
        }, 0.5f);
    }

    public void ResetIntro()
    {
        InIntro = false;
        StopBG();
    }

    /// <summary>A clip that comes when another song is wanted is dropped.</summary>
    private void TakeClip(ConfigSongDataItem song, AudioClip clip)
    {
        if (song != abtestWantLoading)
        {
            LogV2.LogError("trying to load complete another song: " + song.songName);
            clip.Destroy();
            return;
        }

        // A whole song is some ten megabytes.
        if (abtestClip != clip) abtestClip?.Destroy();
        (abtestClip, abtestClipSong) = (clip, song.songName);
        PlayBGWithSong(clip);
    }
}
