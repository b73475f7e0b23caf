namespace Starlume;

/// <summary>The backend's reply to a login or an upload.</summary>
public sealed class CloudLoginResult
{
    public const int Accepted = 1;

    /// <summary>The server holds a copy from which the local profile does not descend.</summary>
    public const int OtherCopy = 2;

    /// <summary>The server's balances replace the local ones.</summary>
    public const int Reset = 100;

    /// <summary>0 or less for a failure.</summary>
    public int result_code;
    public string? extra;
    public bool is_new;

    /// <summary>Milliseconds since 1970, UTC.</summary>
    public long server_time;
    public PlayerDataModel? data;
}

/// <summary>The backend's reply to the question for its time.</summary>
public sealed class SyncTimeResult
{
    public int result_code;
    public long server_time;
}

/// <summary>What a conflict popup gets: the server's copy, and the action that takes true if the player keeps it.</summary>
public sealed record ConflictDataHandle(PlayerDataModel data, Action<bool> callbackResult);
