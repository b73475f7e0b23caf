/*
 * Offers a choice after a lost game: pay diamonds, watch a rewarded video, or let the game end.
 * OnSet takes the game screen as its data, picks the set of options and fills in the price and the
 * messages; OnEnable clears the flags and starts the countdown. The countdown's end and the back
 * key lead to FinishGame, while payment and the video's reward meet in GoOn. The flags endGame and
 * continueTap shut each other's path, so one showing ends in either EndGame or ContinueGame on the
 * game screen.
 */
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

/// <summary>
/// The older engine's own offer to go on with a lost game: for diamonds or for a video, within eight seconds. It says how far the
/// player is from the best score or the next star. Testers switch it on; the game uses <see cref="ContinuePopUpAB_Apr1"/>.
/// </summary>
public sealed class ContinuePopUpControllerSyncOp3 : SSController
{
    /// <summary>Of the testers' switch.</summary>
    internal const string SwitchKey = "gm_older_continue";

    private const float Seconds = 8;

    /// <summary>Continues after which fewer ways are offered.</summary>
    private const int FullOffers = 2;
    private const int Stars = 3;

    public CountdownView countdown = null!;

    // The whole offer, and the one after two continues
    public Node option1 = null!;
    public Node option2 = null!;
    public UiText lbPriceToContinue = null!;
    public UiText lbPriceToContinueOp2 = null!;
    public RecordView starView = null!;
    public RecordView crownView = null!;

    /// <summary>What is missing until the next star.</summary>
    public UiText lbSupportiveMessage = null!;

    /// <summary>What is missing to the best score.</summary>
    public UiText lbEncourageMessage = null!;

    // The back key turns from the first page to the second one before it gives up.
    public Node objPup1 = null!;
    public Node objPup2 = null!;

    /// <summary>Shows the popup once more.</summary>
    public ClipPlayer animationController = null!;

    private MainGameSceneControllerSyncOp3 maingame = null!;
    /// <summary>
    /// Read once in OnSet, so the price on the labels, the one checked and the one charged are the
    /// same number.
    /// </summary>
    private int priceToContinue;
    /// <summary>
    /// Back presses that turned the page; above 0 the next press gives up.
    /// </summary>
    private int turnClick;
    private bool endGame;
    /// <summary>
    /// Set by GoOn; from then on a late countdown or back key cannot end the game that goes on.
    /// </summary>
    private bool continueTap;

