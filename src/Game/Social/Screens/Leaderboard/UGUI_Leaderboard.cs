using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The home's "Ranks" tab: the worldwide board or that of the player's country, with the player's own row below it. A child sees
/// neither the adult nor strangers there, only its own totals.
/// </summary>
public sealed class UGUI_Leaderboard : Component
{
    private const string RowTemplate = "LeaderBoardItem";
    private const float FriendsHeight = 120;

    public UiList list = null!;
    public TabBar tabs = null!;
    public LeaderboardItem self = null!;
    public Node loadingIndicator = null!;

    /// <summary>Shown in place of a board without rows.</summary>
    public Node empty = null!;
    public Node failed = null!;

    /// <summary>Tells the only player of a board how others get there.</summary>
    public Node alone = null!;

    /// <summary>Invites to sign in, which is not for children.</summary>
    public Node friends = null!;

    /// <summary>Everything below the friends.</summary>
    public Node boards = null!;

    private List<LeaderboardItemViewModel> _rows = [];
    private int _currentTabId;

    public bool isInit { get; private set; }

    private static LeaderboardSortCriteria Criteria => LeaderboardSortSelectionManager.Instance.CurrentSortCriteria;
    private static PlayerDataModel Player => PlayerDataService.Instance.GetPlayerData();

    public override void OnStart()
    {
        isInit = true;
        list.Show(0, OnGetItemByIndex);
        RefreshData();
    }

    public override void OnEnable()
    {
        Listen(LeaderboardSortSelectionManager.Instance.OnSortCriteriaChanged, _ => RefreshData());
        Listen(tabs.Changed, OnTabChange);
        this.Listen(MessageBusType.SwitchGameMode, FitGameMode);
        // A sign-in from this page may bring another name, or a whole profile.
        this.Listen(MessageBusType.SetUsername, RefreshData);
        this.Listen(MessageBusType.OnSetKidModeName, RefreshData);
        this.Listen(MessageBusType.OnSetKidModeAvatar, RefreshData);
        this.Listen(MessageBusType.PlayerDataSyncFinished, RefreshData);
        FitGameMode();
        if (isInit) RefreshData();
    }

    /// <param name="tabId">0 for the worldwide board, 1 for the country's.</param>
    public void OnTabChange(int tabId)
    {
        if (_currentTabId == tabId) return;
        _currentTabId = tabId;
        tabs.Index = tabId;
        RefreshData();
    }

    [Bindable]
    public void OnSortSelectionClick() => SceneManager.Instance.OpenPopup(Scenes.LeaderboardSortSelectionPopup);

    [Bindable]
    public void RefreshData()
    {
        // Neither a late answer for the previous board nor its rank may show under this one's heading.
        StopAllRoutines();
        UpdateMyRank(-1, 1);
        ShowRows([]);
        if (ABTestManager.Instance.IsInKidMode)
        {
            var hasPlayed = BoardTotals.Of(Player).UniqueSongPlayed > 0;
            if (hasPlayed) ShowRows([CreateMyLeaderboardItemViewModel(1, 0)]);
            ShowNotice(hasPlayed ? null : empty);
            return;
        }

        if (!SocialSdk.HasOthers)
        {
            ShowNotice(alone);
            return;
        }

        var (metric, region) = (SortCriterion.Of(Criteria).Metric, _currentTabId == 0 ? LeaderboardServices.Global : Player.country);
        LoadLeaderboard(metric, region);
        LoadMyRank(metric, region);
    }

    private static LeaderboardItemViewModel CreateMyLeaderboardItemViewModel(int rank, float rankPercentage)
    {
        var (player, totals) = (Player, BoardTotals.Of(Player));
        var isKid = ABTestManager.Instance.IsInKidMode;
        return new(rank, rankPercentage, isKid ? KidProfile.Name : player.username, isKid ? "" : player.avatarId, player.country,
            player.Level,
            totals.Star, totals.Crown, (int)totals.Score, totals.UniqueSongPlayed, IsSelf: true, Criteria)
        {
            PictureUrl = isKid ? KidProfile.PictureUrl : null,
        };
    }

    private void FitGameMode()
    {
        self.Node.Active = !ABTestManager.Instance.IsInKidMode;
        tabs.Node.Active = self.Node.Active && SocialSdk.HasOthers;
        friends.Active = tabs.Node.Active && FacebookManager.CanLogin;
        boards.MakeRect().SetTop(friends.Active ? 0 : -FriendsHeight);
    }

    /// <summary>The player's own row shows the local values, which may be newer than the server's.</summary>
    private static LeaderboardItemViewModel MapLeaderboardItemToViewModel(LeaderboardServices.LeaderboardItem item)
    {
        if (item.firebaseId == UserProfileServices.Instance.FirebaseId || item.name == Player.username)
            return CreateMyLeaderboardItemViewModel(item.rank, item.rankPercentage);
        var info = item.customInfo;
        return new(item.rank, item.rankPercentage, item.name, item.avatar, item.region, info.level,
            info.star, info.crown, info.score, info.uniqueSongPlayed, IsSelf: false, Criteria);
    }

    private void LoadLeaderboard(string metric, string region)
    {
        ShowNotice(loadingIndicator);
        StartRoutine(LeaderboardServices.Instance.GetLeaderboard(metric, region, isCurrentUser: false,
            board =>
            {
                // A player's devices have rows of their own, under one name.
                ShowRows([.. board.ConvertAll(MapLeaderboardItemToViewModel).DistinctBy(row => row.Username)
                    .Select((row, index) => row with { Rank = index + 1 })]);
                ShowNotice(_rows.Count switch { 0 => empty, 1 => alone, _ => null });
                if (_rows.FindIndex(row => row.IsSelf) is >= 0 and var place) self.SetLeaderboardItemViewModel(_rows[place]);
                // Among nobody there is no place.
                if (board.Count == 0) self.lbIndex.Text = "–";
                StartRoutine(AnalyticsHelper.WhenStaying(AnalyticsHelper.LogLeaderboardEngagement));
            },
            error =>
            {
                LogV2.LogWarning(error.Message);
                ShowNotice(failed);
            }));
    }

    private void LoadMyRank(string metric, string region) => StartRoutine(LeaderboardServices.Instance.GetLeaderboard(
        metric, region, isCurrentUser: true,
        board =>
        {
            if (board is [var own, ..] && !_rows.Exists(row => row.IsSelf)) UpdateMyRank(own.rank, own.rankPercentage);
        },
        error => LogV2.LogWarning("An error occurred while loading the rank: " + error.Message)));

    private void UpdateMyRank(int rank, float rankPercentage) =>
        self.SetLeaderboardItemViewModel(CreateMyLeaderboardItemViewModel(rank, rankPercentage));

    private void ShowNotice(Node? shown)
    {
        foreach (var notice in (Node[])[loadingIndicator, empty, failed, alone]) notice.Active = notice == shown;
    }

    private void ShowRows(List<LeaderboardItemViewModel> rows)
    {
        _rows = rows;
        list.SetCount(rows.Count, resetPosition: true);
    }

    private Node? OnGetItemByIndex(UiList owner, int index)
    {
        if (index < 0 || index >= _rows.Count) return null;
        var row = owner.NewRow(RowTemplate);
        row.Need<LeaderboardItem>().SetLeaderboardItemViewModel(_rows[index]);
        return row;
    }
}
