using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The running season: its number and time left and, where the template has a list, its best players and the player's own row.
/// Signed in, it first asks how the last season ended, since that may bring a reward.
/// </summary>
public sealed partial class SeasonBoard : Component
{
    public UiText seasonTxt = null!;
    public SeasonCountdown countdown = null!;

    /// <summary>Asks a guest to sign in.</summary>
    public Node fbObj = null!;

    /// <summary>Without a list only the season itself is asked for.</summary>
    public UiList? loopList;
    public RankingBattleUser? userUI;

    /// <summary>The player's place once more, beside the season.</summary>
    public UiText? rankTxt;

    /// <summary>Holds the player's row.</summary>
    public Node? dataObj;

    /// <summary>Shown in place of the list.</summary>
    public Node? loading;
    public Node? empty;
    public Node? failed;

    /// <summary>The older form of the list, with a heading for each tier in place of chests.</summary>
    public bool hasPromotions;

    /// <summary>It came when the player had left the home, and is told on the next visit.</summary>
    private static ResultDataUserSeason? _untoldReward;

    private List<RankingBattleModeModel> dataRanking = [];
    private RankingBattleModeModel? userData;
    private bool calledFetchSeason;
    private bool calledGetUserSeason;
    private bool isLoading;

    private static APIRankingController Client => APIRankingController.Instance;
    private static bool IsSignedIn => FacebookManager.Instance.IsLogin();
    private static PlayerDataModel Player => PlayerDataService.Instance.GetPlayerData();

    /// <summary>A reward may also be announced while its page is hidden.</summary>
    public override void OnCreate()
    {
        this.Listen(MessageBusType.PlayerDataSyncFinished, OnPlayerDataSyncFinished, Until.Destroyed);
        this.Listen(MessageBusType.GetSeasonData, OnGetSeasonData, Until.Destroyed);
        this.Listen(MessageBusType.GetUserSeason, OnUserSeason, Until.Destroyed);
        this.Listen<ResultDataUserSeason>(MessageBusType.GetUserSeasonReward, GetUserSeasonReward, Until.Destroyed);
        if (!loopList.Alive()) return;
        this.Listen(MessageBusType.GetTop100, OnGetTop100, Until.Destroyed);
        this.Listen(MessageBusType.GetUserRank, OnUserRank, Until.Destroyed);
        this.Listen(MessageBusType.SetUserAvatar, RefreshUserData, Until.Destroyed);
        loopList.Show(0, OnGetItemByIndex);
        Listen(loopList.Scroll.DragBegan, OnBeganDrag, Until.Destroyed);
        Listen(loopList.Scroll.DragEnded, OnEndDrag, Until.Destroyed);
    }

    public override void OnEnable() => Listen(countdown.Ended, Reload);

    public override void OnDisable()
    {
        countdown.Stop();
        if (World.IsRunning) EndRefresh();
    }

    /// <summary>Begins a cycle of requests, unless one is under way.</summary>
    public void InitData()
    {
        if (_untoldReward is { } reward)
        {
            _untoldReward = null;
            GetUserSeasonReward(reward);
        }

        if (isLoading) return;
        // A new home shows what is known while it asks.
        if (Client.TimeLeft > 0) ShowSeason(Client.serverSeason, Client.TimeLeft);
        CheckUserData();
        if (!Device.IsOnline)
        {
            Fail();
            return;
        }

        isLoading = true;
        if (dataRanking.Count == 0) ShowNotice(loading);
        if (IsSignedIn) CallGetUserSeason();
        else CallFetchSeason();
    }

    /// <summary>Asks again, whatever is under way.</summary>
    [Bindable]
    public void Reload()
    {
        ResetStateForUpdateData();
        InitData();
    }

    public void ResetStateForUpdateData() => calledFetchSeason = calledGetUserSeason = isLoading = false;

    /// <summary>Shows the player's own row, or the sign-in to a guest.</summary>
    public void CheckUserData()
    {
        fbObj.Active = !IsSignedIn && FacebookManager.CanLogin;
        dataObj.IfAlive()?.Active = IsSignedIn;
        userData = new() { country = GeoLocationManager.Instance.GetCountryCode() };
        if (IsSignedIn)
        {
            userData.id = Player.facebook_id;
            userData.name = Player.facebook_name;
            userData.level = Player.Level;
            userData.isVip = PlayerDataService.Instance.GetVipPass();
        }

        ShowUserData();
    }

    public void RefreshUserData()
    {
        if (!IsSignedIn) return;
        if (userData == null) CheckUserData();
        else ShowUserData();
    }

