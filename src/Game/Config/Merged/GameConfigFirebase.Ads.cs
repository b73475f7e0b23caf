namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public bool useNewAdIcon;
    public List<string> adsVideoQueue = ["ironsrc"]; // rewarded network order
    public float TotalWaitingAds = 15f; // seconds to wait for a rewarded ad
    public List<string> adsFullQueue = ["ogury", "ironsrc"]; // interstitial network order
    public bool IS_SHOW_ADS = true;
    // Cross-promotion entries, each eight fields joined by "#": banner image URL, icon URL, Android store link, iOS store link, click event
    // name, tag line, impression event of the more-games list, impression event of the song list
    public List<string> crossPromotionStore = [];
    public int videoAdsRewardRuby = 5; // diamonds for a rewarded video
    public int videoAdsSpecialGiftRuby = 5; // diamonds of the special gift
    public float coinPerTile = 0.5259289f; // coins per tile, used by the rewarded-video reward
    public bool IS_HEAT_MAP;
    public int adsInterval = 60;
    // Countries of the first interstitial network
    public List<string> listRegionOgury =
    [
        "US", "GB", "IT", "FR", "ES", "DE", "AE", "SA", "HK", "PK", "BT", "MV", "NP", "LK", "JP", "KR", "CA"
    ];
    public string offerWallPlacement = "DefaultOfferWall";
    public bool useOfferWall = true; // offer wall entry
    public int limitWatchVideoReward = 5; // limit of rewarded videos
    public string ironSourceAppKey = "";
    public string ironSourceAppKeyIOS = "";
    public List<string> adsFullQueueIOS = ["ironsrc"];
    public List<string> adsVideoQueueIOS = ["ironsrc"];
    public List<string> listRegionOguryIOS = ["US", "GB", "IT", "FR", "ES", "DE"];
    public ConfigAdsPhase1 adsConfigP1 = new();
    public string oguryApiKey = "";
    public ZelAdsV2Config adsConfig = new(); // ad layer settings
    public bool onCrossInFirstSession = true;
    public bool enableVideoAdsLocal; // switch read by the rewarded-video flow
    public string multipleRWVariant = "";
    public bool fs_commercial_break_new_ui; // interstitial break screen type
    public OpenAppAdModel open_app_ad = new(); // app-open ads
    public bool IconPlayAdsWithoutAdsLabel = true;
}
