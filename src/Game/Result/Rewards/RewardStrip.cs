using Starlume.Engine;

namespace Starlume;

/// <summary>A row of tiles that lead to the rewards, on the home and on the result screen.</summary>
public sealed class RewardStrip : Component
{
    public List<RewardTile> tiles = [];

    /// <summary>A new player's first song list has only songs.</summary>
    public static bool IsDueAtHome =>
        (!PlayerDataService.Instance.IsNewUser() || AnalyticsHelper.GetAccumulatedCount("song_result", 1) > 2) && HasTiles;

    public static bool HasTiles => Enum.GetValues<RewardTileKind>().Any(RewardTile.IsOffered);

    public override void OnEnable()
    {
        ShowOffered();
        this.Listen(MessageBusType.ProductPurchased, ShowOffered);
    }

    private void ShowOffered()
    {
        foreach (var tile in tiles) tile.Node.Active = RewardTile.IsOffered(tile.kind);
    }
}
