/*
 * Holds the rows common to the settings pages and keeps them in step with preferences, remote
 * configuration and language. OnEnable fills the toggles silently and only then listens to them,
 * so showing the page neither stores nor plays anything. Subclasses extend the two change handlers
 * and start the tutorial through ReplayTutorial.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The rows that the settings and the kid settings share: music, haptics, language and the tutorial.</summary>
public abstract class SettingsPanel : Component
{
    public UiScroll scrollContent = null!;
    public UiToggle sound = null!;
    public UiToggle haptic = null!;
    public Node hapticBtn = null!;
    public Node tutorialActive = null!;
    public UiText language = null!;

    protected static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    /// <summary>The table from which the tutorial takes its song.</summary>
    protected static ConfigSongData? TutorialSongs =>
        Remote.TutorialFlow is { newSong1m: true } ? ConfigManager.Instance.ConfigTutorialSongData : ConfigManager.Instance.configSongData;

    /// <summary>
    /// Comes from the general table even when the tutorial has its own; null if that table is
    /// missing or empty.
    /// </summary>
    protected static ConfigSongDataItem? FirstSong => ConfigManager.Instance.configSongData?.records.FirstOrDefault();

    public override void OnEnable()
    {
        // A player without a stored switch gets 1, which is music on.
        sound.SetWithoutNotify(Prefs.GetInt(AudioEffectManager.MusicSwitch, 1) != 0);
        hapticBtn.Active = Remote.defaultConfig.hapticTileType != HapticType.None;
        haptic.SetWithoutNotify(GlobalService.UserHapticSetting != HapticType.None);
        tutorialActive.Active = !ABTestManager.Instance.CheckOffTutorial();
        Localization.Changed += ShowLanguage;
        UntilDisabled(() => Localization.Changed -= ShowLanguage);
        Listen(sound.Changed, OnSoundChange);
        Listen(haptic.Changed, OnHapticChange);
        ShowLanguage();
    }

    public virtual void OnSoundChange()
    {
        StoreMusic();
        AudioEffectManager.Instance.MuteBGSound(!sound.IsOn);
    }

    /// <summary>
    /// The toggle is set again from the stored value: with a configured type of None, switching it
    /// on ends with it off and no vibration.
    /// </summary>
    public virtual void OnHapticChange()
    {
        GlobalService.UserHapticSetting = haptic.IsOn ? Remote.defaultConfig.hapticTileType : HapticType.None;
        haptic.SetWithoutNotify(GlobalService.UserHapticSetting != HapticType.None);
        if (haptic.IsOn) Haptics.Play(GlobalService.UserHapticSetting);
    }

    public void ResetContentScrollview() => scrollContent.Position = new(0, 1);

    /// <summary>
    /// The closing message goes last; the profile popup that holds the settings closes on it.
    /// </summary>
    protected static void ReplayTutorial(ConfigSongDataItem song, string origin)
    {
        PlayerDataService.Instance.SetTutorialState(true);
        new SongStart(song) { From = origin }.Go();
        MessageBus.Annouce(new Message(MessageBusType.UserProfileClose));
    }

    protected static void LogMissingTutorialSong() => LogV2.LogError("this first song not exist in tutorial data");

    protected void StoreMusic()
    {
        Prefs.SetInt(AudioEffectManager.MusicSwitch, sound.IsOn ? 1 : 0);
        Prefs.Save();
    }

    private void ShowLanguage() => language.Text = ChooseLanguagePopUp.NameOf(Localization.Language);
}
