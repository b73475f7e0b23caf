using Starlume.Engine;

namespace Starlume;

/// <summary>A player on the panel that waits for everybody to be ready.</summary>
public sealed class PlayerItemView : PlayerCard
{
    /// <summary>Shown while the player's song is still loading.</summary>
    public Node[] stateWait = [];
    public Node[] stateReady = [];
    public UiText playerName = null!;
    public UiText rank = null!;

    public void InitUI(string ownSid, ServerPlayerView? player)
    {
        Node.Active = player != null;
        if (player == null) return;
        playerName.Text = player.user_name;
        rank.Text = player.SeasonRank();
        ShowUIState(player.status != (int)PLAYER_VIEW_STATUS.WAIT);
        ShowFace(ownSid, player);
    }

    public void ShowUIState(bool isReady)
    {
        foreach (var node in stateWait) node.Active = !isReady;
        foreach (var node in stateReady) node.Active = isReady;
    }
}
