using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>Removes the songs that the content service has withdrawn. A check that fails removes nothing.</summary>
public partial class QVNHelper
{
    public const string CACHE_FILTERD = "cache_filtered_song";
    private const string CacheWindowKey = "start_cache";

    /// <summary>Songs of the main list that the service has not confirmed yet, by content id.</summary>
    private readonly Dictionary<string, ConfigSongDataItem> _filterTable = [];

    /// <summary>The song keys of cached songs that are being checked, by content id.</summary>
    private readonly Dictionary<string, string> _filterOffline = [];
    private int _unansweredBatches;

    /// <summary>Counts the changes of the catalogue: an answer for an earlier one comes too late.</summary>
    private int _catalogue;

    public bool FilterFinished { get; private set; }

    /// <summary>Checks the main list in batches; <see cref="FilterFinished"/> is set by the last answer.</summary>
    public void FilterMainSongList()
    {
        FilterFinished = false;
        var batches = (SongTable?.records ?? [])
            .Where(song => !string.IsNullOrWhiteSpace(song.qvnID) && _filterTable.TryAdd(song.qvnID, song))
            .Select(song => song.qvnID).Chunk(LIMIT).ToList();
        // Counted before any is sent, because an answer may come at once.
        _unansweredBatches += batches.Count;
        if (_unansweredBatches == 0) FilterFinished = true;
        var catalogue = _catalogue;
        foreach (var batch in batches)
        {
            Sdk.CheckLicenseByIds([.. batch], IfCurrent<string>(error => FilterError(batch, error)),
                IfCurrent<ILicenseCheckResponse>(answer => FilterSuccess(batch, answer)));
        }

        Action<T> IfCurrent<T>(Action<T> take) => answer =>
        {
            if (catalogue == _catalogue) take(answer);
        };
    }

    /// <summary>Removes the songs that the last check found withdrawn.</summary>
    public void FilterWhenOffline()
    {
        Withdraw([.. StoredIds().Select(id => SongTable?.GetSongDataItemById(id)).OfType<ConfigSongDataItem>()]);
        FilterFinished = true;
    }

    /// <summary>Keeps withdrawn songs out of a song table that was loaded. Without any there is nothing to ask.</summary>
    public void FilterNewTable()
    {
        if (StoredIds().Count > 0) StartRoutine(WaitForFinishQVNLoading(FilterMainSongList, FilterWhenOffline));
    }

    /// <summary>Checks the next hundred songs of the search cache, starting over after the last.</summary>
    public void FilterOfflineCache()
    {
        var start = Math.Max(Prefs.GetInt(CacheWindowKey), 0);
        var ids = new List<string>();
        foreach (var (key, song) in cacheSearchSong.Skip(start).Take(LIMIT))
        {
            ids.Add(song.qvnID);
            _filterOffline[song.qvnID] = key;
        }

        Prefs.SetInt(CacheWindowKey, start + LIMIT >= cacheSearchSong.Count ? 0 : start + LIMIT);
        Sdk.SearchSong_ByIds(ids).Limit(LIMIT).OnError(Logged("filter offline error: ", null)).OnSuccess(page =>
        {
            // Only this window's songs: another window's check may have failed, or still be on its way.
            foreach (var id in ids.Except(page.data.Select(song => song.id)))
            {
                if (_filterOffline.Remove(id, out var key)) cacheSearchSong.Remove(key);
            }
        }).Run();
    }

    private static List<int> StoredIds()
    {
        List<int> ids = [];
        Load(CACHE_FILTERD, ref ids);
        return ids;
    }

    private static void Withdraw(ICollection<ConfigSongDataItem> songs)
    {
        foreach (var song in songs)
        {
            SongTable?.RemoveFromIndex(song);
            ConfigManager.Instance.ConfigSongDataSummary.RemoveSongFromMainList(song.id);
        }

        if (songs.Count > 0) MessageBus.Annouce(new Message(MessageBusType.RefreshSongList));
    }

    private void FilterSuccess(string[] batch, ILicenseCheckResponse answer)
    {
        // An empty body or a stray JSON object counts as a success, but it has withdrawn nothing.
        if (answer is LicenseCheckResponse { data: null })
        {
            FilterError(batch, "The answer holds no list");
            return;
        }

        foreach (var id in answer.Data)
        {
            if (!_filterTable.Remove(id)) LogV2.LogError("xxx qvn id dont exist in table: " + id);
        }

        CheckFilter();
    }

    private void FilterError(string[] batch, string error)
    {
        LogV2.LogWarning("filter main list error: " + error);
        // What the last check found withdrawn stays so.
        var stored = StoredIds();
        foreach (var id in batch)
        {
            if (_filterTable.TryGetValue(id, out var song) && !stored.Contains(song.id)) _filterTable.Remove(id);
        }

        CheckFilter();
    }

    private void CheckFilter()
    {
        if (--_unansweredBatches != 0 || FilterFinished) return;
        // The table of the other mode has songs that this one lacks.
        var others = StoredIds().Where(static id => SongTable?.GetSongDataItemById(id) == null);
        Save(CACHE_FILTERD, _filterTable.Values.Select(song => song.id).Where(id => id >= 1).Union(others).ToList());
        Withdraw(_filterTable.Values);
        _filterTable.Clear();
        FilterFinished = true;
    }
}
