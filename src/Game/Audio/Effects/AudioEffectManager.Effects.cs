using Starlume.Engine;

namespace Starlume;

public sealed partial class AudioEffectManager
{
    private static readonly SoundEffect MissNote = new("missNote", 0.4f);
    private static readonly SoundEffect BreakNote = new("breakNote", 0.4f);
    private float forceEffectVolume;
    private bool forceEffect;

    public void PlayMissNote() => Play(MissNote);
    public void PlayBreakNote() => Play(BreakNote);
    public void PlayNewBestScore() => Play(new("newBestScore"));
    public void PlayLevelPopup() => Play(new("levelPopUp"));
    public void PlayEndLess() => Play(new("effectEndless"));
    public void PlayOnlineWin() => Play(new("onlineWin"));
    public void PlayOnlineWinResult() => Play(new("onlineWinResult", 0.5f, IsSecond: true));
    public void PlayEffectAddAvatar() => Play(new("effectAddFriend", 0.5f));
    public void PlayOnlineDeath() => Play(new("onlineDeath", 0.65f, IsSecond: true));
    public void PlayGoToGame() => Play(new("playGame"));
    public void PlayTabChange() => Play(new("changeTab"));
    public void PlayRubyEffect() => Play(new("rubyEffect"));
    public void PlayOpenBoxEffect() => Play(new("openBox"));
    public void PlayOpenChestEffect() => Play(new("onlineWinResult"));
    public void PlayOpenChestTap() => Play(new("chestTapEffect"));
    public void PlayStarCrownShow() => Play(new("starCrownShow"));
    public void PlayTutorialTile() => Play(new("tutorialTile"));
    public void PlaySoundUnlockSong() => Play(new("unlockSongSuccess"));
    public void PlayFSProgressionSound() => Play(new("fsProgressionIncreaseSound", 0.8f));
    public void PlayHitCoin() => Play(new("hitCoin"));
    public void PlayReactStar(int idx) => Play(new("reactStar" + idx, 0.8f));
    public void PlayChestSoundEffect(int idx) => Play(new("chestSoundEffect" + idx));
    public void PlayDemographicClicked() => Play(new("demographicClick", 0.35f));
    public void PlayDemographicUnClicked() => Play(new("demographicUnClick", 0.25f));

    /// <summary>Plays a clip once; it cuts off the effect before it.</summary>
    public void PlaySound(AudioClip? clip, float volume = 1) => PlayOnce(effectAu, clip, forceEffect ? forceEffectVolume : volume);

    /// <summary>Plays on the second effect source, so that two effects can overlap.</summary>
    public void PlaySound2(AudioClip? clip, float volume = 1) => PlayOnce(effectAu2, clip, volume);

    /// <summary>Sets how loud effects are; forced, it holds for all that follow.</summary>
    public void SetVolumeEffect(float volume, bool force)
    {
        effectAu.Volume = forceEffectVolume = volume;
        forceEffect = force;
    }

    private void Play(SoundEffect effect)
    {
        var clip = BuiltIn.Load<AudioClip>("sounds/" + effect.Clip);
        if (effect.IsSecond) PlaySound2(clip, effect.Volume);
        else PlaySound(clip, effect.Volume);
    }

    private static void PlayOnce(AudioSource source, AudioClip? clip, float volume)
    {
        if (!clip.Alive()) return;
        source.Stop();
        (source.Volume, source.Clip, source.Loop) = (volume, clip, false);
        source.Play();
    }
}
