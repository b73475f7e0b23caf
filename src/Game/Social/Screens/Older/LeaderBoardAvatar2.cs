/*
 * Lists friends or worldwide players, with the player's own row shown apart from them. For a
 * signed-in player OnSet goes straight to OnFriendsLoaded, which drops the old friends' list and
 * redraws the current tab through OnToggleValueChange; otherwise the sign-in is shown. Friends are
 * read at once from the service, while the worldwide list arrives through a callback and is kept
 * in listGlobal. The flags syncdata and globalIsFinish hold back drawing during a sign-in and a
 * second request during a running one.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The older popup with the players by crowns and level, among friends and worldwide.</summary>
public sealed class LeaderBoardAvatar2 : OlderBoard
{
    private const int Places = 100;

    public GlobalLeaderBoardItem_UI me = null!;
    public Node fanPage = null!;

    public List<OnePlayerRankingData>? listFriends { get; private set; }
    public List<GlobalRankingPlayer> listGlobal { get; private set; } = [];
    public int toggleIndex { get; private set; } = Friends;

    /// <summary>False while a sign-in that was started here is under way.</summary>
    public bool syncdata { get; private set; } = true;

    /// <summary>No request for the worldwide list is running.</summary>
    public bool globalIsFinish { get; private set; } = true;

    public static string ConvertNumToText(int num) => GlobalLeaderBoard_UI.ConvertNumToText(num);

    /// <summary>A popup that stayed in the cache would keep its lists for the whole run.</summary>
    public override void OnCreate()
    {
        base.OnCreate();
        IsCache = false;
    }

    public override void OnSet(object? data)
    {
        AnalyticsHelper.LogNormalAnalytic("Leadboard_click", "param", IsSignedIn ? "Logged" : "Guest");
        if (!IsSignedIn)
        {
            ShowLogin();
            return;
        }

        Prefs.SetInt(GameConsts.LeaderboardKey, 0);
        NotificationsManager.CheckNotifi(NotificationType.G2_leaderBoard);
        OnFriendsLoaded();
    }

    [Bindable]
    public void ToggleFriends() => OnToggleValueChange(Friends);

    [Bindable]
    public void ToggleGlobal() => OnToggleValueChange(Global);

    /// <summary>
    /// Does not return early for the tab that is already open, since OnFriendsLoaded passes the
    /// current index to have it redrawn.
    /// </summary>
    public void OnToggleValueChange(int index)
    {
        toggleIndex = index;
        tabs.Set(index);
        // The choice is recorded before this check, so a tab picked while signed out or signing in
        // is the one OnFriendsLoaded draws later.
        if (!IsSignedIn || !syncdata) return;
        ClearList();
        ShowStatus(isLoading: true);
        ActiveBtnShareAfterShare();
        if (index == Friends)
        {
            // Sorted once and reused on later tab changes, until OnFriendsLoaded sets it to null.
            listFriends ??= [.. Service.infoAllSong.GetDescFriendList().Order(new OnePlayerRankingComparer())];
            if (listFriends is { Count: > 0 } friends) ShowRows(friends.Count, (row, place) => row.InitUI(place + 1, friends[place]));
        }
        else if (listGlobal.Count > 0)
        {
            ShowGlobal();
        }
        else if (globalIsFinish)
        {
            // Going back and forth between the tabs during a request starts no second one; its
            // answer draws the list. An empty answer leaves listGlobal empty, so the next visit
            // asks again.
            globalIsFinish = false;
            Service.GetGlobalRankingData(false, Places, 0, WhileEnabled<GlobalRankingData?>(OnGlobalRanking));
        }

        ShowMe();
    }

    public override void LoginFacebook()
    {
        // Cleared before the base starts the sign-in, so an OnFriendsLoaded raised within that
        // call would not have its true overwritten.
        syncdata = false;
        base.LoginFacebook();
    }

    [Bindable]
    public void GoToFanPage() => GlobalLeaderBoard_UI.OpenFanPage();

    [Bindable]
    public void Invite() => ShowInvitation();

    /// <summary>Tells how friends come to play.</summary>
    public static void ShowInvitation() => SceneManager.Instance.ShowMessage(Localization.Get("ranks.invite"), "311");

    [Bindable]
    public void MoveScrollToMeAndShare()
    {
        if (toggleIndex == Global) BoardShare.Global(listGlobal, Service.globalRankingData?.index_me ?? 0);
        else BoardShare.Friends(listFriends);
    }

    /// <summary>The previous screen is still there, beneath the popup.</summary>
    [Bindable]
    public void CloseThisPopUp() => OnClose();

    public void ActiveBtnShareAfterShare() => btnShare.Active = true;

    protected override void OnFriendsLoaded()
    {
        // Must come before OnToggleValueChange, which draws no rows while this is false.
        syncdata = true;
        listFriends = null;
        login.Active = false;
        fanPage.Active = true;
        OnToggleValueChange(toggleIndex);
    }

    protected override void ShowLogin()
    {
        base.ShowLogin();
        me.Node.Active = false;
        fanPage.Active = false;
    }

    private void OnGlobalRanking(GlobalRankingData? ranking)
    {
        listGlobal = ranking?.data ?? [];
        LogV2.Log("GetGlobalRankingData data " + listGlobal.Count);
        Service.GetGlobalRankingData(true, Places, 0, null);
        globalIsFinish = true;
        // The player may have gone back to the friends meanwhile; the answer is kept and drawn
        // when the worldwide tab is next opened.
        if (toggleIndex != Global) return;
        // Text 127 stands for an answer without data, 126 for one whose list is empty.
        if (listGlobal.Count > 0) ShowGlobal();
        else ShowStatus(isLoading: false, ranking?.data == null ? "127" : "126");
        ShowMe();
    }

    private void ShowGlobal()
    {
        // The sorted list replaces listGlobal, so sharing works on the order shown. The rows read
        // the local variable and keep to this list even if a later answer replaces the property.
        var players = listGlobal = [.. listGlobal.Order(new GlobalRankingComparer())];
        ShowRows(players.Count, (row, place) => row.InitUI(place + 1, players[place]));
    }

    private void ShowMe()
    {
        var rank = toggleIndex == Friends ? Service.infoAllSong.GetMeRankInFriendLeaderBoard() : Service.globalRankingData?.index_me ?? -1;
        me.Node.Active = true;
        me.ResetUI(
            Profile.country, rank, Profile.facebook_id, Profile.facebook_name, Profile.Level, BoardTotals.Of(Profile).Crown,
            PlayerDataService.Instance.VipMark);
        // A negative rank shows as dots, such as the -1 used on the worldwide tab until
        // globalRankingData exists.
        me.lbIndex.Text = rank < 0 ? "..." : ConvertNumToText(rank);
    }

    /// <summary>The invite button follows the last row.</summary>
    private void ShowRows(int count, Action<GlobalLeaderBoardItem_UI, int> fill)
    {
        ShowStatus(isLoading: false);
        // With 3 players the list has 4 rows: indexes 0 to 2 are filled as players, and index 3 is
        // the invite, which is not filled.
        list.Show(count + 1, (owner, index) =>
        {
            var row = owner.NewRow(index < count ? "Row" : "Invite");
            if (index < count) fill(row.Need<GlobalLeaderBoardItem_UI>(), index);
            return row;
        });
    }
}
