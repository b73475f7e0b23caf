using Starlume.Engine;

namespace Starlume;

/// <summary>The tables that the game ships, each stored once and found by any of the names its local copies have.</summary>
public static class ShippedTables
{
    public const string Songs = "KPop_Songlist_Main_420_newBG";
    public const string OtherSongs = "ADMain_420_oldBG";
    public const string TutorialSongs = "KPop_Songlist_Tut_420";
    public const string KidSongs = "kid_songdata";
    public const string BattleSongs = "BM_custommatch_NEW_songdata";
    public const string ShardSongs = "shard_songdata";
    public const string SpecialSongs = "special_songs";
    public const string Packs = "Starlume_Songpack_2019";
    public const string KidPacks = "kid_songpack";
    public const string Artists = "Discovery_mapping_artist";
    public const string ArtistsAndGenres = "artists_and_genres";
    public const string Levels = "Starlume_level_2018_Mar1";
    public const string LevelRewards = "configLevelReward";
    public const string DailyRewards = "configDailyReward";
    public const string Quests = "configQuest";
    public const string WordHunt = "word_hunt";
    public const string KidAvatars = "kid_avatars";
    public const string Cosmetics = "cosmetics_shop";
    public const string PlaylistIcons = "Starlume_Playlist_Icon";
    public const string Products = "iap_file";
    public const string Hints = "hints";

    private static readonly string[] Folders = ["GameJSONData/", "GameCachedData/"];
    private static readonly string[] AtTheTop = [Songs, Levels, Hints];

    /// <summary>Local names are made of an address and a version: raise the number here with the shipped version.</summary>
    private static readonly Dictionary<string, string> Aliases = new()
    {
        [OtherSongs] = Songs,
        ["Starlume_SongData_2019_Jan2_1"] = Songs,
        ["Starlume_SongData_genre_1"] = Songs,
        ["kid_songdata_1"] = KidSongs,
        ["BM_custommatch_NEW_songdata_1"] = BattleSongs,
        ["Starlume_Songpack_2019_output_tsv_1"] = Packs,
        ["kid_songpack_1"] = KidPacks,
        ["Discovery_mapping_artist_1"] = Artists,
        ["Avt_Kid%20Mode_map_1"] = KidAvatars,
        ["word_hunt_1"] = WordHunt,
        ["cosmetics_shop_1"] = Cosmetics,
    };

    /// <summary>The plain text, or null when the game ships no table of that name.</summary>
    public static string? Read(string name)
    {
        name = Aliases.GetValueOrDefault(name, name);
        var path = AtTheTop.Contains(name) ? name : Folders.Select(folder => folder + name).FirstOrDefault(BuiltIn.Has);
        return path != null && BuiltIn.Load<string>(path) is { } text ? TableCache.Decode(text) : null;
    }

    /// <summary>The texts of all shipped tables.</summary>
    internal static IEnumerable<string?> All() =>
        AtTheTop.Concat(Folders.SelectMany(BuiltIn.PathsBelow).Where(path => path.EndsWith(".txt", StringComparison.Ordinal)))
            .Select(BuiltIn.Load<string>);
}
