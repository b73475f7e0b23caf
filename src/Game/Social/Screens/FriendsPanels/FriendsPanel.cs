using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A button that shows the player between the two nearest friends and leads to the whole board. Until it can, it offers the
/// sign-in, waits, or offers another try.
/// </summary>
public abstract class FriendsPanel : Component
{
    private const int WindowSize = 3;

    public Node login = null!;
    public Node retry = null!;
    public Node data = null!;
    public Node watingAnim = null!;

    /// <summary>An attention effect that runs only while the rows show.</summary>
    public Component? effectButtonCtrl;
    public List<FriendRow> listItem = [];
    public float timerRecheck = 0.5f;

    private double _loginEnds;
    private double _waitBegan;
    private float _sinceCheck;

    /// <summary>A sign-in that was started here is under way, and taps are ignored.</summary>
    public bool isLogingFB => Clock.RealTime < _loginEnds;
    public bool isWaitingParse { get; private set; }

    /// <summary>The panel's name in analytics.</summary>
    protected abstract string Location { get; }
    protected abstract double LoginSeconds { get; }

    /// <summary>Waits for the connection and the friends' data. Without it a signed-in player always sees the rows.</summary>
    protected virtual bool NeedsData => true;

    private static LevelRankingService Service => LevelRankingService.Instance;
    private static bool IsSignedIn => PlayerDataService.Instance.IsLoginedFacebook();

    /// <summary>If the cloud's sign-in failed, the friends' data is never asked for: a long wait counts as a failure too.</summary>
    private bool HasFailed => Service.isFailSyncData || (isWaitingParse && Clock.RealTime - _waitBegan > CloudBackend.TimeLimit);

    /// <summary>Up to three players in board order with the player among them; none when the player is not listed.</summary>
    public static List<OnePlayerRankingData> GetListUserAroundMe(List<OnePlayerRankingData> topUser, out int myrank,
        out OnePlayerRankingData? me)
    {
        var place = topUser.FindIndex(user => user.id == PlayerDataService.Instance.GetPlayerData().facebook_id);
        myrank = place + 1;
        me = topUser.ElementAtOrDefault(place);
        return me == null ? [] : [.. topUser.Skip(Math.Min(place - 1, topUser.Count - WindowSize)).Take(WindowSize)];
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.FinishSyncLevelRanking, OnFinishSyncLevelRanking);
        this.Listen(MessageBusType.FacebookLoginFailed, OnFacebookLoginFailed);
        this.Listen(MessageBusType.LoginParseFailed, OnFacebookLoginFailed);
        this.Listen(MessageBusType.FailSyncLevelRanking, OnFinishSyncLevelRanking);
        this.Listen(MessageBusType.FinishGetInfoFacebook, SetActive);
        this.Listen(MessageBusType.LogedOutServer, SetActive);
        this.Listen(MessageBusType.SetUsername, SetActive);
        this.Listen(MessageBusType.SetUserAvatar, SetActive);
        Listen(Service.Refreshed, SetActive);
        isWaitingParse = false;
        OnFinishSyncLevelRanking();
        Service.RefreshIfOld();
    }

    public override void OnFrame()
    {
        if (!isWaitingParse || (_sinceCheck += Clock.RealDelta) <= timerRecheck) return;
        _sinceCheck = 0;
        SetActive();
    }

    public void SetActive()
    {
        if (!IsSignedIn || (NeedsData && !Device.IsOnline))
        {
            Show(login);
        }
        else if (NeedsData && !Service.isSyncFinish)
        {
            Show(HasFailed ? retry : watingAnim);
        }
        else
        {
            RefeshListUser(Service.infoAllSong.GetDescFriendList());
            Show(data);
        }
    }

    public void RefeshListUser(List<OnePlayerRankingData> topUser)
    {
        ResetListUser();
        var window = GetListUserAroundMe(topUser, out var myrank, out var me);
        foreach (var (index, user) in window.Index())
        {
            listItem[index].Node.Active = true;
            listItem[index].Init(user, myrank + index - window.IndexOf(me!));
        }
    }

    public void ResetListUser() => listItem.ForEach(row => row.Node.Active = false);

    [Bindable]
    public void OnClickItem()
    {
        if (NeedsData && !Device.IsOnline)
        {
            SceneManager.Instance.ShowMessage(Localization.Get("849"));
            AnalyticsHelper.LogFBLoginFailed();
            return;
        }

        if (isLogingFB) return;
        if (!IsSignedIn)
        {
            LoginFacebook();
            return;
        }

        OnSignedInTap();
        if (Service.isSyncFinish || !NeedsData) OpenLeaderboard();
        else if (retry.Active) OnClickRetry();
        SetActive();
    }

    public void OnClickRetry()
    {
        Service.RetryInitFriendData();
        Show(watingAnim);
    }

    public void LoginFacebook()
    {
        AnalyticsHelper.LogFBLoginClick(Location);
        _loginEnds = Clock.RealTime + LoginSeconds;
        Show(watingAnim);
        // The sign-in's own messages end this wait.
        isWaitingParse = false;
        GlobalService.Instance.LoginFacebook();
    }

    protected virtual void OnSignedInTap() { }

    protected abstract void OpenLeaderboard();

    private void OnFinishSyncLevelRanking()
    {
        _loginEnds = 0;
        SetActive();
    }

    private void OnFacebookLoginFailed()
    {
        _loginEnds = 0;
        Show(login);
    }

    private void Show(Node shown)
    {
        if (!isWaitingParse) _waitBegan = Clock.RealTime;
        isWaitingParse = shown == watingAnim;
        foreach (var group in (Node[])[login, retry, data, watingAnim]) group.Active = group == shown;
        effectButtonCtrl.IfAlive()?.Enabled = shown == data;
    }
}

/// <summary>The friends' strip at the top of the home's "Ranks" tab ("Ranking/FriendsHome").</summary>
public class LeaderBoardHomeUGUI : FriendsPanel
{
    protected override string Location => "home";
    protected override double LoginSeconds => 2;

    protected override void OpenLeaderboard()
    {
        MessageBus.Annouce(new Message(MessageBusType.OnHideMergeSceneUI));
        SceneManager.Instance.OpenPopup(Scenes.LeaderboardPopup);
        AnalyticsHelper.LogOpenLeaderBoardClick(Location);
    }
}

/// <summary>The friends' panel of the profile view ("Ranking/FriendsProfile"), which opens the board itself.</summary>
public sealed class LeaderboardProfileUGUI : FriendsPanel
{
    protected override string Location => "profile";
    protected override double LoginSeconds => 3;

    protected override void OnSignedInTap() => AnalyticsHelper.LogOpenLeaderBoardClick(Location);

    protected override void OpenLeaderboard() => MessageBus.Annouce(new Message(MessageBusType.ProfileLeaderboardOpen));
}
