/*
 * Routes each button of the profile's menu to its own popup through the scene manager, and neither
 * holds state nor closes the menu itself.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The profile's menu: name, picture and language.</summary>
public sealed class UserProfilePopUp : StateView
{
    [Bindable]
    public void OnEditProfileClicked() => SceneManager.Instance.OpenPopup(Scenes.EditUserProfilePopUp);

    [Bindable]
    public void OnEditAvatarClicked() => SceneManager.Instance.OpenPopup(Scenes.EditAvatarPopUp);

    [Bindable]
    public void OnChooseLanguageClicked() => SceneManager.Instance.OpenPopup(Scenes.ChooseLanguagePopUp);
}
