using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A row of another feature in the home's song list. It is placed once its template "Home/Rows/NAME" exists, and fills itself when
/// it is enabled. <see cref="MessageBusType.OnRefreshSonglist"/> makes the list ask again which rows are due.
/// </summary>
/// <param name="Place">The number of rows above it.</param>
public sealed record FeatureRow(string Name, int Place, Func<bool> IsDue)
{
    /// <summary>By place.</summary>
    public static IReadOnlyList<FeatureRow> All =>
    [
        new("RewardStrip", 0, static () => RewardStrip.IsDueAtHome),
        new("HomeTournamentItem", 0, static () => HomeTournamentItem.IsDue),
        new("OfferItemSonglistOncetime", 7, static () => !MyOfferWall.IsOnceTimeClaimed),
        new("ChallengeRow", 10, static () => true),
        new("SongPack", 14, static () => !IsMember && SongPack.IsDue),
        new("VipPassItemControllerUGUI", 20, static () => !IsMember),
        new("OfferItemSonglist", 26, static () => true),
        new("ItemCrossPromotionSongList_UI", 32, static () => !AdHelper.IsVip() && GlobalService.Instance.crossPM.CheckHaveCross()),
    ];

    public Template? Template => Template.TryFind("Home/Rows/" + Name);

    private static bool IsMember => PlayerDataService.Instance.GetVipPass();
}
