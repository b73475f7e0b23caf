using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The rankings of signed-in players, which come from the cloud backend. This file keeps the friends' records; the others add
/// their cache on disk and the worldwide lists.
/// </summary>
public sealed partial class LevelRankingService : SingletonMonoDontDestroy<LevelRankingService>
{
    public const int MAX_PROCESS_PER_FRAME = 100;

    /// <summary>The friends' records may be this old when a board opens.</summary>
    private const double FreshSeconds = 60;

    public AllSongRanking infoAllSong = new();
    public OnePlayerRankingData? playerMe;
    public List<string> listFriend = [];

    /// <summary>Ids that testers add to every friends query.</summary>
    public List<string> listFriendTester = [];

    public bool isInitial;
    public bool isSyncNew;

    /// <summary>The friends' data is ready.</summary>
    public bool isSyncFinish;
    public bool isFailSyncData;

    /// <summary>
    /// The last game's song, and the places when it began: the player's index in the song's list, and the friends who stood before the
    /// player on their board. New records of the friends replace both lists.
    /// </summary>
    private (string Song, int? Place, HashSet<string> Ahead) _before = ("", null, []);

    /// <summary>Real time of the last question for the friends.</summary>
    private double _askedAt;

    /// <summary>Counts sign-outs, so that late answers for the previous account are dropped.</summary>
    private int _session;

    /// <summary>Newer records have come for friends who were there already. After a sign-in the bus tells it.</summary>
    public Signal Refreshed { get; } = new();

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>Keeps the player's own rows current between two synchronisations.</summary>
    public static void OnRecordChanged(string songId)
    {
        if (!IsInstanceValid() || Instance is not { playerMe.id.Length: > 0 } service) return;
        var me = service.LoadPlayerMe();
        if (me.RankDict.TryGetValue(songId, out var record)) service.Rank(service.infoAllSong.Enter(me, songId, record));
    }

    /// <summary>Lists that are already built hold the records of the previous profile.</summary>
    public static void OnProfileReplaced()
    {
        if (IsInstanceValid() && Instance.isSyncFinish) Instance.SyncNewFromServer();
    }

    public override void OnEnable() => this.Listen(MessageBusType.LogedOutServer, Forget);

    /// <summary>A game begins: whom the player overtakes is told from the present places.</summary>
    public void RememberRanks(string songId)
    {
        var song = infoAllSong.DicSong.GetValueOrDefault(songId);
        _before = (songId, song?.rankMe,
            [.. infoAllSong.GetDescFriendList().TakeWhile(player => player != playerMe).Select(player => player.id)]);
        song?.rankMeOld = song.rankMe;
    }

    /// <summary>With the last game the player has come to stand right before this friend on their board.</summary>
    public bool HasPassed(OnePlayerRankingData friend)
    {
        var board = infoAllSong.GetDescFriendList();
        return _before.Ahead.Contains(friend.id) && board.FindIndex(player => player == playerMe) is >= 0 and var place
            && board.ElementAtOrDefault(place + 1) == friend;
    }

    public bool IsInit() => isInitial && playerMe != null;

    /// <summary>The player's index in the song's list; -1 without a row.</summary>
    public int GetRankMeBySong(string songId) => infoAllSong.DicSong.GetValueOrDefault(songId)?.rankMe ?? -1;

    /// <summary>The friend whom the player has just overtaken on the song.</summary>
    public InfoPlayerInSong? GetYouBeatPlayerBySong(string songId) =>
        infoAllSong.DicSong.GetValueOrDefault(songId) is { } song
        && (song.rankMe < song.rankMeOld || song is { rankMe: >= 0, rankMeOld: < 0 })
            ? song.listPlayer.ElementAtOrDefault(song.rankMe + 1)
            : null;

    /// <summary>The account is the adult's, whose records it shows in kid mode too.</summary>
    public OnePlayerRankingData LoadPlayerMe()
    {
        var profile = Profile;
        var records = profile.AdultSongData;
        var totals = BoardTotals.Of(records);
        var me = playerMe ??= new();
        me.id = profile.facebook_id;
        me.name = profile.facebook_name;
        me.level = profile.Level;
        me.totalCrown = totals.Crown;
        me.totalStar = totals.Star;
        me.isVip = PlayerDataService.Instance.VipMark;
        me.multiplier = MultiplierSystem.Instance.CurrentMultiplier;
        me.RankDict.Clear();
        foreach (var (key, song) in records)
            if (BoardTotals.IsRanked(song.id)) me.RankDict[key] = song.MakeSmall();
        return me;
    }

    /// <summary>Loads the friends' records after a sign-in. For a guest it does nothing and never calls back.</summary>
    public void SyncNewFromServer(Action<bool>? onComplete = null)
    {
        if (FacebookManager.Instance.IsLogin()) RetryInitFriendData(onComplete);
        else LogV2.LogWarning("SyncNewFromServer: not logged in");
    }

    /// <summary>Always asks the server: the cache only bridges the wait, or friends' scores would be days old.</summary>
    public void RetryInitFriendData(Action<bool>? onComplete = null)
    {
        LoadPlayerMe();
        Initial();
        usingLocalData = false;
        isFailSyncData = false;
        InitialFriendData(onComplete);
    }

    /// <summary>A board opens, and the friends may have played since the last answer.</summary>
    public void RefreshIfOld()
    {
        if (isSyncFinish && Device.IsOnline && Clock.RealTime - _askedAt > FreshSeconds) AskForRecords(null, isRefresh: true);
    }

