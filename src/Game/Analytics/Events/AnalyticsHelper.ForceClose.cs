using Starlume.Engine;

namespace Starlume;

/// <summary>At a pause the game may be killed: what was on the screen is stored then, and the next start reports it.</summary>
public sealed partial class AnalyticsHelper
{
    private const string ForceClosedSongKey = "PREF_FORCE_CLOSE_SONG_RESULT";
    private const string ForceClosedSceneKey = "PREF_FORCE_CLOSE_SCENE_POPUP";
    private const string SongForceClose = "song_force_close";

    public static void StoreSongForceCloseParams()
    {
        // The result of a battle lies over its board, and has reported the game.
        if (!IsInGameplay() || GlobalService.Instance is not { isGamePlay: true, CurrentSongPlay: { } song }) return;
        var mode = GetModeLog(song) == "online" ? "battle_mode" : NormalMode;
        Remember(ForceClosedSongKey, EventText.Json(GetSongResultParams(song, mode, SongForceClose, paramsOnly: true)));
    }

    public static void StoreSceneForceClose() => Remember(ForceClosedSceneKey, ScenePopupTracking.GetCurrentScenePopup());

    /// <summary>A stored text that cannot be read stays where it is.</summary>
    public static void LogSongForceClose()
    {
        CheckLogForceTutorialForceClose();
        if (Prefs.GetString(ForceClosedSongKey) is not { Length: > 0 } stored || EventText.ParseJson(stored) is not { } data) return;
        LogNormalAnalyticMultipleKeyValue(SongForceClose, data);
        TakeCount(SongForceClose);
        Forget(ForceClosedSongKey);
    }

    /// <summary>Reports a tutorial that the player replayed from the settings and did not finish.</summary>
    public static void CheckLogForceTutorialForceClose()
    {
        const string state = GameConsts.ForcedTutorialKey;
        if (Prefs.GetInt(state) < 1) return;
        Store(state, 0);
        Send(SongForceClose, "tutorial_setting");
    }

    public static void LogSceneForceClose()
    {
        var screen = Prefs.GetString(ForceClosedSceneKey);
        if (string.IsNullOrWhiteSpace(screen)) return;
        Send("screen_force_close", screen);
        Forget(ForceClosedSceneKey);
    }

    /// <summary>The player has closed the game, so nothing was killed. A song that this cuts short has no other report.</summary>
    private static void ForgetForceClose()
    {
        Forget(ForceClosedSceneKey);
        if (!IsInGameplay() || GlobalService.Instance is not { isGamePlay: true }) Forget(ForceClosedSongKey);
    }

    private static void Remember(string key, string text)
    {
        if (string.IsNullOrWhiteSpace(text)) return;
        Prefs.SetString(key, text);
        Prefs.Save();
    }

    private static void Forget(string key)
    {
        Prefs.Delete(key);
        Prefs.SaveSoon();
    }
}
