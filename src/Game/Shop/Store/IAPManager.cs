using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The store: the table of packages, their prices and their delivery. There is no payment; a purchase is delivered at once, and
/// every screen with a price says so (template "Shop/NoCharge").
/// </summary>
public sealed partial class IAPManager : MonoSingleton<IAPManager>
{
    public const string SALE = "sale";

    private const string LogTag = LogV2Type.IAP;
    private const int SeasonalSalePercent = 75;

    [NotAuthored] public List<IAPItemModel> iapItems = [];
    [NotAuthored] public string currencyCode = "USD";
    [NotAuthored] public PayAsYouGoHelper? payAsYouGoHelper;

    public override void OnCreate()
    {
        if (!Node.Get<IAPPurchasedHandle>().Alive()) Node.Add(new IAPPurchasedHandle());
    }

    /// <summary>The configured table, else the shipped one; null if that cannot be read.</summary>
    public static List<IAPItemModel>? AddIAPItems()
    {
        if (ConfigManager.Instance.configIAPItem is { } configured) return configured.records;
        var text = ShippedTables.Read(ShippedTables.Products);
        if (text != null && TableCheck.Parse<ConfigIAPItem>(ShippedTables.Products, text) is { } shipped) return shipped.records;
        LogV2.LogError(LogTag, text == null ? "iap_file not found" : "iap_file wrong format");
        return null;
    }

    public void Initialize(bool initSubs)
    {
        LogV2.Log(LogTag, "IAP Initialize");
        timeTemp = (float)Clock.RealTime;
        iapItems = [.. AddIAPItems() ?? []];
    }

    /// <summary>Starts the introductory offer. Needs the configuration, the tests and the profile.</summary>
    public void InitABTestServices()
    {
        PayAsYouGoHelper.InitABTest();
        if (PayAsYouGoHelper.IsActive && !payAsYouGoHelper.Alive()) Node.Add(payAsYouGoHelper = new PayAsYouGoHelper());
        payAsYouGoHelper.IfAlive()?.Init();
    }

    public IAPItemModel? GetItemIAPModel(string itemName) => iapItems.Find(item => item.productDefinitionId == itemName);

    public string GetProductID(string itemName) => GetItemIAPModel(itemName)?.googleStoreSpecificId ?? "";

    public string GetCurrencyCode() => currencyCode;

    /// <summary>The price as it is shown; "?" for an unknown package.</summary>
    public string GetCurrentPriceItem(string itemName)
    {
        itemName = MapPlan(itemName);
        if (GetItemIAPModel(itemName) is { } item) return item.GetCurrentPriceIAP();
        LogV2.LogError(LogTag, "can not find item IPA with name: " + itemName);
        return "?";
    }

    public string GetCurrentPriceItem(StorePackage pack) => GetCurrentPriceItem(pack.ToString());

    /// <summary>1 for an unknown package, so that it can be divided by.</summary>
    public decimal GetCurrentPriceItemFloat(StorePackage pack) =>
        GetItemIAPModel(pack.ToString()) is { } item ? (decimal)item.priceDefault : 1;

    /// <summary>What the second package saves, like "-40%".</summary>
    public string GetPercentWeeklySale(StorePackage packOld, StorePackage packNew)
    {
        var (before, now) = ((float)GetCurrentPriceItemFloat(packOld), (float)GetCurrentPriceItemFloat(packNew));
        return string.Create(CultureInfo.InvariantCulture, $"-{(before > 0 ? (int)((1 - now / before) * 100) : 0)}%");
    }

    /// <param name="percent">The share taken off, 0 to 1.</param>
    public static int CalculateOldPrice(decimal newPrice, float percent) => (int)Math.Ceiling(newPrice / (1 - (decimal)percent));

    public string getOldChirstmasPrice() =>
        $"{CalculateOldPrice(GetCurrentPriceItemFloat(StorePackage.pack_christmas_sale), SeasonalSalePercent / 100f)} {currencyCode}";

    public static string getChirstmasSalePercent() => $"-{SeasonalSalePercent}%";

    /// <summary>The name of a package without its sale suffix.</summary>
    public static string tranlateionPacsafe(string safe) => safe.Replace("_" + SALE, "");

    public static bool CheckProductSub(string storeProductID) => storeProductID.Contains("week") || storeProductID.Contains("month");

    /// <summary>A test may sell other packages in place of the weekly and the monthly plan.</summary>
    private static string MapPlan(string name)
    {
        if (!CheckProductSub(name)) return name;
        var plans = AbtestController.Instance.GetModelAb(ABName.AB_VIP_PACKAGE) is { focusOp: >= 0 } test
            ? test.GetDataAbTest<VipsubItemModelABTest>(test.focusOp)
            : ConfigManager.Instance.configsFrb.defaultVipsubpackage;
        var mapped = name.Contains("week") ? plans?.week : plans?.month;
        return string.IsNullOrEmpty(mapped) ? name : mapped;
    }
}
