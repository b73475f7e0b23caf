using System.Collections;

namespace Starlume;

// What may open after the result has been told, one thing after the other.
public sealed partial class ResultSceneController
{
    private const int GamesBeforeAha = 5;
    private const int GamesBeforeHabit = 8;

    private static int _promotionsShown;

    /// <summary>Something has opened since the result appeared.</summary>
    private bool _wasInterrupted;

    /// <summary>The player has not chosen the way on.</summary>
    private static bool IsStaying => !MegaChestController.blockPopupTimeOut && SceneManager.Instance.CurrentScene == Scenes.ResultUI;

    public static void CheckAndSentEvent(string id) => Promotions.CheckAndSentEvent(id);

    /// <summary>
    /// Opens the paywall if it is due, unless a won song waits: then it is due at the next result. Returns whether it opened.
    /// </summary>
    public static bool CheckForShowVipPopup()
    {
        if (PlayerDataService.Instance.GetVipPass() || !ABTestManager.Instance.ABOptimizeSubPopup_CanShowInResult) return false;
        VipSubcriptionCtrl.DelayNextResult = RewardSongs.Waiting > 0;
        if (VipSubcriptionCtrl.DelayNextResult) return false;
        var placement = AnalyticsHelper.GetAccumulatedCount("me_start", 1) switch
        {
            < GamesBeforeAha => EventVipPopup.PLACEMENT_RESULT_INTRO,
            < GamesBeforeHabit => EventVipPopup.PLACEMENT_RESULT_AHA,
            _ => EventVipPopup.PLACEMENT_RESULT_HABIT,
        };
        VipSubcriptionCtrl.OpenVipSubPopup(placement, "result");
        return true;
    }

    /// <summary>Takes the place of an interstitial that failed: the configured promotions in turn, each `count` times a run.</summary>
    public static void ShowPromotionPopup()
    {
        if (ConfigManager.Instance.configsFrb.promotionConfig is not { isActive: true, data: { } popups }
            || ABTestManager.Instance.IsInKidMode) return;
        var turns = popups.Where(popup => PromotionOf(popup.id) != null).SelectMany(
            popup => Enumerable.Repeat(popup.id, Math.Max(0, popup.count)));
        PromotionOf(turns.ElementAtOrDefault(_promotionsShown++))?.Invoke();
    }

    /// <summary>Null for a promotion without a popup of its own.</summary>
    private static Action? PromotionOf(string? id) => id switch
    {
        "vip_subscription" when !PlayerDataService.Instance.GetVipPass() => static () =>
            VipSubcriptionCtrl.OpenVipSubPopup("result", "result"),
        "christmas_sale" when WeekendSale.IsSeason => WeekendSale.OpenSeasonal,
        "special_gift" => static () => SceneManager.Instance.OpenPopup(Scenes.GiftPopUp),
        "log_in_facebook" when FacebookManager.CanLogin && !PlayerDataService.Instance.IsLoginedFacebook() =>
            static () => SceneManager.Instance.OpenPopup(Scenes.LoginMessagePopup),
        _ => null,
    };

    private static void ShowShardSong()
    {
        if (SongShards.Redeem() is { } song) RewardSongs.Show(new([song]), REWARD_FOR.MISSION, ResultSongShardSystem.Origin);
    }

    private IEnumerator FollowUp(GameResult result)
    {
        var isFirstGame = !GlobalService.Instance.cacheIsTutorialDone;
        if (ABTestManager.Instance.ABATTConsentPopupOption == 0 && !PlayerDataService.Instance.isTutorialDone
            && GlobalService.Instance.GetSongStartTotal(addOne: false) >= 1)
            yield return IDFAHelper.C_InitAndWait();
        var placement = GlobalService.Instance.IsChallengeMode ? "result_challenge" : "result_normal";
        yield return InTurn(() => AdHelper.Instance.StartCoroutine_ShowFullAds(ShowPromotionPopup, placement));
        yield return InTurn(QuestNoti.ShowIfChanged);
        yield return InTurn(static () => SurveyController.Instance.CheckShowSurvey());
        if (result.Reward is { } reward) yield return InTurn(() => levelUp.Show(reward));
        // Rewards keep, so they do not hold up a playlist.
        if (ABTestManager.Instance.IsInKidMode || PlaylistManager.IsPlayingPlaylistMode) yield break;

        var hasWonSong = RewardSongs.Waiting > 0;
        // While the song still waits, so that a paywall which is due moves to the next result.
        if (hasWonSong) CheckForShowVipPopup();
        yield return InTurn(static () => RewardSongs.OfferWaiting("result"));
        yield return InTurn(ShowShardSong);
        yield return InTurn(() =>
        {
            if (ResultOffers.ShowFirstDue() || hasWonSong || CheckForShowVipPopup()) return;
            if (result.Reward != null) MessageBuyNewSongPopup.ShowIfAffordable();
            else if (!_wasInterrupted && !isFirstGame) VipBarHelper.CheckAndShowBanner("result");
        });
    }

    /// <summary>Runs a step once nothing lies over the screen, unless the player is leaving.</summary>
    private IEnumerator InTurn(Action step)
    {
        while (AdHelper.Instance.IsBusy || Overlays.Any || !IsManagerFree)
        {
            _wasInterrupted = true;
            yield return null;
        }

        if (IsStaying) step();
    }
}
