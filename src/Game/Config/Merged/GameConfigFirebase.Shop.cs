namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public bool enableMonthlyOffer;
    public string vipPaywallBody = "main"; // or "plans" for the list of five offers, "all_plans" to open on that list
    public bool kidPaywallFirst = true; // where kid mode is offered, its paywall replaces the first one that a player opens
    public bool isActiveCpro; // cross-promotion segment on
    public bool discountVippassEvent = true; // VIP pass discount
    public List<int> iap_values = [50, 120, 825]; // amounts of the diamond packages
    public bool offSale_Christmas; // seasonal sale switches
    public bool testingWeeklySale_Christmas;
    // Seasonal sale: package id, comma, a number
    public List<string> listIAPSale_Christmas =
    [
        "tier2DiamondPackage_sale,651", "removeAds_sale,41", "GACHA_KEY_BIG_sale,652", "songpack1_purchased_sale,653",
        "songpack2_purchased_sale,653"
    ];
    public bool offSale;
    // Sale package ids
    public List<string> listIAPSale =
    [
        "tier2DiamondPackage_sale", "removeAds_sale", "GACHA_KEY_MEDIUM_sale", "GACHA_KEY_BIG_sale", "songpack1_purchased_sale",
        "songpack2_purchased_sale", "songpack3_purchased_sale", "songpack4_purchased_sale", "songpack5_purchased_sale",
        "songpack_popular_pack1_sale", "songpack_popular_pack2_sale", "AB_VIP_15_sale"
    ];
    public bool testingWeeklySale;
    public IAP_Event IAP_event = new();
    public PromotionConfig promotionConfig = new()
    {
        isActive = false,
        data =
        [
            new() { id = "vip_subscription", count = 2 },
            new() { id = "starter_pack", count = 1 },
            new() { id = "event_pack", count = 3 },
            new() { id = "christmas_sale", count = 1 },
            new() { id = "special_gift", count = 1 },
            new() { id = "first_ads", count = 1 },
            new() { id = "log_in_facebook", count = 1 },
        ],
    };
    public VipSubcriptionConfig vipsubConfig = new(); // VIP membership settings
    public bool will_subscribe;
    public VipsubItemModelABTest defaultVipsubpackage = new() { week = "", month = "", year = "" }; // default VIP package ids
    public VipBarConfig vipBarConfig = new();
    public IntroductoryOfferConfig introductoryOfferConfig = new();
    public bool enableIAP; // store purchases offered
}
