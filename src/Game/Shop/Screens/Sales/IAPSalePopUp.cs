/*
 * Fills a grid with the configured sale packages that the player can still buy. Init destroys the
 * items it added before and copies the template for each package that remains; each item then
 * derives its regular package, logs its impression if asked to, and draws itself. Items find their
 * sprites through the static instance, so that must be set before the base class's OnEnable runs
 * Init. A tap goes to the purchase path that the sale popups share.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The weekend sale as a grid.</summary>
public sealed class IAPSalePopUp : SalePopup
{
    private const string CloseEvent = "Weekend_sale_popup_close";
    private const string BannerArt = "scenes/iapsale/banner";

    public Node gridContan = null!;
    public IAPPupUpSaleItem itemTemplate = null!;

    /// <summary>An emblem, which gives way to the art of the sale's bundle.</summary>
    public UiImage banner = null!;

    /// <summary>Named after the sale packages.</summary>
    public List<SpriteInfo> listSprite = [];

    private readonly List<Node> _listObjAdded = [];

    /// <summary>The popup that was last shown.</summary>
    public static IAPSalePopUp? instance { get; private set; }

    public override void OnEnable()
    {
        instance = this;
        // The image's enabled state doubles as the mark that the art is not built yet; turning it
        // off keeps the next showing from building a second copy.
        if (banner.Enabled && Template.TryFind(BannerArt) is { } art)
        {
            banner.Enabled = false;
            art.Build(banner.Node);
        }

        base.OnEnable();
    }

    /// <param name="fromEnable">The items log that they are seen.</param>
    public override void Init(bool fromEnable)
    {
        foreach (var item in _listObjAdded) item.DestroyNow();
        _listObjAdded.Clear();
        // Holds the name part to leave out, so that one kind of membership is listed: when plans
        // are offered, AB_VIP_15_sale is skipped for its "_VIP_"; otherwise names with
        // "VIP_subscription" are.
        var otherMembership = TabPackagesShop.OffersPlans ? "_VIP_" : "VIP_subscription";
        foreach (var name in ConfigManager.Instance.configsFrb.listIAPSale)
        {
            var package = ToEnum(name, StorePackage.none);
            if (!IsOffered(package) || name.Contains(otherMembership)) continue;
            var item = itemTemplate.Node.Copy(gridContan, static copy => copy.Active = true);
            item.Need<IAPPupUpSaleItem>().Init(package, fromEnable);
            _listObjAdded.Add(item);
        }

        soldOut.Active = _listObjAdded.Count == 0;
    }

    /// <summary>
    /// Gives null for a name without an entry, and SetIcon then turns the item's image off.
    /// </summary>
    public Sprite? GetSpriteWithName(string name) => listSprite.Find(entry => entry.name == name)?.sprite;

    public override void OnClose()
    {
        AnalyticsHelper.LogNormalAnalytic(CloseEvent);
        base.OnClose();
    }

    public override void OnKeyBack()
    {
        AnalyticsHelper.LogNormalAnalytic(CloseEvent);
        base.OnKeyBack();
    }
}

/// <summary>One package in the grid of the weekend sale.</summary>
public sealed class IAPPupUpSaleItem : IAPBtnItem
{
    /// <summary>
    /// Keyed by regular packages, so look-ups use typePackage and not typePackageSale.
    /// </summary>
    private static readonly Dictionary<StorePackage, (string Impression, string TitleKey)> Known = new()
    {
        [StorePackage.tier2DiamondPackage] = ("popup_largediamond_sale_imp", "ui.diamonds"),
        [StorePackage.removeAds] = ("popup_removeads_sale_imp", "41"),
        [StorePackage.GACHA_KEY_MEDIUM] = ("popup_mediumkey_sale_imp", "652"),
        [StorePackage.GACHA_KEY_BIG] = ("popup_largekey_sale_imp", "652"),
    };

    public UiImage iconSprite = null!;
    public UiText lblTile = null!;
    public UiText? lblPercent;
    public UiText lblPrice = null!;

    /// <summary>
    /// Packs without a price id are passed over because an empty string is contained in every name
    /// and would match any package. If several packs match, the last one is used.
    /// </summary>
    private ConfigSongPackItem? Pack => ConfigManager.Instance.configSongPack?.records
        .FindLast(pack => pack.priceIAP.Length > 0 && typePackage.ToString().Contains(pack.priceIAP));

    public void Init(StorePackage package, bool isNotifyEvent)
    {
        typePackageSale = package;
        // Must precede LogImpression and SetIcon, which both find the title, the pack and the
        // event by the regular package.
        typePackage = package.WithoutSale();
        if (isNotifyEvent) LogImpression();
        isSale = true;
        SetIcon();
    }

    public void SetIcon()
    {
        RefeshUI();
        var store = IAPManager.Instance;
        iconSprite.Sprite = IAPSalePopUp.instance.IfAlive()?.GetSpriteWithName(typePackageSale.ToString());
        iconSprite.Enabled = iconSprite.Sprite.Alive();
        lblPercent.IfAlive()?.Text = store.GetPercentWeeklySale(typePackage, typePackageSale);
        lblPrice.Text = store.GetCurrentPriceItem(typePackageSale);
        // The order decides the title: a song pack shows its album name, then a package with
        // diamonds shows their number, and only the rest reach the table or the general offers
        // text.
        if (Pack is { } pack) lblTile.Text = pack.albumName;
        else if (IAPManager.DiamondsIn(typePackage) is > 0 and var diamonds) lblTile.SetKey("889", diamonds);
        else lblTile.SetKey(Known.TryGetValue(typePackage, out var known) ? known.TitleKey : "shop.offers");
    }

    public override void buyPackage() => SalePopup.buyPackage(typePackageSale);

    private void LogImpression()
    {
        // A package that is neither in the table nor named as a song pack logs no impression. A
        // song pack without a matching record is logged as "songpack".
        if (Known.TryGetValue(typePackage, out var known)) AnalyticsHelper.LogNormalAnalytic(known.Impression);
        else if (typePackage.ToString().Contains("songpack"))
            AnalyticsHelper.LogNormalAnalytic("popup_songpack_sale_imp", "pack", Pack?.albumName ?? "songpack");
    }
}
