namespace Starlume;

/// <summary>
/// What the screens of one run of the game share: the song to play and its mode, counters of the run,
/// the server clock, and flags that screens leave for one another.
/// </summary>
public partial class GlobalService : SingletonMono<GlobalService>
{
    private ConfigSongDataItem? currentSongPlay;
    private GAME_PLAY_MODE playmode;

    /// <summary>Theme id of the current song, trimmed and in upper case.</summary>
    public string actionPhaseThemes = "NORMAL";

    /// <summary>Origin of the play, as the caller of <see cref="SetSongToPlay"/> named it.</summary>
    public string songPlayFrom = "";

    /// <summary>The player came from the home, so that tabs without a name of their own count as it.</summary>
    public bool isSetToHome = true;

    public ConfigSongDataItem? CurrentSongPlay
    {
        get => currentSongPlay;
        set => currentSongPlay = value;
    }

    /// <summary>Where the current song was started, in the words of the analytics: "home", "replay", "battle_mode" and others.</summary>
    public string CurrentSongPlayType { get; set; } = "";

    public GAME_PLAY_MODE PlayMode => playmode;

    public bool IsChallengeMode => playmode is >= GAME_PLAY_MODE.CHALLENGE_BEGINNER and <= GAME_PLAY_MODE.CHALLENGE_MASTER;

    public void SetPlayMode(GAME_PLAY_MODE mode) => playmode = mode;

    /// <summary>Makes <paramref name="song"/> the song that the gameplay screen will play.</summary>
    public void SetSongToPlay(ConfigSongDataItem song, string themes, GAME_PLAY_MODE mode, string from)
    {
        CurrentSongPlay = song;
        songPlayFrom = from;
        actionPhaseThemes = themes.Trim().ToUpperInvariant();
        playmode = mode;
    }
}
