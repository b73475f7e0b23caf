using Starlume.Engine;

namespace Starlume;

/// <summary>The profile's menu: name, picture and language.</summary>
public sealed class UserProfilePopUp : StateView
{
    public UiButton editProfile = null!;
    public UiButton editAvatar = null!;

    public override void OnSet(object? data)
    {
        editProfile.Interactable = Scenes.EditUserProfilePopUp.HasTemplate();
        editAvatar.Interactable = Scenes.EditAvatarPopUp.HasTemplate();
    }

    [Bindable]
    public void OnEditProfileClicked() => SceneManager.Instance.OpenPopup(Scenes.EditUserProfilePopUp);

    [Bindable]
    public void OnEditAvatarClicked() => SceneManager.Instance.OpenPopup(Scenes.EditAvatarPopUp);

    [Bindable]
    public void OnChooseLanguageClicked() => SceneManager.Instance.OpenPopup(Scenes.ChooseLanguagePopUp);
}
