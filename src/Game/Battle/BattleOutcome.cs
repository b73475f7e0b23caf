namespace Starlume;

/// <summary>
/// How a battle ends for the player: a win or a loss, the rating, and the season's points. Each is entered once, whichever way the
/// battle ends. It keeps the room and the player's id, which the connection forgets when it is closed.
/// </summary>
public sealed class BattleOutcome(RoomServerData room, string sid)
{
    private bool recorded;
    private bool rankPointSubmitted;

    public RoomServerData Room => room;
    public string Sid => sid;
    public bool IsQuickMatch => room.RoomType == ROOM_TYPE.RANK;

    /// <summary>The server has ended the room: the places are final.</summary>
    public bool IsOver { get; set; }

    /// <summary>As the catalogue has it: the room's copy, which was played, knows neither price nor kind.</summary>
    public ConfigSongDataItem? Song =>
        (room.songData is { } record ? RoomSongs.Find(record) : null) ?? GlobalService.Instance.CurrentSongPlay;

    /// <summary>The player's place could still be lost to somebody behind.</summary>
    public bool GivesUpPlace
    {
        get
        {
            if (IsOver || recorded) return false;
            var players = GetListUserOnline();
            var place = players.FindIndex(IsOwn);
            return place >= 0
                && ((IsQuickMatch && players[place].score > 0) || players.Skip(place + 1).Any(static player => player.IsRunning()));
        }
    }

    /// <summary>By their places.</summary>
    public List<ServerPlayerView> GetListUserOnline() => room.list_player_view ?? [];

    /// <summary>Nothing of this battle counts.</summary>
    public void Forgive() => recorded = true;

    /// <summary>Returns false when the outcome was entered before.</summary>
    public bool RecordAndSaveDataOnline()
    {
        if (recorded) return false;
        recorded = true;
        var players = GetListUserOnline();
        var place = PlaceOf(players);
        var isWin = place == 0 && players[0].score > 0;
        AnalyticsHelper.LogNormalAnalyticParamInt(isWin ? "PlayerWin" : "PlayerLose", "Quantity", 1);
        AnalyticsHelper.LogBattleModeFinish(isWin);
        PlayerDataService.Instance.AddWinLoseOnlineResult(isWin);
        // A custom room leaves the rating alone.
        if (IsQuickMatch) RecordElo(place, players);
        if (Song is { } song) DailyQuestService.Instance.ReportGame(song);
        if (isWin) DailyQuestService.Instance.ReportDailyQuest([new(DAILYQUEST_PARAM.BATTLE_WIN, 1)], newSession: false);
        return true;
    }

    /// <summary>Sends the points of the player's place to the season's ranking, for players with an account.</summary>
    public void AddRankPoint()
    {
        var place = GetListUserOnline().FindIndex(player => IsOwn(player) && player.score > 0);
        if (place < 0 || rankPointSubmitted || !IsQuickMatch || !IsOver || !FacebookManager.Instance.IsLogin()) return;
        rankPointSubmitted = true;
        APIRankingController.Instance.PostScore(ConfigManager.Instance.configsFrb.pointForRankBattle.ElementAtOrDefault(place), place,
            null);
    }

    private static void RecordElo(int place, List<ServerPlayerView> players)
    {
        var change = BattleRating.Change(place, players.ConvertAll(static player => player.elo));
        if (ConfigManager.Instance.configsFrb.ENABLE_LOG_ANALYTICS)
            LogV2.Log($"elo_for_add : {Math.Abs(change)} index me: {place}");
        if (change > 0) PlayerDataService.Instance.AddEloSystem(change);
        else PlayerDataService.Instance.MinusEloSystem(-change);
    }

    private bool IsOwn(ServerPlayerView player) => player.sid == sid;

    /// <summary>From 0. A player without a score is last. One who leaves early stands behind all who still play.</summary>
    private int PlaceOf(List<ServerPlayerView> players)
    {
        var place = players.FindIndex(player => IsOwn(player) && player.score > 0);
        if (place < 0) return players.Count - 1;
        return IsOver ? place : place + players.Skip(place + 1).Count(static player => player.IsRunning());
    }
}
