namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public int artistLimit = 500; // carried only
    public List<string> songLabelConfig = []; // carried only
    public string? qvn_playlist_map; // map from pack ids to content-service playlist ids
    public string? genre_kwr; // carried only
    public string? sotd_config; // song-of-the-day settings (JSON)
    public string? tutorialSongList; // JSON list of tutorial songs
    public List<string> introSongIds = []; // songs preloaded for the intro
    public List<int> ignoreQVNSongList = [];
    public string AmazonDropStop = "2d397657-148b-7ebb-e47f-3ea1f8d5ac46";
    public string AmazonSongTag = "Amazon"; // carried only
    public Layout2020Config layout2020 = new(); // discovery screen layouts (normal, catalogue test)
    public Layout2020Config layout_kwr = new();
    public bool saleSongInChart = true; // songs of the chart go on sale
    public List<float> listSaleInChart = [0.1f, 0.15f, 0.2f, 0.25f, 0.3f]; // sale values of chart songs
    public bool OffPopularSongs3;
    public int levelShowOnboardingAlbum = 6;
    public float timeNextSongPopular = 12f;
    public PromotePopularSong promotePopularSong = new();
    public int AmazonDropVersion = 1;
    public GenreConfig genreConfig = new(); // genre settings
    public GenreConfig genreConfigStaging = new();
    public SongBannerConfig songBannerConfig = new(); // carried only
    public List<FilterTab> filterTabs = []; // category tabs of the home list
    public string songlist_main = ""; // URLs of the main and tutorial song lists
    public string songlist_tutorial = "";
    public bool enable_creative_to_product; // selects the alternative lists
    public string kpop_songlist_main = ""; // alternative song-list URLs
    public string kpop_songlist_tutorial = "";
    public string kpop_album_url = ""; // alternative album (song pack) table URL
    public BannerHomeConfigModel banner_home = new(); // home banner
    public SongConfigRemoteModel songlist_localize_tut = new(); // per-country song-list URLs
    public SongConfigRemoteModel songlist_localize_main = new();
    public string hint_url = ""; // URL of the loading hints
}
