namespace Starlume;

/// <summary>The subsets of the table that lists, results, rewards and the shop ask for, in table order unless said otherwise.</summary>
public partial class ConfigSongData
{
    /// <summary>Diamond price that stands for the cheapest song when no song costs diamonds.</summary>
    private const int UsualSongPrice = 50;

    /// <summary>Stands for all categories from 0 on.</summary>
    public const int EveryCategory = -2;

    /// <summary>Keys of two letters are countries; the others are values of the songs' filter column.</summary>
    private static readonly Dictionary<string, string> GenreFilters = new()
    {
        ["All"] = "All",
        ["IT"] = "Italian",
        ["RU"] = "Russian",
        ["DE"] = "German",
        ["MX"] = "Mexican",
        ["BR"] = "Brazilizan",
        ["TR"] = "Turkish",
        ["IN"] = "Hindi",
        ["TH"] = "Thai",
        ["FR"] = "French",
        ["ID"] = "Indonesian",
        ["VN"] = "Vietnamese",
        ["Kpop"] = "Kpop",
        ["USUK"] = "US-UK",
        ["TikTok"] = "TikTok",
        ["Jpop"] = "Anime/Jpop",
        ["EDM"] = "EDM",
        ["Country"] = "Country",
        ["Hiphop"] = "Hiphop",
        ["Dance"] = "Dance",
        ["Pop"] = "Pop",
        ["Children"] = "Children",
        ["Others"] = "Others",
    };

    private Dictionary<string, string>? filtersWithSongs;
    private List<ConfigSongDataItem>? listPopularSong;

    /// <summary>The result of the last text search.</summary>
    public List<ConfigSongDataItem> filterSongData { get; private set; } = [];

    public List<ConfigSongDataItem> GetAllHotSong() => WithTag("HOT");

    public List<ConfigSongDataItem> GetAllNewSong() => WithTag("NEW");

    public List<ConfigSongDataItem> GetListSongsWithCategory(int index) =>
        FindRecordsByIndex(nameof(ConfigSongDataItem.Category), index) ?? [];

    public List<ConfigSongDataItem> GetAllSong() => [.. records];

    /// <summary>The table's own list: do not change it.</summary>
    public List<ConfigSongDataItem> GetAllSongInRecord() => records;

    public List<string> GetAllIdSongs() => [.. records.Select(song => song.GetCorrectSongId())];

    /// <summary>Position of a song, from 1; 0 when it is not there.</summary>
    public int GetIndexSong(int id) => records.FindIndex(song => song.id == id) + 1;

    public int GetMinimumPriceSong()
    {
        var price = records.Where(song => song.priceRuby > 0).Select(song => song.priceRuby).DefaultIfEmpty().Min();
        LogV2.Log("GetMinimumPriceSong " + price);
        return price > 0 ? price : UsualSongPrice;
    }

    public List<ConfigSongDataItem> GetSongNormalWithLevel(int level) =>
        Where(song => song.priceRuby < 1 && song.levelUnlock > 0 && song.levelUnlock <= level);

    /// <summary>The first songs that are not free from the start; one at least.</summary>
    public List<ConfigSongDataItem> GetSongLock(int count) => [.. records.Where(song => song.levelUnlock != 1).Take(Math.Max(1, count))];

    public List<ConfigSongDataItem> GetSongsByGenre(string genre) =>
        Where(song => IsSoldSingly(song) && string.Equals(song.genre, genre, StringComparison.OrdinalIgnoreCase));

    public List<ConfigSongDataItem> GetListFavorite()
    {
        var favourites = PlayerDataService.Instance.GetPlayerData().GetListIdSongFavourite();
        return Where(song => favourites.Contains(song.GetCorrectSongId()));
    }

    /// <summary>The songs of the weekly ranking, in its order; each then knows its entry.</summary>
    public List<ConfigSongDataItem> GetListChart()
    {
        var ranked = new List<ConfigSongDataItem>();
        foreach (var entry in ChartRankingManager.Instance.data ?? [])
        {
            if (GetSongDataItemById(entry.id) is not { } song)
                continue;
            song.chartData = entry;
            ranked.Add(song);
        }
        return ranked;
    }

    /// <summary>The songs of a tab in one category, or in <see cref="EveryCategory"/>.</summary>
    public List<ConfigSongDataItem> GetSongListFilter(SongListTabType tab, int category)
    {
        return tab switch
        {
            SongListTabType.NORMAL => Where(song => song.priceRuby < 1 && IsInCategory(song)),
            SongListTabType.PREMIUM => Where(
                song => (song.priceRuby > 0 || song.priceCoin > 0) && !song.UnlockWithVideo && IsInCategory(song)),
            SongListTabType.FARIVOTE => GetListFavorite().FindAll(IsInCategory),
            SongListTabType.SONGS => Where(song => IsSoldSingly(song) && IsInCategory(song)),
            SongListTabType.CHART => GetListChart(),
            _ => [],
        };

        bool IsInCategory(ConfigSongDataItem song) => category == EveryCategory ? song.Category >= 0 : song.Category == category;
    }

