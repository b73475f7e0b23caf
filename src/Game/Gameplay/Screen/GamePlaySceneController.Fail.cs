using Starlume.Engine;

namespace Starlume;

/// <summary>A lost game: whether it may go on, and what the player chooses.</summary>
public sealed partial class GamePlaySceneController
{
    private const string SafetyNetId = "revive_by_safety_net";

    /// <summary>Darkens the lanes behind the tiles that offer to continue.</summary>
    public Node? tileBG;

    /// <summary>Seconds until the first tutorial gives a lost tile back.</summary>
    private const float SafetyNetSeconds = 1;

    /// <summary>Continues of this game, counted from 0; -1 before the first.</summary>
    private int numContinue = -1;

    private bool isShowedFSReviveAds;

    /// <summary>Free continues.</summary>
    public HeartGroup heartGroup = null!;

    /// <summary>Why the last game was lost: "tile_go_out_of_screen", "wrong_note" or "red_tile_note".</summary>
    public static string reasonGameLose { get; internal set; } = "";

    public bool isInSafetyNet { get; set; }
    public bool IsReviveTileShowing { get; private set; }

    /// <summary>Whether the game may go on once more, which is counted. Shields take the place of continues.</summary>
    public bool CanContinue()
    {
        var player = PlayerDataService.Instance;
        if (coreGamePlay.shield is { realremainShield: > 0 }) return false;
        if (abtestShield && (player.GetVipPass() || player.GetUnlimitlifeNoLimmit())) return false;
        return ++numContinue < ConfigManager.Instance.configsFrb.maxContinuePerGame;
    }

    private void ProgressWhenGameLose()
    {
        if (isOver || ForgiveLoss()) return;
        if (ContinueChoices.IsTutorialRevive && !TutorialImprov.IsInTest)
        {
            isInSafetyNet = true;
            AnalyticsHelper.LogEventSongReviveImpressionSafetyNet(songItem!, "normal");
            Async.Call(Revive, SafetyNetSeconds, SafetyNetId);
            return;
        }

        if (MegaChestController.freeReviveCount >= 1)
        {
            ShowReviveBtn();
            return;
        }

        var isAble = CanContinue();
        AnalyticsHelper.LogSongFail(songItem!, isAble, reasonGameLose, "normal");
        if (!isAble) EndGame("saga_failed");
        else if (isShowFSReviveAds) ShowAdProgression("fs_progression_song_fail", "fail", FSAdReviveCompleted);
        else ShowReviveBtn();
    }

    /// <summary>An ad comes before the offer to go on.</summary>
    private bool isShowFSReviveAds =>
        ConfigManager.Instance.configsFrb.ad_song_fail is { isFSAdType: true } ad
        && !(ad.first_fail_only && isShowedFSReviveAds)
        && (int)(Clock.Now - startPlayTime).TotalSeconds > ad.interval_start
        && (!ad.is_revive || Prefs.GetInt(ReviveTile.RevivedKey) == 1);

    private void FSAdReviveCompleted()
    {
        isShowedFSReviveAds = true;
        GlobalService.Instance.lastTimeShowedFSRevive = Clock.Now;
        ShowReviveBtn();
    }

    private void ShowReviveBtn()
    {
        Prefs.SetInt(ContinuePopUpAB_Apr1.ForcedVideoKey, Prefs.GetInt(ContinuePopUpAB_Apr1.ForcedVideoKey) + 1);
        IsReviveTileShowing = true;
        heartGroup.SetValue(MegaChestController.freeReviveCount);
        var lost = new ProgressLose(OnCallBackWhenContinueGame, Math.Max(0, numContinue));
        // Tiles stand on the board, which a shield would cover.
        var usesTiles = ContinuePopUpAB_Apr1.IsActiveABReviveTile();
        ShowTileBackground(usesTiles);
        if (usesTiles) SceneManager.Instance.OpenPopupNoShield(Scenes.ContinuePopupABApr1, lost);
        else SceneManager.Instance.OpenPopup(Scenes.ContinuePopupABApr1, lost);
        if (PlayerDataService.Instance.isTutorialDone) AdsHelperV2.ShowBanner("", "", force: true);
    }

    private void ShowTileBackground(bool isShown)
    {
        if (!tileBG.Alive()) return;
        tileBG.Active = isShown;
        tileBG.WorldPosition = tileBG.WorldPosition with { Y = cam.Node.WorldPosition.Y };
    }

    private void OnCallBackWhenContinueGame(bool isContinue)
    {
        IsReviveTileShowing = false;
        ShowTileBackground(false);
        if (!isContinue)
        {
            EndGame("user_failed");
            return;
        }

        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.gameplay;
        // The popup set it to the continues before this one.
        Counter.continue_count++;
        coreGamePlay.Continue();
        AdsHelperV2.HideBanner();
        if (MegaChestController.freeReviveCount >= 1)
        {
            ContinuePopUpAB_Apr1.LogRevive("diamond", Math.Max(0, numContinue));
            MegaChestController.freeReviveCount--;
            MegaChestController.waitShowShield = true;
        }

        ShowHearts();
    }

    /// <summary>Hearts won earlier are not shown where the chest that gives them is off.</summary>
    private void ShowHearts() => heartGroup.SetValue(MegaChestController.isEnable ? MegaChestController.freeReviveCount : 0);

    private void Revive()
    {
        if (!coreGamePlay.Alive()) return;
        coreGamePlay.Continue();
        coreGamePlay.lockTap = false;
    }

    /// <summary>An ad that fills the screen, with what it earns; the bar makes room for it.</summary>
    private void ShowAdProgression(string screen, string placement, Action done)
    {
        if (starCrownObject.Alive()) starCrownObject.Active = false;
        ProgressionFSReward.ShowProgressionFS(true, () =>
        {
            if (starCrownObject.Alive()) starCrownObject.Active = true;
            done();
        }, false, screen, placement);
    }
}
