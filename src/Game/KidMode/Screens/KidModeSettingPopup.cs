/*
 * Shows and hides the panel through its node's Active flag, replays a tutorial song, and opens the
 * language and thanks popups over it through the scene manager.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The settings inside the kid profile: nothing that leaves the game or costs anything.</summary>
public sealed class KidModeSettingPopup : SettingsPanel
{
    public void Show()
    {
        Node.Active = true;
        ResetContentScrollview();
    }

    [Bindable]
    public void ButtonBack_OnClick() => Node.Active = false;

    [Bindable]
    public void OnTutorialClicked()
    {
        // Without a first song, or without a tutorial under its id, the miss is logged and the
        // first tutorial record is replayed; an empty list replays nothing.
        var song = FirstSong is { } first ? TutorialSongs?.GetSongDataItemById(first.id) : null;
        if (song == null) LogMissingTutorialSong();
        if ((song ?? TutorialSongs?.records.FirstOrDefault()) is { } chosen) ReplayTutorial(chosen, "setting");
    }

    [Bindable]
    public void OnChooseLanuageClicked() => SceneManager.Instance.OpenPopup(Scenes.ChooseLanguagePopUp);

    [Bindable]
    public void OnClickSpeicalThankPopup() => SceneManager.Instance.OpenPopup(Scenes.SpecialThankPopup);
}
