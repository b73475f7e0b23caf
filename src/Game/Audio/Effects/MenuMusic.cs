namespace Starlume;

/// <summary>Silences the menus' music while something else is to be heard, and brings it back.</summary>
public static class MenuMusic
{
    private const float Volume = 0.5f;

    private static AudioEffectManager Audio => AudioEffectManager.Instance;

    public static void Duck(float seconds) => Audio.FadeVolumeBGMusic(0, seconds, forceMute: true, Volume);

    public static void Restore(float seconds, float volume = Volume)
    {
        // A game has no menu music, but the next menu must not stay muted.
        if (SceneManager.Instance.CurrentScene == Scenes.GamePlay)
        {
            Audio.SetVolumBGmusic(0, forceMute: false);
            return;
        }

        Audio.FadeVolumeBGMusic(volume, seconds, forceMute: false, Volume);
        // It may have been due meanwhile, in vain.
        if (!Audio.IsMusicPlaying) Audio.WaitForPlayBGSong();
    }

    /// <summary>Brings the music back once the ad that is about to show has ended.</summary>
    public static void RestoreAfterAd(float seconds)
    {
        AdsV2.eventHook += OnAdEvent;

        void OnAdEvent(AdsEvent ad)
        {
            if (ad.type is not (AdsEventType.INTER_CLOSE or AdsEventType.INTER_SHOW_FAILED or AdsEventType.REWARD_ADS_CLOSE
                or AdsEventType.REWARD_ADS_SHOW_FAILED)) return;
            AdsV2.eventHook -= OnAdEvent;
            if (!PromoteVIPVideoHelper.isShowing) Restore(seconds);
        }
    }

    public static void MuteEffects(bool isMuted) => Audio.SetVolumeEffect(isMuted ? 0 : Volume, force: isMuted);
}
