using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What the screens of one run of the game share: the song to play and its mode, counters of the run, the server clock,
/// the player's choices for tiles, and flags that screens leave for one another.
/// </summary>
public partial class GlobalService : SingletonMono<GlobalService>
{
    private const string AlbumPlayedKey = "ALBUM_PLAYED";
    internal const string SongStartsKey = "CountSongStart";

    /// <summary>Id of every song chosen in this run, in order, repeats kept.</summary>
    public readonly List<int> ListIdSongPlayed = [];

    /// <summary>Theme id of the current song, trimmed and in upper case.</summary>
    public string actionPhaseThemes = "NORMAL";

    /// <summary>Origin of the play, as <see cref="SongStart.From"/> named it.</summary>
    public string songPlayFrom = "";

    /// <summary>Background of the mood that the song is in.</summary>
    public int bgIdxMoodChange;

    /// <summary>A gameplay screen is open.</summary>
    public bool isGamePlay;

    private ConfigSongDataItem? currentSongPlay;

    /// <summary>The song to play or being played. After a start it is the song of the day, or else the one played last.</summary>
    public ConfigSongDataItem? CurrentSongPlay
    {
        get => currentSongPlay ??= FindLastSong();
        set
        {
            currentSongPlay = value;
            if (value is not null)
                ListIdSongPlayed.Add(value.id);
        }
    }

    /// <summary>Where the current song was started, in the words of the analytics: "home", "replay", "battle_mode" and others.</summary>
    public string CurrentSongPlayType { get; set; } = "";

    public GAME_PLAY_MODE PlayMode { get; private set; }

    public bool IsChallengeMode => PlayMode is >= GAME_PLAY_MODE.CHALLENGE_BEGINNER and <= GAME_PLAY_MODE.CHALLENGE_MASTER;

    /// <summary>How the song of the present game is heard.</summary>
    public Session? CurrentSessionSongPlay
    {
        get;
        set
        {
            PreviousSessionSongPlay = field ?? PreviousSessionSongPlay;
            field = value;
        }
    }

    public Session? PreviousSessionSongPlay { get; private set; }

    /// <summary>The song load in progress.</summary>
    public Guid CurrentSessionSongLoading { get; set; }

    // Counters of one game
    /// <summary>Event boxes collected.</summary>
    public int BoxEventInGame { get; set; }

    public int CoinBonusPerfectStreak { get; set; }

    public int HightlessPerfect { get; set; }

    /// <summary>The run's state must outlive the scene in which it was first asked for.</summary>
    public override void OnCreate()
    {
        Node.Keep();
        TimeHelper.GameTime = GetCurrentTime;
        TimeHelper.GameUtcTime = GetCurrentUTCTime;
    }

    public void SetPlayMode(GAME_PLAY_MODE mode) => PlayMode = mode;

    public bool IsPlayingScene() => isGamePlay;

    public void SetInGamePlay(bool playing) => isGamePlay = playing;

    /// <summary>
    /// Makes <paramref name="song"/> the one that the gameplay screen will play. <see cref="SongStart"/> also tells where it was
    /// chosen.
    /// </summary>
    public void SetSongToPlay(ConfigSongDataItem song, string themes, GAME_PLAY_MODE mode, string from) =>
        new SongStart(song) { Place = detailedSongLocation, Theme = themes, Mode = mode, From = from }.Choose();

    /// <summary>Offline in Japan the player gets a notice in place of the song; returns true if it was shown.</summary>
    public bool CheckConditionPlaySongWithJapan()
    {
        if (Device.IsOnline || GeoLocationManager.Instance.GetCountryCode() != "jp")
            return false;
        SceneManager.Instance.ShowMessage(Localization.Get("1041"));
        return true;
    }

    /// <summary>Forgets the last game's counters and mood; a replay begins with it too.</summary>
    public void ResetDataForNewGame()
    {
        BoxEventInGame = 0;
        CoinBonusPerfectStreak = 0;
        HightlessPerfect = 0;
        bgIdxMoodChange = 0;
        Counter.Clear();
        DailyQuestService.Instance.ResetSession();
    }

    /// <summary>The player has tried the songs of an album.</summary>
    public void CacheWithPlayTutorialAlbum()
    {
        if (Prefs.GetInt(AlbumPlayedKey, -1) != -1)
            return;
        Prefs.SetInt(AlbumPlayedKey, 1);
        Prefs.Save();
    }

    /// <summary>The song of the day, or else the one that the player played last.</summary>
    private ConfigSongDataItem? FindLastSong()
    {
        if (ConfigManager.Instance.configSongData is null)
            return null;
        if (songOfTheDayID is { } today && QVNHelper.Instance.GetSongDataFromCache(today.Id, today.QvnId) is { } song)
            return song;
        return PlayerDataService.Instance.GetPlayerData().LastSongPlayNewID is { } last
            ? QVNHelper.Instance.GetSongDataFromCache(last.Id, last.QvnId) : null;
    }
}
