using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// All sound outside a game's song: the music of the menus, previews of songs, and the effects of every screen. It decides
/// what the menus play, when it starts after a change of screens, and when it is silent.
/// </summary>
public sealed partial class AudioEffectManager : MonoSingleton<AudioEffectManager>
{
    private const string PLAY_BG_SOUND_ID = "Async_Play_BG_Sound";
    private const string MenuMusicPath = "sounds/bgEffect";
    private static readonly string[] FirstEffects =
    [
        "changeTab", "playGame", "missNote", "breakNote", "starCrownShow", "reactStar0", "reactStar1", "reactStar2",
        "hitCoin", "effectEndless", "effectAddFriend", "onlineDeath", "onlineWin",
    ];
    internal const string MusicSwitch = "soundbackground";
    private AudioSource bgAu = null!;
    private AudioSource effectAu = null!;
    private AudioSource effectAu2 = null!;
    internal AudioSource previewAu = null!;
    private bool stopping;
    private bool volumForceMute;
    private float forceVolume = 0.5f;
    private bool mute;
    private bool _isPausedForAd;

    /// <summary>The menu's own music, which a live event can replace.</summary>
    public AudioClip? bgEffect { get; private set; }

    public bool IsMusicPlaying => bgAu.IsPlaying || previewAu.IsPlaying;
    public bool IsMusicMuted => mute;

    /// <summary>Pauses the menus' music while an ad is heard, also music that starts meanwhile.</summary>
    public bool IsHushed { get; set; }

    private static bool IsSwitchedOff => Prefs.GetInt(MusicSwitch, 1) == 0;

    private static bool IsGame => SceneManager.Instance.CurrentScene is Scenes.GamePlay or Scenes.GamePlayOnline;

    public override void OnCreate()
    {
        bgAu = Node.Add<AudioSource>();
        effectAu = Node.Add<AudioSource>();
        effectAu2 = Node.Add<AudioSource>();
        previewAu = Node.Add<AudioSource>();
        mute = IsSwitchedOff;
        this.Listen(MessageBusType.ForceBGFromTut, StartFromTutorial, Until.Destroyed);
        this.Listen(MessageBusType.ForceStopPreview, StopPreviewByMessage, Until.Destroyed);
    }

    public override void OnStart() => StartRoutine(LoadMenuMusic());

    public override void OnLateFrame()
    {
        if (IsHushed && bgAu.IsPlaying)
        {
            bgAu.Pause();
            _isPausedForAd = true;
        }
        else if (!IsHushed && _isPausedForAd)
        {
            bgAu.Resume();
            _isPausedForAd = false;
        }
    }

    /// <summary>Starts the menus' music after a delay, unless the player has switched it off.</summary>
    public void PlayBGwithCache(ConfigSongDataItem? configSongData = null, float delay = 0)
    {
        if (InIntro) return;
        mute = IsSwitchedOff;
        if (!mute) PlayBG(configSongData, delay);
    }

    public void PlayBG(ConfigSongDataItem? configSongData, float delay)
    {
        if (!InIntro && !IsGame) Async.Call(() => PlayDelayBG(configSongData), delay, PLAY_BG_SOUND_ID, refreshRealtime: true);
    }

    public void KillDelayBG() => Async.Kill(PLAY_BG_SOUND_ID);

    /// <summary>Stops the menus' music and the preview, at once or within a second.</summary>
    public void StopBG(bool isStop = true, bool fade = true)
    {
        KillDelayBG();
        StopPreviewSong();
        KillFades();
        if (!fade)
        {
            // A song that is still on its way must not break the silence.
            abtestWantLoading = null;
            Silence();
            return;
        }

        stopping = true;
        FadeTo(0, 1).OnDone(() =>
        {
            if (isStop) Silence();
            stopping = false;
        });
    }

    public void StopBGOnly()
    {
        KillDelayBG();
        KillFades();
        Silence();
    }

    /// <summary>The player's own switch.</summary>
    public void MuteBGSound(bool onMute)
    {
        mute = onMute;
        Tween.Kill(bgAu, complete: true);
        stopping = false;
        if (!onMute)
        {
            PlayBG(null, 0);
            return;
        }

        StopBG();
        PlaySongPreviewManager.Instance.ShowNone();
    }

    /// <summary>Brings back the music that stopping a preview has silenced, unless the player has switched it off.</summary>
    public void ResumeMusic()
    {
        if (!IsSwitchedOff) MuteBGSound(false);
    }

