using Starlume.Engine;

namespace Starlume;

/// <summary>The themes that the player has unlocked, and the one chosen for each song. Both are preferences.</summary>
public static class ThemeOwnership
{
    /// <summary>The current song's own theme, which is always free.</summary>
    public static string SongTheme => ThemeIds.ShownFor(GlobalService.Instance.actionPhaseThemes);

    /// <summary>
    /// The theme that the current game starts with: the one chosen for the song, if the player may use it, else the usual one.
    /// </summary>
    public static string StartTheme
    {
        get
        {
            var hasChoice = IsShopEnabled && GlobalService.Instance.PlayMode == GAME_PLAY_MODE.NORMAL
                && string.IsNullOrWhiteSpace(GMTool.forcedTheme);
            var chosen = hasChoice && ChoiceKey is { } key ? Prefs.GetString(key) : "";
            return chosen.Length > 0 && (chosen == SongTheme || IsUnlocked(chosen) || PlayerDataService.Instance.GetUnLockAllFreeSongs())
                ? ThemeIds.ShownFor(chosen)
                : UsualTheme;
        }
    }

    public static bool IsShopEnabled => ConfigManager.Instance.configsFrb.themeShopConfig.themeShopEnable;

    private static string? ChoiceKey =>
        GlobalService.Instance.CurrentSongPlay is { } song ? "ChosenTheme_" + song.GetCorrectSongId() : null;

    /// <summary>The theme of a song for which none was chosen: the one equipped in the cosmetic shop, else its own.</summary>
    private static string UsualTheme => CosmeticOwnership.GameTheme ?? SongTheme;

    public static bool IsUnlocked(string themeId) => WasUnlockedInStrip(themeId) || CosmeticOwnership.Grants(themeId);

    public static bool WasUnlockedInStrip(string themeId) => Prefs.GetInt(themeId + "_Unlocked") == 1;

    /// <summary>The caller saves the preferences.</summary>
    public static void Unlock(string themeId)
    {
        Prefs.SetInt(themeId + "_Unlocked", 1);
        LogV2.Log(themeId + " is now unlocked!");
    }

    /// <summary>The current song starts with this theme from now on.</summary>
    public static void Choose(string themeId)
    {
        if (ChoiceKey is not { } key) return;
        Prefs.SetString(key, themeId == UsualTheme ? "" : themeId);
        Prefs.SaveSoon();
    }
}
