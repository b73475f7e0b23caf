using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The home's battle page: the ways into a battle and the running season, in the newer or the older layout.</summary>
public sealed partial class ModeMenuController : Component
{
    private const string LEADERBOARD_CLICK = "battleranking_btn_click";
    private const string CustomMatchPath = "CUSTOM_MATCH";

    /// <summary>The two layouts. Each has a board for the season; that of the older one has a list.</summary>
    public Node oldUI = null!;
    public Node newUI = null!;

    /// <summary>Stands in for both while nobody else can come: tells how to play with a friend.</summary>
    public Node alone = null!;
    public SeasonBoard oldBoard = null!;
    public SeasonBoard newBoard = null!;

    /// <summary>What belongs to the ranking in both layouts.</summary>
    public List<Node> leaderboardObj = [];

    /// <summary>Ask a guest to sign in.</summary>
    public Node fbObj = null!;
    public Node newFbObj = null!;

    /// <summary>Texts and prizes for players who collect song shards, and the texts for the others.</summary>
    public List<Node> textShard = [];
    public List<Node> quickBattleDesc = [];

    /// <summary>The shards by place, from the first on.</summary>
    public List<UiText> textPrizes = [];

    /// <summary>Counts the shards won today.</summary>
    public Node SongShardTag = null!;
    public UiText shardCount = null!;

    private bool abtestNewUI;
    private bool enableRanking;
    private bool lockClick;

    /// <summary>Receives false when the page is left.</summary>
    public static event Action<bool> OnActiveOnlineMode = static _ => { };

    private SeasonBoard Board => abtestNewUI ? newBoard : oldBoard;
    private static AbTestNextEvolution Features => ABTestManager.Instance.ABTestNextEvolution;

    public override void OnCreate()
    {
        enableRanking = ConfigManager.Instance.configsFrb.defaultConfig.battleRankConfig.IsEnable();
        foreach (var part in leaderboardObj) part.Active = enableRanking;
        fbObj.Active = newFbObj.Active = FacebookManager.CanLogin && !FacebookManager.Instance.IsLogin();
        UseLayout(!enableRanking || AbtestController.Instance.GetOptionAb(ABName.AB_BATTLE_RANKING_NEWUI) >= 0);
        this.Listen(MessageBusType.PlayerDataSyncFinished, OnLoginFB, Until.Destroyed);
        ShowPrizes();
        CheckSongShardAbtest();
    }

    public override void OnEnable()
    {
        UseLayout(abtestNewUI);
        this.Listen(MessageBusType.PrivateRoomOnboarding, CheckShowOnboardingOnFlow);
        CheckShowOnboardingOnFlow();
        StartRoutine(WaitForVisit());
        StartRoutine(AnalyticsHelper.WhenStaying(AnalyticsHelper.LogBattleEngagement));
    }

    public override void OnDisable()
    {
        if (!World.IsRunning) return;
        Unlock();
        OnActiveOnlineMode(false);
        MusicNoteGuideline.Active = false;
    }

    public void UseLayout(bool isNew)
    {
        abtestNewUI = isNew;
        alone.Active = !SocialSdk.HasOthers;
        oldUI.Active = SocialSdk.HasOthers && !isNew;
        newUI.Active = SocialSdk.HasOthers && isNew;
    }

    public void InitData()
    {
        if (enableRanking && SocialSdk.HasOthers) Board.Reload();
    }

    /// <summary>Follows a link to the custom matches.</summary>
    public void Navigate(NavigateData? request)
    {
        if (request == null) return;
        if (request.paths is { Length: > 0 } paths)
        {
            if (paths[0] != CustomMatchPath)
            {
                Helpers.Callback(request.onFail);
                return;
            }

            if (SocialSdk.HasOthers) CustomMatch();
            Tween.Call(null, 1, static () => PopupSessionController.RemoveSplash());
        }

        Helpers.Callback(request.onSuccess);
    }

    [Bindable]
    public void QuickMatch() => Enter(isCustomMatch: false, Scenes.Lobby, ROOM_TYPE.RANK);

    [Bindable]
    public void CustomMatch() => Enter(isCustomMatch: true, Scenes.RoomPlayer, data: null);

    [Bindable]
    public void OnBackMenu() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

    [Bindable]
    public void OnLeaderboardClicked()
    {
        if (lockClick) return;
        AnalyticsHelper.LogNormalAnalytic(LEADERBOARD_CLICK);
        SceneManager.Instance.OpenScreen(Scenes.RankingLeaderboardScreen);
    }

    [Bindable]
    public void ShowInfo() => BattleRankingSeasonRulePopup.Open();

    [Bindable]
    public void loginFacebook()
    {
        AnalyticsHelper.LogFBLoginClick("battle");
        GlobalService.Instance.LoginFacebook();
    }

    /// <summary>A new day begins without shards.</summary>
    public void CheckSongShardAbtest()
    {
        var isOn = Features.isUsingSongShard;
        SongShardTag.Active = isOn;
        if (!isOn) return;
        var local = PlayerDataService.Instance.GetPlayerData().SyncLocalData;
        if (local.LastDate.Date < Clock.Today)
        {
            local.CurrentDailyShard = 0;
            local.LastDate = Clock.Now;
        }

        local.CurrentDailyShard = Math.Min(local.CurrentDailyShard, Features.dailyShard);
        shardCount.Text = $"{local.CurrentDailyShard}/{Features.dailyShard}";
    }

    private void ShowPrizes()
    {
        var isOn = Features.isUsingSongShard;
        foreach (var text in textShard) text.Active = isOn;
        foreach (var text in quickBattleDesc) text.Active = !isOn;
        foreach (var (place, prize) in textPrizes.Index()) prize.Text = $"+{Features.shardClaimPerRank.ElementAtOrDefault(place)}";
    }

    private void OnLoginFB()
    {
        if (FacebookManager.Instance.IsLogin()) fbObj.Active = newFbObj.Active = false;
        CheckSongShardAbtest();
    }

    /// <summary>
    /// The page also comes up for a moment when the home is built. It counts as visited once it is still there after the home has
    /// settled, or when it is shown again later.
    /// </summary>
    private IEnumerator WaitForVisit()
    {
        var area = Node.GetInParents<ContentSceneController>();
        if (area is { isInit: false }) yield return Wait.Until(() => area is not { isInit: false });
        CheckSongShardAbtest();
        object[] origin = ["from", "mainmenu"];
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.ONLINEMODE_CLICK, origin);
        AnalyticsHelper.LogEventWithNumber(OnlineAnalyticHelper.ONLINEMODE_CLICK, OnlineAnalyticHelper.PREF_ONLINEMODE_CLICK,
            AnalyticsHelper.LOG_TAB_CLICK_LIST, origin);
        InitData();
    }

    private void Enter(bool isCustomMatch, Scenes scene, object? data)
    {
        if (lockClick) return;
        OnboardingManager.Instance.SetCanShowOnboarding(false);
        OnlineAnalyticHelper.LogEventOnlineWithType(OnlineAnalyticHelper.ONLINEMODE_TYPEMODE_CLICK, isCustomMatch);
        OnlineAnalyticHelper.SetCurrentLocation(
            isCustomMatch ? OnlineAnalyticHelper.LOCATION.login_cm : OnlineAnalyticHelper.LOCATION.login_qm);
        SceneManager.Instance.OpenScene(scene, data);
        OnboardingManager.Instance.SetCanShowOnboarding(true);
    }
}
