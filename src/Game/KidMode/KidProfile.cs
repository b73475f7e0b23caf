namespace Starlume;

/// <summary>How a child is shown: by the name and the picture that were chosen in kid mode.</summary>
public static class KidProfile
{
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public static string Name => Profile.kidProfileName;

    /// <summary>Null before the table of pictures has come.</summary>
    public static string? PictureUrl => ConfigManager.Instance.configKidModeAvatar?.GetAvatars() is { Count: > 0 } avatars
        ? (avatars.Find(avatar => avatar.id == Profile.kidModeAvatarId) ?? avatars[0]).square_cover : null;
}
