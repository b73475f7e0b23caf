/*
 * Carries out what the player picks on the continue popup. Each way on passes Begin, which takes
 * the continueTap lock, and the game goes on or ends through Answer, which sets endGame and hands
 * the result to the callback. A video or a membership offer finishes later, through messages, ad
 * events or a closing popup, so endGame is tested again before such a late result counts. An
 * attempt that fails releases continueTap, which opens the other ways again.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The ways on, and giving up. While one is being gone the others do nothing, so that nobody pays twice.</summary>
public sealed partial class ContinuePopUpAB_Apr1
{
    private const string PlaceOfRevive = "revive";

    /// <summary>Seconds without any word from the ads after which the player may choose anew.</summary>
    private const float LongestSilence = 90;

    private static int numClickAds;

    /// <summary>The game goes on as soon as the player is a member.</summary>
    private bool shouldContinue;

    /// <summary>A video was asked for, and its reward may still come.</summary>
    private bool isVideoPending;
    /// <summary>
    /// Lets the player give up although a video is forced; it holds until the popup is set up anew.
    /// </summary>
    private bool hasVideoFailed;
    private Tween? silence;

    /// <summary>The game goes on for nothing.</summary>
    public static event Action? OnContinueForVip;

    /// <summary>This is a new player's first continue.</summary>
    public static bool ConditionEventContinueClick =>
        GlobalService.Instance.IsNewUser && !PlayerDataService.Instance.isTutorialDone && numClickAds == 0;

    /// <summary>The video of that first continue has been asked for.</summary>
    public static bool ConditionEventContinueShow =>
        GlobalService.Instance.IsNewUser && !PlayerDataService.Instance.isTutorialDone && numClickAds == 1;

    [Bindable]
    public void ContinueGame()
    {
        if (!Begin()) return;
        LogRevive("diamond", numContinue);
        // The price grows with each continue: from a starting price of 50, a game continued twice
        // before costs 50 × 3 = 150, and a balance of exactly 150 is enough.
        if (PlayerDataService.Instance.GetRuby() < priceToContinue)
        {
            // Released before the offer, because neither the shop nor this membership popup is
            // given a close handler that would do it later.
            continueTap = false;
            OfferDiamonds();
            return;
        }

        PlayerDataService.Instance.AddRuby(-priceToContinue, isDelay: false);
        LogActionService.Instance.logRubySpent(priceToContinue, RubySpendType.To_Continue_Game);
        LogSuccess("diamond");
        Answer(true);
    }

    [Bindable]
    public void ShowVideoReward()
    {
        if (!Begin()) return;
        // Listening starts before the ad is asked for, so that a failure reported at once is still
        // heard.
        ListenForFailure();
        if (ConditionEventContinueClick) AnalyticsHelper.LogNormalAnalytic("FN_Continue_Click");
        // Has to stand between the two conditions: a new player's first request is logged as a
        // click at 0, then ConditionEventContinueShow holds at 1. A second request makes it 2, and
        // neither holds.
        numClickAds++;
        AdHelper.Instance.IsFirstContinue = static () => ConditionEventContinueShow;
        VipBarHelper.HasRevived = true;
        LogRevive("reward_ads", numContinue);
        IDFAHelper.CheckAndShowPopupToViewRW(
            static () => AdHelper.Instance.ShowRewardedVideoAds(TypeReward.ContinueGame, "ContinuePopup", "reborn"), PlaceOfRevive);
    }

    [Bindable]
    public void ContinueGameFreeForVip()
    {
        if (!Begin()) return;
        ContinueGameFree();
        AnalyticsHelper.LogNormalAnalytic("freerevivevip_click", "users", "uservip");
    }

    /// <summary>Offers membership; a new member goes on at once.</summary>
    [Bindable]
    public void NonVipContinueGameFreeForVip()
    {
        if (!Begin()) return;
        shouldContinue = true;
        VipSubcriptionCtrl.OpenVipSubPopup(PlaceOfRevive, PlaceOfRevive, "free_revive", onClose: OnVIPPopupClosed);
    }

    [Bindable]
    public void OnClose_Click()
    {
        if (AbtestController.Instance.GetOptionAb(ABName.AB_CONTINUE_V2) == 0) BackgroundTap();
        else FinishGame();
    }

    /// <summary>Gives up.</summary>
    [Bindable]
    public void FinishGame()
    {
        // DoForced comes last because it can itself start a video or a free continue; giving up is
        // then dropped.
        if (endGame || continueTap || ContinueChoices.IsTutorialRevive || DoForced()) return;
        ChangeMainBG.forceChange = AbtestController.Instance.GetOptionAb(ABName.AB_BG_SLICE_ANIM) == 1;
        Answer(false);
        AnalyticsHelper.LogNormalAnalytic("Continue_Close");
    }

    private void OfferDiamonds()
    {
        if (!PlayerDataService.Instance.GetVipPass() && VipSubcriptionCtrl.CanShowVipByContextual)
        {
            shouldContinue = true;
            VipSubcriptionCtrl.OpenVipSubPopup(PlaceOfRevive, PlaceOfRevive, "diamond");
            return;
        }

        OpenShopData.OpenForDiamonds();
    }

    /// <summary>Stops the count-down; false when the popup is busy or done.</summary>
    private bool Begin()
    {
        if (endGame || continueTap) return false;
        continueTap = true;
        StopCountdown();
        return true;
    }

    private void Answer(bool isContinue)
    {
        // Set before the scene closes and the callback runs, so that whatever these set off finds
        // the popup done and cannot answer again.
        endGame = true;
        isCounting = false;
        auEffect.Stop();
        SceneManager.Instance.CloseScene();
        progress.callback(isContinue);
    }

    /// <summary>Some players have to watch a video at some of their fails, unless one has failed.</summary>
    private bool DoForced()
    {
        if (hasVideoFailed || !ContinueChoices.IsVideoForced(Prefs.GetInt(ForcedVideoKey))) return false;
        if (ContinueChoices.IsFreeForVip) ContinueGameFreeForVip();
        else ShowVideoReward();
        return true;
    }

    private void ListenForFailure()
    {
        // Drops the timer and listeners of an earlier request, which could otherwise end the new
        // one too soon.
        ForgetVideo();
        isVideoPending = true;
        silence = Tween.Call(this, LongestSilence, VideoFailed).RealTime();
        var bus = MessageBus.Instance;
        bus.Subscribe(MessageBusType.ShowRewardTimeOut, OnVideoFailed);
        bus.Subscribe(MessageBusType.ShowRewardFail, OnVideoFailed);
        bus.Subscribe(MessageBusType.RewardClose, OnVideoFailed);
        AdsV2.eventHook += OnAdEvent;
    }

    private void ForgetVideo()
    {
        silence?.Kill();
        // Unhooked before the bus is looked up, since without a bus the method returns early.
        AdsV2.eventHook -= OnAdEvent;
        if (MessageBus.Instance is not { } bus) return;
        bus.Unsubscribe(MessageBusType.ShowRewardTimeOut, OnVideoFailed);
        bus.Unsubscribe(MessageBusType.ShowRewardFail, OnVideoFailed);
        bus.Unsubscribe(MessageBusType.RewardClose, OnVideoFailed);
    }

    private void ShowVideoRewardSuccess()
    {
        // A reward may come late, but only for a video that this popup asked for.
        if (endGame || !isVideoPending) return;
        if (maingame == null) GamePlayCore.Instance.JustFinishRewardAd();
        LogSuccess("reward_ads");
        Counter.cache_ads_continue++;
        Answer(true);
    }

    private void OnVideoFailed(Message message) => VideoFailed();

    private void OnAdEvent(AdsEvent ad)
    {
        if (ad.type is AdsEventType.REWARD_ADS_LOAD_FAILED or AdsEventType.REWARD_ADS_SHOW_FAILED or AdsEventType.REWARD_ADS_SHOW_NOTREADY)
            VideoFailed();
    }

    /// <summary>
    /// isVideoPending stays true, so a reward that arrives after a close or the long silence still
    /// continues the game, unless another answer was given meanwhile. The count-down is not
    /// restarted here.
    /// </summary>
    private void VideoFailed()
    {
        ForgetVideo();
        hasVideoFailed = true;
        continueTap = false;
    }

    private void OnVIPPopupClosed()
    {
        if (endGame) return;
        continueTap = false;
        if (TryContinueAsMember()) return;
        ShowWays();
        BeginCountdown();
    }

    /// <summary>
    /// Buying diamonds does not by itself continue the game; the player still has to tap the
    /// diamond button, unless TryContinueAsMember finds a reason to go on.
    /// </summary>
    private void OnPurchased()
    {
        if (!endGame) TryContinueAsMember();
        if (maingame == null) GamePlayCore.Instance.CheckShieldGameplay();
    }

    /// <summary>
    /// Does not pass Begin, so it works while the membership popup holds continueTap. When the
    /// player is not entitled yet, shouldContinue stays set and a later purchase can still continue
    /// the game.
    /// </summary>
    private bool TryContinueAsMember()
    {
        var player = PlayerDataService.Instance;
        if (!shouldContinue || !(player.GetVipPass() || player.GetUnlimitlifeNoLimmit() || MegaChestController.freeReviveCount >= 1))
            return false;
        shouldContinue = false;
        ContinueGameFree();
        return true;
    }

    private void ContinueGameFree()
    {
        OnContinueForVip?.Invoke();
        Answer(true);
    }

    /// <summary>
    /// Logs the attempt, not its success, and nothing without a current song. numContinue starts at
    /// 0, so a first continue is sent as "count" 1.
    /// </summary>
    internal static void LogRevive(string by, int numContinue)
    {
        if (Song is not { } song) return;
        AnalyticsHelper.LogEventSongRevive(song, numContinue, "normal");
        AnalyticsHelper.LogEventWithNumber("song_revive", "pref_continue_click_counter", AnalyticsHelper.LOG_CONTINUE_CLICK_LIST,
            ["by", by, "revive_type", MegaChestController.getReviveType, "count", numContinue + 1]);
    }

    private void LogSuccess(string by) =>
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("continue_success", ["by", by, "count", numContinue + 1]);
}
