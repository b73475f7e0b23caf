/*
 * Builds the list anew whenever the tab is enabled, filling a row for each configured pack that is
 * sold and not owned. Rows come from a pool by position, and the template is copied when the pool
 * is too short.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Gives a tab of the shop a row for every song pack that can still be bought.</summary>
public sealed class SongPackShelf : Component
{
    public TabScrollBase tab = null!;
    public SongPackOfferItem template = null!;

    /// <summary>Shown when no pack is left.</summary>
    public Node soldOut = null!;

    private readonly List<Node> _rows = [];

    public override void OnEnable()
    {
        var config = ConfigManager.Instance;
        var takesMoney = config.configsFrb.defaultConfig.enableIAPChina;
        var count = 0;
        foreach (var pack in config.configSongPack?.records ?? [])
        {
            var isSold = pack.TypeP == TypesPack.CASH
                ? takesMoney : pack.TypeP == TypesPack.DIAMOND && !UseCurrencyWithConfig.IsRemoveCurrency;
            if (!isSold || PlayerDataService.Instance.IsBoughtPack(pack.id)) continue;
            // The count advances for listed packs alone, so if the first pack is owned, the second
            // takes row 0.
            var row = TabOffersShop.GetObj(_rows, template.Node, count++).Need<SongPackOfferItem>();
            tab.AddRow(row.Node);
            row.ShowCover(pack);
            row.Init(pack);
        }

        // With five pooled rows and a count of 3, rows 3 and 4 are hidden.
        foreach (var row in _rows.Skip(count)) row.Active = false;
    }

    public override void OnLateFrame() => soldOut.Active = !_rows.Exists(static row => row.Active);
}
