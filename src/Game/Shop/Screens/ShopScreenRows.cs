namespace Starlume;

/// <summary>The testers' ways to the popups of the shop that show only at certain times.</summary>
internal sealed class ShopScreenRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Screens, "Seasonal sale", WeekendSale.OpenSeasonal),
        GMScreen.Popup(Scenes.RewardCosmeticShop, static () => ConfigManager.Instance.CosmeticsShop.TileSets[^1]),
    ];
}
