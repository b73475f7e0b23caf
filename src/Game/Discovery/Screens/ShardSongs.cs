using System.Globalization;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The songs that are won with shards from battles, as tiles of the discovery page.</summary>
internal static class ShardSongs
{
    public static string Progress => $"{SongShards.Owned} / {SongShards.Needed}";

    /// <summary>The location that the analytics report for a tile.</summary>
    public static string LocationOf(int position) =>
        GlobalService.Instance.GetSectionSongLoc(DiscoveryCatalogue.Layout.SectionOf(DiscoveryKind.SHARD), position);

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

        DiscoveryPlace.ReportSection(entry.Kind);
        new SongStart(song) { Place = LocationOf(position) }.ReportClick().Go();
    }
}
