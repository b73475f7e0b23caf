using System.Collections;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

/// <summary>The home before the merged menus: the hot and the new songs, the song played last, friends, and shortcuts.</summary>
public sealed partial class HomeSceneController : SSController
{
    /// <summary>The place of an advertisement among the rows.</summary>
    private const int AdPlace = 6;

    private const int Places = 100;

    /// <summary>1 for songs without numbers.</summary>
    public const string RowTestKey = "CACHE_AB_TEST_SONGLIST";

    public LeaderBoardHome leaderBoardHome = null!;
    public LastPlayItem itemLastPlay = null!;

    /// <summary>Holds the rows.</summary>
    public Node uiTable = null!;

    /// <summary>Inactive templates: a song, a song without a number, and the room after the last one.</summary>
    public SongItemView songRow = null!;
    public SongItemViewFillter filteredRow = null!;
    public Node emptyPref = null!;

    public Node goLoginFacebook = null!;
    public Node goInviteFriend = null!;
    public Node ojbOnline = null!;
    public UiText lbTips = null!;
    public Node TipsObj = null!;

    /// <summary>Has the states "showtoright" and "hidetoleft".</summary>
    public UiStates anmController = null!;

    private readonly List<SongItemView> _rows = [];

    public static HomeSceneController? instance { get; private set; }

    /// <summary>One song can be started in each visit.</summary>
    public bool ShouldProcessSongItemClick { get; private set; } = true;

    private static PlayerDataService Player => PlayerDataService.Instance;
    private static ConfigSongData? Songs => ConfigManager.Instance.configSongData;

    public override void OnCreate()
    {
        base.OnCreate();
        IsCache = false;
        instance = this;
        foreach (var template in new[] { songRow.Node, filteredRow.Node, emptyPref }) template.Active = false;
        itemLastPlay.OnSongSelected += ReplayLastSong;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.LogedintoServer, OnLoggedIn);
        this.Listen<Node>(MessageBusType.NativeAdItemLoaded, row => ShowAd(row, isShown: true));
        this.Listen<Node>(MessageBusType.NativeAdItemFailedToLoad, row => ShowAd(row, isShown: false));
        this.Listen(MessageBusType.OnChangeScene, () => anmController.Set("hidetoleft"));
        anmController.Set("showtoright");
        ShouldProcessSongItemClick = true;
        CheckOnlineOn();
        ShowTip();
        RefreshLoginButton();
        leaderBoardHome.SetActive();
        refeshItem();
    }

    public override void OnStart()
    {
        base.OnStart();
        if (Prefs.GetInt(PlayerDataService.RemovedAdsKey, -1) == 1)
        {
            AdHelper.Instance.SetVip(true);
            Player.SetRemoveAds(1);
        }

        StartRoutine(SpawnSongsItem());
        LevelRankingService.Instance.GetGlobalRankingData(false, Places, 0, null);
    }

    public override void OnShow() => SmoothSwichScene.Instance.Show(false);

    /// <summary>Leads to the present home.</summary>
    public override void OnKeyBack()
    {
        if (IsManagerFree) SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
    }

    /// <summary>Shows the entry to the battles while they are offered.</summary>
    public void CheckOnlineOn() => ojbOnline.Active = ConfigManager.Instance.configsFrb.onlineChallenge;

    public void RefreshLoginButton()
    {
        goInviteFriend.Active = Player.IsLoginedFacebook();
        goLoginFacebook.Active = !goInviteFriend.Active;
    }

    public void refeshItem() => _rows.ForEach(static row => row.RefreshItemView());

    /// <summary>The rows come a frame later, so that the screen shows at once.</summary>
    private IEnumerator SpawnSongsItem()
    {
        yield return null;
        var source = Prefs.GetInt(RowTestKey, -1) < 1 ? songRow : filteredRow;
        List<ConfigSongDataItem> songs = [.. Songs?.GetAllHotSong() ?? [], .. Songs?.GetAllNewSong() ?? []];
        foreach (var (index, song) in songs.Index())
        {
            var row = source.Node.Copy(uiTable, static copy => copy.Active = true).Need<SongItemView>();
            row.Index = index + 1;
            row.Model = song;
            row.OnSongSelected += OnSongItemClicked;
            row.OnTryToBuySong += OnTryToBuySong;
            _rows.Add(row);
        }

        emptyPref.Copy(uiTable, static copy => copy.Active = true);
    }

    private void OnLoggedIn()
    {
        RefreshLoginButton();
        LevelRankingService.Instance.GetGlobalRankingData(true, Places, 0, null);
    }

    private void ShowTip()
    {
        var tips = ConfigManager.Instance.configs is { enableTips: true, tipsKey: { Count: > 0 } keys } ? keys : [];
        TipsObj.Active = tips.Count > 0;
        if (tips.Count > 0) lbTips.Key = Rand.Pick(tips);
    }

    private static void ShowAd(Node row, bool isShown)
    {
        row.Active = isShown;
        row.SiblingIndex = Math.Min(AdPlace, row.Parent!.Children.Count - 1);
    }
}
