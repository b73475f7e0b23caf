namespace Starlume;

public sealed partial class GameConfigModel
{
    public bool usingFirebaseConfig;
    public bool usesnowingame; // snow in the game themes
    public bool USING_CODE_ONOFF_MULTITOUCH = true; // read wherever multi-touch is set up
    public bool IS_SERVER_TIME = true; // the game clock uses server time
    public bool IS_QUEST_LOGIN;
    public bool AlwayshowFullAds;
    public string adNetworkAndroidID = "";
    public string adNetworkIOSID = "";
    public bool enableTapStream = true; // second attribution channel
    public string tapStreamAccountName = "";
    public string tapStreamSDKSecret = "";
    public int MAXFPS = 60;
    public float REFRESH_SYNC_SAVE_DATA_TIME = 30f; // read by the session-state service when it starts
    public float COFF_UPDATE_TIME_SERVER = 60f; // seconds between server time updates
    public bool ENABLE_LOG_ANALYTICS = true;
    public bool ENABLE_APPFLYER = true;
    public bool ENABLE_FACEBOOK; // social-network login
    public bool ENABLE_CHARTBOOST = true;
    public bool ENABLE_OFFERWALL = true;
    public bool ENABLE_LOCALPUSH = true; // local notifications
    public bool ENABLE_ZELANALYTIC; // the makers' own analytics client
    public string zelAnalyticHost = Deployment.Analytics;
    public string zelAnalyticKey = Deployment.AnalyticsKey;
    public string funnelHost = Deployment.Funnel;
    public bool ENABLE_REMOVE_OLDSONGS;
    public bool IS_USE_GM = true; // GM console commands allowed
    public int sessionTime = 30; // minutes after which a return counts as a new session
    public bool IS_CHECK_HARDDISK = true; // free-space checks before downloads
    public float timeOutLoading = 30f; // seconds of the loading overlay time-out
    public float timeoutFirebaseConfig = 3f;
    public bool getFrebase = true; // when false the start-up chain treats the remote fetch as not done
}
