/*
 * Turns a request for a package into its delivery, within the same call. The buy methods choose a
 * product id and hand it to BuyProductID, which finds the table row and calls OnPurchaseSuccess.
 * That method grants the goods, tells listeners over the message bus, saves the profile and lastly
 * passes the row to Report for the totals and analytics. The source fields must be set before
 * BuyProductID runs, since the delivery reads them before it returns.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

// The ways to buy a package, which all end in one delivery.
public sealed partial class IAPManager
{
    /// <summary>
    /// Names the running total both in the preferences and in the SQLite info table.
    /// </summary>
    private const string TotalPriceKey = "INC_PRICE";

    /// <summary>The screen and the label of the last purchase on the profile screen.</summary>
    public static string fromSceneName = "";
    public static string currentProductIdTracking = "";

    /// <summary>The screen from which the paywall was last opened; reported with every purchase.</summary>
    public static string paywallScreen = "";

    /// <summary>The source that is recorded with bought diamonds.</summary>
    [NotAuthored] public RubyReceiveType fromScene = RubyReceiveType.From_Other;

    // What the last BuyPackage was given. Times are seconds since the start.
    [NotAuthored] public string fromItem = "";
    [NotAuthored] public string fromContextualItem = "";
    [NotAuthored] public string placement = "";
    [NotAuthored] public float time;
    [NotAuthored] public float timeStore;

    /// <summary>When the last purchase began or the table was loaded.</summary>
    [NotAuthored] public float timeTemp;

    [NotAuthored] public bool isBuyItem;

    /// <summary>
    /// The package whose delivery began last, and when. It starts without a package, so the first
    /// purchase is not held back.
    /// </summary>
    private (string Package, double Time) _lastDelivery;

    /// <summary>What the shop sells now to end the ads: cheaper while the weekend sale runs.</summary>
    public static StorePackage RemoveAdsPackage =>
        StorePackage.removeAds_sale.IsOnSale() ? StorePackage.removeAds_sale : StorePackage.removeAds;

    private static PlayerDataService Player => PlayerDataService.Instance;

    public void BuyPackage(string package, string _fromScene = "", string _placement = "", float _time = 0, float _timeStore = 0)
    {
        LogV2.Log(LogTag, "Buy package: " + package);
        // An empty scene leaves both fields as an earlier call set them, while the placement and
        // the times are overwritten even by their defaults.
        if (_fromScene.Length > 0) (fromItem, fromContextualItem) = (_fromScene, _fromScene);
        (placement, time, timeStore) = (_placement, _time, _timeStore);
        BuyProductID(MapPlan(package));
    }

    public void BuySongPack(string productId) => BuyProductID(productId);
    public void BuyRemoveAdsPackage() => Buy(RemoveAdsPackage);
    public void BuyUnlockAllSongPackage() => BuyProductID(StorePackageString.PLAYALLSONGS);
    public void BuyFreeReviveSongPackage() => BuyProductID(StorePackageString.FREE_REVIVE);
    public void BuySmallDiamondPackage(RubyReceiveType _fromScene) => BuyDiamonds(StorePackage.tier1DiamondPackage, _fromScene);
    public void BuyMediumDiamondPackage(RubyReceiveType _fromScene) => BuyDiamonds(StorePackage.tier2DiamondPackage, _fromScene);
    public void BuyVipPass() => BuyPass(ConfigManager.Instance.configsFrb.discountVippassEvent);
    public void BuyVipPassIOS() => BuyPass(isEvent: false);
    public void BuyGachaKey(StorePackage pack) => Buy(pack);
    public void BuyHalloween2018Pack() => Buy(StorePackage.pack_christmas_sale);

    public void BuyProductID(string productId)
    {
        // A repeat of the same package 0.3 seconds after its delivery began is dropped, one after
        // 0.5 seconds goes through. Another package passes here; for those, buttons ask
        // DoubleClick.
        if (productId == _lastDelivery.Package && Clock.RealTime - _lastDelivery.Time < DoubleClick.Seconds) return;
        LogV2.Log(LogTag, "BuyProductID:: " + productId);
        timeTemp = (float)Clock.RealTime;
        isBuyItem = true;
        try
        {
            SceneManager.Instance.SetLoadingVisible(true, -1);
            if (GetItemIAPModel(productId) is not { } item)
            {
                LogV2.Log(LogTag, $"BuyProductID: FAIL. Not purchasing {productId}, either is not found or is not available for purchase");
                return;
            }

            // Noted before the delivery, so the pause also holds if the delivery throws, or if a
            // listener asks for the same package meanwhile.
            _lastDelivery = (productId, Clock.RealTime);
            DoubleClick.NotePurchase();
            OnPurchaseSuccess(item.googleStoreSpecificId, "");
        }
        catch (Exception error)
        {
            LogV2.LogError(LogTag, "BuyProductID: FAIL. Exception during purchase. " + error);
        }
        finally
        {
            // Runs after the early return and after an exception too, so the loading screen cannot
            // stay up.
            SceneManager.Instance.SetLoadingVisible(false);
            isBuyItem = false;
        }
    }

    /// <summary>
    /// Delivers a package: what it is named for, and with every package no ads, all free songs and free revives. The goods are on the
    /// disk before the purchase is counted.
    /// </summary>
    public void OnPurchaseSuccess(string storeProductID, string transactionId)
    {
        // Searches by the store's id, not by the product id that BuyProductID was given. The
        // exception for an unknown id is caught and logged there, but reaches anyone who calls
        // this method directly.
        var item = iapItems.Find(row => row.googleStoreSpecificId == storeProductID)
            ?? throw new ArgumentException("No package has the product id " + storeProductID, nameof(storeProductID));
        // The name under which the goods are granted. If it differs from the row's own id, the
        // purchase counts as a sale.
        var name = tranlateionPacsafe(item.productDefinitionId);
        ApplyRemoveAds(false);
        ApplyUnlockAllFreeSong(false);
        ApplyFreeRevive(false);
        // Goes out before the named goods are granted, so a listener cannot count on them yet. The
        // data is the store id as text, which PackPurchase.IsDeliveryOf searches.
        Announce(MessageBusType.ProductPurchased, storeProductID);
        GrantGoods(name, isSale: name != item.productDefinitionId);
        if (StorePackages.PlanOf(storeProductID) is not VIPSUBCRIPTION_TYPE.NONE and var plan)
        {
            // A plan is announced a second time as an enum value. The cast needs the plan and its
            // package to have the same number in both enums.
            Announce(MessageBusType.ProductPurchased, (StorePackage)plan);
            ApplyVipSubcription((int)plan, false, "");
            Announce(MessageBusType.VipSubscriptionPurchased);
            Announce(MessageBusType.VipPassProcessDone);
        }

        Player.ForceSave(true);
        SceneManager.Instance.SetLoadingVisible(false);
        // The total grows by the list price of the mapped name, so a sale counts at that package's
        // price, or as 0 if the name has no row. The analytics event reports the bought row's own
        // price.
        Report(item, GetItemIAPModel(name)?.priceDefault ?? 0, transactionId);
        isBuyItem = false;
    }

    private static void Announce(MessageBusType type, object? data = null) => MessageBus.Annouce(new Message(type, data));

    private static void Report(IAPItemModel item, float fullPrice, string transactionId)
    {
        var total = Prefs.GetFloat(TotalPriceKey) + fullPrice;
        Prefs.SetFloat(TotalPriceKey, total);
        SQLiteTableIAPHistory.InsertOrUpdateIfExist(
            new(item.googleStoreSpecificId, 1, Clock.UtcNow.ToString("O", CultureInfo.InvariantCulture)));
        SQLiteTableIAPInfos.InsertOrUpdateIfExist(new(TotalPriceKey, total.ToString(CultureInfo.InvariantCulture)));
        AnalyticsHelper.AddFirebaseUserProperties("IAPLTV", total.ToString(CultureInfo.InvariantCulture));
        AnalyticsHelper.LogOfferIAPEvent("user_purchase", new()
        {
            ["transaction_id"] = transactionId,
            ["token_1"] = "",
            ["token_2"] = "",
            ["product_id"] = item.googleStoreSpecificId,
            ["package"] = item.googleStoreSpecificId,
            ["price"] = item.countryPriceFloat.ToString(CultureInfo.InvariantCulture),
            ["currency"] = item.currencyCode,
            ["screen"] = paywallScreen,
        });
        AnalyticsHelper.LogPaymentSuccess(item.googleStoreSpecificId);
        Prefs.Save();
    }

    /// <summary>
    /// The enum member's name serves as the product id, so renaming a member breaks its purchase
    /// unless the table follows.
    /// </summary>
    private void Buy(StorePackage package) => BuyProductID(package.ToString());

    private void BuyDiamonds(StorePackage package, RubyReceiveType source)
    {
        // Set first, because ProcessPurchasedDiamondPack logs this source while Buy is still
        // running.
        fromScene = source;
        Buy(package);
    }

    private void BuyPass(bool isEvent) =>
        Buy(DiscountSongsService.IsSafeVippass() ? StorePackage.AB_VIP_7 : isEvent ? StorePackage.AB_VIP_10 : StorePackage.AB_VIP_15);
}
