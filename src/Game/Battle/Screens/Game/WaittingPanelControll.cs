using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows who is ready while the songs of the others load. The server ends a wait that takes too long.</summary>
public sealed class WaittingPanelControll : ClientHandler
{
    /// <summary>One for each seat.</summary>
    public List<PlayerItemView> listPlayerOnline = [];
    public UiText timerTxt = null!;

    /// <summary>Seconds that are left. The number is only shown.</summary>
    public int waitTime = 35;

    private bool _hasToldLoss;

    public override void OnEnable()
    {
        base.OnEnable();
        StartRoutine(CountDown());
    }

    public void RefreshSyncUI()
    {
        Node.Active = true;
        if (CheckRoomNull()) return;
        var players = Room!.list_player_view ?? [];
        for (var i = 0; i < listPlayerOnline.Count; i++) listPlayerOnline[i].InitUI(Sid, players.ElementAtOrDefault(i));
    }

    /// <summary>Leads the player home when the room is gone; returns whether it is.</summary>
    public bool CheckRoomNull()
    {
        if (Room != null) return false;
        if (!_hasToldLoss) BattleNotice.Show("188", BattleNotice.GoHome);
        _hasToldLoss = true;
        return true;
    }

    private IEnumerator CountDown()
    {
        while (true)
        {
            timerTxt.Text = $"{waitTime}";
            if (waitTime <= 0) yield break;
            yield return Wait.Seconds(1);
            waitTime--;
        }
    }
}
