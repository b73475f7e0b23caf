namespace Starlume;

/// <summary>Which progression features are on.</summary>
public sealed class AbTestNextEvolution
{
    public bool isUsingMultiplier;
    public bool isUsingMission;
    public bool isUsingLeaderboard;
    public bool isUsingResultScreen;
    public bool isUsingReviveScreen;
    public bool isUsingBooster;
    public bool isUsingTournament;
    public bool isUsingEmoticon;
    public bool isUsingSpectator;
    public bool isUsingCustomMatch;
    public bool isUsingSongShard;
    public int[] shardClaimPerRank = [4, 3, 2, 1]; // song shards by place in a battle
    public int shardClaim;
    public int unlockShard;
    public int dailyShard;
    public int maxSongResult;

    /// <summary>Shared by everybody who is in no test.</summary>
    public static AbTestNextEvolution Default { get; } = new();

    public AbTestNextEvolution Clone() => (AbTestNextEvolution)MemberwiseClone();
}
