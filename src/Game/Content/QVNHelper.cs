using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The game's access to the content service. Until the service is built every request answers the error and no file of it
/// is on the machine, so songs come from the song server.
/// </summary>
public class QVNHelper : MonoSingleton<QVNHelper>
{
    public const string PREF_USE_KWR = "PREF_USE_KWR";

    private const string NoInternet = "no internet";

    /// <summary>Songs that the song table does not have, by song key.</summary>
    public readonly Dictionary<string, ConfigSongDataItem> cacheSearchSong = [];

    /// <summary>What is known of playlists and artists of the service, by their ids.</summary>
    public readonly Dictionary<string, QVNCache> CachePlaylists = [];

    /// <summary>The service's other catalogue is in use, whose songs bring their covers themselves.</summary>
    public static bool UseKWR => Prefs.GetInt(PREF_USE_KWR) == 1;

    public string CurrentLevelDataSlotId => "a1f35c00-b68c-4739-996d-5aa88ceb10d6";
    public string CurrentLevelDataContentId { get; set; } = "";
    public string CurrentBGMSlotId => "bcf4bf01-4569-4fa6-8c1e-5a0c1b143b50";
    public string CurrentBGMContentId { get; set; } = "";

    public CacheSongService GetCacheSongData { get; } = new();

    public void ClearQvnState() => cacheSearchSong.Clear();

    public virtual void DownloadLevelData(string songId, string contentId, Action<string> onError, Action<float> onProgress, Action<DownloadInfo> onSuccess) =>
        onError("3006");

    public virtual void DownloadMp3(string songId, string contentId, Action<string> onError, Action<float> onProgress, Action<DownloadInfo> onSuccess) =>
        onError("3006");

    /// <summary>A song by its content id.</summary>
    public virtual void GetSong(string id, Action<string>? onFail, Action<ConfigSongDataItem>? onSuccess) => onFail?.Invoke(NoInternet);

    /// <summary>Songs by their content ids; the answer has the songs, their number, the token of the next page and the keyword.</summary>
    public virtual void GetSongsByIds(
        List<string> ids, Action<string>? errorCallback, Action<List<ConfigSongDataItem>, int, string, string>? successCallback, int limit) =>
        errorCallback?.Invoke(NoInternet);

    /// <summary>The next page of the songs that go with a song: the songs, their number in all, and what went wrong.</summary>
    public virtual void GetRecommendPlaylistBySong(ConfigSongDataItem song, Action<List<ConfigSongDataItem>?, int, string?>? onFinish) =>
        onFinish?.Invoke(null, 0, NoInternet);

    /// <summary>A song of the catalogue, or one that a search has found.</summary>
    public ConfigSongDataItem? GetSongDataFromCache(int songId, string qvnId)
    {
        // Songs without a content id must not answer for a song that nobody named.
        if (songId < 1 && qvnId.Length == 0)
            return null;
        return ConfigManager.Instance.configSongData?.GetSongDataItemById(songId, qvnId)
            ?? cacheSearchSong.GetValueOrDefault(PlayerSongModel.KeyOf(songId, qvnId))
            ?? cacheSearchSong.Values.FirstOrDefault(song => qvnId.Length > 0 && song.qvnID == qvnId);
    }

    /// <summary>A telemetry span, or null when that event is not traced.</summary>
    public virtual Music.QVN.Activity? CreateActivity(string name) => null;

    public void UpdateObservability(QvnObservability? settings) { }
}
