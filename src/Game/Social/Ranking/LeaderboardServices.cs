/*
 * Totals go out and boards come back in coroutines, so callers get results through callbacks or
 * saved state. Submit posts one request with an entry for each of the four metrics, every entry
 * aimed at a global and a country board. Reads go from GetLeaderboard to a repository, whose
 * fetcher ends in GetLeaderboardFromAPI. The two paths meet in _repositories: a successful
 * submission flags every repository in it as dirty, because the new totals may have moved the
 * player on any board.
 */
using System.Collections;
using System.Net;
using Starlume.Engine;
using Zelltone.ZelSDK;
using Board = System.Collections.Generic.List<Starlume.LeaderboardServices.LeaderboardItem>;

namespace Starlume;

/// <summary>Submits the player's totals to the player boards, and fetches boards, which are cached until the next submission.</summary>
public sealed partial class LeaderboardServices : MonoSingleton<LeaderboardServices>
{
    public const string BaseUrl = Deployment.Ranking;
    public const string BaseUrlDev = BaseUrl;
    public const string BundleId = "com.ovn.popshimmer";
    public const string LeaderboardSubmittedKey = "LeaderboardSubmitted";
    /// <summary>
    /// In the metric names the first word is the value that ranks and the second breaks ties; the
    /// Add calls in Submit must pass their numbers in the same order.
    /// </summary>
    public const string MetricStar = "star_crown";
    public const string MetricCrown = "crown_star";
    public const string MetricScore = "score_star";
    public const string MetricUniqueSong = "unique_song_star";
    public const string Global = "global";

    /// <summary>The error of a request whose answer names none.</summary>
    public const string NoData = "Can not get data from server";

    private const string BoardsPath = "spin-off/leaderboards";

    /// <summary>
    /// Keyed by kind of board, metric and region, as GetLeaderboard builds the key. Entries are
    /// added on first use and stay, so Submit can reach each board fetched so far.
    /// </summary>
    private readonly Dictionary<string, Repository<(string Metric, string Region), Board>> _repositories = [];
    /// <summary>
    /// The fetchers hold no state of their own, so one instance of each serves all repositories of
    /// its kind.
    /// </summary>
    private readonly LeaderboardFetcher _leaderboardFetcher = new();
    private readonly CurrentUserLeaderboardFetcher _userLeaderboardFetcher = new();

    private static string UserId => UserProfileServices.Instance.FirebaseId;

    /// <summary>
    /// With the scope "global" and the metric "star_crown" this gives
    /// "leaderboard:com.ovn.popshimmer:global:highest:star_crown". Submitting and reading must
    /// build the same key, or a board is filled under one name and read under another.
    /// </summary>
    public static string GenerateLeaderboardKey(string bundleId, string scope, string metric) =>
        $"leaderboard:{bundleId}:{scope}:highest:{metric}";

    /// <summary>
    /// Without json the call is a GET and method is ignored. The caller owns the call: it has to
    /// start it and dispose of it.
    /// </summary>
    public static WebCall CreateRequest(string path, HttpMethod method, string? json)
    {
        var call = json == null ? WebCall.Get(BaseUrl + path) : WebCall.Send(method, BaseUrl + path, json);
        call.TimeLimit = CloudBackend.TimeLimit;
        return call;
    }

    /// <summary>Why a call failed. Never empty, since callers take a missing text for a success.</summary>
    public static string ErrorOf(WebCall call) =>
        JsonMapper.General.TryRead<ErrorResponseData>(call.Text, out var error, out _) && error.message is { Length: > 0 } message
            ? message : NoData;

    public static void MarkLeaderboardSubmitted() => Mark(1);

    public static void MarkLeaderboardNotSubmitted() => Mark(0);

    /// <summary>
    /// Nobody waits for this routine; its outcome shows only in the saved mark and in the dirty
    /// flags of the repositories.
    /// </summary>
    public void StartLeaderboardSync() => StartRoutine(SubmitLeaderboard());

    public IEnumerator RetryFailedLeaderboardSync()
    {
        if (Prefs.GetInt(LeaderboardSubmittedKey) == 1) yield return SubmitLeaderboard();
    }

    public IEnumerator SubmitLeaderboard() => Submit(mayRegister: true);

    public IEnumerator GetStarLeaderboard(string region, bool isCurrentUser, Action<Board> callback, Action<Exception> onError) =>
        GetLeaderboard(MetricStar, region, isCurrentUser, callback, onError);

    public IEnumerator GetCrownLeaderboard(string region, bool isCurrentUser, Action<Board> callback, Action<Exception> onError) =>
        GetLeaderboard(MetricCrown, region, isCurrentUser, callback, onError);

    public IEnumerator GetScoreLeaderboard(string region, bool isCurrentUser, Action<Board> callback, Action<Exception> onError) =>
        GetLeaderboard(MetricScore, region, isCurrentUser, callback, onError);

    public IEnumerator GetUniqueSongLeaderboard(string region, bool isCurrentUser, Action<Board> callback, Action<Exception> onError) =>
        GetLeaderboard(MetricUniqueSong, region, isCurrentUser, callback, onError);

    /// <param name="isCurrentUser">Asks for the player's own row instead of the first hundred.</param>
    public IEnumerator GetLeaderboard(string metric, string region, bool isCurrentUser, Action<Board> callback, Action<Exception> onError)
    {
        // The prefix keeps the player's own row apart from the full board of the same metric and
        // region; with one key for both, the second request would be served by the first one's
        // repository.
        var repository = isCurrentUser
            ? GetRepository($"user-leaderboard:{metric}:{region}", _userLeaderboardFetcher)
            : GetRepository($"full-leaderboard:{metric}:{region}", _leaderboardFetcher);
        return repository.Get((metric, region), callback, onError);
    }

