/*
 * Carries feature settings that a JSON text can override, so a key the text leaves out keeps the
 * value of its initialiser. The nested records and the version-dependent values start as objects
 * rather than null, ready to be asked before anything was read. One member is derived: after
 * filling the object, System.Text.Json calls the OnDeserialized hook, which turns the haptic text
 * into its enum.
 */
using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>Grouped defaults of many features, the key `defaultConfig`.</summary>
public sealed class DefaultConfig : IJsonOnDeserialized
{
    public string enable_haptic_tile = "None";
    /// <summary>
    /// Kept out of JSON because it follows from enable_haptic_tile. Code that changes the text
    /// later has to set this too, since the conversion runs just once after reading.
    /// </summary>
    [JsonIgnore] public HapticType hapticTileType = HapticType.None;
    public EndLoopBonusConfig endLoopBonusConfig = new();
    public ShowFullAdsUniqueSongConfig showFullAdsUniqueSongConfig = new();
    public string online_pool_song_url = Deployment.ContentHost + "ConfigGenenal/Starlume_SongData_2020_CNUS_online.txt";
    public string new_online_song_url = Deployment.ContentHost + "ConfigGenenal/BM_custommatch_NEW_songdata.txt";
    public bool enableIAPChina = true;
    /// <summary>
    /// Answers false while it has no entries. The first answer is cached, so entries changed later
    /// count only once isDirty is set again.
    /// </summary>
    public BoolConfigByVersion useSuperpowered = new();
    public BoolConfigByVersion useFacebookLogin = new();
    /// <summary>
    /// Answers -1, not 0, when no entry can be used, so 0 stays available as a configured value.
    /// </summary>
    public IntConfigByVersion abPriceInButtonVipSub = new();
    public PromoteAdsConfig promoteAdsConfig = new();
    public List<PromoteAlbumConfig> promoteAlbumConfigList = [];
    public AdsIntervalConfig adsIntervalConfig = new();
    public Continue2ButtonConfig continue2ButtonConfig = new();
    public TileConfig tileConfig = new();
    public string APPSFLYER_DEV_KEY_ANDROID = "";
    public string APPSFLYER_DEV_KEY_IOS = "";
    public string APPSFLYER_APP_ID = "";
    public string APPSFLYER_PACKAGE_NAME = Deployment.PackageName;
    public float speedMoveText = -50f;
    public float timeDelayRunText = 2f;
    public bool ActiveMoreGame = true;
    public List<string> listNoticeVipScreen = ["768", "769", "772"];
    public IDFAConfig idfaConfig = new();
    public BattleRankingConfig battleRankConfig = new();
    public string access_key_ranking = "";
    public float abDisplayOffsetAboveSongCard;
    public IntConfigByVersion analyticOptConfig = new();
    public bool logFullAdsStuck;
    public bool removeAllCurrency;
    public int maxReportBR = 3;

    void IJsonOnDeserialized.OnDeserialized() =>
        hapticTileType = Helpers.StringToEnum(enable_haptic_tile, HapticType.None);
}

public sealed class EndLoopBonusConfig
{
    public bool enable;
    public string bonus_type = "coin";
    public int number;
}

public sealed class ShowFullAdsUniqueSongConfig
{
    public bool enable;
    public int number;
}

public sealed class AdsIntervalConfig
{
    public string type = "is";
    public float adsInterval = 1f;
}

/// <summary>Kinds of haptic feedback, by the names used in configuration texts and preferences.</summary>
public enum HapticType
{
    Selection,
    Success,
    Warning,
    Failure,
    LightImpact,
    MediumImpact,
    HeavyImpact,
    RigidImpact,
    SoftImpact,
    /// <summary>
    /// Last in the list with the value 9, so default(HapticType) is Selection; a field that should
    /// start without haptics has to name None.
    /// </summary>
    None,
}
