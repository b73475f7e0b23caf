/*
 * Plays short built-in sounds on two audio sources. The named methods pass a clip name and volume
 * to Play, which loads the clip and sends it through PlaySound or PlaySound2 to PlayOnce. A source
 * holds one clip at a time, so a new effect cuts off the last one on the same source but not on
 * the other. A volume forced by SetVolumeEffect replaces the requested one in PlaySound.
 */
using Starlume.Engine;

namespace Starlume;

public sealed partial class AudioEffectManager
{
    /// <summary>
    /// Written on each SetVolumeEffect call, but read only while forceEffect is set.
    /// </summary>
    private float forceEffectVolume;
    private bool forceEffect;

    public void PlayMissNote() => Play("missNote", 0.4f);
    public void PlayBreakNote() => Play("breakNote", 0.4f);
    public void PlayNewBestScore() => Play("newBestScore");
    public void PlayLevelPopup() => Play("levelPopUp");
    public void PlayEndLess() => Play("effectEndless");
    public void PlayOnlineWin() => Play("onlineWin");
    /// <summary>
    /// Goes to the second source, so it does not cut off an effect on the first, such as onlineWin.
    /// </summary>
    public void PlayOnlineWinResult() => Play("onlineWinResult", 0.5f, isSecond: true);
    public void PlayEffectAddAvatar() => Play("effectAddFriend", 0.5f);
    public void PlayOnlineDeath() => Play("onlineDeath", 0.65f, isSecond: true);
    public void PlayGoToGame() => Play("playGame");
    public void PlayTabChange() => Play("changeTab");
    public void PlayRubyEffect() => Play("rubyEffect");
    public void PlayOpenBoxEffect() => Play("openBox");
    public void PlayOpenChestEffect() => Play("onlineWinResult");
    public void PlayOpenChestTap() => Play("chestTapEffect");
    public void PlayStarCrownShow() => Play("starCrownShow");
    public void PlayTutorialTile() => Play("tutorialTile");
    public void PlaySoundUnlockSong() => Play("unlockSongSuccess");
    public void PlayFSProgressionSound() => Play("fsProgressionIncreaseSound", 0.8f);
    public void PlayHitCoin() => Play("hitCoin");
    /// <summary>
    /// The index completes the clip's name: 2 loads "sounds/reactStar2".
    /// </summary>
    public void PlayReactStar(int idx) => Play("reactStar" + idx, 0.8f);
    public void PlayChestSoundEffect(int idx) => Play("chestSoundEffect" + idx);
    public void PlayDemographicClicked() => Play("demographicClick", 0.35f);
    public void PlayDemographicUnClicked() => Play("demographicUnClick", 0.25f);

    /// <summary>Plays a clip once; it cuts off the effect before it.</summary>
    public void PlaySound(AudioClip? clip, float volume = 1) => PlayOnce(effectAu, clip, forceEffect ? forceEffectVolume : volume);

    /// <summary>Plays on the second effect source, so that two effects can overlap.</summary>
    public void PlaySound2(AudioClip? clip, float volume = 1) => PlayOnce(effectAu2, clip, volume);

    /// <summary>Sets how loud effects are; forced, it holds for all that follow.</summary>
    public void SetVolumeEffect(float volume, bool force)
    {
        // Changes the source at once, so an effect already playing is affected too. Unforced, the
        // value lasts only until PlayOnce sets the next effect's own volume.
        effectAu.Volume = forceEffectVolume = volume;
        forceEffect = force;
    }

    private void Play(string name, float volume = 1, bool isSecond = false)
    {
        var clip = BuiltIn.Load<AudioClip>("sounds/" + name);
        if (isSecond) PlaySound2(clip, volume);
        else PlaySound(clip, volume);
    }

    private static void PlayOnce(AudioSource source, AudioClip? clip, float volume)
    {
        // A missing clip returns before Stop, so the effect still playing is not cut off.
        if (!clip.Alive()) return;
        source.Stop();
        (source.Volume, source.Clip, source.Loop) = (volume, clip, false);
        source.Play();
    }
}
