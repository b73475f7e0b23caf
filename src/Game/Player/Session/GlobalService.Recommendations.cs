using Starlume.Engine;

namespace Starlume;

/// <summary>Songs to play after the current one: its playlist of the content service, and those of the recommendation service.</summary>
public partial class GlobalService
{
    /// <summary>Seconds after which no further page of a playlist is asked for.</summary>
    private const float limitQVNRequestTimeout = 3f;

    private const int MostRecommended = 100;

    private bool timeOut;
    private double _time;

    /// <summary>Fetches the playlist that goes with the current song, page by page.</summary>
    public void GetRecommendPlaylist()
    {
        if (CurrentSongPlay is not { } song)
            return;
        _time = Clock.RealTime;
        if (!string.IsNullOrWhiteSpace(song.reco_playlist_global_v1))
        {
            FetchRecommendPage(song);
            return;
        }
        QVNHelper.Instance.GetSong(song.qvnID, error => LogV2.LogWarning(error), found =>
        {
            song.reco_playlist_global_v1 = found.reco_playlist_global_v1;
            if (!string.IsNullOrWhiteSpace(song.reco_playlist_global_v1))
                FetchRecommendPage(song);
        });
    }

    /// <summary>Asks what players of the latest songs like too; <see cref="arbeloRecommends"/> holds the answer once it has come.</summary>
    public void FetchArbeloRecommend(string arbeloApi, int limit)
    {
        arbeloRecommends = [];
        var ids = PlayerDataService.Instance.GetPlayerData().ListSongPlayed
            .Select(song => song.qvnID).Where(id => !string.IsNullOrWhiteSpace(id)).Take(limit).Reverse().ToList();
        new ArbeloHelper(arbeloApi).SetListQVNIDs(ids).Set_OnComplete(recommended =>
            QVNHelper.Instance.GetSongsByIds(recommended, error => LogV2.LogWarning(error), (songs, _, _, _) => arbeloRecommends = songs,
                MostRecommended)).Request(this);
    }

    /// <summary>What follows from the choice of a song, for players for whom recommendations are on.</summary>
    internal void FetchRecommendations()
    {
        var tests = ABTestManager.Instance;
        var catalogue = tests.ABTestKWR;
        // The count that goes with an event is that of the next one.
        var starts = AnalyticsHelper.GetAccumulatedCount("song_start", 1) - 1;
        if (catalogue.enable && starts >= catalogue.minSongStartForRecommend - 1 && !PlayerDataService.Instance.IsInForceTutorial())
            FetchArbeloRecommend(catalogue.recommendAPI ?? "", catalogue.limitRecentID);
        if (!tests.ABRecommendPlaylist)
            return;
        timeOut = false;
        Async.Call(() => timeOut = true, limitQVNRequestTimeout, "recommend_timeout", refreshRealtime: true);
        GetRecommendPlaylist();
    }

    private void FetchRecommendPage(ConfigSongDataItem song) => QVNHelper.Instance.GetRecommendPlaylistBySong(song, (_, _, error) =>
    {
        if (error is not null || !QVNHelper.Instance.CachePlaylists.TryGetValue(song.reco_playlist_global_v1 ?? "", out var playlist))
            return;
        LogV2.Log($"{playlist.Total} recommended songs after {Clock.RealTime - _time:0.0} s");
        if (!playlist.isCompleted && !timeOut)
            FetchRecommendPage(song);
    });
}
