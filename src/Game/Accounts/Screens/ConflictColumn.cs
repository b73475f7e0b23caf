/*
 * Fills one column with a profile's name, picture, level and totals. The two public methods differ
 * in where name and picture come from and share Show for the figures, so both copies are counted
 * alike.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>One copy of the profile in a conflict popup.</summary>
public sealed class ConflictColumn : Component
{
    public UiImage avatar = null!;
    public UiText userName = null!;
    public UiText level = null!;
    public UiNumber star = null!;
    public UiNumber crown = null!;
    public UiNumber coin = null!;
    public UiNumber ruby = null!;

    public void ShowServerCopy(PlayerDataModel profile)
    {
        Show(profile, profile.facebook_name);
        // The picture arrives later, when the column may be gone, hence the check in the callback.
        ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(profile.facebook_id),
            picture => avatar.IfAlive()?.Sprite = picture);
    }

    /// <summary>
    /// Progress of another account goes under the profile's own username; otherwise the social name
    /// is used, or a fixed text if that is empty.
    /// </summary>
    public void ShowDeviceCopy(bool isOfOther)
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        // The sign-in has already put the account's name into the profile.
        Show(profile, isOfOther ? profile.username : profile.facebook_name.Length > 0 ? profile.facebook_name : "Zelltone");
        avatar.Sprite = PlayerDataService.Instance.CurrentAvatarSprite;
    }

    private void Show(PlayerDataModel profile, string name)
    {
        userName.Text = name;
        level.SetKey("ui.level_number", profile.level);
        // The configuration can remove levels from the game's display, which hides the text set
        // just above.
        level.Node.Active = !ConfigManager.Instance.SongSuggestionOption.isRemoveLevel;
        star.Value = profile.GetTotalStar();
        crown.Value = profile.GetTotalCrown();
        coin.Value = profile.coin;
        ruby.Value = profile.ruby;
    }
}
