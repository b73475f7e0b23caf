using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>What a song pack is paid with.</summary>
public enum TypesPack
{
    NONE = 0,
    CASH = 1,
    DIAMOND = 2,
    FREE = 3,
    VIP = 4,
}

/// <summary>The names of the pack groups, as the table spells them.</summary>
public static class GROUP_PACK
{
    public const string NORMAL = "NORMAL";
    public const string POPULAR = "POPULAR ";
}

/// <summary>A song pack (album): its songs by id, its price and its pictures.</summary>
public class ConfigSongPackItem
{
    /// <summary>The pack whose songs are set from outside.</summary>
    private const int FavoritePack = 10000;

    [Column(0)] public int id;
    [Column(1)] public int position;
    [Column(2)] public string albumName = "";
    [Column(3)] public string description = "";
    [Column(4)] public string backgroundUrl = "";

    /// <summary>Product id in the store.</summary>
    [Column(5)] public string priceIAP = "";
    [Column(6, WhenEmpty = 0)] public int priceDiamond = 15;
    [Column(7)] public string eventName = "";
    [Column(8)] public string str_songID = "";
    [Column(9)] public string str_typeP = "";
    [Column(10, WhenEmpty = 0f)] public float trialTime;
    [Column(11, WhenEmpty = "NORMAL")] public string group_pack = "NORMAL";

    /// <summary>Days for which a popular pack stays offered.</summary>
    [Column(12, WhenEmpty = 3f)] public float countDownTime;
    [Column(13, WhenEmpty = 0)] public int priceET;
    [Column(14)] public string coverimage = "";
    [Column(15)] public string trialimage = "";
    [Column(16)] public string backgroundUrlspecial = "";
    [Column(17)] public string str_promoteSongIds = "";
    [Column(18)] public string qvnPlaylistId = "";

    public int state;
    public bool isSale;
    public string party_id = "";

    /// <summary>The pack's songs, once they have been built.</summary>
    public List<ConfigSongDataItem>? ChildSongItems;

    private List<string>? _songIds;
    private List<string>? _promoteSongIds;
    private TypesPack? _type;

    /// <summary>Ids of the pack's songs, in order.</summary>
    public List<string> SongIDs => _songIds ??= SplitIds(str_songID);

    public List<string> PromoteSongIds => _promoteSongIds ??= SplitIds(str_promoteSongIds);

    /// <exception cref="ArgumentException">The row names no pack type.</exception>
    public TypesPack TypeP => _type ??= Enum.Parse<TypesPack>(str_typeP);

    /// <summary>The pack's playlist in the content service; the other catalogue may map it to one of its own.</summary>
    public string QvnPlaylistId
    {
        get
        {
            var map = ConfigManager.Instance.configsFrb.qvn_playlist_map;
            if (qvnPlaylistId.Length == 0 || string.IsNullOrWhiteSpace(map) || !ABTestManager.Instance.ABTestKWR.enable)
                return qvnPlaylistId;
            if (JsonMapper.General.TryRead(map, out Dictionary<string, string>? ids, out var mistake))
                return ids.GetValueOrDefault(qvnPlaylistId, qvnPlaylistId);
            LogV2.LogError("qvn_playlist_map: " + mistake);
            return qvnPlaylistId;
        }
    }

    public bool checkPackIsPopular() => priceIAP.Contains("popular");

    public bool IsMatchID(string? id) =>
        !string.IsNullOrEmpty(id) && (id == QvnPlaylistId || id == this.id.ToString(CultureInfo.InvariantCulture));

    /// <summary>Rebuilds the children as copies of the catalogue's songs that carry this pack's id.</summary>
    public void RefreshSongDataItems()
    {
        ChildSongItems ??= [];
        ChildSongItems.Clear();
        foreach (var song in KeepKnownSongs())
        {
            song.fakePackid = id;
            var copy = song.Clone();
            copy.packid = id;
            ChildSongItems.Add(copy);
        }
    }

    public ConfigSongDataItem? GetSongChildByIndex(int index)
    {
        if (id != FavoritePack && ChildSongItems is not { Count: > 0 }) ChildSongItems = KeepKnownSongs();
        return ChildSongItems?.ElementAtOrDefault(index);
    }

    public void ValidateSongIDs()
    {
        var listed = SongIDs.Count;
        if (id != FavoritePack && KeepKnownSongs().Count < listed)
            LogV2.LogWarning($"Number of songs changed in Album : {albumName} ---> {SongIDs.Count}");
    }

    /// <summary>The position of a song, given by its content id or its number; -1 when the pack does not hold it.</summary>
    public int FindSongIndex(string? songId)
    {
        if (string.IsNullOrEmpty(songId)) return -1;
        var number = ToNumber(songId);
        var index = ChildSongItems?.FindIndex(song => song.qvnID == songId || (number >= 0 && song.id == number)) ?? -1;
        return index >= 0 ? index : SongIDs.IndexOf(songId);
    }

    private static List<string> SplitIds(string text) =>
        [.. text.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries).Where(part => !part.Contains(' '))];

    private static int? ToNumber(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>Drops the ids that the main list does not have, and returns the songs of the others.</summary>
    private List<ConfigSongDataItem> KeepKnownSongs()
    {
        if (ConfigManager.Instance.configSongData is not { isEmpty: false } table) return [];
        var songs = SongIDs.ConvertAll(text => ToNumber(text) is { } number ? table.GetSongDataItemById(number) : null);
        _songIds = [.. SongIDs.Where((_, index) => songs[index] != null)];
        return [.. songs.OfType<ConfigSongDataItem>()];
    }
}
