using Starlume;
using Starlume.Engine;

namespace APITournamentResponse;

/// <summary>Base of what the tournament service answers as a JSON text.</summary>
public abstract class BaseJSON<T> where T : BaseJSON<T>, new()
{
    /// <summary>Reads a record. A text that cannot be read gives an empty one.</summary>
    public static T CreateFronJson(string? json)
    {
        if (JsonMapper.General.TryRead<T>(json, out var record, out var error)) return record;
        LogV2.LogWarning($"A {typeof(T).Name} cannot be read: {error}");
        return new();
    }
}

/// <summary>A tournament as it stands for the player.</summary>
public sealed class TournamentResponseData : BaseJSON<TournamentResponseData>
{
    public const int Running = 2;

    /// <summary>From this status on the tournament is over and its reward can be claimed.</summary>
    public const int Finished = 3;

    public string? tournament_id;
    public int type;

    /// <summary>The reward for the player's rank was claimed.</summary>
    public bool is_claimed;

    /// <summary>Has "_" for blanks.</summary>
    public string? season_name;
    public string? start_time;
    public string? end_time;

    /// <summary>-1 when the answer has none.</summary>
    public int status = -1;

    /// <summary>Best first.</summary>
    public TournamentPlayerRank[]? players;

    /// <summary>By rising number of crowns.</summary>
    public TournamentPersonalReward[]? personal_reward;

    /// <summary>The first place first.</summary>
    public TournamentReward[]? tour_reward;

    /// <summary>Empty or "reg_this_user" while no next tournament is known.</summary>
    public string? next_tournament_id;
    public string? next_tournament_date;
}

/// <summary>One place of a tournament.</summary>
public sealed class TournamentPlayerRank
{
    /// <summary>The player's id in tournaments.</summary>
    public string? appsflyer_id;
    public string? facebook_id;
    public string? name;
    public int score;
}

/// <summary>What a player wins for crowns collected during the tournament.</summary>
public sealed class TournamentPersonalReward
{
    public int milestone;

    /// <summary>The crowns that it takes.</summary>
    public int totalStar;
    public QuestReward[] reward = [];
}

/// <summary>What a rank wins.</summary>
public sealed class TournamentReward
{
    public int rank;
    public QuestReward[] reward = [];
}

/// <summary>Comes with the answer that there is no such tournament.</summary>
public sealed class TourNotFoundData : BaseJSON<TourNotFoundData>
{
    public string? next_tournament_date;
}
