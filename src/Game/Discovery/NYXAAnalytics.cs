using Starlume.Engine;

namespace Starlume;

/// <summary>What a personalisation model would know of the player. No model is loaded, so only the two flags are kept.</summary>
public static class NYXAAnalytics
{
    public static void SetLeadboardSong_click() => Prefs.SetInt("NYXA_IS_LEADERBOARD_SONG_CLICK", 1);

    public static void SetBattleModePlay() => Prefs.SetInt("NYXA_IS_BATTLE_MODE_PLAY", 1);

    /// <summary>Counts nothing without a model. May be called on any thread.</summary>
    public static void CountEvent(string name, Dictionary<string, object> data)
    {
    }
}
