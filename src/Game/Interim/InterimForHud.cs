// What the bar and the continue popup ask of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

/// <summary>A chest of rewards; some of them are free continues.</summary>
internal static class MegaChestController
{
    public static int freeReviveCount
    {
        get => Prefs.GetInt("free_revive_count", -1);
        set => Prefs.SetInt("free_revive_count", Math.Max(0, value));
    }

    public static string getReviveType => freeReviveCount >= 1 ? "mega_reward" : "default";
}

/// <summary>An ad that fills the screen, with a reward that grows from ad to ad.</summary>
internal static class ProgressionFSReward
{
    public static void ShowProgressionFS(bool isProgressionFlow, Action completed, bool isRewardable, string screenName, string placement) => completed();
}
