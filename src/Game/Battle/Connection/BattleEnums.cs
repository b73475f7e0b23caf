namespace Mutiplayer;

/// <summary>A custom room or a quick match.</summary>
public enum ROOM_TYPE { NORMAL = 1, RANK = 2 }

public enum ROOM_STATUS { OPEN = 1, WAIT_SYNC = 2, RUNNING = 3, FINISH = 4, CLOSED = 5 }

public enum PLAYER_VIEW_STATUS { WAIT = 0, RUNNING = 1, DIE = 2, OUT_ROOM = 3 }

/// <summary>The kind of match for which the connection was opened.</summary>
public enum MutiplayerMode { QuickMatch = 0, CustomMatch = 1 }

/// <summary>What a player asks of the battle server.</summary>
public enum RequestType
{
    Login = 1,
    RequestRoomList = 2,
    GetRoomInfo = 3,
    KickOut = 4,
    ChooseSong = 5,
    AutoPlay = 6,
    CreateRoom = 7,
    JoinRoom = 8,
    LeaveRoom = 9,
    Chat = 10,
    SyncScore = 11,
    Move2GamePlay = 12,
    Ready2Play = 13,
    JoinQuickMatch = 14,
    PlayerMiss = 15,
    PlayerInfo = 16,
    FetchRoom = 17,
    UpdateProfile = 18,
    ResetSong = 19,
    ReportUser = 20,
    Emoticon = 21,
}

/// <summary>The "result_code" of an answer.</summary>
public enum ResponseType
{
    Unknow = 0,
    Ok = 1,
    ServerMaintain = 2,
    Room_Not_Exist = 3,
    Room_Playing = 4,
    Room_Full = 5,
    Wrong_Password = 6,
    LogIn_Fail = 7,
}

/// <summary>Why the server took a player out of a room.</summary>
public enum ReasonKickOut { OwnerKicked = 1, TimeOutReady = 2, RoomClosed = 3, TimeOutSyncScore = 4 }

/// <summary>The "type" of a message that the server sends on its own.</summary>
public enum MessageTypeFromServer
{
    Unknow = 0,
    OnRoomInfoStatus = 1,
    OnRoomChat = 2,
    OnPlayerWasKicked = 3,
    OnRoomMove2GamePlay = 4,
    OnRoomChangedMode = 5,
    OnRoomUpdateSongInfo = 6,
    OnRoomSyncStatus = 7,
    OnRoomReadyToPlay = 8,
    OnRoomSyncBehavior = 9,
    OnRoomErrorToPlay = 10,
    OnRoomFinish = 11,
    OnServerMaintain = 12,
    OnRoomResetSong = 13,
    OnReported = 14,
    OnRoomEmo = 15,
}
