/*
 * Adds rows to the testers' menu that start the older engine, set its options and steer a running
 * game. Theme and difficulty are only stored as preferences when chosen; PlaySong reads them,
 * applies them to a song and opens the game screen. A change of either therefore shows at the next
 * start from this menu, not in a game that is on.
 */
using Starlume;
using Starlume.Engine;
using static Starlume.GMGroup;

namespace Zelltone.Rovevazaz;

/// <summary>Players cannot reach the older engine; testers play their last song on it.</summary>
internal sealed class OlderEngineGMRows : IGMRows
{
    /// <summary>
    /// Both hold an index: the theme's into BackdropLoader.Themes, the difficulty's cast straight
    /// to the enum. Reordering either list changes what a stored choice means.
    /// </summary>
    private const string ThemeKey = "gm_older_theme", DifficultyKey = "gm_older_difficulty";

    /// <summary>Templates of the battle's screen.</summary>
    private static readonly string[] BattleScreens = ["GamePlayOnline", "GamePlayOnlineSyncOp3", "GamePlayOnlineOldest"];

    /// <summary>
    /// Reading this builds new rows, but their values are fetched through the delegates when asked
    /// for. In the battle row a screen that is not listed gives index -1, which Math.Max turns into
    /// 0, "current".
    /// </summary>
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(Play, "Older engine: play", static () => PlaySong(GAME_PLAY_MODE.NORMAL)),
        new GMCall(Play, "Older engine: try a theme", static () => PlaySong(GAME_PLAY_MODE.TRIALTHEMES)),
        new GMChoice(Play, "Older engine: theme", BackdropLoader.Themes, static () => Prefs.GetInt(ThemeKey),
            static index => Prefs.SetInt(ThemeKey, index)),
        new GMChoice(Play, "Older engine: difficulty", [.. Enum.GetNames<Difficulty>().Take((int)Difficulty.NUM_TYPE)],
            static () => Prefs.GetInt(DifficultyKey, (int)Difficulty.Advanced), static index => Prefs.SetInt(DifficultyKey, index)),
        new GMSwitch(Play, "Older engine: the generation before it", static () => ConfigManager.Instance.configs.useBackupGamePlay,
            static isOn => ConfigManager.Instance.configs.useBackupGamePlay = isOn),
        GMSwitch.Pref(Play, "Older engine: first-play tutorial", MainGameSceneControllerSyncOp3.TutorialKey),
        GMSwitch.Pref(Play, "Older engine: own continue popup", ContinuePopUpControllerSyncOp3.SwitchKey),
        new GMChoice(Play, "Battles: generation", ["current", "older", "oldest"],
            static () =>
                Math.Max(0, Array.IndexOf(BattleScreens, SceneManager.Instance.Generations.GetValueOrDefault(Scenes.GamePlayOnline))),
            static index => SceneManager.Instance.Generations[Scenes.GamePlayOnline] = BattleScreens[index]),
        new GMSwitch(Play, "Older engine: notes press themselves", static () => GameConsts.isPlayAuto,
            DororIduduzizuGamePlay.GMSetAutoPlay),
        new GMCall(Play, "Older engine: let the song play itself",
            static () => InGameUIControllerSyncOp3.Instance.IfAlive()?.PlayAutoGame()),
        new GMCall(Play, "Older engine: log notes and sound", static () => InGameUIControllerSyncOp3.Instance.IfAlive()?.test()),
        new GMCall(Play, "Older engine: pause", DororIduduzizuGamePlay.GMPauseGame),
        new GMCall(Play, "Older engine: continue", DororIduduzizuGamePlay.GMContinueGame),
    ];

    private static void PlaySong(GAME_PLAY_MODE mode)
    {
        var session = GlobalService.Instance;
        // Falls back to the first song of the configuration; with no song at all, nothing opens.
        if ((session.CurrentSongPlay ?? ConfigManager.Instance.configSongData?.records.FirstOrDefault()) is not { } song) return;
        // Written to the song object itself, not to a copy made here.
        song.difficult = (Difficulty)Prefs.GetInt(DifficultyKey, (int)Difficulty.Advanced);
        new SongStart(song) { Theme = BackdropLoader.Themes[Prefs.GetInt(ThemeKey)], Mode = mode }.Choose();
        // Comes after the choice, because the screen loads the session's current song as soon as
        // it is enabled.
        MainGameSceneControllerSyncOp3.Open();
    }
}
