namespace Starlume;

/// <summary>The table of songs for some countries. Its queries answer only what the player's country is offered.</summary>
public class ConfigSpecialSong : GConfigDataTable<ConfigSpecialSongItem>
{
    public SongConfigType mSongType = SongConfigType.Special;

    private List<ConfigSpecialSongItem>? sorted_list;

    public ConfigSpecialSong()
        : base(nameof(ConfigSpecialSong))
    {
    }

    /// <summary>The offered songs in the order of the list.</summary>
    public List<ConfigSpecialSongItem> GetSongSpecialDataItems() => sorted_list ??= [.. Offered().OrderBy(row => row.index)];

    public List<ConfigSongDataItem> GetFavoriteSongs()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        return [.. Offered().Select(row => row.GetSongItem()).Where(song => profile.IsFavorite(song.GetCorrectSongId()))];
    }

    public ConfigSpecialSongItem? GetSongDataById(int id) => Offered().FirstOrDefault(row => row.id == id);

    /// <summary>Enters the songs into the game-wide summary, also in place of others with their ids.</summary>
    public void SummarySongID()
    {
        foreach (var row in records)
        {
            var simple = (ConfigSongDataSimple)row.GetSongItem();
            simple.songConfigType = mSongType;
            ConfigManager.Instance.ConfigSongDataSummary.listSongDataSimple[row.id] = simple;
        }
    }

    protected override void OnDataLoaded() => RebuildIndexField<int>(nameof(ConfigSpecialSongItem.id));

    private IEnumerable<ConfigSpecialSongItem> Offered()
    {
        var country = GeoLocationManager.Instance.GetCountryCode();
        return records.Where(row => row.SongIsContry(country));
    }
}
