using Starlume.Engine;

namespace Starlume;

/// <summary>The older popup around the player boards. Its file has another name, since some disks ignore case.</summary>
public sealed class LeaderBoardPopup : SSController
{
    public Node leaderBoard = null!;

    public override void OnShow() => leaderBoard.Active = true;

    [Bindable]
    public override void OnKeyBack() => OnClose();
}
