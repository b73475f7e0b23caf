/*
 * Edits the public username and shows the current picture beside it. OnSet fills the field from
 * the profile, and OnSaveClicked passes the text to Save only after the checks for emptiness, form
 * and bad words. TakeName then runs once the service has accepted the name.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Changes the name that the leaderboards show.</summary>
public sealed class EditUserProfilePopUp : ProfileEditor
{
    private const int LongestName = 16;

    public UiInput input = null!;
    public UiImage avatar = null!;

    /// <summary>
    /// The length is 1 to 16, and letters must be ASCII: "a.b-1" passes, "Zoë" does not.
    /// </summary>
    public static bool IsValidUsername(string name) =>
        name.Length is > 0 and <= LongestName && name.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '.' or '_' or '-');

    public override void OnEnable() => this.Listen(MessageBusType.SetUserAvatar, ShowAvatar);

    public override void OnSet(object? data)
    {
        input.Text = Profile.username;
        ShowAvatar();
        Say("");
    }

    public override void OnAfterShow() => input.Focus();

    [Bindable]
    public void OnEditAvatarClicked() => SceneManager.Instance.OpenPopup(Scenes.EditAvatarPopUp);

    [Bindable]
    public void OnSaveClicked()
    {
        var name = input.Text;
        // Tested first to give it a message of its own, as IsValidUsername refuses an empty name
        // too.
        if (name.Length == 0) Say("Please enter a username");
        else if (!IsValidUsername(name)) Say("Maximum 16 characters, a-z, A-Z, 0-9, . _ -");
        else if (BadWordFilterService.IsContainsBadWords(name)) Say("1238");
        else Save(name, null, () => UserProfileServices.TakeName(name), MessageBusType.SetUsername);
    }

    private void ShowAvatar() => avatar.Sprite = PlayerDataService.Instance.CurrentAvatarSprite;
}
