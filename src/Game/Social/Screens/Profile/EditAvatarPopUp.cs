/*
 * Lets the player pick an avatar and either unlock it or save it. The group's selection decides
 * which of the two buttons is shown. The UnlockAvatar message frees the selected cell and records
 * that in the profile, while saving goes through the base class, which changes the profile once
 * the service has agreed.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Changes the player's picture. The special ones are unlocked by a video each.</summary>
public sealed class EditAvatarPopUp : ProfileEditor
{
    public AvatarSelectGroup group = null!;
    public Node unlockButton = null!;
    public Node saveButton = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.UnlockAvatar, OnUnlockAvatar);
        Listen<AvatarSelectItem>(group.OnItemSelected, ShowButtons);
        Say("");
    }

    [Bindable]
    public void OnUnlockClick() => AdHelper.Instance.ShowRewardedVideoAds(TypeReward.avatar_unlock, "EditAvatarPopUp", "edit_avatar_popup");

    [Bindable]
    public void OnSaveClicked()
    {
        // Nothing is sent without a selection, for a locked cell or for the avatar already in use.
        if (group.SelectedItem is not { IsLocked: false, AvatarId: var id } || id == Profile.avatarId) return;
        Save(null, id, () =>
        {
            Say("Avatar updated", isError: false);
            Profile.AvatarId = id;
        }, MessageBusType.SetUserAvatar);
    }

    private void ShowButtons(AvatarSelectItem item)
    {
        unlockButton.Active = item.IsLocked;
        saveButton.Active = !item.IsLocked;
    }

    private void OnUnlockAvatar()
    {
        if (group.SelectedItem is not { } item) return;
        // The setter writes only to the preferences; the profile gets its own record below, which
        // AvatarSelectGroup reads when it assigns types.
        item.UnlockType = UnlockType.Free;
        ShowButtons(item);
        Profile.AddUnlockAvatar(item.AvatarId);
        PlayerDataService.Instance.ForceSave(true);
    }
}
