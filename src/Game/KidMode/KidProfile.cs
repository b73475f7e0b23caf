using Starlume.Engine;

namespace Starlume;

/// <summary>How a child is shown: by the name and the picture that were chosen in kid mode.</summary>
public static class KidProfile
{
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>"You" before the child has a name.</summary>
    public static string Name => Profile.kidProfileName is { Length: > 0 } name ? name : Localization.Get("569");

    /// <summary>Null before the table of pictures has come.</summary>
    public static string? PictureUrl => ConfigManager.Instance.configKidModeAvatar?.GetAvatars() is { Count: > 0 } avatars
        ? (avatars.Find(avatar => avatar.id == Profile.kidModeAvatarId) ?? avatars[0]).square_cover : null;
}
