namespace Starlume;

/// <summary>
/// What is saved, in the order of the file; each field's name is its key. Game code reads and writes through the properties,
/// which mark the profile as changed.
/// </summary>
public partial class PlayerDataModel
{
    public List<Playlist>? playlists;
    public string? huntingWord;
    public List<string>? huntedLetters;
    public int countCycleWordHunt = -1; // -1 before the first cycle
    public List<int>? claimedWordHunts;
    public string? wordHuntLastCycleTime;
    public Dictionary<int, string> sotdList = [];
    public string? firstDateSOTD;
    public int tutorial2Step;
    public bool isQuestTutDone;
    public string? lastNewSongPlayed; // kept for the file's sake
    public string? last3StarsPlayed; // kept for the file's sake
    public string? userFirstPlayDate;
    public string? tournament_id;
    public int crownsTournament;
    public int crownsOldTournament;
    public int claimedPersonalReward;
    public int oldClaimedPersonalReward;
    public int first_score; // best-score gains made on the first play day
    public string? tournamentUsername;
    public string? appsflyer_id; // install-attribution id kept with the tournament state
    public int multiplier; // score-multiplier level
    public QuestPack? currentQuests;
    public int questCycle;
    public ItemInventory? inventory;
    public int index_update = 1; // upload counter of the sync service
    public bool isFirstTimeMenu = true; // cleared at the first visit of the menu
    public List<SongHistoryData> listSongPlayed = [];
    public List<SongHistoryData> listSongPlayedKid = [];
    public List<string> favorite = [];
    public List<string> favoriteKid = [];
    public Dictionary<int, string> demographicData = []; // survey answers by question
    public int kidModeAvatarId;
    public string kidProfileName = "";
    public List<int>? dailyMix_ListSongPlayed; // daily mix: song ids played
    public List<int>? dailyMix_ListSong; // daily mix: song ids offered
    public string device_id = "";
    public string device_sync_name = ""; // device id under which the profile is synced
    public string facebook_id = "";
    public string facebook_name = "";
    public bool IsMigrated; // old records were turned into xp
    public int levelNew = 1; // level that experience from games raises
    public string username = "";
    public string avatarId = "";
    public bool isCreated; // profile created on the leaderboard service
    public Dictionary<string, string> unlockedAvatars = []; // each id under itself
    public int xp; // experience gathered towards the next levelNew
    public string country = "";
    public int total_ruby; // diamonds received over the profile's life
    public int total_iap;
    public int iap_pack1;
    public int iap_pack2;
    public string facebook_firstName = "";
    public string facebook_middleName = "";
    public string facebook_lastName = "";
    public string facebook_location = "";
    public string birth_day = "";
    public string email = "";
    public string? last_song_played_id; // the older form, not written to the device's file
    public string? last_song_played_id_new; // "id|content id"
    public int coin;
    public int coin_achive;
    public int status;
    public int level = 1; // level that unlocks songs
    public int exp_next_level; // experience still missing to the next level
    public int ruby;
    public long last_time_disconnect; // last disconnect time; never negative when read
    public int user_subscription_type;
    public long last_login;
    public int rubies_achive;
    public int rubies_spend;
    public string device_model = "";
    public string device_name = "";
    public string device_os = "";
    public SyncLocalData sync_local_data = new();
    public Dictionary<int, int> countAlbums = []; // plays by album id
    public Dictionary<string, int> countArtist = [];
    public Dictionary<string, int> countDifficulty = [];
    public Dictionary<string, int> countGenre = [];
    public int online_win;
    public int online_lose;
    public List<RankPlayerSongModel>? song_data; // the older form of new_song_data
    public Dictionary<string, PlayerSongModel>? new_song_data; // by song key
    public Dictionary<string, PlayerSongModel>? song_data_kid;
    public Dictionary<string, CheckpointDataModel> songCheckpointsMap = []; // by song key
    public Dictionary<string, CheckpointDataModel> songCheckpointsMapKid = [];
    public int isPurchaseHalloween2018; // seasonal purchase flag
    public int isVip;
    public int unlimitedLife;
    public int remove_ads;
    public int unlock_all_free_song;
    public int elo_system; // battle rating, never read below 100
    public int starter_pack;
    public Dictionary<string, long> song_buy = []; // time of purchase in ticks, by song key
    public Dictionary<string, long> songpack_buy = []; // the same, by pack id
    public List<string> iap_spend = [];
    public int total_friend;
    public string one_signal = "";
    public string? one_signal_user_id;
    public string? push_id;
    public DailyRewardWithAds? dailyRewardAds;
    public DailyRewardNormalUserClaimed? dailyRewardNormal;
    public int gacha_key;
    public List<int>? level_reward_claimed;
    public int subscription_status;
    public string? subscription_from;
    public bool is_need_save; // changed since the last write
    public bool is_need_sync; // changed since the last upload
    public string? account_type; // kept for the file's sake
    public Dictionary<string, AccountInfo> linked_accounts = [];
}
