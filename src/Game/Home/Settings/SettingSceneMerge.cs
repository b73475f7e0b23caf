using Starlume.Engine;

namespace Starlume;

/// <summary>The settings page: menu music, language, the keys of the lanes, and who made what.</summary>
public sealed class SettingSceneMerge : Component
{
    private const string MusicSwitch = "soundbackground";

    public UiScroll scrollContent = null!;
    public UiToggle sound = null!;
    public UiText language = null!;

    private SceneLocationForAnalytics lastScreen;

    public override void OnEnable()
    {
        lastScreen = SceneManager.Instance.SceneLocation;
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.setting;
        ScenePopupTracking.StoreCurrentPopup("settings");
        sound.SetWithoutNotify(Prefs.GetInt(MusicSwitch, 1) != 0);
        Localization.Changed += ShowLanguage;
        UntilDisabled(() => Localization.Changed -= ShowLanguage);
        ShowLanguage();
    }

    public override void OnDisable()
    {
        ScenePopupTracking.RemoveCurrentPopup("settings");
        if (World.IsRunning) SceneManager.Instance.SceneLocation = lastScreen;
    }

    public override void OnStart() => sound.Changed.Add(OnSoundChange);

    [Bindable]
    public void OnChooseLanuageClicked()
    {
        AnalyticsHelper.LogNormalAnalytic("language_setting_show");
        SceneManager.Instance.OpenPopup(Scenes.ChooseLanguagePopUp);
    }

    [Bindable]
    public void OnClickSpeicalThankPopup()
    {
        AnalyticsHelper.LogNormalAnalytic("special_thanks_popup_show");
        SceneManager.Instance.OpenPopup(Scenes.SpecialThankPopup);
    }

    public void ResetContentScrollview() => scrollContent.Position = new(0, 1);

    private void OnSoundChange(bool isOn)
    {
        Prefs.SetInt(MusicSwitch, isOn ? 1 : 0);
        Prefs.Save();
        AnalyticsHelper.LogEventWithAccummulatedUpdate("music_setting_click", new Dictionary<string, object> { ["sound"] = isOn ? "on" : "off" });
        AudioEffectManager.Instance.MuteBGSound(!isOn);
    }

    private void ShowLanguage() => language.Text = ChooseLanguagePopUp.NameOf(Localization.Language);
}
