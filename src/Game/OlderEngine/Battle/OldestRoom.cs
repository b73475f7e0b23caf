/*
 * Passes the room's messages on to the battle screen by direct calls, from the list of players
 * through the start to the finish. A refused start and a kick are both handled as a lost
 * connection.
 */
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Zelltone.Rovevazaz.Online;

/// <summary>Leads the oldest battle screen through the battle, since it hears only of a lost connection.</summary>
public sealed class OldestRoom : RoomMessages
{
    public OnlMainGameController screen = null!;

    private bool _isFinished;

    public override void OnRoomSyncStatus(RoomServerData room)
    {
        if (screen.currentState != OlderGameScreen.UIState.TransitioningToGamePlay) screen.RefreshListPlayer();
    }

    public override void OnRoomReadyToPlay()
    {
        // Keeps the base's routine that sends the server regular signs of life.
        base.OnRoomReadyToPlay();
        screen.BeginBattle();
    }

    public override void OnRoomSyncBehavior(RoomServerData room) => screen.inGamePlayerControll.Refresh();
    public override void OnRoomErrorToPlay() => OnDisconnected();
    public override void OnPlayerWasKicked(ReasonKickOut reason) => OnDisconnected();

    public override void OnRoomFinish(RoomServerData room)
    {
        if (_isFinished) return;
        _isFinished = screen.onFinishRom = true;
        // After a game over the result takes its final text at once; otherwise the winner's
        // celebration runs first and ends in the same call.
        if (screen.gamelogic.gameState == GameState.GameOver) screen.result.OnFinish();
        else screen.StartRoutine(screen.IEFinishGame());
    }
}
