/*
 * Gives testers number fields that read and write the live reward counters, and calls that trigger
 * reward steps without playing for them. The ad call feeds the same handler that counts ads for
 * the mega chest, while the interstitial is only requested by a message. Typed values are cast to
 * int, so a fraction is dropped.
 */
using Starlume.Engine;
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows of the rewards.</summary>
internal sealed class RewardGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        GMField.Number(Player, "Rewards: songs to claim", () => RewardSongs.Waiting, value => RewardSongs.Waiting = (int)value),
        GMField.Number(Player, "Rewards: bonus coins caught", () => Prefs.GetInt(GameConsts.COUNT_COIN_SONG),
            value => Prefs.SetInt(GameConsts.COUNT_COIN_SONG, (int)value)),
        GMField.Number(Player, "Rewards: song shards", () => SongShards.Owned,
            value => PlayerDataService.Instance.GetPlayerData().SyncLocalData.CurrentSongShard = (int)value),
        new GMCall(Actions, "Claim the rewards of the levels reached", ClaimLevels),
        new GMCall(Actions, "Count an ad for the mega chest", MegaChestController.HandleEventAdsFS),
        new GMCall(Actions, "Interstitial with its reward bar", () => MessageBus.Annouce(new Message(MessageBusType.ShowProgressionFS))),
    ];

    private static void ClaimLevels()
    {
        var player = PlayerDataService.Instance;
        // Only levels in the Reached state are granted, so running it twice does not pay a level
        // again.
        foreach (var reward in ConfigManager.Instance.Config_Level_Reward?.records ?? [])
            if (player.GetStateLevelReward(reward.level) == ConfigLevelReward.Reached) player.AddLevelRewardForUser(reward);
    }
}
