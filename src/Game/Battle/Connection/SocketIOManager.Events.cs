/*
 * Turns what the socket client reports into events for the game. Connect subscribes the callbacks
 * for open, close, error and message; those with work for the game pass it to Queue, which runs it
 * on the main thread. Dispatch then chooses by the message's "type", brings Room or the player's
 * ban up to date, and only afterwards raises the event, so handlers see the new state.
 */
using System.Text.Json.Nodes;
using Starlume;
using Starlume.Engine;

namespace Mutiplayer;

// What the server tells on its own.
public sealed partial class SocketIOManager
{
    public event Action? OnConnected;

    /// <summary>Never raised: a lost connection needs a new <see cref="Connect"/> and login.</summary>
    public event Action? OnReconnected { add { } remove { } }

    /// <summary>
    /// Not raised when the game itself calls Close, which removes the callbacks first and drops
    /// work still queued.
    /// </summary>
    public event Action? OnDisconnected;

    // The room is always the manager's own record, after the message was merged into it.
    public event Action<RoomServerData>? OnRoomInfoStatus;
    public event Action<string, string>? OnRoomChat; // sid, content
    public event Action<ReasonKickOut>? OnPlayerWasKicked;
    public event Action<RoomServerData>? OnRoomMove2GamePlay;
    public event Action<RoomServerData>? OnRoomChangedMode;
    public event Action<DataSongInfor>? OnRoomUpdateSongInfo;
    public event Action? OnRoomResetSong;
    public event Action<RoomServerData>? OnRoomSyncStatus;
    public event Action? OnRoomReadyToPlay;
    public event Action<RoomServerData>? OnRoomSyncBehavior;
    public event Action? OnRoomErrorToPlay;
    public event Action<RoomServerData>? OnRoomFinish;
    public event Action? OnServerMaintain;
    public event Action? OnReported;
    public event Action<string, int>? OnRoomEmo; // sid, emo

    private void OnOpen(JsonNode? data)
    {
        Opened();
        Queue(() => OnConnected?.Invoke());
    }

    private void OnClose(JsonNode? data)
    {
        // Ends the wait that Connect began, in case no "open" came before.
        Opened();
        Queue(() =>
        {
            // The handlers go first because Close clears Room, sid and isLogin, which they may
            // still read.
            OnDisconnected?.Invoke();
            Close();
        });
    }

    /// <summary>
    /// An error alone changes nothing here; the game's state is ended by "close".
    /// </summary>
    private void OnError(JsonNode? data) { }

    private void OnMessage(JsonNode? data)
    {
        if (data is JsonObject message) Queue(() => Dispatch(message));
    }

    /// <summary>Runs in the next pass of the main thread, unless the connection has been replaced by then.</summary>
    private void Queue(Action work)
    {
        // Remembered on arrival and compared when the work runs: if Close comes in between, client
        // is null and a late message cannot bring back a Room.
        var source = client;
        MainThread.Do(() =>
        {
            if (source != null && source == client) work();
        });
    }

    private void Dispatch(JsonObject message)
    {
        if (message.Whole("type") is not { } type) return;
        // Merge and the song update rely on a room being there.
        Room ??= new();
        switch ((MessageTypeFromServer)type)
        {
            case MessageTypeFromServer.OnRoomInfoStatus:
                Merge(message, OnRoomInfoStatus);
                break;
            case MessageTypeFromServer.OnRoomChat:
                // An option below 0 turns the chat off, and its messages are dropped.
                if (AbtestController.Instance.GetOptionAb(ABName.AB_CUSTOM_MATCH_CHAT) < 0) break;
                if (message.Text("sid") is { } author && message.Text("content") is { } content) OnRoomChat?.Invoke(author, content);
                break;
            case MessageTypeFromServer.OnPlayerWasKicked:
                // Cleared before the event, so a handler already finds no room; a message without
                // a reason counts as RoomClosed.
                Room = null;
                OnPlayerWasKicked?.Invoke((ReasonKickOut)(message.Whole("reason") ?? (int)ReasonKickOut.RoomClosed));
                break;
            case MessageTypeFromServer.OnRoomMove2GamePlay:
                Merge(message, OnRoomMove2GamePlay);
                break;
            case MessageTypeFromServer.OnRoomChangedMode:
                Merge(message, OnRoomChangedMode);
                break;
            case MessageTypeFromServer.OnRoomUpdateSongInfo:
                // A new record, so that members absent from the message do not keep the previous
                // song's values. The song's members lie in the message itself here, not under
                // "songData".
                Room.songData = new();
                Room.songData.AppendJsonObject(message);
                OnRoomUpdateSongInfo?.Invoke(Room.songData);
                break;
            case MessageTypeFromServer.OnRoomSyncStatus:
                Merge(message, OnRoomSyncStatus);
                break;
            case MessageTypeFromServer.OnRoomReadyToPlay:
                OnRoomReadyToPlay?.Invoke();
                break;
            case MessageTypeFromServer.OnRoomSyncBehavior:
                Merge(message, OnRoomSyncBehavior);
                break;
            case MessageTypeFromServer.OnRoomErrorToPlay:
                OnRoomErrorToPlay?.Invoke();
                break;
            case MessageTypeFromServer.OnRoomFinish:
                Merge(message, OnRoomFinish);
                break;
            case MessageTypeFromServer.OnServerMaintain:
                OnServerMaintain?.Invoke();
                break;
            case MessageTypeFromServer.OnRoomResetSong:
                OnRoomResetSong?.Invoke();
                break;
            case MessageTypeFromServer.OnReported:
                TakeBan(message);
                OnReported?.Invoke();
                break;
            case MessageTypeFromServer.OnRoomEmo:
                // Only a missing number is refused; emo 0 is passed on.
                if (message.Text("sid") is { } sender && message.Whole("emo") is { } emo) OnRoomEmo?.Invoke(sender, emo);
                break;
        }
    }

    /// <summary>
    /// Handlers receive the manager's own object, not a copy, so a room they keep changes with
    /// later messages.
    /// </summary>
    private void Merge(JsonObject message, Action<RoomServerData>? handlers)
    {
        var room = Room!;
        room.AppendJsonObject(message);
        handlers?.Invoke(room);
    }

    private static void TakeBan(JsonObject message)
    {
        if (PlayerDataService.Instance.CurrentBattleUser is not { } user || message.Whole("banTime") is not { } seconds) return;
        // The seconds count from this message, so the present time is stored with them; the two
        // belong together.
        user.banTime = seconds;
        PlayerDataService.Instance.timeSinceLoginBM = (float)Clock.RealTime;
    }
}