    public void LoadLeaderboard(List<RankingBattleModeModel> rows)
    {
        dataRanking = rows;
        loopList!.SetCount(rows.Count, resetPosition: true);
        ShowNotice(rows.Count == 0 ? empty : null);
    }

    private void ShowUserData()
    {
        if (!userUI.Alive()) return;
        if (IsSignedIn)
        {
            userData!.rank = Client.Rank;
            userData.battlePoints = Client.Point;
            userData.avatar = Client.Avatar;
            userData.promotionData = SeasonRows.GetPromotionData(Client.Rank);
        }

        userUI.SetData(userData!);
        rankTxt.IfAlive()?.Text = userUI.lbIndex.Text;
    }

    private void CallGetUserSeason()
    {
        calledGetUserSeason = true;
        var unclaimed = Client.CheckIfLastSeasonGetReward();
        Client.GetUserSeason(unclaimed == -1 ? Client.UserSeason : unclaimed);
    }

    private void CallFetchSeason()
    {
        calledFetchSeason = true;
        Client.FetchSeasonRanking(WhileEnabled<ResultDataSession>(CheckAnswer));
    }

    private void GetTop100()
    {
        if (loopList.Alive()) Client.GetTop100(WhileEnabled<ResultDataTop100>(CheckAnswer));
    }

    private void OnPlayerDataSyncFinished()
    {
        if (!IsSignedIn) return;
        fbObj.Active = false;
        if (loopList.Alive() && !calledGetUserSeason) CallGetUserSeason();
    }

    private void OnUserSeason()
    {
        // It may have been another board that asked.
        if (!calledGetUserSeason) return;
        if (!calledFetchSeason)
        {
            CallFetchSeason();
        }
        else if (loopList.Alive())
        {
            CheckUserData();
            if (IsSignedIn) Client.GetRankMe();
        }
    }

    private void OnGetSeasonData(Message message)
    {
        if (message.data is not int timeLeft)
        {
            LogV2.LogError("error get data from fetch season");
            return;
        }

        ShowSeason(Client.UserSeason, timeLeft);
        calledFetchSeason = true;
        if (!loopList.Alive())
        {
            isLoading = false;
            return;
        }

        GetTop100();
        if (calledGetUserSeason) Client.GetRankMe();
    }

    private void OnGetTop100()
    {
        var rows = hasPromotions ? SeasonRows.WithPromotions(Client.listTopUser) : SeasonRows.WithTiers(Client.listTopUser);
        EndRefresh(() => LoadLeaderboard(rows));
        isLoading = false;
    }

    private void OnUserRank()
    {
        RefreshUserData();
        ResetStateForUpdateData();
    }

    /// <summary>Both the battle page and the board may hear of the same reward.</summary>
    private void GetUserSeasonReward(ResultDataUserSeason reward)
    {
        if (Node.GetInParents<ContentSceneController>() is { Node.ActiveInHierarchy: false }) _untoldReward = reward;
        else if (ViewFramework.CurrentPopup != nameof(BattleRankingSeasonEndedPopup))
            ViewFramework.OpenPopup(nameof(BattleRankingSeasonEndedPopup), reward);
    }

    private void ShowSeason(int season, int timeLeft)
    {
        seasonTxt.SetKey("922", season);
        countdown.Run(timeLeft);
    }

    private void CheckAnswer(ResultData answer)
    {
        if (answer.result_code != (int)ResultCode.Ok) Fail();
    }

    /// <summary>What is shown stays, and the next call asks again.</summary>
    private void Fail()
    {
        ResetStateForUpdateData();
        EndRefresh();
        if (dataRanking.Count == 0) ShowNotice(failed);
    }

    private void ShowNotice(Node? shown)
    {
        foreach (var notice in (Node?[])[loading, empty, failed]) notice.IfAlive()?.Active = notice == shown;
    }

    private Node? OnGetItemByIndex(UiList list, int index)
    {
        if (index < 0 || index >= dataRanking.Count) return null;
        var data = dataRanking[index];
        switch (data.typeItem)
        {
            case ERankBMItem.Loading:
                return list.NewRow("loading");
            case ERankBMItem.RankItem:
                var row = list.NewRow("rankitem");
                row.Need<RankingBattleUser>().SetData(data);
                return row;
            case ERankBMItem.Promotion when hasPromotions:
                var heading = list.NewRow("promotion");
                heading.Need<RankPromotion>().SetData(data);
                return heading;
            default:
                return null;
        }
    }
}
