/*
 * Keeps artists and genres in one table and tells them apart by the range of their id. Loading
 * rebuilds the id index that GetQuestItemById searches. The two dictionaries are filled separately
 * by SplitArtistAndGenre, which has to be called after loading and again whenever the records
 * change.
 */
namespace Starlume;

/// <summary>An artist or a genre, told apart by the id.</summary>
public class ConfigArtistAndGenreItem
{
    /// <summary>
    /// The highest id that still means a genre: 20000 is a genre, 20001 an artist.
    /// </summary>
    private const int LastGenre = 20000;

    [Column(0)] public int ID;
    [Column(1)] public string ArtistName = "";
    [Column(2, WhenEmpty = "")] public string CoverURL = "";
    [Column(3, WhenEmpty = 0)] public int Priority;
    [Column(4, WhenEmpty = 0)] public int Position;

    public bool IsArtist => ID > LastGenre;
}

/// <summary>The table of artists and genres.</summary>
public class ConfigArtistAndGenreData : GConfigDataTable<ConfigArtistAndGenreItem>
{
    public readonly Dictionary<int, ConfigArtistAndGenreItem> ListArtistItem = [];
    public readonly Dictionary<int, ConfigArtistAndGenreItem> ListGenreItem = [];

    public ConfigArtistAndGenreData()
        : base("ConfigArtistData")
    {
    }

    public ConfigArtistAndGenreItem? GetQuestItemById(int id) => FindRecordByIndex(nameof(ConfigArtistAndGenreItem.ID), id);

    /// <exception cref="ArgumentException">Two rows have one id.</exception>
    public void SplitArtistAndGenre()
    {
        // Without clearing, a second call would throw on the first id already entered.
        ListArtistItem.Clear();
        ListGenreItem.Clear();
        foreach (var row in records)
            (row.IsArtist ? ListArtistItem : ListGenreItem).Add(row.ID, row);
    }

    protected override void OnDataLoaded() => RebuildIndexField<int>(nameof(ConfigArtistAndGenreItem.ID));
}
