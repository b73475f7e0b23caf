namespace BattleMode;

/// <summary>The outcome of a request to the ranking service.</summary>
public enum ResultCode
{
    NetworkError = -102,
    ClientError = -101,
    AccessDenied = -4,

    /// <summary>Also every answer that did not arrive or cannot be read.</summary>
    Request_Error = -3,
    UserNotFound = -2,
    Error = -1,
    NewUser = 0,
    Ok = 1,

    /// <summary>The reward of the season waits to be claimed.</summary>
    ServerReward = 2,

    /// <summary>There is nothing to claim for the season.</summary>
    StartNewSeason = 3,
    NeedUpdateProfile = 4,
    SeasonCreating = 5,
}

/// <summary>The outcome of a request to the tournament service.</summary>
public enum ResultCodeTour
{
    TournamentNotFound = -5,
    AccessDenied = -4,
    Request_Error = -3,
    UserNotFound = -2,
    Error = -1,
    NewUser = 0,
    Ok = 1,
    RewardClaimed = 2,
    NotYetClaim = 3,
}
