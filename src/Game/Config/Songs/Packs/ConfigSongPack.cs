using System.Globalization;

namespace Starlume;

/// <summary>The table of song packs.</summary>
public class ConfigSongPack : GConfigDataTable<ConfigSongPackItem>
{
    public ConfigSongPack()
        : base(nameof(ConfigSongPack))
    {
    }

    public List<ConfigSongPackItem> GetAllPacks() => records;

    public ConfigSongPackItem? GetPackById(int id) => records.Find(pack => pack.id == id);

    public ConfigSongPackItem? GetPackById(string id) =>
        int.TryParse(id, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? GetPackById(number) : null;

    /// <summary>The first pack that lists the song.</summary>
    public ConfigSongPackItem? GetPackContanSongId(string songId) => records.Find(pack => pack.SongIDs.Contains(songId));
}
