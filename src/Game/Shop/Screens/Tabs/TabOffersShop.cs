using Starlume.Engine;

namespace Starlume;

/// <summary>The kinds of row that the packages of a sale get.</summary>
public enum SaleGroup { none, tier, GACHA_KEY, VIP_subscription, _VIP_, removeAds_sale, UNLIMITED_LIFE_sale }

/// <summary>The row that is copied for the packages of a group. It has an <see cref="IInitSaleOffer"/>.</summary>
[AuthoredRecord]
public sealed class ShopSaleItem
{
    public SaleGroup saleGroup;
    public Node template = null!;
}

/// <summary>The tab of what is on sale and not yet owned. Its rows are reused by their position.</summary>
public sealed class TabOffersShop : TabScrollBase
{
    public OfferItem starterPackItem = null!;

    /// <summary>Takes the starter pack's place in the season.</summary>
    public HalloweenOffer seasonalItem = null!;
    public SongPackOfferItem songPrefab = null!;
    public OfferImageItem[] imgBg = [];
    public Node tfContentSongPack = null!;
    public Node txtNoItem = null!;
    public List<ShopSaleItem> lstSalePerfabs = [];

    private readonly List<Node> _songRows = [];
    private readonly Dictionary<SaleGroup, List<Node>> _saleRows = [];

    public override TabShopType type => TabShopType.Offer;

    /// <summary>The pool's entry at an index, or a new copy of the template that joins the pool.</summary>
    public static Node GetObj(List<Node> pool, Node template, int index)
    {
        if (index >= pool.Count) pool.Add(template.Copy(template.Parent));
        return pool[Math.Min(index, pool.Count - 1)];
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, ShowStarterPack);
        ShowStarterPack();
        initITem();
    }

    public override void OnStart() => starterPackItem.ShowPrice();

    /// <summary>Rows hide themselves when they are bought.</summary>
    public override void OnLateFrame()
    {
        var hasRow = false;
        foreach (var row in tfContentSongPack.Children) hasRow |= row.Active && row != txtNoItem;
        txtNoItem.Active = !hasRow;
    }

    public void initITem()
    {
        if (ConfigManager.Instance.configSongPack is not { records: { Count: > 0 } packs }) return;
        var count = 0;
        foreach (var pack in packs)
        {
            if (pack.TypeP != TypesPack.CASH || PlayerDataService.Instance.IsBoughtPack(pack.id)) continue;
            if (!IsOffered(StorePackages.ToEnum(pack.priceIAP + "_sale"))) continue;
            var row = GetObj(_songRows, songPrefab.Node, count++).Need<SongPackOfferItem>();
            AddRow(row.Node);
            if (Array.Find(imgBg, look => look.albumId == pack.id) is { } own) row.setView(own);
            else row.ShowCover(pack);
            row.Init(pack, Node, Node);
        }

        foreach (var row in _songRows.Skip(count)) row.Active = false;
        initSale();
    }

    private static bool IsOffered(StorePackage sale) => sale.IsOnSale() && !PlayerDataService.Instance.CheckBuyPackage(sale);

    private static SaleGroup GroupOf(string name) => name switch
    {
        _ when name.Contains("tier") => SaleGroup.tier,
        _ when name.Contains("GACHA_KEY") => SaleGroup.GACHA_KEY,
        _ when name.Contains("VIP_subscription") && TabPackagesShop.OffersPlans => SaleGroup.VIP_subscription,
        _ when name.Contains("_VIP_") && !TabPackagesShop.OffersPlans => SaleGroup._VIP_,
        nameof(StorePackage.removeAds_sale) => SaleGroup.removeAds_sale,
        nameof(StorePackage.UNLIMITED_LIFE_sale) => SaleGroup.UNLIMITED_LIFE_sale,
        _ => SaleGroup.none,
    };

    private void initSale()
    {
        var used = new Dictionary<SaleGroup, int>();
        foreach (var name in ConfigManager.Instance.configsFrb.ListIAPSale_filterd)
        {
            var package = Helpers.StringToEnum(name, StorePackage.none);
            if (!IsOffered(package) || name.Contains("songpack") || name.Contains("STARTER_PACK")) continue;
            var group = GroupOf(name);
            if (lstSalePerfabs.Find(item => item.saleGroup == group) is not { } kind) continue;
            _saleRows.TryAdd(group, []);
            used[group] = used.GetValueOrDefault(group) + 1;
            var row = GetObj(_saleRows[group], kind.template, used[group] - 1);
            AddRow(row);
            row.Need<IInitSaleOffer>().InitSaleOffer(package, Node, Node);
        }

        foreach (var (group, pool) in _saleRows)
        {
            foreach (var row in pool.Skip(used.GetValueOrDefault(group))) row.Active = false;
        }
    }

    /// <summary>Both packs give what comes with any purchase, so a player who has made one has no use for them.</summary>
    private void ShowStarterPack()
    {
        var isUseful = !PlayerDataService.Instance.GetUnLockAllFreeSongs();
        seasonalItem.Node.Active = isUseful && WeekendSale.IsSeason;
        starterPackItem.Node.Active = isUseful && !WeekendSale.IsSeason;
    }
}
