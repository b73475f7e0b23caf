namespace Starlume;

// What screens leave for one another during a run, and the lists that steer what is counted.
public static partial class GameConsts
{
    public const string COUNT_BUY_PREMIUMSONGS = "COUNT_BUY_PREMIUMSONGS";
    public const string COUNT_STAR_SONG = "COUNT_STAR_SONG";
    public const string COUNT_COIN_SONG = "COUNT_COIN_SONG";
    public const string APP_ICON_URL = Deployment.ContentHost + "starlume/icongame/icon_star_lume.png";

    private const float NotRemembered = -100000;

    // Where the tabs of the song list were left.
    public static float SONGLIST_SONGS_POS_Y = NotRemembered;
    public static float SONGLIST_NORMAL_POS_Y = NotRemembered;
    public static float SONGLIST_PREMIUM_POS_Y = NotRemembered;
    public static float SONGLIST_FAVORITE_POS_Y = NotRemembered;
    public static float SONGLIST_EVENT_POS_Y = NotRemembered;
    public static float SONGLIST_ALBUM_POS_Y = NotRemembered;
    public static SongListTabType SONGLIST_CHACHE_TAB = SongListTabType.SONGS;
    public static bool SONGLIST_FORCELEVEL;
    public static int CACHE_INDEX_SONGS_TAB;
    public static int CACHE_INDEX_VIP_TAB;
    public static int CACHE_INDEX_ALBUM_TAB;
    public static int CACHE_INDEX_CHART_TAB;
    public static int CACHE_INDEX_FAVORITE_TAB;

    /// <summary>Hints that loading screens have shown.</summary>
    public static int HINT_GAMEPLAY;

    /// <summary>For testers: notes press themselves.</summary>
    public static bool isPlayAuto;

    public static bool BUILD_LIVE;

    // The clicks on ads and the requested videos that get an event of their own.
    public static readonly int[] LOG_ADS_CLICK_LIST = [1, 2];
    public static readonly int[] LOG_VIDEOADS_INAD_CLICK_LIST = [4, 2];
    public static readonly int[] LOG_VIDEOADS_CLICK_LIST = [12, 14, 18, 21, 27];
}
