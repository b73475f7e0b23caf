using Starlume.Engine;

namespace Mutiplayer;

/// <summary>
/// Base of everything that takes part in battles: the requests to the server as operations, and the server's events as
/// handlers to override. The handlers run while the component is active.
/// </summary>
public partial class ClientHandler : Component
{
    /// <summary>The last request that this component sent; errors are reported with it.</summary>
    [NotAuthored] public RequestType currentRequestType;

    public RoomServerData? Room => Manager?.Room;

    public string Sid => Manager?.sid ?? "";

    public MutiplayerMode mode => Manager?.mode ?? default;

    public bool isLogin => Manager is { isLogin: true };

    /// <summary>Null once the game has ended.</summary>
    private static SocketIOManager? Manager => SocketIOManager.Instance;

    public override void OnEnable() => RegisterEvent();

    public override void OnDisable() => UnregisterEvent();

    /// <summary>Adds the handlers to the manager's events; a component is never subscribed twice.</summary>
    public void RegisterEvent()
    {
        UnregisterEvent();
        if (Manager is not { } manager) return;
        manager.OnConnected += OnConnected;
        manager.OnDisconnected += OnDisconnected;
        manager.OnRoomInfoStatus += OnRoomInfoStatus;
        manager.OnRoomMove2GamePlay += OnRoomMove2GamePlay;
        manager.OnRoomChat += OnRoomChat;
        manager.OnPlayerWasKicked += OnPlayerWasKicked;
        manager.OnRoomChangedMode += OnRoomChangedMode;
        manager.OnRoomFinish += OnRoomFinish;
        manager.OnRoomEmo += OnRoomEmo;
        manager.OnRoomErrorToPlay += OnRoomErrorToPlay;
        manager.OnRoomReadyToPlay += OnRoomReadyToPlay;
        manager.OnRoomSyncBehavior += OnRoomSyncBehavior;
        manager.OnRoomSyncStatus += OnRoomSyncStatus;
        manager.OnRoomUpdateSongInfo += OnRoomUpdateSongInfo;
        manager.OnRoomResetSong += OnRoomResetSong;
        manager.OnServerMaintain += OnServerMaintain;
        manager.OnReported += OnReported;
    }

    /// <summary>Screens also call it when they leave because the connection is lost or the server is being maintained.</summary>
    public void UnregisterEvent()
    {
        if (Manager is not { } manager) return;
        manager.OnConnected -= OnConnected;
        manager.OnDisconnected -= OnDisconnected;
        manager.OnRoomInfoStatus -= OnRoomInfoStatus;
        manager.OnRoomMove2GamePlay -= OnRoomMove2GamePlay;
        manager.OnRoomChat -= OnRoomChat;
        manager.OnPlayerWasKicked -= OnPlayerWasKicked;
        manager.OnRoomChangedMode -= OnRoomChangedMode;
        manager.OnRoomFinish -= OnRoomFinish;
        manager.OnRoomEmo -= OnRoomEmo;
        manager.OnRoomErrorToPlay -= OnRoomErrorToPlay;
        manager.OnRoomReadyToPlay -= OnRoomReadyToPlay;
        manager.OnRoomSyncBehavior -= OnRoomSyncBehavior;
        manager.OnRoomSyncStatus -= OnRoomSyncStatus;
        manager.OnRoomUpdateSongInfo -= OnRoomUpdateSongInfo;
        manager.OnRoomResetSong -= OnRoomResetSong;
        manager.OnServerMaintain -= OnServerMaintain;
        manager.OnReported -= OnReported;
    }

    public bool IsConnected() => Manager?.IsConnected() ?? false;

    /// <summary>The player is the host of the room.</summary>
    public bool IsOwner() => Room is { } room && Sid == room.owner;

    /// <summary>The player's own record in the room, or null.</summary>
    public ServerPlayerView? GetCurrentPlayer() => Room?.GetPlayer(Sid);

    public void Connect(MutiplayerMode mode) => Manager?.Connect(mode);

    public void Close() => Manager?.Close();

    public void CheckInternet(Action<bool> callback)
    {
        if (Manager is { } manager) StartRoutine(manager.CheckInternetConnection(callback));
    }

    public virtual void OnConnected() { }

    /// <summary>Never called, because nothing reconnects on its own.</summary>
    public virtual void OnReconnected() { }

    public virtual void OnDisconnected() { }
    public virtual void OnRoomInfoStatus(RoomServerData room) { }
    public virtual void OnRoomMove2GamePlay(RoomServerData room) { }
    public virtual void OnRoomChat(string sid, string content) { }
    public virtual void OnPlayerWasKicked(ReasonKickOut reason) { }
    public virtual void OnRoomChangedMode(RoomServerData room) { }
    public virtual void OnRoomFinish(RoomServerData room) { }
    public virtual void OnRoomEmo(string sid, int emo) { }
    public virtual void OnRoomErrorToPlay() { }
    public virtual void OnRoomReadyToPlay() { }
    public virtual void OnRoomSyncBehavior(RoomServerData room) { }
    public virtual void OnRoomSyncStatus(RoomServerData room) { }
    public virtual void OnRoomUpdateSongInfo(DataSongInfor song) { }
    public virtual void OnRoomResetSong() { }
    public virtual void OnServerMaintain() { }
    public virtual void OnReported() { }
}
