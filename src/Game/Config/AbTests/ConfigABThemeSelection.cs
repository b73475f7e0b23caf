/*
 * Answers whether theme selection is open, by combining the player's A/B options with the current
 * session, the VIP pass and the connection. The answers are worked out anew on each read, while
 * the V2 settings are kept after the first one. RunSelectionTheme builds on RunSelectionThemeV2,
 * and both rely on RunOnlySongListAndThemeDefault.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Whether the player may choose a theme before a game.</summary>
public static class ConfigABThemeSelection
{
    private static SelectionThemeV2Config? _configTheme;

    public const string themePlayedName = "DEFAULT";

    /// <summary>Where the player came from to the theme screens; they write and read it.</summary>
    public static string EventFromTheme = "";

    /// <summary>
    /// The first read fixes the source for the run, so it must come after RunAbSystem; earlier, the
    /// player counts as outside the test and the global settings would stick.
    /// </summary>
    public static SelectionThemeV2Config configTheme =>
        _configTheme ??= Option(ABName.AB_THEME_SELECTION_V2) != -1
            ? AbtestController.Instance.ReadOption<SelectionThemeV2Config>(ABName.AB_THEME_SELECTION_V2)
            : ConfigManager.Instance.configsFrb.globalConfig.configSelectionThemeV2;

    public static bool HasInternet => Device.IsOnline;

    /// <summary>
    /// The V2 route needs no VIP pass, but it counts here only for a player who is in
    /// AB_THEME_SELECTION too.
    /// </summary>
    public static bool RunSelectionTheme =>
        Option(ABName.AB_THEME_SELECTION) != -1 && (RunSelectionThemeV2 || (HasInternet && IsVipWithDefaultTheme));

    public static bool RunSelectionThemeV2
    {
        get
        {
            if (!HasInternet || Option(ABName.AB_THEME_SELECTION_V2) == -1 || !RunOnlySongListAndThemeDefault)
                return false;
            // A limit of -1 is switched off. With levelX -1 and songStartX 5, selection opens at
            // the fifth song start.
            if (configTheme.levelX == -1)
                return GlobalService.Instance.GetSongStartTotal(false) >= configTheme.songStartX;
            // The level decides only when songStartX is -1; with songStartX 5 and levelX 3 the
            // answer is false at any level.
            return configTheme.songStartX == -1 && PlayerDataService.Instance.GetPlayerData().Level >= configTheme.levelX;
        }
    }

    public static bool RunSelectionThemeTiles => Option(ABName.AB_THEME_TILES_SELECTION) != -1 && IsVipWithDefaultTheme;

    public static string RunSelectionThemeData => AbtestController.Instance.GetDataOptionAb(ABName.AB_THEME_SELECTION);
    public static string RunSelectionThemeV2Data => AbtestController.Instance.GetDataOptionAb(ABName.AB_THEME_SELECTION_V2);
    public static string RunSelectionThemeTilesData => AbtestController.Instance.GetDataOptionAb(ABName.AB_THEME_TILES_SELECTION);

    /// <summary>The current game is an ordinary one: from the song list, in the default theme.</summary>
    public static bool RunOnlySongListAndThemeDefault
    {
        get
        {
            var session = GlobalService.Instance;
            // Without a current song the last check passes, because null is neither of the pack
            // types.
            return session.actionPhaseThemes.ToLowerInvariant() is "default" or "effect_01"
                && session.PlayMode != GAME_PLAY_MODE.TRIALTHEMES
                && !session.IsChallengeMode
                && session.CurrentSongPlay?.Types_S is not (SongTypes.PACK_POPULAR or SongTypes.PACK_POPULAR_NOR);
        }
    }

    private static bool IsVipWithDefaultTheme => PlayerDataService.Instance.GetVipPass() && RunOnlySongListAndThemeDefault;

    private static int Option(ABName test) => AbtestController.Instance.GetOptionAb(test);
}
