/*
 * Both requests go through CloudFunctionCache, which shares a call by key for a minute and answers
 * on the main thread. Each remembers _session when it starts and compares it when the answer
 * comes, so that an answer for an account that has since signed out is not stored. Good answers
 * stay in the fields here until a newer one replaces them or Forget clears them at sign-out.
 */
namespace Starlume;

/// <summary>The worldwide lists: of players, and of one song.</summary>
public sealed partial class LevelRankingService
{
    /// <summary>The last good answers.</summary>
    public GlobalRankingData? globalRankingData;
    public SongRankingGlobal? globalLeaderboardWithMultiplier;

    /// <summary>
    /// True from the request until its answer, whether that is good, failed or too late.
    /// </summary>
    public bool fetchingGlobalLeaderboard;

    /// <summary>The key of the song to which <see cref="globalLeaderboardWithMultiplier"/> belongs.</summary>
    public string? GlobalLeaderboardSong { get; private set; }

    /// <param name="callback">Receives null after a failure.</param>
    public void GetGlobalRankingData(bool isUpdateNew, int limit, int skipIndex, Action<GlobalRankingData?>? callback)
    {
        // isUpdateNew passes over this field only; the call below is not forced, so it may still
        // be answered by a call less than a minute old.
        if (globalRankingData != null && !isUpdateNew)
        {
            callback?.Invoke(globalRankingData);
            return;
        }

        var (profile, session) = (Profile, _session);
        var parameters = new Dictionary<string, object?>
        {
            ["skip_index"] = skipIndex,
            ["limit"] = limit,
            ["user_id"] = profile.facebook_id,
            ["total_ranking"] = profile.GetTotalRanking(),
        };
        CloudFunctionCache.Call<GlobalRankingData>("GetGlobalRanking", parameters, false, ranking =>
        {
            // A null answer fails the pattern as well. If _session was 3 at the request and a
            // sign-out made it 4, even a good ranking is refused.
            var isGood = ranking is { result_code: 1 } && session == _session;
            if (isGood)
            {
                globalRankingData = ranking;
            }
            else
            {
                LogV2.LogWarning("GetGlobalRanking error");
                // Otherwise the next board would get the failure again.
                CloudFunctionCache.Forget("GetGlobalRanking");
            }

            callback?.Invoke(isGood ? ranking : null);
        });
    }

    /// <summary>Enters the score on the song's list and leaves that list in <see cref="globalLeaderboardWithMultiplier"/>.</summary>
    public void FetchGlobalLeaderboard(int id, string contentId, int score)
    {
        // For the player's own songs nothing is asked and the previous song's list stays, so
        // readers should compare GlobalLeaderboardSong first.
        if (!BoardTotals.IsRanked(id)) return;
        var (profile, session, multipliers) = (Profile, _session, MultiplierSystem.Instance);
        var song = PlayerSongModel.KeyOf(id, contentId);
        var parameters = new Dictionary<string, object?>
        {
            ["song_id"] = id,
            ["qvn_id"] = contentId,
            ["level"] = profile.Level,
            ["user_id"] = profile.facebook_id,
            ["user_name"] = profile.facebook_name,
            ["score"] = score,
            ["is_vip"] = PlayerDataService.Instance.VipMark,
            ["country"] = GeoLocationManager.Instance.GetCountryCode(),
            ["multiplier"] = multipliers.CurrentMultiplier,
            ["byCurMult"] = multipliers.IsUsingMultiplier,
        };
        // Set before the call, because Call can invoke the callback at once with null; set
        // afterwards, the flag would then stay true.
        fetchingGlobalLeaderboard = true;
        // The bar ends the function's name; the song key after it becomes the cache key.
        var function = multipliers.IsUsingMultiplier ? "GetSongLeadMult|" : "GetEachSongTop100|";
        CloudFunctionCache.Call<SongRankingGlobal>(function + song, parameters, false, list =>
        {
            fetchingGlobalLeaderboard = false;
            if (list == null) LogV2.LogWarning("GetGlobalLevelRanking  error");
            // After a failure the old list and its song key both stay, so the two still match.
            if (list == null || session != _session) return;
            globalLeaderboardWithMultiplier = list;
            GlobalLeaderboardSong = song;
        });
    }
}
