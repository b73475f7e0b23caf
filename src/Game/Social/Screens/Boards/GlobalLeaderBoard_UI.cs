/*
 * Runs the two-tab player board, friends and worldwide, behind a sign-in. Enabling it picks the
 * tab, refreshes everything and listens for sync and login results, each of which leads to another
 * refresh. RefeshData fills both lists, and ShowTab then derives the visible list, message,
 * spinner and own place from the tab, the lists and the service's sync flags. Whatever changes one
 * of these has to call ShowTab again.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The players by crowns and level, among friends and worldwide (template "Boards/PlayerBoard"). It needs a sign-in.</summary>
public sealed class GlobalLeaderBoard_UI : Component
{
    private const string FanPageKey = "DidClickedLikeFanpageButton";
    private const string Unknown = "...";
    private const int Places = 100;
    private const int LongestName = 16;

    public ListViewItemControll listViewFriends = null!;
    public ListViewItemControll listViewGlobal = null!;

    /// <summary>0 friends, 1 worldwide.</summary>
    public UiStates vsTab = null!;

    /// <summary>The tab that is shown first.</summary>
    public int tabIndex;

    public Node me = null!;
    public UiText lbIndex = null!;
    public UiText lbName = null!;
    public UiText lbCrow = null!;
    public UiImage avatar = null!;
    public Node scollView = null!;
    public Node goFanPageObj = null!;
    public Node fbMess = null!;
    public UiText lblMess = null!;
    public Node btnShare = null!;
    public Node loadingAnm = null!;
    public AnimHorizontal? animswich;

    /// <summary>Why the worldwide board has no rows.</summary>
    private string? _globalMessage;

    /// <summary>Raised by <see cref="CloseThisPopUp"/>; the older merged menu leaves the page on it.</summary>
    public Signal LeaderBoardBack { get; } = new();

    /// <summary>
    /// Null makes the next LoadFriendsBoard read the list from the service again; otherwise the
    /// held rows are only sorted anew.
    /// </summary>
    public List<OnePlayerRankingData>? listFriends { get; private set; }
    public List<GlobalRankingPlayer> listGlobal { get; private set; } = [];
    /// <summary>
    /// False while the first worldwide request is out. It drives the spinner and keeps a second
    /// request from starting.
    /// </summary>
    public bool globalIsFinish { get; private set; } = true;

    /// <summary>False while a sign-in that was started here is under way.</summary>
    public bool syncdata { get; private set; } = true;

    private static LevelRankingService Service => LevelRankingService.Instance;
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private bool IsGlobalTab => vsTab.Index == (int)LDTabType.GLOBAL;

    /// <summary>Millions are cut: 2,500,000 gives "2M".</summary>
    public static string ConvertNumToText(int num) => EventText.Of(num) is var text && text.Length >= 7 ? text[..^6] + "M" : text;

    public static bool checkFbLogin() => PlayerDataService.Instance.IsLoginedFacebook();

    public override void OnEnable()
    {
        // Set before the refresh, because ShowTab reads the tab from vsTab.
        vsTab.Set(tabIndex, animated: false);
        RefeshData();
        this.Listen(MessageBusType.FinishSyncLevelRanking, OnFinishSyncLevelRanking);
        this.Listen(MessageBusType.FailSyncLevelRanking, OnFinishSyncLevelRanking);
        this.Listen(MessageBusType.FacebookLoginFailed, OnFBLoginFailed);
        Listen(Service.Refreshed, ReloadFriendBoard);
    }

    public override void OnDisable()
    {
        // Both flags return to idle here, so a login or request cut off by closing the page can't
        // block the tabs or the next worldwide load when it opens again.
        syncdata = true;
        globalIsFinish = true;
    }

    public void RefeshData()
    {
        // An account alone is not enough: the board stays behind the login message until the login
        // progress is above zero too.
        var isShown = checkFbLogin() && GlobalService.Instance.loginProgress > 0;
        foreach (var part in new[] { me, scollView, goFanPageObj, btnShare }) part.Active = isShown;
        fbMess.Active = !isShown;
        loadingAnm.Active = false;
        if (!isShown) return;
        ShowRankMe();
        LoadFriendsBoard();
        LoadGlobalBoard();
        // Comes after both loads, since the message and the spinner depend on the lists' counts.
        ShowTab();
        Prefs.SetInt(GameConsts.LeaderboardKey, 0);
        NotificationsManager.CheckNotifi(NotificationType.G2_leaderBoard);
    }

    public void ReloadFriendBoard()
    {
        // Dropping the list first is what brings in new rows; without it the old ones would only
        // be sorted again.
        listFriends = null;
        LoadFriendsBoard();
        ShowTab();
    }

    [Bindable]
    public void FriendBtnClick() => ChooseTab(LDTabType.FRIENDS);

    [Bindable]
    public void GlobalBtnClick() => ChooseTab(LDTabType.GLOBAL);

    [Bindable]
    public void LoginFacebook()
    {
        fbMess.Active = false;
        loadingAnm.Active = true;
        // Locks the tabs until a sync or login result arrives and sets it back.
        syncdata = false;
        AnalyticsHelper.LogFBLoginClick("ldb");
        GlobalService.Instance.LoginFacebook();
    }

    [Bindable]
    public void GoToFanPage() => OpenFanPage();

    public static void OpenFanPage()
    {
        Prefs.SetInt(FanPageKey, 1);
        Device.OpenUrl(ConfigManager.Instance.configsFrb.FAN_PAGE_URL);
    }

    [Bindable]
    public void CloseThisPopUp() => LeaderBoardBack.Raise();

    [Bindable]
    public void MoveScrollToMeAndShare()
    {
        if (IsGlobalTab) BoardShare.Global(listGlobal, Service.globalRankingData?.index_me ?? 0);
        else BoardShare.Friends(listFriends);
    }

    public void ActiveBtnShareAfterShare() => btnShare.Active = !MultiplierSystem.Instance.IsUsingMultiplier;

    private void ChooseTab(LDTabType tab)
    {
        // Tabs react only when signed in, with no login under way and the friends' sync ended,
        // whether it succeeded or failed. Choosing the current tab does nothing.
        if (!checkFbLogin() || !syncdata || !(Service.isSyncFinish || Service.isFailSyncData) || vsTab.Index == (int)tab) return;
        vsTab.Set((int)tab);
        ShowTab();
    }

    private void ShowTab()
    {
        listViewFriends.Node.Active = !IsGlobalTab;
        listViewGlobal.Node.Active = IsGlobalTab;
        // A failed friends' sync is reported only when the list has at most one row; with more,
        // the rows that are there are shown without a message.
        var message = IsGlobalTab ? _globalMessage
            : Service.isFailSyncData && listFriends is not { Count: > 1 } ? "ranks.friends_failed" : null;
        loadingAnm.Active = IsGlobalTab ? !globalIsFinish : !Service.isSyncFinish && !Service.isFailSyncData;
        // One row means the player has nobody to compare with, so an invitation is shown. It waits
        // for loading to end and never replaces a message already chosen; a null list doesn't
        // count as one row.
        if (!loadingAnm.Active && (IsGlobalTab ? listGlobal.Count : listFriends?.Count) == 1) message ??= "ranks.invite";
        lblMess.Node.Parent!.Active = message != null;
        if (message != null) lblMess.Key = message;
        // A negative place stands for none, as does missing worldwide data, and is shown as dots.
        var rank = IsGlobalTab ? Service.globalRankingData?.index_me ?? -1 : Service.infoAllSong.GetMeRankInFriendLeaderBoard();
        lbIndex.Text = rank < 0 ? Unknown : ConvertNumToText(rank);
    }

    private void ShowRankMe()
    {
        // A name of 16 characters stays whole; one of 20 keeps its first 16 and gets three dots.
        var name = Profile.facebook_name.Length > LongestName ? Profile.facebook_name.Start(LongestName) + "..." : Profile.facebook_name;
        lbName.SetMarkup("<b> {0} </b> {1}", name, RankRow.LevelText(Profile.Level));
        lbCrow.Text = EventText.Of(BoardTotals.Of(Profile).Crown);
        avatar.Sprite = PlayerDataService.Instance.CurrentAvatarSprite;
    }

    private void LoadFriendsBoard()
    {
        // The re-sort builds a new list ordered by crowns and level, highest first.
        listFriends = listFriends == null ? Service.infoAllSong.GetDescFriendList()
            : [.. listFriends.Order(new OnePlayerRankingComparer())];
        listViewFriends.InitData(listFriends);
    }

    private void LoadGlobalBoard()
    {
        listViewGlobal.InitData(listGlobal);
        // Rows already loaded are kept, so later refreshes send no request; an empty list is asked
        // for again each time.
        if (listGlobal.Count > 0 || !globalIsFinish) return;
        globalIsFinish = false;
        _globalMessage = null;
        // Asks twice in sequence: the first answer ends the loading state, and the second request
        // then runs without a spinner.
        Service.GetGlobalRankingData(false, Places, 0, WhileEnabled<GlobalRankingData?>(ranking =>
        {
            ShowGlobal(ranking);
            // The kept ranking may be old. A fresh one replaces it on the screen too, unless the player is looking at it.
            Service.GetGlobalRankingData(true, Places, 0, WhileEnabled<GlobalRankingData?>(fresh =>
            {
                // A null second answer leaves the first ranking in place, and so does the same
                // object returned again.
                if (fresh != null && fresh != ranking && !IsGlobalTab) ShowGlobal(fresh);
            }));
        }));
    }

    private void ShowGlobal(GlobalRankingData? ranking)
    {
        globalIsFinish = true;
        listGlobal = ranking?.data ?? [];
        // The two keys tell apart an answer without a list (127) and a list without rows (126).
        _globalMessage = listGlobal.Count > 0 ? null : ranking?.data == null ? "127" : "126";
        listViewGlobal.InitData(listGlobal);
        ShowTab();
    }

    private void OnFinishSyncLevelRanking()
    {
        syncdata = true;
        // A sync that ended, even in failure, may have changed the friends, so their list is read
        // anew; the worldwide rows stay.
        listFriends = null;
        RefeshData();
    }

    private void OnFBLoginFailed()
    {
        // No friends' data has changed, so the list is kept; the refresh brings back the login
        // message that LoginFacebook hid.
        syncdata = true;
        RefeshData();
    }
}
