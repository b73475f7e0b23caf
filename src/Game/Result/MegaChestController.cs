using Starlume.Engine;

namespace Starlume;

/// <summary>A chest of rewards, some of them free continues. There is none to win yet.</summary>
public static class MegaChestController
{
    private const string FreeRevivesKey = "free_revive_count";

    public static int freeReviveCount
    {
        get => Prefs.GetInt(FreeRevivesKey, -1);
        set => Prefs.SetInt(FreeRevivesKey, Math.Max(0, value));
    }

    public static string getReviveType => freeReviveCount >= 1 ? "mega_reward" : "default";
}