    private static bool ImprovesContinue => ConfigManager.Instance.configsFrb.improveContinue;
    private static ConfigSongDataItem? Song => GlobalService.Instance.CurrentSongPlay;

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        // The opener must pass the game screen itself: another type fails at this cast, and null
        // fails at the first use below.
        maingame = (MainGameSceneControllerSyncOp3)data!;
        starView.SetVisible(false, 0);
        crownView.SetVisible(false, 0);
        // The board takes no touches while the offer stands; the game screen's ContinueGame allows
        // them again.
        InGameUIControllerSyncOp3.Instance.canTouch = false;
        // With 0 or 1 continues behind the player the whole offer shows; from 2 on, the smaller
        // one.
        ShowFullOption(maingame.numContinue < FullOffers);
        priceToContinue = maingame.gamelogic.GetPriceForContinuePlaying();
        lbPriceToContinue.Text = lbPriceToContinueOp2.Text = "x " + priceToContinue;
        ShowMessages();
    }

    public override void OnEnable()
    {
        base.OnEnable();
        turnClick = 0;
        endGame = continueTap = false;
        ShowPage(isSecond: false);
        if (Headset.IsPluggedIn) DailyQuestService.Instance.ReportDailyQuest([new(DAILYQUEST_PARAM.HEADPHONE, 1)], newSession: false);
        StartCountDown();
        // The video's success comes back as this message, not as a result of the call in
        // ShowVideoReward.
        this.Listen(MessageBusType.RewardForContinueGame, ShowVideoRewardSuccess);
        if (ImprovesContinue && Song is { } song) AnalyticsHelper.LogEventSongReviveImpression(song, "normal");
    }

    public override void OnKeyBack()
    {
        if (!IsManagerFree) return;
        // Without improveContinue the first press ends the game. With it, the first press finds
        // turnClick at 0 and turns the page, and the second finds 1 and ends the game.
        if (!ImprovesContinue || turnClick > 0)
        {
            FinishGame();
            return;
        }

        RefeshPoup();
        countdown.StopCountdown();
        turnClick++;
        ShowPage(isSecond: true);
        Log("Continue_Remind");
    }

    public void StartCountDown() => countdown.DoCountdown(Seconds, 1, FinishGame);

    public void RefeshPoup() => animationController.Play("show");

    public void ShowFullOption(bool isFull)
    {
        option1.Active = isFull;
        option2.Active = !isFull;
    }

    /// <summary>Gives up.</summary>
    [Bindable]
    public void FinishGame()
    {
        if (continueTap || endGame) return;
        if (ImprovesContinue) Log("Continue_Close");
        // Set before the scene closes and the game ends, so a second call on the way returns at
        // the guard above.
        endGame = true;
        countdown.StopCountdown();
        SceneManager.Instance.CloseScene();
        maingame.EndGame();
    }

    /// <summary>Pays with diamonds.</summary>
    [Bindable]
    public void ContinueGame()
    {
        if (endGame || continueTap) return;
        // Stopped before the price is checked, so that the time cannot run out behind the shop.
        countdown.StopCountdown();
        if (PlayerDataService.Instance.GetRuby() < priceToContinue)
        {
            OpenShopData.OpenForDiamonds();
            return;
        }

        PlayerDataService.Instance.AddRuby(-priceToContinue, isDelay: false);
        Log("Continue Game");
        GoOn();
        LogActionService.Instance.logRubySpent(priceToContinue, RubySpendType.To_Continue_Game);
        if (ImprovesContinue) Log("Continue_UseDiamond");
    }

    [Bindable]
    public void ShowVideoReward()
    {
        if (endGame || continueTap) return;
        countdown.StopCountdown();
        AdHelper.Instance.ShowRewardedVideoAds(TypeReward.ContinueGame, "ContinuePopup", "reborn");
    }

    private void ShowVideoRewardSuccess()
    {
        if (endGame || continueTap) return;
        Log("Continue By RewardVideo");
        GoOn();
        if (ImprovesContinue) Log("Continue_UseRewardAds");
    }

    private static void Log(string name) => AnalyticsHelper.LogNormalAnalytic(name);

    private void GoOn()
    {
        continueTap = true;
        SceneManager.Instance.CloseScene();
        maingame.ContinueGame(afterPause: false);
    }

    private void ShowPage(bool isSecond)
    {
        objPup1.Active = !isSecond;
        objPup2.Active = isSecond;
    }

    private void ShowMessages()
    {
        lbSupportiveMessage.Text = lbEncourageMessage.Text = "";
        var play = StarlumeGameplayData.Instance;
        var (stars, score) = (play.Star, Counter.GetQuantity(Counter.KeyScore));
        // Negative or 0 once the score has reached the best one; without a song the best counts as
        // 0. With a best of 120 and a score of 100 it is 20.
        var toBest =
            (Song is { } song ? BoardTotals.BestOf(PlayerDataService.Instance.GetPlayerData(), song.GetCorrectSongId()) : 0) - score;
        var toStar = play.GetNumTileTillNextStar();
        // The nearer goal is named. If 20 are missing to the best and 35 to the next star, the
        // best score wins; if only 15 are missing to the star, the star does. A first game lost at
        // score 0 has toBest 0 and falls through to the star.
        if (toBest < 1 && score > 0)
        {
            lbEncourageMessage.Text = Localization.Get("45") + score + Localization.Get("46");
        }
        else if (toBest >= 1 && toBest < toStar)
        {
            lbEncourageMessage.Text = Localization.Get("43") + toBest + Localization.Get("44");
        }
        else if (stars < Counter.maxSegenment)
        {
            lbSupportiveMessage.Text = Localization.Get("47") + toStar + Localization.Get("48");
            var row = stars < Stars ? starView : crownView;
            row.SetVisible(true, 0);
            // The row shows what the next star would bring: with 1 star, two stars light up; from
            // 3 stars on the crowns take over, so 3 stars give 3 - 2 = 1 crown.
            row.ShowNumRecord(stars < Stars ? stars + 1 : stars - 2, hideInactive: true);
        }
    }
}