    /// <summary>
    /// The fetcher counts only when the key is new; for a known key it is ignored. A key must
    /// therefore belong to one kind of fetcher.
    /// </summary>
    public Repository<(string Metric, string Region), Board> GetRepository(string key,
        Fetcher<(string Metric, string Region), Board> fetcher)
    {
        if (!_repositories.TryGetValue(key, out var repository)) _repositories[key] = repository = new(fetcher);
        return repository;
    }

    /// <summary>
    /// Ends in one of the two callbacks. An answer that arrives but cannot be read as a board
    /// counts as a failure too.
    /// </summary>
    public static IEnumerator GetLeaderboardFromAPI(
        string metric, string region, bool isCurrentUser, Action<Board> onSuccess, Action<Exception> onError)
    {
        LogV2.Log($"GetLeaderboardFromAPI => region: {region}, isCurrentUser: {isCurrentUser}");
        // The key travels in the query string here, so the region is escaped; in Submit it travels
        // in the JSON body and is written as it is.
        var key = GenerateLeaderboardKey(BundleId, Uri.EscapeDataString(region), metric);
        var query = $"?bundleId={BundleId}&key={key}&offset=0&limit=100" + (isCurrentUser ? "&firebaseId=" + UserId : "");
        using var call = CreateRequest(BoardsPath + query, HttpMethod.Get, null);
        yield return call.Start();
        if (call.Error == null && JsonMapper.General.TryRead<LeaderboardResponse>(call.Text, out var answer, out _))
        {
            LogV2.Log("Operation successful.");
            onSuccess(answer.body);
            yield break;
        }

        // The log gets the call's own error, while the caller gets the message from the server's
        // answer, or NoData if that has none.
        LogV2.LogWarning(call.Error ?? NoData);
        onError(new HttpRequestException(ErrorOf(call)));
    }

    /// <summary>
    /// mayRegister is true only for the first attempt, which limits the repetition after a
    /// registration to one.
    /// </summary>
    private IEnumerator Submit(bool mayRegister)
    {
        // A child's totals are not the adult's, and not for others.
        if (!PlayerDataService.IsInstanceValid() || ABTestManager.Instance.IsInKidMode) yield break;
        var profile = PlayerDataService.Instance.GetPlayerData();
        var (stars, crowns, score, songs) = BoardTotals.Of(profile);
        // Nothing to place yet. The song count needs no test: it counts songs with a score above
        // 0, so it is 0 whenever the summed score is.
        if (stars == 0 && crowns == 0 && score == 0) yield break;
        var request = new LeaderboardRequest { firebaseId = UserId };
        Add(MetricStar, new StarMetrics { star = stars }, stars, crowns);
        Add(MetricCrown, new CrownMetrics { crown = crowns }, crowns, stars);
        Add(MetricScore, new ScoreMetrics { score = score }, score, stars);
        Add(MetricUniqueSong, new UniqueSongMetrics { uniqueSongPlayed = songs }, songs, stars);

        using var call = CreateRequest(BoardsPath, HttpMethod.Post, JsonMapper.General.Write(request));
        yield return call.Start();
        if (call.Error == null)
        {
            LogV2.Log("Operation successful.");
            foreach (var repository in _repositories.Values) repository.IsCacheDirty = true;
            MarkLeaderboardSubmitted();
        }
        else if (mayRegister && call.Status == (int)HttpStatusCode.NotFound)
        {
            // An install registers once, but it may since have joined a friend's server, which does not know the player.
            yield return UserProfileServices.Instance.Register();
            // Runs the whole method again instead of resending the call, so the totals and UserId
            // are read anew after the registration. A second NotFound falls through to the last
            // branch.
            yield return Submit(mayRegister: false);
        }
        else
        {
            MarkLeaderboardNotSubmitted();
        }

        // Completes the metrics with the fields common to all boards and appends one entry with
        // two keys, so the four calls above address eight boards.
        void Add(string metric, Metrics metrics, float first, float tieBreak)
        {
            metrics.level = profile.Level;
            // Packs two values into one sortable number: 250 stars and 40 crowns give 250 * 10000
            // + 40 = 2500040, ahead of 250 stars and 39 crowns. The tie-break has to stay below
            // 10000, or it would outweigh a whole step of the first value.
            metrics.primaryScore = first * 10000f + tieBreak;
            List<string> keys = [GenerateLeaderboardKey(BundleId, Global, metric),
                GenerateLeaderboardKey(BundleId, profile.country, metric)];
            request.data.Add(new() { keys = keys, metrics = metrics });
        }
    }

    private static void Mark(int submitted)
    {
        Prefs.SetInt(LeaderboardSubmittedKey, submitted);
        Prefs.SaveSoon();
    }

    /// <summary>
    /// Lets a repository load a full board; it differs from the fetcher below only in
    /// isCurrentUser, which adds the player's id to the query.
    /// </summary>
    public sealed class LeaderboardFetcher : Fetcher<(string Metric, string Region), Board>
    {
        public override IEnumerator Fetch((string Metric, string Region) param, Action<Board> onSuccess, Action<Exception> onError) =>
            GetLeaderboardFromAPI(param.Metric, param.Region, isCurrentUser: false, onSuccess, onError);
    }

    public sealed class CurrentUserLeaderboardFetcher : Fetcher<(string Metric, string Region), Board>
    {
        public override IEnumerator Fetch((string Metric, string Region) param, Action<Board> onSuccess, Action<Exception> onError) =>
            GetLeaderboardFromAPI(param.Metric, param.Region, isCurrentUser: true, onSuccess, onError);
    }
}
