using System.Globalization;

namespace Starlume;

/// <summary>Tells for a song id which song it is and which list's table holds it, without searching them all.</summary>
public class ConfigSongDataSummary
{
    /// <summary>The pack whose songs count as the list <see cref="SongConfigType.Amazon"/>.</summary>
    private const int AmazonPack = 100001;

    public readonly Dictionary<int, ConfigSongDataSimple> listSongDataSimple = [];

    /// <summary>The ids that each list entered, in table order.</summary>
    public readonly Dictionary<SongConfigType, List<int>> TotalIDConfig = [];

    /// <summary>Rises with every change, so that what is built from the summary can tell that it is stale.</summary>
    public int Version { get; private set; }

    /// <summary>Enters a song, unless its id is already there.</summary>
    private void Add(ConfigSongDataItem song, SongConfigType type)
    {
        if (listSongDataSimple.ContainsKey(song.id))
            return;
        var simple = (ConfigSongDataSimple)song;
        simple.songConfigType = type;
        listSongDataSimple[song.id] = simple;
        if (!TotalIDConfig.TryGetValue(type, out var ids))
            TotalIDConfig[type] = ids = [];
        ids.Add(song.id);
    }

    /// <summary>Enters all songs of a list in place of those that it had before.</summary>
    public void Replace(List<ConfigSongDataItem> songs, SongConfigType type)
    {
        CleanSongType(type);
        listSongDataSimple.EnsureCapacity(listSongDataSimple.Count + songs.Count);
        foreach (var song in songs)
            Add(song, type);
    }

    public void CleanSongType(SongConfigType type)
    {
        Version++;
        if (!TotalIDConfig.Remove(type, out var ids))
            return;
        LogV2.Log("Remove count = " + ids.Count);
        foreach (var id in ids)
            listSongDataSimple.Remove(id);
        // The dictionary fills freed places from the last one back, which would reverse the next list.
        if (listSongDataSimple.Count == 0) listSongDataSimple.Clear();
    }

    public void ClearData()
    {
        Version++;
        listSongDataSimple.Clear();
        TotalIDConfig.Clear();
    }

    public ConfigSongDataItem? GetSongDataItem(int id)
    {
        if (!listSongDataSimple.TryGetValue(id, out var simple))
            return null;
        var config = ConfigManager.Instance;
        switch (simple.songConfigType)
        {
            case SongConfigType.Main:
                return config.configSongData?.GetSongDataItemById(id);
            case SongConfigType.Genre:
                return config.ConfigGenreSong?.GetSongDataItemById(id);
            case SongConfigType.Online:
                return config.ConfigOnlineSong?.GetSongDataItemById(id);
            case SongConfigType.SongShard:
                return config.ConfigSongShard?.GetSongDataItemById(id);
            case SongConfigType.Amazon:
                if (config.configSongPack?.GetPackById(AmazonPack) is { } pack)
                    return pack.ChildSongItems?.Find(song => song.id == id);
                LogV2.Log("album for amazon not exist");
                return null;
            default:
                LogV2.Log("SongConfigType is not define: " + simple.songConfigType);
                return null;
        }
    }

    /// <summary>True when the song can be offered: songs that are sold in packs need a pack that lists them.</summary>
    public bool isSongAvailable(int id)
    {
        if (!listSongDataSimple.TryGetValue(id, out var simple))
            return false;
        var soldInPacks = simple.songUnlockType is SongTypes.PACK or SongTypes.PACK_POPULAR or SongTypes.PACK_POPULAR_NOR
            or SongTypes.AMAZON_PRIME;
        return !soldInPacks || ConfigManager.Instance.configSongPack is not { } packs
            || packs.GetPackContanSongId(id.ToString(CultureInfo.InvariantCulture)) is not null;
    }

    /// <summary>True when every one of the ids names a song.</summary>
    public bool CheckSonglistAvailable(List<int>? ids) => ids is { Count: > 0 } && ids.TrueForAll(id => GetSongDataItem(id) is not null);

    /// <summary>The songs of a genre, of one list or, for <see cref="SongConfigType.None"/>, of all.</summary>
    public List<ConfigSongDataItem> ListSongDataByGenre(string genre, SongConfigType type) =>
    [
        .. listSongDataSimple.Values
            .Where(simple => simple.genre == genre && (type == SongConfigType.None || simple.songConfigType == type))
            .Select(simple => GetSongDataItem(simple.ID))
            .OfType<ConfigSongDataItem>(),
    ];

    public void SetIgnoreQVN(IEnumerable<int> ids)
    {
        foreach (var id in ids)
        {
            if (listSongDataSimple.TryGetValue(id, out var simple))
                simple.ignoreQVN = true;
        }
    }

    public bool IsUsingQVN(int id) => !listSongDataSimple.TryGetValue(id, out var simple) || !simple.ignoreQVN;

    public void RemoveSongFromMainList(int id)
    {
        Version++;
        listSongDataSimple.Remove(id);
        TotalIDConfig.GetValueOrDefault(SongConfigType.Main)?.Remove(id);
    }
}
