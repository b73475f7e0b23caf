using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the player's battle avatar, or else the account's picture.</summary>
public sealed class Avatar : PictureView
{
    private const string SocialKind = "Facebook";

    /// <summary>Null for a guest. The avatar's id is part of the address, since pictures are cached by theirs.</summary>
    public static string? AccountPicture => PlayerDataService.Instance.GetPlayerData() is { facebook_id.Length: > 0 } profile
        ? $"{SocialSdk.PictureUrl(profile.facebook_id)}&avatar={Uri.EscapeDataString(profile.avatarId)}"
        : null;

    /// <summary>Null for a guest without a battle avatar.</summary>
    public static string? GetUrlAvatar()
    {
        var chosen = PlayerDataService.Instance.GetPlayerData().BattleModeRanking.curAvatarType;
        if (string.IsNullOrEmpty(chosen)) return AccountPicture;
        return APIRankingController.GetStorageAvatar(chosen) == SocialKind
            ? SocialSdk.PictureUrl(chosen.Replace(SocialKind, ""))
            : APIRankingController.GetUrlAvatar(chosen);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        SetDefaultAvatar();
        LoadAvatar(GetUrlAvatar());
        foreach (var change in (MessageBusType[])[MessageBusType.LogedintoServer, MessageBusType.SetUserAvatar])
            this.Listen(change, () => LoadAvatar(GetUrlAvatar()));
    }

    public void SetDefaultAvatar() => Show(null);

    /// <summary>The callback runs only when the picture is shown. One that is no longer the player's is dropped.</summary>
    public void LoadAvatar(string? url, Action? callback = null)
    {
        if (string.IsNullOrEmpty(url)) return;
        Show(url, () =>
        {
            if (IsDestroyed || Address != url || !Picture.Alive()) return;
            if (url == GetUrlAvatar()) callback?.Invoke();
            else SetDefaultAvatar();
        });
    }
}
