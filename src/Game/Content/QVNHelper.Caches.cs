using System.Collections;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>The only place on the device for catalogue songs that the song table lacks. Changes are saved every ten seconds.</summary>
public partial class QVNHelper
{
    public const string CACHE_SEARCH_SONG = "cache_search_song";
    public const string CACHE_DISCOVERY_SONG = "cache_discovery_song";
    private const float SaveSeconds = 10;

    /// <summary>By song key: the numeric id, or the content id of a song without one.</summary>
    public Dictionary<string, ConfigSongDataItem> cacheSearchSong = [];

    /// <summary>The song keys that each keyword or genre has found.</summary>
    public Dictionary<string, List<string>> cacheDiscovery = [];

    private bool _needSaveSearch;
    private bool _needSaveDiscovery;
    private Routine? _autoSave;

    /// <summary>The caches have been emptied and not been loaded again.</summary>
    private bool _areCachesCleared;

    private static ConfigSongData? SongTable => ConfigManager.Instance.configSongData;

    /// <summary>Reads both caches and starts the saving. A missing or unreadable file leaves its cache as it is.</summary>
    public void LoadCacheSearch()
    {
        _areCachesCleared = false;
        Load(CACHE_SEARCH_SONG, ref cacheSearchSong, isEncoded: true);
        Load(CACHE_DISCOVERY_SONG, ref cacheDiscovery);
        _autoSave ??= StartRoutine(AutoSave());
    }

    /// <summary>Writes what has changed. During play the two caches wait, since they are written on the main thread.</summary>
    public void SaveCacheSearch()
    {
        if ((_needSaveSearch || _needSaveDiscovery) && !SceneManager.Instance.CurrentScene.GetName().Contains("GamePlay")) WriteCaches();
        GetCacheSongData.SaveData();
    }

    /// <summary>Also comes before quitting: the profile may already name a song that only the search cache knows.</summary>
    public override void OnAppPause(bool paused)
    {
        if (!paused || _autoSave == null) return;
        WriteCaches();
        GetCacheSongData.SaveData();
        GetCacheSongData.FinishSaving();
    }

    /// <summary>Keeps those of the songs that the song table lacks.</summary>
    public void CheckSongSearchForCache(List<ConfigSongDataItem> songs)
    {
        foreach (var song in songs.Where(song => SongTable?.GetSongDataItemById(song.id, song.qvnID) == null))
        {
            cacheSearchSong[song.GetCorrectSongId()] = song;
            _needSaveSearch = true;
        }
    }

    /// <summary>Records what a keyword has found, for answers without a connection.</summary>
    public void CheckSongSearchDiscovery(List<ConfigSongDataItem> songs, string keyword)
    {
        if (!cacheDiscovery.TryGetValue(keyword, out var keys)) cacheDiscovery.Add(keyword, keys = []);
        CheckSongSearchForCache(songs);
        var added = songs.Select(song => song.GetCorrectSongId()).Except(keys).ToList();
        keys.AddRange(added);
        _needSaveDiscovery |= added.Count > 0;
    }

    /// <summary>The cached songs of a keyword. Keys that the search cache lacks, as those of the song table, leave its list.</summary>
    public List<ConfigSongDataItem> GetSongsForDiscovery(string keyword)
    {
        if (!cacheDiscovery.TryGetValue(keyword, out var keys)) return [];
        _needSaveDiscovery |= keys.RemoveAll(key => !cacheSearchSong.ContainsKey(key)) > 0;
        return keys.ConvertAll(key => cacheSearchSong[key]);
    }

    /// <summary>A song of the song table, or one that a search has found. Kid mode has only those of its own table.</summary>
    public ConfigSongDataItem? GetSongDataFromCache(int songId, string qvnId)
    {
        // Songs without a content id must not answer for a song that nobody named.
        if (songId < 1 && qvnId.Length == 0) return null;
        var own = SongTable?.GetSongDataItemById(songId, qvnId);
        if (own != null || ABTestManager.Instance.IsInKidMode) return own;
        return cacheSearchSong.GetValueOrDefault(PlayerSongModel.KeyOf(songId, qvnId))
            ?? cacheSearchSong.Values.FirstOrDefault(song => qvnId.Length > 0 && song.qvnID == qvnId);
    }

    public ConfigSongDataItem? GetSongDataFromSimple(ConfigSongDataSimple simple) =>
        cacheSearchSong.GetValueOrDefault(PlayerSongModel.KeyOf(simple.ID, simple.qvnId));

    private static void Load<T>(string file, ref T target, bool isEncoded = false) where T : class
    {
        if (!FileUtilities.IsFileExist(file)) return;
        if (FileUtilities.LoadFile(file) is not { Length: > 0 } bytes)
        {
            LogV2.LogError("data null: " + file);
            return;
        }

        var text = Encoding.UTF8.GetString(bytes);
        T? read = null;
        FileUtilities.JsonDeserialize(isEncoded ? FileUtilities.DecodeData(text) : text, ref read);
        target = read ?? target;
    }

    /// <summary>Returns whether the file was written.</summary>
    private static bool Save<T>(string file, T data, bool isEncoded = false)
    {
        var json = "";
        FileUtilities.JsonSerialize(data, ref json);
        return FileUtilities.SaveFile(Encoding.UTF8.GetBytes(isEncoded ? FileUtilities.EncodeData(json) : json), file) != null;
    }

    private void WriteCaches()
    {
        // A search may be answered while they are empty; its songs alone must not replace all others.
        if (_areCachesCleared) return;
        if (_needSaveSearch) _needSaveSearch = !Save(CACHE_SEARCH_SONG, cacheSearchSong, isEncoded: true);
        if (_needSaveDiscovery) _needSaveDiscovery = !Save(CACHE_DISCOVERY_SONG, cacheDiscovery);
    }

    private IEnumerator AutoSave()
    {
        var wait = new ReusableWait();
        while (true)
        {
            yield return wait.Seconds(SaveSeconds);
            SaveCacheSearch();
        }
    }
}
