using System.Globalization;

namespace Starlume;

/// <summary>The table of song packs.</summary>
public class ConfigSongPack : GConfigDataTable<ConfigSongPackItem>
{
    public ConfigSongPack()
        : base(nameof(ConfigSongPack))
    {
    }

    /// <summary>The last result of <see cref="GetSortedPack"/>.</summary>
    public List<ConfigSongPackItem> sortedPacks { get; private set; } = [];

    public List<ConfigSongPackItem> GetAllPacks() => records;

    /// <summary>By position, those of the content service first.</summary>
    public List<ConfigSongPackItem> GetSortedPack() =>
        sortedPacks = [.. records.OrderBy(pack => string.IsNullOrWhiteSpace(pack.QvnPlaylistId)).ThenBy(pack => pack.position)];

    public ConfigSongPackItem? GetPackById(int id) => records.Find(pack => pack.id == id);

    public ConfigSongPackItem? GetPackById(string id) =>
        int.TryParse(id, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? GetPackById(number) : null;

    /// <summary>The first pack that lists the song.</summary>
    public ConfigSongPackItem? GetPackContanSongId(string songId) => records.Find(pack => pack.SongIDs.Contains(songId));

    public ConfigSongPackItem? GetPackContainsPromoteSongId(string songId) => records.Find(pack => pack.PromoteSongIds.Contains(songId));

    public ConfigSongPackItem? GetPackByPrice(string productId) => records.Find(pack => pack.priceIAP == productId);

    public List<ConfigSongPackItem> GetAllPacksByGroup(string group) =>
        [.. records.Where(pack => pack.group_pack == group).OrderBy(pack => pack.position)];

    /// <summary>The packs of a group that are offered now, the current one first. Moves the offer on when its time is over.</summary>
    public List<ConfigSongPackItem> GetPacksByGroupActive(string group) => PopularPacks.Rotate(this, group);

    public bool SongPackBought(string id) => PlayerDataService.Instance.GetPlayerData().songpack_buy.ContainsKey(id);

    public void RefreshAllPacks() => records.ForEach(pack => pack.RefreshSongDataItems());
}
