/*
 * Shows a song's ranking on a friends tab and a worldwide tab, and pins the player's own row below
 * the list. OnSet, the tab buttons, the filter and the end of a sync all go through
 * ChangeTabLevelRanking, which clears the page and then picks the source. Friends come from
 * LevelRankingService by way of LoadFriendFromData; the worldwide list comes from a cloud call
 * whose answer is kept in sGlobal, with its progress in currState. Both can arrive late, so the
 * drawing code checks the tab first. Setting sGlobal to null is how the other methods ask for a
 * new fetch.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A song's board, among friends and worldwide, with the player's own row below it (template "Boards/SongBoard").</summary>
public sealed class SongLevelRanking : Component
{
    /// <summary>
    /// Equals neither tab, so while it is set LoadFriendFromData and ShowGlobalRequest return
    /// before they draw.
    /// </summary>
    private const int NoTab = -1;
    private const int FriendsTab = (int)LDTabType.FRIENDS;
    private const int GlobalTab = (int)LDTabType.GLOBAL;

    public ListViewItemControll listView = null!;
    public LevelRankingSongItemView_UI meRanking = null!;
    public UiText lbNameSong = null!;
    public SongCover cover = null!;
    public UiStates vsTab = null!;
    public Node loginObj = null!;
    public Node loadingObj = null!;
    public UiText lbMess = null!;
    public Node bottomeShareBtn = null!;
    public UiToggle toggleCurrentMulti = null!;
    public UiToggle toggleAllMulti = null!;
    public Node filterObj = null!;
    public AnimHorizontal? animswich;

    /// <summary>The frame's button for the filter.</summary>
    public Node? filterBtn;

    // The list's anchors without and with the player's own row.
    public Vector2 min_normal = new(0, 0.1033378f);
    public Vector2 max_normal = new(1, 0.800979f);
    public Vector2 min_show_me = new(0, 0.2516468f);
    public Vector2 max_show_me = new(1, 0.800979f);

    /// <summary>Counts requests, so that only the newest one's answer is shown.</summary>
    private int _request;

    /// <summary>Raised by <see cref="CloseScene"/>; the older merged menu leaves the page on it.</summary>
    public Signal LvRankingBack { get; } = new();

    public ConfigSongDataItem? currSongModel { get; private set; }
    public int tab { get; private set; } = NoTab;
    public StateRequestServer currState { get; private set; }
    public SongRankingGlobal? sGlobal { get; private set; }
    public List<InfoPlayerInSong> listPlayerRankingModel { get; private set; } = [];
    public int highScore { get; private set; }
    /// <summary>
    /// Set by Filter and handed to the cache call. It is cleared only by the newest request's
    /// answer, so a request that was overtaken leaves it set.
    /// </summary>
    public bool forceGetLeaderboard { get; private set; }

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static bool IsSignedIn => PlayerDataService.Instance.IsLoginedFacebook();
    private static MultiplierSystem Multipliers => MultiplierSystem.Instance;

    /// <summary>
    /// The toggles take the stored filter without notifying, because a notification would run
    /// Filter and force a reload. A failed sync shares the handler of a finished one, since the
    /// friends tab words its message by the service's state.
    /// </summary>
    public override void OnEnable()
    {
        toggleCurrentMulti.SetWithoutNotify(GlobalService.Instance.isCurrentMultiplierOnly);
        toggleAllMulti.SetWithoutNotify(!GlobalService.Instance.isCurrentMultiplierOnly);
        Listen<bool>(toggleCurrentMulti.Changed, ToggleCurrentMultiplier);
        Listen<bool>(toggleAllMulti.Changed, ToggleAllMultiplier);
        this.Listen(MessageBusType.FinishSyncLevelRanking, OnFinishSyncLevelRanking);
        this.Listen(MessageBusType.FailSyncLevelRanking, OnFinishSyncLevelRanking);
        this.Listen(MessageBusType.FacebookLoginFailed, OnFBLoginFailed);
        Listen(LevelRankingService.Instance.Refreshed, LoadFriendFromData);
    }

    /// <summary>
    /// currSongModel is kept on purpose of OnSet, which falls back to it when it is given no song.
    /// </summary>
    public override void OnDisable()
    {
        tab = NoTab;
        sGlobal = null;
    }

    /// <param name="data">The song; anything else keeps the present one.</param>
    public void OnSet(object? data)
    {
        currSongModel = data as ConfigSongDataItem ?? currSongModel;
        if (currSongModel == null) return;
        lbNameSong.Text = currSongModel.songName;
        cover.Fill(currSongModel);
        filterBtn.IfAlive()?.Active = Multipliers.IsUsingMultiplier;
        bottomeShareBtn.Active = true;
        highScore = BoardTotals.BestOf(Profile, currSongModel.GetCorrectSongId());
        sGlobal = null;
        // Forced, because the tab may be the same as before while the song has changed.
        ChangeTabLevelRanking(IsSignedIn ? FriendsTab : GlobalTab, force: true);
    }

    [Bindable]
    public void TabFriend() => ChangeTabLevelRanking(FriendsTab, force: false);

    [Bindable]
    public void TabGlobal() => ChangeTabLevelRanking(GlobalTab, force: false);

    /// <summary>
    /// Swaps the button for the loading sign. OnFBLoginFailed swaps them back, and a finished sync
    /// redraws the whole tab.
    /// </summary>
    [Bindable]
    public void LoginFacebook()
    {
        AnalyticsHelper.LogFBLoginClick("ldb");
        loadingObj.Active = true;
        loginObj.Active = false;
        GlobalService.Instance.LoginFacebook();
    }

    [Bindable]
    public void ShareScreenshot()
    {
        if (currSongModel == null) return;
        if (tab == FriendsTab) BoardShare.SongFriends(currSongModel, listPlayerRankingModel, Multipliers.IsUsingMultiplier);
        else BoardShare.SongGlobal(currSongModel, sGlobal, highScore);
    }

    [Bindable]
    public void CloseScene() => LvRankingBack.Raise();

    [Bindable]
    public void OnFilterClicked()
    {
        filterObj.Need<UiFlyout>().Opener = filterBtn;
        filterObj.Active = !filterObj.Active;
    }

    public void ToggleCurrentMultiplier(bool isOn) => Filter(isOn, currentOnly: true);

    public void ToggleAllMultiplier(bool isOn) => Filter(isOn, currentOnly: false);

    /// <summary>
    /// Choosing the present tab again does nothing unless forced. The field is set before any
    /// loading, because the loaders compare it before they draw. The old rows, own row, sign-in
    /// button and message are all cleared first, so each branch below only has to switch on what it
    /// needs.
    /// </summary>
    public void ChangeTabLevelRanking(int tab, bool force)
    {
        if ((tab == this.tab && !force) || currSongModel == null) return;
        this.tab = tab;
        vsTab.Set(tab);
        listView.ClearSongRanking();
        HideRankMe();
        loginObj.Active = false;
        ShowStatus(isLoading: false);
        // The order matters: an unranked song gets its message on both tabs, and only the friends
        // tab asks for a sign-in.
        if (!BoardTotals.IsRanked(currSongModel.id)) ShowStatus(isLoading: false, "board.own_song");
        else if (tab == GlobalTab) ShowGlobalTab(currSongModel);
        else if (!IsSignedIn) loginObj.Active = true;
        else if (LevelRankingService.Instance.IsInit()) LoadFriendFromData();
        else LogV2.Log("xxx not init");
    }

    /// <summary>
    /// Also called from outside a tab change, on the service's Refreshed signal and after a friend
    /// reload. The list is rebuilt on either tab, but drawn only on the friends tab.
    /// </summary>
    public void LoadFriendFromData()
    {
        if (currSongModel == null) return;
        var service = LevelRankingService.Instance;
        var song = currSongModel.GetCorrectSongId();
        listPlayerRankingModel = GlobalService.Instance.isCurrentMultiplierOnly
            ? service.infoAllSong.GetListPlayerBySongIdWithCurMult(song)
            : service.infoAllSong.GetListPlayerBySongId(song);
        if (tab != FriendsTab) return;
        // The place in the list is the rank: index 2 becomes rank 3, and -1 means that the player
        // has no record here.
        var own = listPlayerRankingModel.FindIndex(record => record.player_id == Profile.facebook_id);
        if (own >= 0) ShowRankMe(own + 1, listPlayerRankingModel[own]);
        else HideRankMe();
        // The type is set before the list is shown, because the list reads it to choose how to
        // fill each row.
        listView.typeTab = LDTabType.FRIENDS;
        listView.InitSongData(listPlayerRankingModel);
        // Two or more rows are shown even after a failed sync. With none or one, a failure is
        // reported first; otherwise the loading sign stays until the sync ends, and then a hint
        // appears.
        if (listPlayerRankingModel.Count > 1) ShowStatus(isLoading: false);
        else if (service.isFailSyncData) ShowStatus(isLoading: false, "ranks.friends_failed");
        else ShowStatus(isLoading: !service.isSyncFinish, service.isSyncFinish ? HintFor(listPlayerRankingModel.Count) : null);
    }

    /// <summary>The key of the text that fills a board with no rows or only one.</summary>
    private static string? HintFor(int rows) => rows switch
    {
        0 => IsSignedIn ? "ranks.empty" : "board.sign_in",
        1 => "ranks.invite",
        _ => null,
    };

    private void ShowGlobalTab(ConfigSongDataItem song)
    {
        // The "or" belongs to the pattern, so both states need a non-null sGlobal. With sGlobal
        // null a new request goes out even if one is under way, and the older one is then ignored.
        if (sGlobal != null && currState is StateRequestServer.PROGRESS or StateRequestServer.DONE) ShowGlobalRequest();
        else GetGlobalLevelRanking(song);
        NYXAAnalytics.SetLeadboardSong_click();
        AnalyticsHelper.LogNormalAnalytic("LeadboardSong_click");
    }

    /// <summary>
    /// Marks the request as under way and draws that state before calling. The answer replaces
    /// sGlobal and currState together, then ShowGlobalRequest draws from both.
    /// </summary>
    private void GetGlobalLevelRanking(ConfigSongDataItem song)
    {
        currState = StateRequestServer.PROGRESS;
        ShowGlobalRequest();
        // It picks the cloud function and affects the filter: without multipliers byCurMult is
        // true whatever the filter says, and with them it follows the filter.
        var isMultiplied = Multipliers.IsUsingMultiplier;
        var parameters = new Dictionary<string, object?>
        {
            ["song_id"] = song.id,
            ["qvn_id"] = song.qvnID,
            ["level"] = Profile.Level,
            ["user_id"] = Profile.facebook_id,
            ["user_name"] = Profile.facebook_name,
            ["score"] = highScore,
            ["is_vip"] = PlayerDataService.Instance.VipMark,
            ["country"] = GeoLocationManager.Instance.GetCountryCode(),
            ["multiplier"] = Multipliers.CurrentMultiplier,
            ["byCurMult"] = !isMultiplied || GlobalService.Instance.isCurrentMultiplierOnly,
        };
        var request = ++_request;
        var name = (isMultiplied ? "GetSongLeadMult|" : "GetEachSongTop100|") + song.GetCorrectSongId();
        CloudFunctionCache.Call(name, parameters, forceGetLeaderboard, WhileEnabled<SongRankingGlobal?>(answer =>
        {
            // If request 4 is waiting when a filter change sends request 5, the answer to 4 finds
            // _request at 5 and is dropped.
            if (request != _request) return;
            forceGetLeaderboard = false;
            if (answer == null)
            {
                LogV2.LogWarning("GetGlobalLevelRanking  error");
                // The cache would hand out the failure again for a minute.
                CloudFunctionCache.Forget(song.GetCorrectSongId());
            }

            sGlobal = answer;
            currState = answer == null ? StateRequestServer.ERROR : StateRequestServer.DONE;
            ShowGlobalRequest();
        }));
    }

    /// <summary>An answer that comes while the friends are shown is kept for the next visit of its tab.</summary>
    private void ShowGlobalRequest()
    {
        if (tab != GlobalTab) return;
        // No data means loading, failed or, in other states, nothing to say, and currState tells
        // which.
        if (sGlobal == null)
        {
            ShowStatus(currState == StateRequestServer.PROGRESS, currState == StateRequestServer.ERROR ? "312" : null);
            return;
        }

        // An index_me of -1 means that the player has no place; any other value is passed on as
        // the rank without adding one.
        if (sGlobal.index_me == -1) HideRankMe();
        else ShowRankMe(sGlobal.index_me, null);
        listView.typeTab = LDTabType.GLOBAL;
        listView.InitSongData(sGlobal.data ?? []);
        // Counts the rows the list really holds, so a null data list ends in the hint for an empty
        // board.
        ShowStatus(isLoading: false, HintFor(listView.listSongData.Count));
    }

    private void ShowStatus(bool isLoading, string? messageKey = null)
    {
        loadingObj.Active = isLoading;
        lbMess.Node.Parent!.Active = messageKey != null;
        if (messageKey != null) lbMess.Key = messageKey;
    }

    /// <summary>
    /// A friend record fills the row as on the friends tab; null builds a worldwide record from the
    /// profile. Guests get no row, and HideRankMe has already cleared it on the tab change.
    /// </summary>
    private void ShowRankMe(int rank, InfoPlayerInSong? friendRecord)
    {
        if (!IsSignedIn) return;
        PlaceList(min_show_me, max_show_me);
        var country = GeoLocationManager.Instance.GetCountryCode();
        if (friendRecord != null)
        {
            // This changes the very object in listPlayerRankingModel, so the player's row in the
            // list, filled afterwards, shows the same name, country and multiplier.
            friendRecord.player_name = Profile.facebook_name;
            friendRecord.isVip = PlayerDataService.Instance.VipMark;
            friendRecord.multiplier = Multipliers.CurrentMultiplier;
            friendRecord.country = country;
            meRanking.InitUI(friendRecord, rank);
            return;
        }

        highScore = BoardTotals.BestOf(Profile, currSongModel!.GetCorrectSongId());
        meRanking.InitUIGlobal(new UserGlobalBySong
        {
            country = country,
            level = Profile.Level,
            isVip = PlayerDataService.Instance.VipMark,
            facebook_id = Profile.facebook_id,
            facebook_name = Profile.facebook_name,
            rank = rank,
            multiplier = Multipliers.CurrentMultiplier,
            score = highScore,
        });
    }

    private void HideRankMe()
    {
        meRanking.Node.Active = false;
        PlaceList(min_normal, max_normal);
    }

    /// <summary>
    /// Raising the lower anchor from about 0.10 to 0.25 frees the strip where the own row sits; the
    /// upper anchor is the same in both layouts.
    /// </summary>
    private void PlaceList(Vector2 min, Vector2 max)
    {
        listView.Node.Rect!.AnchorMin = min;
        listView.Node.Rect.AnchorMax = max;
    }

    /// <summary>
    /// Switching from one toggle to the other can report an off as well as an on, and only the on
    /// counts. The old answer was made for the other filter, so it is dropped and the cache is told
    /// to fetch afresh.
    /// </summary>
    private void Filter(bool isOn, bool currentOnly)
    {
        if (!isOn) return;
        GlobalService.Instance.isCurrentMultiplierOnly = currentOnly;
        sGlobal = null;
        forceGetLeaderboard = true;
        ChangeTabLevelRanking(tab, force: true);
        filterObj.Active = false;
    }

    private void OnFinishSyncLevelRanking()
    {
        // A sign-in may have brought another profile, and the list that a guest got lacks the player's place.
        if (sGlobal is { index_me: -1 }) sGlobal = null;
        if (currSongModel != null) highScore = BoardTotals.BestOf(Profile, currSongModel.GetCorrectSongId());
        // Reads the tab from vsTab, and anything other than friends becomes the worldwide tab, so
        // NoTab is not passed on.
        ChangeTabLevelRanking(vsTab.Index == FriendsTab ? FriendsTab : GlobalTab, force: true);
    }

    private void OnFBLoginFailed()
    {
        if (tab != FriendsTab) return;
        loadingObj.Active = false;
        loginObj.Active = true;
    }
}
