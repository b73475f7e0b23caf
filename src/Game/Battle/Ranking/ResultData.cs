namespace BattleMode;

/// <summary>What every answer of the ranking and tournament services has. Fields carry the names of the JSON keys.</summary>
public class ResultData
{
    /// <summary>A <see cref="ResultCode"/>, or for tournaments a <see cref="ResultCodeTour"/>.</summary>
    public int result_code = (int)ResultCode.Request_Error;

    /// <summary>The service's message, or why there is no answer.</summary>
    public string detail = "";

    /// <summary>Tournaments answer with JSON inside this text.</summary>
    public string rawdata = "";
}

/// <summary>The season's best players, rank 1 first.</summary>
public sealed class ResultDataTop100 : ResultData
{
    public List<UserRankingModel>? data;
}

/// <summary>The running season.</summary>
public sealed class ResultDataSession : ResultData
{
    public SeasonRanking? data;

    /// <summary>Milliseconds until the season ends, at most 24 days of them.</summary>
    public int time_left;
}

/// <summary>How a season ended for the player.</summary>
public sealed class ResultDataUserSeason : ResultData
{
    public int final_rank;
    public int season;
    public int current_season;
    public SeasonReward? data;
}

/// <summary>The player's place in the running season; 0 without one.</summary>
public sealed class ResultDataIndexMe : ResultData
{
    public int rank_me;
    public int battle_points;
}

/// <summary>The season to which posted points were added.</summary>
public sealed class ResultDataScore : ResultData
{
    public int season;
}

public sealed class ResultAllAvatarId : ResultData
{
    public List<string>? data;
}
