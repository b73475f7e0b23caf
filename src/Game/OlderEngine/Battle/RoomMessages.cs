using System.Collections;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz.Online;

/// <summary>
/// Brings the server's word about the room to the message bus, where the older battle screen listens. The server hears that the song is
/// ready and when the player is out, but no score.
/// </summary>
public class RoomMessages : ClientHandler
{
    /// <summary>The server takes out who is silent for half a minute.</summary>
    private const double SignSeconds = 10;

    public LevelLoader levelLoader = null!;

    private Routine? _signs;

    public override void OnEnable()
    {
        base.OnEnable();
        levelLoader.OnSongParsed += TellReady;
        UntilDisabled(() => levelLoader.OnSongParsed -= TellReady);
        this.Listen(MessageBusType.OnMeDieOnline, TellLoss);
    }

    public override void OnRoomSyncStatus(RoomServerData room) => Tell(MessageBusType.Evt_Room_Sync_Status);
    public override void OnRoomReadyToPlay()
    {
        Tell(MessageBusType.Evt_Room_Ready_To_Play);
        _signs ??= StartRoutine(GiveSigns());
    }

    public override void OnRoomSyncBehavior(RoomServerData room) => Tell(MessageBusType.Evt_SyncBehaviorToRoom);
    public override void OnRoomFinish(RoomServerData room) => Tell(MessageBusType.Evt_Room_Finish);
    public override void OnRoomErrorToPlay() => Tell(MessageBusType.Evt_Room_Error_To_Play);
    public override void OnPlayerWasKicked(ReasonKickOut reason) => Tell(MessageBusType.Evt_Kick_out);
    public override void OnDisconnected() => Tell(MessageBusType.Evt_Online_Disconnect);

    private static void Tell(MessageBusType type) => MessageBus.Annouce(new Message(type));

    private void TellReady(bool isSucceed)
    {
        if (isSucceed) Ready2Play();
    }

    private void TellLoss()
    {
        StopRoutine(_signs);
        PlayerDie(0);
    }

    private IEnumerator GiveSigns()
    {
        while (true)
        {
            yield return Wait.RealSeconds(SignSeconds);
            SyncScore(0);
        }
    }
}
