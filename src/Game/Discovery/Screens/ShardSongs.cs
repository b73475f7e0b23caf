using System.Globalization;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The songs that are won with shards from battles, as tiles of the discovery page.</summary>
internal static class ShardSongs
{
    public static string Progress =>
        $"{PlayerDataService.Instance.GetPlayerData().SyncLocalData.CurrentSongShard} / {ABTestManager.Instance.ABTestNextEvolution.unlockShard}";

    /// <summary>Null for an entry of another kind.</summary>
    public static ConfigSongDataItem? Find(DiscoveryEntry entry) => entry.Kind == DiscoveryKind.SHARD
        ? ConfigManager.Instance.ConfigSongShard?.GetSongDataItemById(int.Parse(entry.Id, CultureInfo.InvariantCulture))
        : null;

    /// <summary>Plays a song that was won; a locked one leads to the battles.</summary>
    public static void Choose(DiscoveryEntry entry, int position)
    {
        if (Find(entry) is not { } song) return;
        if (entry.IsLocked)
        {
            ToastMessage.Instance.ShowText(Localization.Get("discovery.shards_hint"), 0.5f);
            MessageBus.Annouce(new Message(MessageBusType.LockSongShard, MergeSceneType.BATTLE_MODE));
            return;
        }

        var session = GlobalService.Instance;
        DiscoveryPlace.ReportSection(entry.Kind);
        session.detailedSongLocation = session.GetDetailSongLoc(position, "");
        AnalyticsHelper.LogSongClick(song);
        PlayerDataService.Instance.PlaySong(song);
    }
}
