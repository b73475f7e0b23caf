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
}
