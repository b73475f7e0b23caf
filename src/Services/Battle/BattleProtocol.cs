namespace Starlume.Services;

// The numbers of the battle protocol; the game has the same ones.

/// <summary>What players ask of the battle server.</summary>
public enum BattleRequest
{
    Login = 1,
    RoomList = 2,
    KickOut = 4,
    ChooseSong = 5,
    AutoStart = 6,
    CreateRoom = 7,
    JoinRoom = 8,
    LeaveRoom = 9,
    Chat = 10,
    Score = 11,
    StartGame = 12,
    Ready = 13,
    QuickMatch = 14,
    Death = 15,
    FetchRoom = 17,
    UpdateProfile = 18,
    ResetSong = 19,
    Report = 20,
    Emoticon = 21,
}

/// <summary>The "result_code" of an answer.</summary>
public enum BattleResult
{
    Unknown = 0, Ok = 1, Maintenance = 2, NoSuchRoom = 3, RoomPlaying = 4, RoomFull = 5, WrongPassword = 6, LoginFailed = 7,
}

/// <summary>What the server tells the players on its own.</summary>
public enum BattleMessage
{
    Room = 1,
    Chat = 2,
    Kicked = 3,
    GameStarts = 4,
    AutoStart = 5,
    Song = 6,
    Readiness = 7,
    AllReady = 8,
    Scores = 9,
    CannotPlay = 10,
    Finished = 11,
    Maintenance = 12,
    NoSong = 13,
    Banned = 14,
    Emoticon = 15,
}

public enum KickReason { ByHost = 1, NotReady = 2, RoomClosed = 3, NoScores = 4 }

internal enum RoomType { Custom = 1, QuickMatch = 2 }

internal enum RoomStatus { Open = 1, Loading = 2, Running = 3, Finished = 4, Closed = 5 }

internal enum PlayerStatus { Waiting = 0, Running = 1, Dead = 2, Left = 3 }
