using Starlume.Engine;

namespace Starlume;

/// <summary>From a loaded song and theme to a board that waits for the first tap.</summary>
public sealed partial class GamePlaySceneController
{
    public UIBoost uiBoost = null!;
    public BonusTileManager bonusTileManager = null!;

    /// <summary>Decided before the game counts as started.</summary>
    private bool _invitesToChooseLine;

    /// <summary>How long the song sounds, in seconds; 0 without a sound.</summary>
    public float GetCurrentAudioDuration()
    {
        if (coreGamePlay.Sound.IsReady)
            return songItem is { IsHaveStartEndTime: true } song ? song.endTime - song.startTime : coreGamePlay.GetAudioLength();
        LogV2.Log("[Editor] clip is null!");
        return 0;
    }

    /// <summary>Hints take turns, one a visit.</summary>
    public static void ShowNextHint(UiText hint)
    {
        var hints = ConfigManager.Instance.hints ?? [];
        var player = PlayerDataService.Instance;
        var number = Math.Max(0, player.showedHintNumber);
        hint.Text = number < hints.Count ? Localization.Get(hints[number]) : "";
        player.showedHintNumber = number + 1 < hints.Count ? number + 1 : 0;
    }

    /// <summary>Lets a banner lie over a board that waits for its start, where the ads allow one.</summary>
    public static void CheckBannerAds(BannerLayout? layout, GamePlayCore? core)
    {
        if (!layout.Alive() || !core.Alive()) return;
        var isAllowed = AdsHelperV2.CheckShowBanner("gameplayall") || AdsHelperV2.CheckShowBanner("gameplaynotstart");
        if (!isAllowed || !PlayerDataService.Instance.isTutorialDone) return;
        core.ShowBannerWhenStart = true;
        layout.OnRefreshBannerSL();
    }

    private void ApplyTheme()
    {
        _Cosmetic.ApplyThemes();
        StartTiles.Replace(_Cosmetic.GetTileSet().Apply(coreGamePlay));
    }

    private void SetupGame()
    {
        ShowError(false);
        EventSetUpGame();
        LogV2.Log("OnFinished_PrepareData");
        CheckBannerAds(bannerLayout, coreGamePlay);
        var song = songItem!;
        coreGamePlay.Setup(level!, _practice);
        StartLogicGame(song);
        friendCtrl.OnInitFriendCtrl();
        StarCrownManager.Instance.OnGameSetUp(level!.Chart.Notes, song, GetCurrentAudioDuration());
        CheckAndShowCheckpoint(song);
        SetUpExtras();
        PrepareTutorials(song);
        SetUpThemeChoices();
        KeepStartTileClear();
        // Last, so that the cover stays to show a failure.
        HideLevelLoaderUI();
        // A lesson would cover the invitation, which then waits for another game.
        if (_invitesToChooseLine && PendingLesson == 0 && !GlobalService.Instance.isSkipCheckPointOnboarding)
            PerfectAreaOnboardingPopup.Invite();
    }

    private void StartLogicGame(ConfigSongDataItem song)
    {
        setLaneDefault();
        // The game that tries a theme ends with the trial, not with a lost tile.
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES)
        {
            trialCtrl.ActiveTrialTheme();
            GamePlayLoseLogic.OnGameLose -= ProgressWhenGameLose;
        }

        // The song counts as played from its first start.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(song.id, 0, 0, 0, IsUnlockedByVideo(song), song.qvnID);
        PlayerDataService.Instance.Save();
    }

    /// <summary>After the stars' milestones and the checkpoint are known.</summary>
    private void SetUpExtras()
    {
        uiBoost.InitBoostUI();
        ShowTitleAndTips();
        if (PlayerDataService.Instance.isTutorialDone) bonusTileManager.OnSetupBonusTile();
    }

    private static bool IsUnlockedByVideo(ConfigSongDataItem song)
    {
        var (id, qvnId) = AdHelper.Instance.songIdToUnlock;
        return RecordOfSong is { isWatchRewarded: true } || (!string.IsNullOrWhiteSpace(song.qvnID) && song.qvnID == qvnId)
            || (song.id >= 1 && song.id == id);
    }
}
