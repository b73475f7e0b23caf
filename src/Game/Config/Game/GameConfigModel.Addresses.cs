/*
 * Compile-time addresses of the country lookup and of the configuration tables. GeoLocationManager
 * requests the first one, and the LinkConfig fields of this class take their "default" entries
 * from the table addresses.
 */
namespace Starlume;

public sealed partial class GameConfigModel
{
    public const string CHECK_GEO_IP_URL = Deployment.GeoIp;
    /// <summary>
    /// The spelling of the folder is part of the requested path. A const also needs constant
    /// operands, so the Deployment members used here must stay const.
    /// </summary>
    public const string DEFAULT_SONG_URL = Deployment.ContentHost + "ConfigGenenal/Starlume_SongData_2019_Jan2.txt";
    public const string DEFAULT_KID_SONG_URL = Deployment.ContentHost + "ConfigGenenal/kid_songdata.txt";
    public const string DEFAULT_LEVEL_URL = Deployment.ContentHost + "ConfigGenenal/Starlume_level_2018_Mar1.txt";
    public const string DEFAULT_SONG_PACK_URL = Deployment.SongPackSheet;
    public const string DEFAULT_SONG_PACK_KID_URL = Deployment.ContentHost + "ConfigGenenal/kid_songpack.txt";
    public const string DEFAULT_IAP_URL = Deployment.ContentHost + "ConfigGenenal/Starlume_iap_config_Nov6.txt";
    public const string DEFAULT_ARTIST_DICOVERY_URL = Deployment.ContentHost + "ConfigGenenal/Discovery_mapping_artist.txt";
    public const string DEFAULT_TUTORIAL_SONG_URL = Deployment.ContentHost + "ConfigGenenal/Starlume_SongData_Tutorial.txt";
    public const string DEFAULT_PLAYLIST_ICON_URL = Deployment.ContentHost + "ConfigGenenal/Starlume_Playlist_Icon.txt";
}
