/*
 * Fills a popup with one player's figures when OnSet receives a ServerPlayerView, and closes at
 * once on any other data, null included.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What a player of a battle room has achieved. It is opened with the player's record.</summary>
public sealed class InfoPopUp : StateView
{
    public PlayerCard card = null!;
    public UiText lbName = null!;
    public UiText lbLevel = null!;
    public UiText lbWin = null!;
    public UiText lbLose = null!;
    public UiText lbCrow = null!;
    public UiText lbElo = null!;

    public override void OnSet(object? data)
    {
        if (data is ServerPlayerView player) ResetUI(player);
        else Close();
    }

    /// <summary>
    /// Copies the values as they are now; a later change to the record shows only after another
    /// call.
    /// </summary>
    public void ResetUI(ServerPlayerView player)
    {
        lbName.Text = player.user_name;
        lbLevel.Text = $"{player.level}";
        lbWin.Text = $"{player.win}";
        lbLose.Text = $"{player.lose}";
        lbCrow.Text = $"{player.crown}";
        lbElo.Text = $"{player.elo}";
        card.ShowFace(SocketIOManager.Instance.sid, player);
    }
}
