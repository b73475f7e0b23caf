using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The friends' board of the oldest menu: the player between the two nearest friends. It leads to the leaderboard overlay.
/// </summary>
public sealed class LeaderBoardHome : LeaderBoardHomeUGUI
{
    protected override string Location => "ldb";

    /// <summary>Only the sign-in's own messages end the wait for it.</summary>
    protected override double LoginSeconds => double.PositiveInfinity;

    protected override bool NeedsData => false;

    protected override void OpenLeaderboard()
    {
        if (MergeSceneUI.Instance.Alive()) MergeSceneUI.Instance.OpenLeaderBoard();
        else SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, MergeSceneType.LEADERBOARD);
    }
}

public sealed class LeaderBoardHomeItem : LeaderBoardHomeItemUGUI;

/// <summary>The older song list's row with the friends' board.</summary>
public sealed class ItemLeaderBoard : ItemInSongList
{
    public LeaderBoardHome ldBoardHome = null!;

    public override void OnEnable() => ldBoardHome.SetActive();
}
