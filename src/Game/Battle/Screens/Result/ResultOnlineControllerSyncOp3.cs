using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The result of a battle, a panel over its screen. It opens when the player is out, while the others still play, and becomes
/// final when the server ends the room. The other files of this class enter the outcome, lead the player on, and hold what is
/// offered besides: ads, shards, the song, and sharing.
/// </summary>
public sealed partial class ResultOnlineControllerSyncOp3 : ClientHandler
{
    /// <summary>The name under which the panel announces itself.</summary>
    private const string ViewName = nameof(ResultOnlineControllerSyncOp3);

    /// <summary>Games that are longer are reported as played, in seconds.</summary>
    private const float Meaningful = 15;

    private const float ScaleBesideBanner = 0.85f;

    /// <summary>One row for each place.</summary>
    public List<ResultOnlineItemView> listItem = [];

    /// <summary>Null on a screen that steers the battle in another way.</summary>
    public OnlineHandleManager? olnController;
    public Node btnClose = null!;
    public UiText lbStatusGame = null!;
    public MoveTextBox songName = null!;
    public MoveTextBox authorName = null!;
    public Node runningScoreObj = null!;
    public Node finishObj = null!;
    public Node textReplay = null!;
    public Node textRematch = null!;
    public Node replayRect = null!;

    /// <summary>Made smaller while a banner takes some of the height.</summary>
    public Node player = null!;

    private bool firstTimeEnable = true;

    /// <summary>The panel has opened or become final; with its name.</summary>
    public static event Action<string>? OnResultUIShow;

    /// <summary>The panel is filled.</summary>
    public bool isSetup { get; private set; }

    /// <summary>Whose battle this is; shared with the screen that steers it.</summary>
    public BattleOutcome? Outcome { get; set; }

    private bool IsQuickMatch => Outcome is { IsQuickMatch: true };
    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    public override void OnEnable()
    {
        base.OnEnable();
        if (firstTimeEnable) BeginShowing();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        if (!World.IsRunning) return;
        BannerLayout.isResultOnlineControllerSyncOp3 = false;
        if (!firstTimeEnable) return;
        firstTimeEnable = false;
        EndShowing();
    }

    /// <summary>Opens the panel for a player who is out.</summary>
    public void Setup()
    {
        if (isSetup)
        {
            RefreshUI();
            return;
        }

        if (Room is { } current) Outcome ??= new BattleOutcome(current, Sid);
        if (Outcome is not { Room: var room }) return;
        var song = GlobalService.Instance.CurrentSongPlay;
        songName.text = song?.songName ?? "";
        authorName.text = song?.singerName ?? "";
        lbStatusGame.Node.Active = true;
        lbStatusGame.SetKey("191");
        textReplay.Active = !IsQuickMatch;
        textRematch.Active = IsQuickMatch;
        finishObj.Active = false;
        runningScoreObj.Active = true;
        OnlineAnalyticHelper.location = OnlineAnalyticHelper.LOCATION.result;
        if (IsQuickMatch && ConfigManager.Instance.configs.isEnableMakingOnline) AnalyticsHelper.LogNormalAnalytic("MP_quickmatch_end");
        isSetup = true;
        Node.Active = true;
        for (var i = 0; i < listItem.Count; i++)
        {
            listItem[i].Node.Active = i < (room.list_player_view?.Count ?? 0);
            listItem[i].SetIndex(i + 1);
        }

        RefreshUI();
        ReportGame(song);
        TellShown();
    }

    public void RefreshUI()
    {
        if (Outcome is not { Room: { list_player_view: { } players } room }) return;
        btnClose.Active = true;
        for (var i = 0; i < listItem.Count; i++)
        {
            listItem[i].Node.Active = i < players.Count;
            if (i < players.Count) listItem[i].RefreshItem(Outcome.Sid, players[i], room.RoomType);
        }
    }

    /// <summary>The server has ended the room: shows who has won, and enters it.</summary>
    /// <param name="place">0 for the first.</param>
    public void OnFinish(int place)
    {
        _question.IfAlive()?.Close();
        ImageFactory.FlushMemory();
        Garbage.Collect();
        Setup();
        Outcome?.IsOver = true;
        Node.Active = true;
        btnShare.Active = FacebookManager.CanLogin;
        runningScoreObj.Active = false;
        finishObj.Active = true;
        lbStatusGame.Node.Active = false;
        btnClose.Active = true;
        ShowShards();
        if (Outcome == null) return;
        FillPlaces(Outcome);
        OnProgressRecordWinLose(null);
        if (!IsQuickMatch && IsOwner()) DisconnectMasterIfThrow();
        var trace = PlayerDataService.Instance.GetPlayerData().BattleModeRanking;
        trace.SetPlayed();
        trace.SetLastTimePlayed();
        Outcome.AddRankPoint();
        if (place == 0) CelebratePlace();
        if (!BannerLayout.CheckTopBannerShown()) TellShown();
    }

    /// <summary>The back key may close the panel.</summary>
    public bool CanBack() => btnClose.Active;

    /// <summary>The panel is not a view, so the banner has to be told of it.</summary>
    public void TellShown()
    {
        BannerLayout.OnResultUIShow();
        OnResultUIShow?.Invoke(ViewName);
        player.Scale = new System.Numerics.Vector2(BannerLayout.isResultOnlineControllerSyncOp3 ? ScaleBesideBanner : 1);
    }

    private void FillPlaces(BattleOutcome outcome)
    {
        var players = outcome.GetListUserOnline();
        for (var i = 0; i < listItem.Count; i++)
        {
            var row = listItem[i];
            row.Node.Active = i < players.Count;
            if (i >= players.Count) continue;
            var isOwn = players[i].sid == outcome.Sid;
            row.SetIndex(i + 1);
            row.RefreshItem(outcome.Sid, players[i], outcome.Room.RoomType);
            row.ShowRubyResult(outcome.Room, players[i], isOwn);
            if (isOwn) ShowRankingTutorial(row);
        }
    }

    private void CelebratePlace()
    {
        if (mode == MutiplayerMode.QuickMatch) QuestManager.CountQuest(QuestType.WinQuickMatch, 1, true);
        if (adClosed && !abtestRankIntro) QuestNoti.ShowIfChanged();
    }

    private void ReportGame(ConfigSongDataItem? song)
    {
        OnlineAnalyticHelper.LogEventOnlineWithType(OnlineAnalyticHelper.ONLINEMODE_SONGEND, !IsQuickMatch);
        AnalyticsHelper.LogFinish((int)Counter.time_played);
        if (song == null) return;
        AnalyticsHelper.LogBattlePointRange(Counter.score, song.id);
        AnalyticsHelper.LogSongResult(song, "battle_mode");
        if (Counter.time_played > Meaningful)
            AnalyticsHelper.Log_Me_Result(song, Counter.score, AnalyticsHelper.GetSongProgress(), 0, "battle_mode");
    }
}
