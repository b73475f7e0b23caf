namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public QvnObservability? ObserveConfig; // content-service observability settings, handed over once after start-up and then cleared
    public SQLiteDBCleanConfig sqliteDBCleanConfig = new(); // local database cleaner settings
    public List<string> remoteLogviewerWhiteList = []; // carried only
    public string? checkversion_config; // version label of the configuration text
    public bool isShowGMSetting;
    public bool OPEN_GM;
    public bool activeRollbackData;
    public AssetBundleConfig assetBundleConfig = new(); // asset-bundle loading switches
    public ZelGlobalConfig globalConfig = new(); // global switches and debug access
    public string logV2Config = ""; // comma-separated log tags enabled in the tagged logger (GetLogV2Config)
    public DefaultConfig defaultConfig = new(); // grouped defaults
    public bool showCMPPopup = true; // ask for ad consent before entering the game
}
