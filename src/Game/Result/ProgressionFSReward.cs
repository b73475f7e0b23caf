namespace Starlume;

/// <summary>An ad that fills the screen, with a reward that grows from ad to ad. It is over as soon as it is asked for.</summary>
public static class ProgressionFSReward
{
    public static void ShowProgressionFS(bool isProgressionFlow, Action completed, bool isRewardable, string screenName, string placement) => completed();
}
