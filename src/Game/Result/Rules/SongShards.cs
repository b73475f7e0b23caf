using Starlume.Engine;

namespace Starlume;

/// <summary>Shards come from battles and quests; enough of them become one of the shard songs.</summary>
public static class SongShards
{
    public static int Owned => Local.CurrentSongShard;
    public static int Needed => ABTestManager.Instance.ABTestNextEvolution.unlockShard;

    /// <summary>Empty while shards are off.</summary>
    public static List<ConfigSongDataItem> Songs =>
        ABTestManager.Instance.ABTestNextEvolution.isUsingSongShard ? ConfigManager.Instance.ConfigSongShard?.records ?? [] : [];

    /// <summary>The shard songs that the player lacks.</summary>
    public static List<ConfigSongDataItem> Locked => Songs.FindAll(static song => !PlayerDataService.Instance.IsSongPurchased(song));

    private static SyncLocalData Local => PlayerDataService.Instance.GetPlayerData().SyncLocalData;

    /// <summary>Trades shards for a random song that the player lacks. Returns null if shards are short or no song is left.</summary>
    public static ConfigSongDataItem? Redeem()
    {
        if (Needed < 1 || Owned < Needed || Locked is not { Count: > 0 } locked) return null;
        var song = Rand.Pick(locked);
        Local.CurrentSongShard -= Needed;
        PlayerDataService.Instance.UnlockWithShard(song);
        AnalyticsHelper.LogSongShardUnlock();
        MessageBus.Annouce(new Message(MessageBusType.OnBuySong, song.id));
        return song;
    }
}
