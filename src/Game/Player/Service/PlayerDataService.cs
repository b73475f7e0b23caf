using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Owns the player's profile: loads it, saves it after changes, and changes what the player owns. It also keeps, for this
/// run only, what screens park here while the player is elsewhere.
/// </summary>
public partial class PlayerDataService : SingletonMono<PlayerDataService>
{
    private PlayerDataModel? playerData;
    private bool isInit;
    private bool isNewUser;

    // Where the player was in lists that are closed for a while
    public Vector2 PosHomeTab;
    public Vector2 PosSearch;
    public float BigScrollY = -99999f;
    public string SearchText = "";
    public int Suggestion;
    public string DiscoverySection = "";
    public bool initDiscovery;
    public BackupSongListDiscovery? BackupSong;
    public BackupGridDiscovery? BackupGrid;

    /// <summary>The song lists that were opened from the suggestions of <see cref="BackupSong"/>, the newest on top.</summary>
    public readonly Stack<BackupSongListDiscovery> BackUpStack = [];

    // The battle that the player is in or joins
    /// <summary>The player's own record, set by the login to battles.</summary>
    public ServerPlayerView? CurrentBattleUser;

    /// <summary>Real time at which its ban time was true.</summary>
    public float timeSinceLoginBM;
    public string CurrentRoomBattlePass = "";

    /// <summary>The picture that the player has chosen.</summary>
    public Sprite? CurrentAvatarSprite => ResourcesManager.Instance.GetAvatar(GetPlayerData().avatarId);

    /// <summary>The run's state must outlive the scene in which it was first asked for.</summary>
    public override void OnCreate()
    {
        Node.Keep();
        ListenToOthers();
    }

    /// <summary>Loads the profile and the counters, once in a run.</summary>
    public void Init()
    {
        if (isInit)
            return;
        LogV2.Log("Init Player Data service");
        isInit = true;
        LoadPlayerData();
        playerData!.SetupDeviceInfo();
        InitTappedSongs();
        CaculateInstallDay();
        CalculateInstallDay0h(1);
    }

    /// <summary>The profile. Ask for it each time: taking over a server copy replaces it.</summary>
    public PlayerDataModel GetPlayerData()
    {
        Init();
        return playerData!;
    }

    public bool IsInit() => isInit;

    /// <summary>The profile was created in this run.</summary>
    public bool IsNewUser() => isNewUser;

    public void LoadPlayerData()
    {
        playerData = ProfileFile.Load();
        if (playerData is null)
            InitNewData();
        if (Prefs.GetInt("VIP_PASS_PUSSCHASED", -1) == 1)
            SetVipPass(1);
        if (Prefs.GetInt(RemovedAdsKey, -1) == 1)
            RemoveAds();
        Save();
    }

    /// <summary>Replaces the profile by that of a new player.</summary>
    public void InitNewData()
    {
        isNewUser = true;
        LogV2.LogWarning("InitNewData PlayerDataService");
        playerData = PlayerDataModel.CreateNew();
        playerData.is_need_save = true;
        // A new profile must not begin with the account of an old one.
        if (FacebookManager.Instance.IsLogin())
            FacebookManager.Instance.FBLogout();
    }

    /// <summary>Keeps the server's clock in the profile, so that it goes on from there after a restart without a connection.</summary>
    public void SetCurrentGameTimeSyncData(long currentGameTime) => GetPlayerData().SyncLocalData.current_game_time = currentGameTime;

    /// <summary>True while the bar at the bottom is hidden: the player is new, or it is switched off.</summary>
    public bool IsHideBottomBar() =>
        GetPlayerData().levelNew < ConfigManager.Instance.configsFrb.levelShowBottomBar || !ConfigManager.Instance.configsFrb.showBottomBar;

    /// <summary>Plays a song from outside a song list.</summary>
    public void PlaySong(ConfigSongDataItem song)
    {
        GlobalService.Instance.isInChartList = GameConsts.SONGLIST_CHACHE_TAB == SongListTabType.CHART
            && SceneTree.Find<IMergedMenu>() != null;
        new SongStart(song).Go();
    }
}
