namespace Starlume;

/// <summary>What screens leave for one another in one run. Nothing here has an effect of its own.</summary>
public partial class GlobalService
{
    /// <summary>The player came from the home, so that tabs without a name of their own count as it.</summary>
    public bool isSetToHome = true;

    /// <summary>A screen with reward songs is open; songs started there leave it open.</summary>
    public bool isInRewardScreen;

    /// <summary>Place of the song of the day in the home's list.</summary>
    public int sotdPosition = 2;

    /// <summary>The player's best score of the song before the game.</summary>
    public int lastHighscore;

    /// <summary>The player's rank among friends before the game; -1 for none.</summary>
    public int lastFriendRank = -1;

    /// <summary>The player's place in the tournament that has ended, and what it gives.</summary>
    public int tournamentRank;
    public List<QuestReward> tournamentReward = [];
    public ConfigSongDataItem? tutorialSongDataItem;
    public bool cacheIsTutorialDone;

    /// <summary>The tutorial ended in this run, and the player has not chosen another song since.</summary>
    public bool isNextSongAfterTutorial;

    /// <summary>Names of the boosters of the game, joined by commas.</summary>
    public string boosterUsed = "";

    public bool isPlayingANewSong;
    public readonly CrossPromotionsManager crossPM = new();
    public ConfigSongDataItem? rewardedSongData;
    public int songStartEachSession;
    public List<ConfigSongDataItem> arbeloRecommends = [];
    public bool forceShowUnlockTab;
    public int accumulated_count;

    /// <summary>
    /// The current song was open to the player when it was chosen. Videos, links and events also start songs that are not.
    /// </summary>
    public bool wasSongOpen;

    public bool IsFetchDataFbSuccess = true;
    public ConfigSongDataItem? SongShardPlayCache;
    public bool isPlayNewSongShard;
    public bool IsInTutorialForNewUser;
    public int loginProgress;
    public bool isCurrentMultiplierOnly;
    public bool isInChartList;
    public bool onBoardingStep;
    public bool isTriggerEvent_UserActivated;

    /// <summary>The next level's reward was pointed out to the player in this run.</summary>
    public bool cheatt;
    public bool discoverySeeAllClicked;
    public string detailedSongLocation = "";
    public string createPlaylistLocation = "";

    /// <summary>The page of a playlist, while one is open.</summary>
    public Zelltone.Playlist.UI.BaseViewController? playVC;
    public bool isPrivateRoomOnboarding;
    public bool isSkipCheckPointOnboarding;

    /// <summary>When a full-screen ad after a lost game last ended.</summary>
    public DateTime lastTimeShowedFSRevive;

    // Nothing reads these.
    public bool isWatchAdSOTD;
    public string themeForAnalytic = "";
    public string lastAP_SongPlayType = "";
    public bool isShowArtistSonglist;
    public int starRate;
    public readonly Dictionary<string, int> cacheSongNameLengh = [];
}
