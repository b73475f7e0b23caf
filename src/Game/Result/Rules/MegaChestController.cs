using Starlume.Engine;

namespace Starlume;

/// <summary>A chest of rewards, some of them free continues. There is none to win yet.</summary>
public static class MegaChestController
{
    private const string FreeRevivesKey = "free_revive_count";

    /// <summary>The chest gave a shield, which the next tap brings out.</summary>
    public static bool waitShowShield { get; set; }

    public static int freeReviveCount
    {
        get => Prefs.GetInt(FreeRevivesKey, -1);
        set => Prefs.SetInt(FreeRevivesKey, Math.Max(0, value));
    }

    public static string getReviveType => freeReviveCount >= 1 ? "mega_reward" : "default";

    public static bool isEnable => false;

    /// <summary>The chest's popup must not open by its time-out, because a song was chosen.</summary>
    public static bool blockPopupTimeOut { get; set; }

    public static bool isInrewardTime { get; set; }

    /// <summary>Null when no song of the reward was clicked.</summary>
    public static int? idSongClickedInReward { get; set; }

    /// <summary>A full-screen ad has been shown, which will count towards the chest.</summary>
    public static void HandleEventAdsFS() { }

    public static bool isMegaUnlocked(int songId) => false;
}