    public void SetVolumBGmusic(float volume, bool forceMute)
    {
        if (mute || SceneManager.Instance.CurrentScene == Scenes.GamePlay) volume = 0;
        KillFades();
        previewAu.Volume = volume;
        bgAu.Volume = BesidePreview(volume);
        volumForceMute = forceMute;
    }

    public void FadeVolumeBGMusic(float volume, float duration, bool forceMute, float forceV)
    {
        if (mute || SceneManager.Instance.CurrentScene == Scenes.GamePlay) return;
        KillFades();
        FadeTo(BesidePreview(volume), duration);
        effectAu.Volume = previewAu.Volume = volume;
        (volumForceMute, forceVolume) = (forceMute, forceV);
    }

    /// <summary>Brings the music back after something else was heard.</summary>
    public void WaitForPlayBGSong()
    {
        if (mute || previewAu.IsPlaying || IsGame) return;
        bgAu.Volume = volumForceMute ? 0 : forceVolume;
        if (!bgAu.IsPlaying) PlayBGwithCache(null, 0.75f);
        else if (abtestSongClipBg is { } song && abtestClip.Alive() && bgAu.Clip == abtestClip) ShowAsPlaying(song);
    }

    /// <summary>Plays a clip as the menus' music, unless something keeps them silent.</summary>
    public void PlayBGWithSong(AudioClip? clip)
    {
        if (stopping || mute || previewAu.IsPlaying || IsGame || SceneManager.Instance.CurrentScene == Scenes.PromoteVIPVideoPopup
            || ViewFramework.CurrentPopup == "PromoteVIPVideoPopup") return;
        bgAu.Volume = volumForceMute ? 0 : forceVolume;
        if (bgAu.Clip != clip) bgAu.Clip = clip;
        bgAu.Loop = true;
        if (!bgAu.IsPlaying && clip.Alive()) bgAu.Play();
    }

    /// <summary>Plays a song's preview; the menus' music runs on silently.</summary>
    public void PlayPreviewSong(AudioClip clipPreview)
    {
        previewAu.Stop();
        if (previewAu.Clip != clipPreview && previewAu.Clip != abtestClip) previewAu.Clip?.Destroy();
        KillFades();
        bgAu.Volume = 0;
        (previewAu.Volume, previewAu.Clip, previewAu.Loop) = (1, clipPreview, true);
        previewAu.Play();
    }

    public void StopPreviewSong()
    {
        if (previewAu.IsPlaying) previewAu.Stop();
    }

    public void ForceStopPreviewSong() => StopPreviewSong();

    /// <summary>It is decoded beside the frames: the first screen does not wait for it.</summary>
    private IEnumerator LoadMenuMusic()
    {
        var loading = Background.Run(static () => BuiltIn.Load<AudioClip>(MenuMusicPath));
        yield return Wait.Until(() => loading.IsCompleted);
        bgEffect = loading.Result;
        // A song may have taken its place meanwhile.
        if (!bgAu.Clip.Alive()) PlayBGWithSong(bgEffect);
        if (Prefs.GetString(PartyListener.MusicKey) is { Length: > 0 } url) SongClip.Load(url, null, 10, 3, null, TakeEventMusic);
        // Decoding these on first use would hold up a touch or a frame of play.
        _ = Background.Run(static () => Array.ForEach(FirstEffects, static name => BuiltIn.Load<AudioClip>("sounds/" + name)));
    }

    /// <summary>A live event brings music of its own.</summary>
    private void TakeEventMusic(AudioClip? clip, string error)
    {
        if (!clip.Alive()) return;
        if (bgAu.Clip.IfAlive() is not { } playing || playing == bgEffect) PlayBGWithSong(clip);
        bgEffect = clip;
    }

    /// <summary>The music runs on silently while a preview plays.</summary>
    private float BesidePreview(float volume) => previewAu.IsPlaying ? 0 : volume;

    private void Silence()
    {
        bgAu.Stop();
        bgAu.Volume = 0;
        stopping = false;
        if (IsGame) ForgetSongs();
    }

    private Tween FadeTo(float volume, float seconds) =>
        Tween.To(bgAu, () => bgAu.Volume, value => bgAu.Volume = value, volume, seconds).RealTime();

    /// <summary>A fade-out that is cut short must not keep the music away.</summary>
    private void KillFades()
    {
        Tween.Kill(bgAu);
        stopping = false;
    }

    private void StartFromTutorial() => Async.Call(() => PlayDelayBG(null), 1, PLAY_BG_SOUND_ID, refreshRealtime: true);
    private void StopPreviewByMessage() => PlaySongPreviewManager.Instance.EndPreview();
}
