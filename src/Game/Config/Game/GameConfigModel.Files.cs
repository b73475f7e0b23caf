/*
 * Gives the names of local table copies and the addresses from which tables are loaded. Plain
 * strings hold one address each, while a LinkConfig holds one per country and starts with just its
 * "default" entry. LazyConfigLoader.GetLinkConfigByCountry reads such a LinkConfig after a test's
 * option data and before its own fallback address. The language list packs two values into each
 * string, the language name before the # and the icon address after it.
 */
namespace Starlume;

public sealed partial class GameConfigModel
{
    public string FILE_LOCAL_CONFIG_SONGDATA = "SongData"; // local file name of the song table
    public string FILE_LOCAL_CONFIG_LEVEL = "configlevel";
    public string FILE_LOCAL_CONFIG_QUEST = "configQuest";
    public string FILE_LOCAL_CONFIG_LEVEL_REWARD = "configLevelReward";
    public string FILE_LOCAL_CONFIG_DAILY_REWARD = "configDailyReward";
    public string FILE_LOCAL_CONFIG_IAP = "iap_file";
    public string ConfigSongData_Link = "";
    public string ConfigSongData_Link2 = "";
    public string ConfigSurvey_Link = "";
    public string ConfigUserLevel_Link = "";
    public string ConfigQuest_Link = "";
    public string ConfigLevelReward_Link = Deployment.ContentHost + "ConfigGenenal/Lumestar_level_reward_mar3.txt";
    public string ConfigDailyReward_Link = Deployment.ContentHost + "ConfigGenenal/Lumestar_DailyReward.txt";
    public string configSongPack_url = Deployment.ContentHost + "ConfigGenenal/Starlume_Songpack_2018_May2.csv";
    public string configIAP_url = "";
    /// <summary>
    /// Starts as null, while the link fields above start as an empty or a filled string, so a check
    /// for length alone is not enough here.
    /// </summary>
    public string? localizationURL;
    // Languages offered, with their flag icons
    public List<string> localizeConfig =
    [
        "English#" + Deployment.ContentHost + "icon/england.png",
        "French#" + Deployment.ContentHost + "icon/france.png",
        "German#" + Deployment.ContentHost + "icon/germany.png",
        "Spanish#" + Deployment.ContentHost + "icon/spain.png",
        "Portuguese#" + Deployment.ContentHost + "icon/portugal.png",
        "Japanese#" + Deployment.ContentHost + "icon/japan.png",
        "Russian#" + Deployment.ContentHost + "icon/russian.png",
        "Korean#" + Deployment.ContentHost + "icon/korean.png",
        "Italian#" + Deployment.ContentHost + "icon/italy.png",
        "Chinese (Simplified)#" + Deployment.ContentHost + "icon/china.png",
        "Chinese (Traditional)#" + Deployment.ContentHost + "icon/china.png",
        "Indonesian#" + Deployment.ContentHost + "icon/indo.png",
        "Turkish#" + Deployment.ContentHost + "icon/turkish.png",
        "Vietnamese#" + Deployment.ContentHost + "icon/vietnam.png",
    ];
    /// <summary>
    /// Repeats the address that artistDiscoveryConfigs takes from DEFAULT_ARTIST_DICOVERY_URL, so a
    /// move of the table has to change both.
    /// </summary>
    public string ConfigArtistDiscoveryURL = Deployment.ContentHost + "ConfigGenenal/Discovery_mapping_artist.txt";
    /// <summary>
    /// The %20 is a space that is already encoded; encoding the address again would change the
    /// path.
    /// </summary>
    public string kidModeAvatarConfigs = Deployment.ContentHost + "ConfigGenenal/Avt_Kid%20Mode_map.txt";
    /// <summary>
    /// With only the default entry, a lookup for "vn" finds no match and falls back to
    /// DEFAULT_SONG_URL. Country entries need lower-case codes to match what
    /// GeoLocationManager.GetCountryCode returns.
    /// </summary>
    public LinkConfig songDataConfigs = new(DEFAULT_SONG_URL); // song table by country
    public LinkConfig songKidDataConfigs = new(DEFAULT_KID_SONG_URL); // kid-mode song table by country
    public LinkConfig levelDataConfigs = new(DEFAULT_LEVEL_URL); // user level table by country
    public LinkConfig songPackDataConfigs = new(DEFAULT_SONG_PACK_URL); // song pack table by country
    public LinkConfig songPackKidConfigs = new(DEFAULT_SONG_PACK_KID_URL); // kid-mode song pack table by country
    public LinkConfig iapDataConfigs = new(DEFAULT_IAP_URL); // shop table by country
    public LinkConfig artistDiscoveryConfigs = new(DEFAULT_ARTIST_DICOVERY_URL); // artist discovery table by country
    public LinkConfig tutorialConfigs = new(DEFAULT_TUTORIAL_SONG_URL);
}