    public void InitialFriendData(Action<bool>? onComplete)
    {
        if (!usingLocalData) AskForRecords(onComplete, isRefresh: false);
    }

    /// <param name="isRefresh">Without an answer, the known records stay as they are.</param>
    public void QueryLevelRankFriendsInParse(List<string> friendIds, Action<bool>? onComplete, bool isRefresh = false)
    {
        var session = _session;
        var parameters = new Dictionary<string, object?> { ["friends_id"] = friendIds.Union(listFriendTester).ToList() };
        CloudBackend.Call<CloudFriendDataResult>("QueryLevelRankFriendsInParse", parameters, answer =>
        {
            if (session != _session)
            {
                onComplete?.Invoke(false);
            }
            else if (answer is { code: 0, result: { } friends })
            {
                usingLocalData = false;
                infoAllSong = new() { dicFriend = friends.data };
                StartRoutine(
                    IEUpdateNewRankingData(infoAllSong.GetAllFriendByList(), isRefresh ? FinishRefresh : FinishParseUpdate, onComplete));
            }
            else
            {
                LogV2.LogWarning(answer.error);
                if (!isRefresh) Fail(onComplete);
            }
        });
    }

    /// <summary>Builds the song lists from the players' records and the player's own, spread over frames.</summary>
    public IEnumerator IEUpdateNewRankingData(List<OnePlayerRankingData> players, Action? afterParse, Action<bool>? onComplete)
    {
        var (ranking, session) = (infoAllSong, _session);
        if (playerMe != null) players.Add(playerMe);
        ranking.lastUpdate = Clock.Now.Ticks;
        var records = players.Where(player => player.id.Length > 0).SelectMany(player => player.RankDict.ToList(),
            (player, song) => (player, song));
        yield return InSlices(records, entry => ranking.Enter(entry.player, entry.song.Key, entry.song.Value));
        yield return IERefreshRankingData();
        if (session == _session) afterParse?.Invoke();
        onComplete?.Invoke(session == _session);
    }

    public IEnumerator IERefreshRankingData() =>
        InSlices(infoAllSong.DicSong.Values.Where(song => song.listPlayer.Count > 0).ToList(), Rank);

    public void FinishParseUpdate()
    {
        KeepRecords();
        MessageBus.Annouce(new Message(MessageBusType.FinishSyncLevelRanking));
    }

    private void FinishRefresh()
    {
        KeepRecords();
        Refreshed.Raise();
    }

    private void KeepRecords()
    {
        if (!usingLocalData)
        {
            infoAllSong.lastUpdate = Clock.Now.Ticks;
            dataNotMatch = false;
            SaveToLocal();
        }

        GlobalService.Instance.loginProgress = 2;
        isSyncNew = true;
        isSyncFinish = true;
        isFailSyncData = false;
    }

    public void FailParseUpdate()
    {
        LogV2.LogWarning("Call FailParseUpdate");
        isSyncFinish = false;
        isFailSyncData = true;
        MessageBus.Annouce(new Message(MessageBusType.FailSyncLevelRanking));
        GlobalService.Instance.loginProgress = 2;
    }

    private void AskForRecords(Action<bool>? onComplete, bool isRefresh)
    {
        _askedAt = Clock.RealTime;
        AskFriends(ids =>
        {
            if (ids == null && isRefresh) return;
            listFriend = ids ?? [];
            if (ids != null) QueryLevelRankFriendsInParse(ids, onComplete, isRefresh);
            else Fail(onComplete);
        }, onComplete);
    }

    private static IEnumerator InSlices<T>(IEnumerable<T> entries, Action<T> work)
    {
        var count = 0;
        foreach (var entry in entries)
        {
            work(entry);
            if (++count % (MAX_PROCESS_PER_FRAME + 1) == 0) yield return null;
        }
    }

    /// <param name="onAnswer">Receives the friends' ids, or null after a failure.</param>
    /// <param name="onDropped">Receives false instead when the request was cancelled or the player has signed out.</param>
    private void AskFriends(Action<List<string>?> onAnswer, Action<bool>? onDropped = null)
    {
        var session = _session;
        SocialSdk.Get("me/friends?fields=id,name&limit=5000", result =>
        {
            if (result.Cancelled || session != _session)
            {
                onDropped?.Invoke(false);
                return;
            }

            var friends = result.Error == null ? result.Read<FBFriendQuery>() : null;
            if (friends == null) LogV2.LogWarning("No friend list: " + (result.Error ?? "the answer cannot be read"));
            onAnswer(friends?.data.ConvertAll(friend => friend.id));
        });
    }

    private void Rank(InfoInASong song)
    {
        song.listPlayer.Sort(new CompareInfoPlayerInSong());
        song.UpdateRankMe(playerMe?.id);
        // The first records may come while the game runs, which does not count yet.
        if (song.songId == _before.Song) song.rankMeOld = _before.Place ??= song.rankMe;
    }

    private void Fail(Action<bool>? onComplete)
    {
        onComplete?.Invoke(false);
        FailParseUpdate();
    }

    /// <summary>The next account has other friends and other places.</summary>
    private void Forget()
    {
        _session++;
        infoAllSong = new();
        _before = ("", null, []);
        playerMe = null;
        globalRankingData = null;
        globalLeaderboardWithMultiplier = null;
        usingLocalData = false;
        dataNotMatch = false;
        isSyncNew = false;
        isSyncFinish = false;
        isFailSyncData = false;
        FileUtilities.DeleteFile(CacheFile);
        CloudFunctionCache.Clear();
    }
}
