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

/// <summary>A song pack (album): its songs by id, its price and its pictures.</summary>
public class ConfigSongPackItem
{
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

    /// <summary>The pack's songs, once a screen made them.</summary>
    public List<ConfigSongDataItem>? ChildSongItems;

    private List<string>? songIDs;

    /// <summary>Ids of the pack's songs, in order.</summary>
    public List<string> SongIDs => songIDs ??=
        [.. str_songID.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries).Where(part => !part.Contains(' '))];
}
