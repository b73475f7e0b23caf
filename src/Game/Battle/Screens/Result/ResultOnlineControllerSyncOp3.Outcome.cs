using Mutiplayer;
using Starlume.Engine;

namespace Starlume;

// Win or loss, the rating and the season's points: each is entered once, whichever way the battle ends.
public sealed partial class ResultOnlineControllerSyncOp3
{
    private bool recorded;
    private bool rankPointSubmitted;

    /// <summary>Whether to leave before the end.</summary>
    private StateView? _question;

    /// <summary>The players by their places: those of the room, or as the rows show them.</summary>
    public List<ServerPlayerView?> GetListUserOnline() =>
        _room?.list_player_view is { Count: > 0 } players ? [.. players] : listItem.ConvertAll(row => row.M_player);

    /// <summary>Enters the outcome and goes on. A player who would give up a place that is still open is asked first.</summary>
    public void OnProgressRecordWinLose(Action? action)
    {
        var players = GetListUserOnline();
        if (GivesUpPlace(players)) ShowPopUpLeave(Record);
        else Record();

        void Record()
        {
            RecordAndSaveDataOnline(players);
            if (action == null) return;
            StopRoutine(_idle);
            action();
        }
    }

    /// <summary>The player leaves without being asked: by closing the window, or by a lost connection that is not forgiven.</summary>
    /// <param name="isOver">The server has ended the room.</param>
    public void RecordLeaving(bool isOver = false)
    {
        if (_room == null || recorded) return;
        isFinishRoom |= isOver;
        RecordAndSaveDataOnline(GetListUserOnline());
        PlayerDataService.Instance.ForceSave(true);
    }

    /// <summary>Nothing of this battle counts.</summary>
    public void Forgive() => recorded = true;

    public void ShowPopUpLeave(Action action)
    {
        if (!IsQuickMatch)
        {
            _question = ViewFramework.OpenPopup(Scenes.MessageBoxPopupNew.GetName(), new MessageBoxDataModel
            {
                title = Localization.Get("364"),
                message = Localization.Get("496"),
                messageNo = Localization.Get("264"),
                OnNoButtonClicked = static () => { },
                messageYes = Localization.Get("265"),
                OnYesButtonComplete = action,
            });
        }
        else if (FacebookManager.Instance.IsLogin())
        {
            _question = ViewFramework.OpenPopup(Scenes.MessagePopup.GetName(), new MessagePopupData
            {
                type = MessagePopupType.Confirm,
                title = Localization.Get("364"),
                content = Localization.Get("924"),
                OnConfirm = action,
            });
        }
        else
        {
            action();
        }
    }

    /// <param name="players">By their places.</param>
    public void RecordAndSaveDataOnline(List<ServerPlayerView?> players)
    {
        if (recorded) return;
        recorded = true;
        var place = PlaceOf(players);
        var isWin = place == 0 && players[0] is { } first && first.sid == _sid && first.score > 0;
        AnalyticsHelper.LogNormalAnalyticParamInt(isWin ? "PlayerWin" : "PlayerLose", "Quantity", 1);
        AnalyticsHelper.LogBattleModeFinish(isWin);
        var profile = PlayerDataService.Instance;
        profile.AddWinLoseOnlineResult(isWin);
        ProgressEloWhenLeave(place, players);
        if (Song is { } song) DailyQuestService.Instance.ReportGame(song);
        if (isWin) DailyQuestService.Instance.ReportDailyQuest([new(DAILYQUEST_PARAM.BATTLE_WIN, 1)], newSession: false);
        UpdateProfile(profile.GetEloSystem(), profile.GetOnlineWin(), profile.GetOnlineLose(), needUpdateAll: false);
    }

    /// <summary>A custom room leaves the rating alone.</summary>
    public void ProgressEloWhenLeave(int place, List<ServerPlayerView?> players)
    {
        if (IsQuickMatch) RecordElo(place, players);
    }

    public void RecordElo(int place, List<ServerPlayerView?> players)
    {
        var change = BattleRating.Change(place, players.ConvertAll(static player => player?.elo ?? 0));
        if (Remote is { ENABLE_LOG_ANALYTICS: true }) LogV2.Log($"elo_for_add : {Math.Abs(change)} index me: {place}");
        if (change > 0) PlayerDataService.Instance.AddEloSystem(change);
        else PlayerDataService.Instance.MinusEloSystem(-change);
    }

    /// <summary>Sends the points of the player's place to the season's ranking, for players with an account.</summary>
    public void AddRankPoint()
    {
        if (score <= 0 || rankPointSubmitted || !IsQuickMatch || !isFinishRoom || !FacebookManager.Instance.IsLogin()) return;
        rankPointSubmitted = true;
        var points = Remote?.pointForRankBattle.ElementAtOrDefault(position - 1) ?? 0;
        APIRankingController.Instance.PostScore(points, position - 1, null);
        listItem[position - 1].ShowLoginButton(false);
    }

    /// <summary>The player has signed in from the panel.</summary>
    public void LoggingFb()
    {
        var (profile, data) = (PlayerDataService.Instance, PlayerDataService.Instance.GetPlayerData());
        UpdateProfile(profile.GetEloSystem(), profile.GetOnlineWin(), profile.GetOnlineLose(), needUpdateAll: true);
        if (data.facebook_id.Length == 0) return;
        if (profile.CurrentBattleUser is { } user) (user.user_id, user.user_name) = (data.facebook_id, data.facebook_name);
        listItem.Find(row => row.isMe)?.RefreshAvatar();
        AddRankPoint();
    }

    /// <summary>A player without a score is last. One who leaves early stands behind all who still play.</summary>
    private int PlaceOf(List<ServerPlayerView?> players)
    {
        var place = players.FindIndex(player => player?.sid == _sid && player.score > 0);
        if (place < 0) return players.Count - 1;
        return isFinishRoom ? place : place + players.Skip(place + 1).Count(static player => player != null && player.IsRunning());
    }

    /// <summary>The own place could still be lost to somebody behind.</summary>
    private bool GivesUpPlace(List<ServerPlayerView?> players)
    {
        if (isFinishRoom || recorded) return false;
        var place = players.FindIndex(player => player?.sid == _sid);
        return place >= 0 && ((IsQuickMatch && players[place]!.score > 0) || players.Skip(place + 1).Any(static player => player != null && player.IsRunning()));
    }
}
