using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen on which a song is played: it loads the song, sets the game up, follows it to its end and hands over to the result. One
/// screen plays one game; a replay opens a new one. The other files of this class hold the
/// loading, the set-up, the course of a game, its reports, losing, the endless offer, the checkpoints and the start tiles.
/// </summary>
public sealed partial class GamePlaySceneController : SongScreen, IGamePlayScreen
{
    /// <summary>Number and bar of what has been loaded.</summary>
    public Node progressGroup = null!;

    /// <summary>Stands in its place when nothing more will come.</summary>
    public Node warning = null!;
    public Node hintGroup = null!;

    /// <summary>Retry and home, after a load that failed.</summary>
    public Node buttonsGroup = null!;

    public TrialThemesCtrl trialCtrl = null!;
    public ProgessFriendPointInTile friendCtrl = null!;

    /// <summary>Hidden while an ad fills the screen.</summary>
    public Node? starCrownObject;

    /// <summary>Seen at the sides of the board from the second star to the third.</summary>
    public Node[] arrVfxVerticle = [];

    private bool abtestPredownload;
    private bool abtestShield;

    public override void OnCreate()
    {
        base.OnCreate();
        this.Listen(MessageBusType.ChangeVFXFever, OnChangePerfectVerticle, Until.Destroyed);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        var tests = AbtestController.Instance;
        abtestPredownload = tests.GetOptionAb(ABName.AB_PREDOWNLOAD_SONG) >= 0;
        abtestShield = tests.GetOptionAb(ABName.AB_GAMEPLAY_SHIELD_V2) >= 0;
        Init();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        if (GlobalService.Instance is { } session) session.isGamePlay = false;
        // A trial is left without an end.
        FPSTracker.DisableTracker();
    }

    public override void OnSet(object? data)
    {
        LogV2.Log($"[GamePlaySceneController] [OnSet] {data}");
        GlobalService.Instance.AddSongPlayedInDay();
        PlayerDataService.Instance.UpdateRealRewardAdsWhenPlaySong();
        SmoothSwichScene.Instance.Show(false, 0.2f);
        SSSceneManager.Instance?.DestroyInactiveScenes([Scenes.GamePlay.GetName()]);
        if (RecordOfSong is { scoreMult: 0 } record) record.scoreMult = record.score;
        if (ViewFramework.CurrentPopup == "RewardSongPopup2") ViewFramework.CloseCurrentPopup();
    }

    public override void OnStart()
    {
        base.OnStart();
        ChangeLoadingSong.SetCountIndexLoadingNormal();
        ChangeLoadingSong.SetCountLoadingChangeSong();
        RememberRecord();
    }

    /// <summary>Keeps the best score and the places that the player has before a game. The result compares with them.</summary>
    internal static void RememberRecord()
    {
        var session = GlobalService.Instance;
        session.lastHighscore = RecordOfSong is not { } record ? 0
            : Math.Max(0, MultiplierSystem.Instance.IsUsingMultiplier ? record.scoreMult : record.score);
        session.lastFriendRank = RankAmongFriends();
        if (session.CurrentSongPlay is { } song) LevelRankingService.Instance.RememberRanks(song.GetCorrectSongId());
    }

    public ThemeController? GetCurTheme() => _Cosmetic.GetCurTheme();

    /// <summary>The player's place in the friends' list of the song, from 1; -1 without one.</summary>
    private static int RankAmongFriends()
    {
        if (!FacebookManager.Instance.IsLogin() || RecordOfSong == null) return -1;
        var friends = LevelRankingService.Instance.infoAllSong.GetListPlayerBySongId(
            GlobalService.Instance.CurrentSongPlay!.GetCorrectSongId());
        // The social client knows its own id only once the server has answered in this run.
        var index = friends.FindIndex(static friend => friend.player_id == PlayerDataService.Instance.GetPlayerData().facebook_id);
        return index < 0 ? -1 : index + 1;
    }

    /// <summary>The player's record of the song; none before the first game.</summary>
    private static PlayerSongModel? RecordOfSong =>
        GlobalService.Instance.CurrentSongPlay is { } song
        && PlayerDataService.Instance.GetPlayerData().GetPlayerSongData(song.id, song.qvnID, out var record) ? record : null;

    private void Init()
    {
        if (ConfigManager.Instance.configs.USING_CODE_ONOFF_MULTITOUCH) Touches.IsMultiTouchOn = true;
        GlobalService.Instance.currentGameDifficulty = GameDifficulty.Normal;
        GlobalService.Instance.isGamePlay = true;
        AnalyticsContext.SelectedTheme = GlobalService.Instance.actionPhaseThemes;
        buttonsGroup.Active = false;
        ShowHearts();
        ShowNextHint(hint);
        hintGroup.Active = true;
        songLdState = LoadingState.Idle;
        songRetryLoadCount = 0;
        _invitesToChooseLine = PerfectAreaOnboardingPopup.IsDue;
        LoadSong();
        _Cosmetic.StartLoadCosmetic();
    }

    private void OnChangePerfectVerticle(Message message)
    {
        if (message.data is not (0 or 1)) return;
        foreach (var effect in arrVfxVerticle) effect.Active = message.data is 1;
    }
}
