using System.Collections;
using Starlume.Engine;

namespace Starlume;

// What comes around the result, one after the other: an ad, hints, quests and the shards.
public sealed partial class ResultOnlineControllerSyncOp3
{
    /// <summary>How many ads are left until the next song.</summary>
    public RewardSongUI rewardAdsSong = null!;

    /// <summary>The seasons are explained to this player here.</summary>
    private bool abtestRankIntro;

    /// <summary>What the explanation points at, while an ad still covers it.</summary>
    private List<Node>? rectForBattleRankTut;

    /// <summary>No ad is to come any more.</summary>
    private bool adClosed;

    public void HandleAd(AdsEvent ad)
    {
        if (ad.type is AdsEventType.INTER_SHOW_FAILED or AdsEventType.INTER_CLOSE or AdsEventType.INTER_SHOW_NOTREADY) GoOnAfterAd();
    }

    public void OnCloseBattleRankingTut() => QuestNoti.ShowIfChanged();

    /// <summary>Sums up the time that the player has spent in battles.</summary>
    public void LogTimeInGamePlayMP()
    {
        var older = StarlumeGameplayData.Instance;
        AnalyticsHelper.AddPlayTime(GamePlayCore.IsInstanceValid() ? Counter.time_played : older.timeInGamePlay, isBattle: true);
        older.timeInGamePlay = 0;
    }

    private void BeginShowing()
    {
        this.Listen(MessageBusType.FinishGetInfoFacebook, LoggingFb, Until.Destroyed);
        foreach (var type in (MessageBusType[])[MessageBusType.CloseBattleRankingTut, MessageBusType.PlayerDataSyncFinished,
            MessageBusType.LoginParseFailed, MessageBusType.FacebookLoginFailed])
            this.Listen(type, OnCloseBattleRankingTut, Until.Destroyed);
        // The player's own game is over: quests and toasts may show again.
        GlobalService.Instance.isGamePlay = false;
        abtestRankIntro = IsQuickMatch && BattleRankingTutorial.IsDue && Prefs.GetInt(BattleRankingTutorial.StepKey) == 1;
        OfferAdSong();
        SceneManager.Instance.needAds = true;
        adClosed = InterstitialBreakHandler.IsFreeOfAds;
        AdsV2.eventHook += HandleAd;
        LogTimeInGamePlayMP();
        FillSong();
        // The shop, which opens for missing diamonds, may open the song in another way.
        this.Listen(MessageBusType.ProductPurchased, ResetStatusSong, Until.Destroyed);
        this.Listen(MessageBusType.OnBuySong, ResetStatusSong, Until.Destroyed);
        this.Listen(MessageBusType.Mega_ResetSongCard, ResetStatusSong, Until.Destroyed);
        DayPass.Follow(this, ResetStatusSong, Until.Destroyed);
        if (adClosed && !abtestRankIntro && QuestManager.isChanged) QuestNoti.ShowIfChanged();
        else StartRoutine(ShowAd());
    }

    private void EndShowing()
    {
        SceneManager.Instance.needAds = false;
        AdHelper.Instance.cacheAdsShowForLogOnline = false;
        AdsV2.eventHook -= HandleAd;
    }

    private IEnumerator ShowAd()
    {
        yield return AdHelper.Instance.ShowFullAdsRoutine(ResultSceneController.ShowPromotionPopup, "result_online");
        // No event tells of an ad that the rules refuse, or that a purchase during the break has spared the player.
        GoOnAfterAd();
    }

    private void GoOnAfterAd()
    {
        if (adClosed) return;
        adClosed = true;
        if (rectForBattleRankTut is { } targets) ViewFramework.OpenPopup(nameof(BattleRankingTutorial), targets);
        else QuestNoti.ShowIfChanged();
        ShowShards();
    }

    private void OfferAdSong()
    {
        var tests = AbtestController.Instance;
        var isInTest = Array.Exists(
            [ABName.AB_INTERSTITIAL_ADS_REWARD_SONG2, ABName.AB_INTERSTITIAL_ADS_REWARD_SONG3, ABName.AB_INTERSTITIAL_ADS_REWARD_SONG4],
            test => tests.GetOptionAb(test) >= 0);
        if (isInTest && !PlayerDataService.Instance.GetVipPass() && Remote.ShowSongRewardInBattleResult)
            rewardAdsSong.InitService();
    }

    /// <summary>Points at the player's row and at the way to the next battle.</summary>
    private void ShowRankingTutorial(ResultOnlineItemView own)
    {
        if (!abtestRankIntro || isRankReplayClicked) return;
        List<Node> targets = [own.Node, replayRect];
        if (adClosed) ViewFramework.OpenPopup(nameof(BattleRankingTutorial), targets);
        else rectForBattleRankTut = targets;
    }
}