    public List<ConfigSongDataItem> GetPopularSongs() => listPopularSong ??= Where(song => song.Types_S == SongTypes.PACK_POPULAR);

    public List<ConfigSongDataItem> GetSongsUnlockByLevel(int level) => Where(song => song.levelUnlock == level);

    public List<ConfigSongDataItem> GetAllLocalSong() => Where(song => song.IsLocalFile);

    public bool CheckExistInRecord(int id) => records.Exists(song => song.id == id);

    public ConfigSongDataItem GetLastSong() => records[^1];

    /// <summary>No song is given by days or boxes.</summary>
    public List<ConfigSongDataItem> GetAllSongDailyReward() => Where(song => song.IsSongDailyRewardEvent);

    public List<ConfigSongDataItem> GetSongEventOpenFromBox() => [];

    /// <summary>The songs that the player owns.</summary>
    public List<ConfigSongDataItem> GetAllSongCollected() => Where(IsOwned);

    /// <summary>The owned songs that the player has not played. Songs of owned packs always count.</summary>
    public List<ConfigSongDataItem> GetAllSongNewCollected()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        return Where(song => IsOwned(song) && (song.Types_S == SongTypes.PACK || !profile.SongPlayed(song.GetCorrectSongId())));
    }

    /// <summary>
    /// The songs of one filter of the home's list. Its keys are in lower case; any other text is a value of the table's filter column.
    /// </summary>
    public List<ConfigSongDataItem> GetSongListFilter2(string filter) => filter switch
    {
        "all" => GetAllSong(),
        "easy" => Where(song => song.difficulty == 0),
        "normal" => Where(song => song.difficulty == 1),
        "hard" => Where(song => song.difficulty == 2),
        "new" => Where(song => song.typeSong == "NEW"),
        "unlocked" when PlayerDataService.Instance.GetUnLockAllFreeSongs() || UnlockSongToFreePlayController.IsFreePlayAllSong => records,
        "unlocked" => Where(song => song.levelUnlock == 1),
        _ => Where(song => song.categoryFilter == filter),
    };

    public List<ConfigSongDataItem> GetSongListByCountry(string code) => code switch
    {
        "cn" => Where(song => song.Territory is "Free" or "Global" or "China"),
        "jp" => Where(song => song.Territory != "China"),
        _ => Where(song => song.Territory is "Free" or "Global" or "Global (ex China)"),
    };

    /// <summary>Searches titles and singers. An empty text finds everything: the table's own list.</summary>
    public List<ConfigSongDataItem> FilterSong(string text)
    {
        text = text.Trim();
        filterSongData = text.Length == 0 ? [] : Where(song => Contains(song.songName) || Contains(song.singerName));
        return text.Length == 0 ? records : filterSongData;

        bool Contains(string name) => name.Contains(text, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>
    /// The filters that the home's list can offer this player, as key and label: those of the player's country, and those that find
    /// songs.
    /// </summary>
    public Dictionary<string, string> GetFilterSongTab()
    {
        var country = GeoLocationManager.Instance.GetCountryCode().ToUpperInvariant();
        return filtersWithSongs ??= new(GenreFilters.Where(filter =>
            (filter.Key.Length > 2 || filter.Key == country)
            && ConfigManager.Instance.configSongData?.GetSongListFilter2(filter.Key).Count > 0));
    }

    public static void SortConfigSongDataItem(List<ConfigSongDataItem> songs) => songs.Sort((a, b) => a.id.CompareTo(b.id));

    /// <summary>Songs of events first, those that a box opens last; the others keep their order.</summary>
    public static void SortWithEventSongs(List<ConfigSongDataItem> songs)
    {
        var sorted = songs.OrderByDescending(song => song.IsSongEvent).ThenBy(song => song.IsSongEventOpenWithBox).ToList();
        songs.Clear();
        songs.AddRange(sorted);
    }

    private static bool IsSoldSingly(ConfigSongDataItem song) =>
        !song.Types_S.ToString().Contains("PACK") && song.Types_S != SongTypes.POPULAR;

    private static bool IsOwned(ConfigSongDataItem song)
    {
        var player = PlayerDataService.Instance;
        return song.Types_S switch
        {
            SongTypes.LEVEL => player.GetPlayerData().Level >= song.levelUnlock,
            SongTypes.RUBY or SongTypes.COIN or SongTypes.VIP => player.GetVipPass() || player.IsSongPurchased(song),
            SongTypes.LEVEL_REWARD or SongTypes.PACK_DIAMOND or SongTypes.PACK_COIN or SongTypes.EVENT => player.IsSongPurchased(song),
            SongTypes.PACK => ConfigManager.Instance.configSongPack?.GetPackContanSongId(song.IdToString) is { } pack
            && player.IsBoughtPack(pack.id),
            _ => false,
        };
    }

    private List<ConfigSongDataItem> Where(Predicate<ConfigSongDataItem> condition) => records.FindAll(condition);

    private List<ConfigSongDataItem> WithTag(string tag) => FindRecordsByIndex(nameof(ConfigSongDataItem.typeSong), tag) ?? [];
}
