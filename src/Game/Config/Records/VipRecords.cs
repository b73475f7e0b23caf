/*
 * Holds the settings around VIP membership: feature switches, promotional banners, introductory
 * offers and onboarding. It is data without logic, and the initialisers form a working default
 * configuration. Two links between the defaults must be kept by hand: the switch list uses the
 * keys of IdVipTab, and the offer queue names offers by id.
 */
namespace Starlume;

/// <summary>VIP membership settings.</summary>
public sealed class VipSubcriptionConfig
{
    /// <summary>
    /// Lists each key of IdVipTab once, switched on. A key added there gets no entry by itself and
    /// has to be added here to start enabled.
    /// </summary>
    public List<KeyTabVip> data =
    [
        new() { keyId = IdVipTab.INTRO_VIP, valueFlag = true },
        new() { keyId = IdVipTab.PROMOTE_POPUP, valueFlag = true },
        new() { keyId = IdVipTab.VIP_SONGITEM_UI, valueFlag = true },
        new() { keyId = IdVipTab.DIAMOND_BY_DAY, valueFlag = true },
        new() { keyId = IdVipTab.CONTINUE_BY_DIAMOND, valueFlag = true },
        new() { keyId = IdVipTab.NEW_CONFIG_SONGDATA, valueFlag = true },
        new() { keyId = IdVipTab.TURN_OFF_FEATURES_POPUP, valueFlag = true },
        new() { keyId = IdVipTab.SHOWVIP_BY_CONTEXTUAL, valueFlag = true },
        new() { keyId = IdVipTab.ADS_INTERVAL, valueFlag = true },
        new() { keyId = IdVipTab.UNLOCK_SONGPACK, valueFlag = true },
        new() { keyId = IdVipTab.NEW_CONFIG_LEVEL, valueFlag = true },
    ];
    /// <summary>
    /// Separate from ZelGlobalConfig.freediamondvip, which also starts at 150; changing one leaves
    /// the other as it is.
    /// </summary>
    public int freeDiamondByDay = 150;
    public int adsInterval = 60;
    public List<int> addAlbumToSong = [];
    public string songURL = "";
    public string levelURL = "";

    public sealed class KeyTabVip
    {
        public string? keyId;
        /// <summary>
        /// False unless given, so an entry with just a keyId is a switch that is off.
        /// </summary>
        public bool valueFlag;
    }

    /// <summary>
    /// These strings are the identifiers that configuration data carries in keyId, so changing a
    /// value here breaks the match with existing data, while renaming a constant does not.
    /// </summary>
    public static class IdVipTab
    {
        public const string INTRO_VIP = "intro_vip";
        public const string PROMOTE_POPUP = "promote_popup";
        public const string VIP_SONGITEM_UI = "vip_songitem_ui";
        public const string DIAMOND_BY_DAY = "diamond_by_day";
        public const string CONTINUE_BY_DIAMOND = "continue_by_diamond";
        public const string NEW_CONFIG_SONGDATA = "new_config_songdata";
        public const string TURN_OFF_FEATURES_POPUP = "turn_off_features_popup";
        public const string SHOWVIP_BY_CONTEXTUAL = "showvip_by_contextual";
        public const string ADS_INTERVAL = "ads_interval";
        public const string UNLOCK_SONGPACK = "unlock_songpack";
        public const string NEW_CONFIG_LEVEL = "new_config_level";
    }
}

/// <summary>The banners that advertise membership; times in seconds.</summary>
public sealed class VipBarConfig
{
    /// <summary>
    /// Both placements start off; the intervals and audio names below are filled in, so enabling
    /// one needs no further values.
    /// </summary>
    public bool enableHome;
    public bool enableResult;
    public bool countIntervalWhenStart;
    public float homeInterval = 60f;
    public float resultInterval = 60f;
    public bool enableAudio = true;
    public float closeButtonTime = 5f;
    public float showBannerTime = 5f;
    public string bannerBGUrl = "";
    public List<string> banner1Audio = ["banner1_1", "banner1_2"];
    public List<string> banner2Audio = ["banner2_1", "banner2_2", "banner2_3"];
    public List<string> banner3Audio = ["banner3_1", "banner3_2"];
}

/// <summary>The first-time offers of membership, in order of escalation.</summary>
public sealed class IntroductoryOfferConfig
{
    public bool enable;
    public int layout = 1;
    /// <summary>
    /// Refers to OfferConfig.id. The default entry matches the single default offer below; if one
    /// id changes, the other has to follow, or the queue names an offer that does not exist.
    /// </summary>
    public List<string> offerQueue = ["week_offer_1"];
    public List<OfferConfig> offerConfig = [new()];
}

public sealed class OfferConfig
{
    public string id = "week_offer_1";
    public string storeSpecificId = "vip_subscription_1week";
    /// <summary>
    /// Differs from storeSpecificId in letter case and in its suffix, so the two cannot be used
    /// interchangeably.
    /// </summary>
    public string productDefinitionId = "VIP_subscription_1week_9";
    public int dayDiff = 5;
    public int songStart = 10;
    public int remindSongStart = 5;
    public int maximum = 10;
}

/// <summary>Names of the membership packages by plan.</summary>
public sealed class VipsubItemModelABTest
{
    /// <summary>
    /// The three names stay null until configured, and a plan can be missing on its own.
    /// </summary>
    public string? week;
    public string? month;
    public string? year;
}

/// <summary>Carried in the configuration; it has no settings yet.</summary>
public sealed class IAP_Event;

public sealed class InteractiveOnboarding
{
    public bool enableVIPInteractiveOnboarding = true;
    public bool showWelcomingVip = true;
    public float autoCloseWelcomeTime = 5f;
}
