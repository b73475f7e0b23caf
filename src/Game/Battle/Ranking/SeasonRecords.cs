namespace BattleMode;

/// <summary>One row of the season's board. Names are other players' own: show them as plain text.</summary>
public sealed class UserRankingModel
{
    public string facebook_id = "";
    public string facebook_name = "";
    public string country = "";
    public bool is_vip;
    public int level;
    public int battle_points;
    public int total_battle;
    public int total_win;
    public string avatarType = "";
    public string avatarFrameType = "";
    public string subFrameType = "";
}

public sealed class SeasonRanking
{
    public int season;
    public string detail = "";
    public string status = "";
    public int total_players;

    /// <summary>Start and end in Unix milliseconds.</summary>
    public ulong time_start;
    public ulong time_end;

    /// <summary>The length in days.</summary>
    public int duration;

    /// <summary>By rising rank.</summary>
    public List<SeasonReward>? season_rewards;
}

/// <summary>What the players of one tier win.</summary>
public sealed class SeasonReward
{
    /// <summary>The tier's last rank; it begins after the rank of the tier before it.</summary>
    public int rank;

    /// <summary>The ids of the frame and of the medal, joined by a comma. Either may be missing.</summary>
    public string rank_frame = "";
    public List<string>? avatar;
    public int vip_pass_day;
    public int diamond;
    public int coin;
    public List<int>? songs;
}

/// <summary>One season's result of a player.</summary>
public sealed class RankCollect
{
    public int season;
    public int battle_points;
    public int rank;
}

/// <summary>The avatars and frames that a player owns.</summary>
public sealed class AvatarCollect
{
    public List<string>? avatarTypes;
    public List<string>? avatarFrameTypes;
}

/// <summary>What one tier wins, in words.</summary>
public sealed record PromotionText
{
    /// <summary>The first rank of the tier.</summary>
    public int rank;

    /// <summary>The place in the list of these texts, by which the tier's chest is chosen.</summary>
    public int rewardIdx;
    public string title = "";
    public string content = "";
}
