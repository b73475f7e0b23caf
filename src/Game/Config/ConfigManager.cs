using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Where every configuration table and record lives for the run. Loaders hand them over here. Before that the two
/// configurations have their defaults, and the tables are missing.
/// </summary>
public partial class ConfigManager : SingletonMonoDontDestroy<ConfigManager>
{
    private ConfigSongData? mainSongs;
    private ConfigSongData? genreSongs;
    private ConfigSongData? onlineSongs;
    private ConfigSongData? shardSongs;
    private ConfigArtistAndGenreData? artistsAndGenres;
    private MergeSceneType currentSceneType;

    /// <summary>The game configuration.</summary>
    public GameConfigModel configs { get; set; } = new();

    /// <summary>The remote configuration, merged over its defaults.</summary>
    public GameConfigFirebase configsFrb
    {
        get;
        set
        {
            field = value;
            // Everything that plays an ad has the icon "video".
            UiImage.ReplaceIcon("video", value.IconPlayAdsWithoutAdsLabel ? "video" : "ad");
        }
    } = new();

    public GameFastConfigModel? GameFastConfig { get; set; }

    public GameSpinoffConfig? spinoffConfig { get; set; }

    public GameVersionModel? versionsData { get; set; }

    public ConfigSongDataSummary ConfigSongDataSummary { get; private set; } = new();

    /// <summary>The main song list. Installing one renews the summary of all songs.</summary>
    public ConfigSongData? configSongData
    {
        get => mainSongs;
        set
        {
            mainSongs = Mark(value, SongConfigType.Main);
            mainSongs?.SummarySongID();
            mainSongs?.FixWrongData();
            ConfigSongDataItem.cacheSongMainList = mainSongs;
        }
    }

    public ConfigSongData? ConfigTutorialSongData { get; set; }

    public ConfigSongData? ConfigGenreSong
    {
        get => genreSongs;
        set => genreSongs = Mark(value, SongConfigType.Genre);
    }

    /// <summary>The songs of the battle mode.</summary>
    public ConfigSongData? ConfigOnlineSong
    {
        get => onlineSongs;
        set => onlineSongs = Mark(value, SongConfigType.Online);
    }

    public ConfigSongData? ConfigSongShard
    {
        get => shardSongs;
        set => shardSongs = Mark(value, SongConfigType.SongShard);
    }

    /// <summary>Songs for some countries.</summary>
    public ConfigSpecialSong? ConfigSpecialSong { get; set; }

    public ConfigSongPack? configSongPack { get; set; }

    public ConfigCosmeticsShop CosmeticsShop { get; set; } = new();

    public ConfigIAPItem? configIAPItem { get; set; }

    public ConfigPlaylistIcon? configPlaylistIcons { get; set; }

    public ConfigUserLevel? configUserLevel { get; set; }

    public ConfigLevelReward? Config_Level_Reward { get; set; }

    public ConfigDailyReward? Config_daily_reward { get; set; }

    public ConfigWordHuntReward? configWordHunt { get; set; }

    public ConfigKidModeAvatar? configKidModeAvatar { get; set; }

    public ConfigDailyQuest? configDailyQuest { get; set; }

    public ConfigArtistAndGenreData? ArtistAndGenreConfigData
    {
        get => artistsAndGenres;
        set
        {
            artistsAndGenres = value;
            value?.SplitArtistAndGenre();
        }
    }

    public ConfigArtistDiscovery? configArtistDiscovery { get; set; }

    /// <summary>Hints of the loading screen.</summary>
    public List<string>? hints { get; set; }

    /// <summary>Song lists by advertisement, for players who came through one.</summary>
    public Dictionary<string, string> UAConfig { get; set; } = [];

    /// <summary>What the player has typed into the search.</summary>
    public string CurrentSearchTxt
    {
        get => PlayerDataService.Instance.SearchText;
        set => PlayerDataService.Instance.SearchText = value;
    }

    /// <summary>Nothing sets it today.</summary>
    public int CurrentSearchIndex { get; set; }

    public ConfigSurveyPayment? configSurveyPopup { get; set; }
    public bool IsOpenUserProfile { get; set; }

    /// <summary>The open tab of the home. It also names where the next song is started from.</summary>
    public MergeSceneType CurrentSceneType
    {
        get => currentSceneType;
        set
        {
            currentSceneType = value;
            SetLocationFromTab();
        }
    }

    /// <summary>Sets the play type of the next song and the analytics location from the open tab.</summary>
    public void SetLocationFromTab()
    {
        var session = GlobalService.Instance;
        (session.CurrentSongPlayType, SceneManager.Instance.SceneLocation) = currentSceneType switch
        {
            MergeSceneType.ONLINE or MergeSceneType.BATTLE_MODE => ("battle_mode", SceneLocationForAnalytics.battle_mode),
            MergeSceneType.DISCOVERY => ("discovery", SceneLocationForAnalytics.discovery),
            MergeSceneType.QUEST => ("mission", SceneLocationForAnalytics.mission),
            MergeSceneType.COSMETIC_SHOP => ("shop", SceneLocationForAnalytics.shop),
            _ => (session.isSetToHome ? "home" : session.CurrentSongPlayType, SceneLocationForAnalytics.home),
        };
    }

    /// <summary>Drops the song lists before a change between kid mode and normal mode loads others.</summary>
    public void ClearSongData()
    {
        mainSongs = null;
        onlineSongs = null;
        configSongPack = null;
        ConfigSongDataSummary = new();
    }

    public void ResetDataSwitchScene(MergeSceneType tab)
    {
    }

    private static ConfigSongData? Mark(ConfigSongData? table, SongConfigType type)
    {
        if (table is not null)
            table.mSongType = type;
        return table;
    }
}
