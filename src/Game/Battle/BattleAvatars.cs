using Starlume.Engine;

namespace Starlume;

/// <summary>What screens need to know of the avatars and frames that seasons give.</summary>
public static class BattleAvatars
{
    /// <summary>Part of the id of the avatar that stands for the account's own picture.</summary>
    public const string Social = "Facebook";

    /// <summary>The address of a battle avatar, or else of the account's picture; null without either.</summary>
    public static string? PictureOf(string avatar, string account) =>
        avatar.Contains(Social, StringComparison.Ordinal) ? SocialSdk.PictureUrl(avatar.Replace(Social, "", StringComparison.Ordinal))
        : avatar.Length > 0 ? APIRankingController.GetUrlAvatar(avatar)
        : account.Length > 0 ? SocialSdk.PictureUrl(account)
        : null;

    /// <summary>The address of a frame or a medal; empty without an id.</summary>
    public static string FrameUrl(string? id) =>
        string.IsNullOrEmpty(id) ? "" : $"{Deployment.ContentHost}Battle_Mode/RankedFrames/{Uri.EscapeDataString(id)}.png";

    /// <summary>How rare an avatar is, in the player's language.</summary>
    public static string KindOf(string avatar)
    {
        var kind = APIRankingController.GetStorageAvatar(avatar);
        var key = "avatar." + kind.ToLowerInvariant();
        return Localization.GetOr(key, kind);
    }
}
