/*
 * Merges the options of four tests into one record each time the property is read, so that a test
 * the player joins later still takes effect. The record starts as a clone of the first test's
 * option or of the default, which keeps the merging out of both.
 */
namespace Starlume;

public sealed partial class ABTestManager
{
    private AbTestNextEvolution? abTestNextEvolution;
    private AbTestNextEvolution? abTestNextEvolution2;
    private AbTestNextEvolution? abTestNextEvolutionSongShardRevamp;
    /// <summary>
    /// Replaced by a new clone when the player turns out to be in the first test only after an
    /// earlier read; whoever holds the earlier record gets no further changes.
    /// </summary>
    private AbTestNextEvolution? result;

    /// <summary>The progression features, merged from four tests; always the same record.</summary>
    public AbTestNextEvolution ABTestNextEvolution
    {
        get
        {
            // A test that the player is not in yet is looked at again at the next call.
            if (abTestNextEvolution == null && IsIn(ABName.AB_NEXT_EVOLUTION))
                result = (abTestNextEvolution = Tests.ReadOption<AbTestNextEvolution>(ABName.AB_NEXT_EVOLUTION)).Clone();
            result ??= AbTestNextEvolution.Default.Clone();

            var second = Fetch(ref abTestNextEvolution2, ABName.AB_NEXT_EVOLUTION_2);
            // These flags are only ever switched on, never back off, in the same record.
            result.isUsingMultiplier |= second.isUsingMultiplier;
            result.isUsingLeaderboard |= second.isUsingLeaderboard;
            result.isUsingResultScreen |= second.isUsingResultScreen;
            result.isUsingReviveScreen |= second.isUsingReviveScreen;
            result.isUsingBooster = true;
            result.isUsingMission |= IsIn(ABName.AB_NEW_MISSION);

            var shards = Fetch(ref abTestNextEvolutionSongShardRevamp, ABName.AB_NEXT_EVOLUTION_SONGSHARD_REVAMP);
            // Assigned, not combined: the shard test, or the default for players outside it,
            // overrides what the first test said.
            result.isUsingSongShard = shards.isUsingSongShard;
            result.shardClaimPerRank = shards.shardClaimPerRank;
            result.unlockShard = shards.unlockShard;
            result.dailyShard = shards.dailyShard;
            result.maxSongResult = shards.maxSongResult;
            return result;
        }
    }

    /// <summary>
    /// The default is returned without being kept; otherwise a player who joins the test later
    /// would never get its option.
    /// </summary>
    private static AbTestNextEvolution Fetch(ref AbTestNextEvolution? kept, ABName test) =>
        kept ?? (IsIn(test) ? kept = Tests.ReadOption<AbTestNextEvolution>(test) : AbTestNextEvolution.Default);
}
