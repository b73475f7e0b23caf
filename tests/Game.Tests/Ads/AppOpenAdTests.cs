/*
 * Checks when an ad greets a player who launches the game or returns to it. The wall clock reads
 * _now, which the tests move by hand, so days of absence cost no running time. Start builds a game
 * with app-open ads enabled and a given configuration; ReturnAfter then pauses the game, moves the
 * clock, resumes and tells whether an ad card is open. A card has to be gone before the next
 * return can be judged, which is the work of CloseAd.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Ads;

public sealed class AppOpenAdTests
{
    private DateTime _now = new(2030, 3, 5, 12, 0, 0, DateTimeKind.Utc);

    private static OpenAppAdModel Config => ConfigManager.Instance.configsFrb!.open_app_ad;
    private static AppOpenAdController Ads => AppOpenAdController.Instance;

    [Fact]
    public void An_ad_comes_at_a_later_launch_and_on_return_but_only_when_switched_on_and_never_for_a_buyer()
    {
        using var game = new GameDriver(20, prepare: _ => Clock.WallClock = () => _now);
        // App-open ads are off by default, so even a minute away brings none.
        Assert.False(ReturnAfter(game, 60));

        Prefs.SetInt(AdsHelperV2.TestAppOpenKey, 1);
        PlayerDataService.Instance.isTutorialDone = true;
        // The restart reads the profile anew, so the finished tutorial has to be saved first.
        PlayerDataService.Instance.ForceSave(true);
        game.Restart(until: () => AdCard.IsOpen);
        var log = EventLog.Listen();
        CloseAd(game);
        Assert.Contains("fullads_img_finish", log.Names);
        // Half a second away is too short and one more second is enough, so the shortest absence
        // that counts lies between them.
        Assert.False(ReturnAfter(game, 0.5));
        Assert.True(ReturnAfter(game, 1));
        CloseAd(game);

        PlayerDataService.Instance.SetRemoveAds(1);
        // The purchase is both stored and announced; from then on a return shows nothing.
        MessageBus.Annouce(new Message(MessageBusType.ProductPurchased, "removeAds"));
        game.Host.Step(2);
        Assert.False(ReturnAfter(game, 60));
    }

    [Fact]
    public void Thresholds_count_from_the_first_check_and_the_app_open_ad_stands_in_for_the_image()
    {
        using var game = Start(config =>
        {
            config.type = "app_open_ad";
            config.numDayAdOpenShow = 2;
            config.fromAppOpen = 3;
        });
        // The type changes after Start has initialised the ads as app_open_ad. The show therefore
        // first tries the image, finds it not ready and falls back to the app-open ad, which gives
        // the two log names expected below.
        Config.type = "interstitial";
        HouseAds.Revenue = 0.25;
        Prefs.SetInt("GAME_OPEN_SESSION_COUNT", 3);
        // Thirty days exceed the limit of two but do not count, because the count of days begins
        // with the check made on this return.
        Assert.False(ReturnAfter(game, 86400 * 30));
        // One second short of two days fails on time. The next return completes the two days but
        // has 2 sessions where 3 are needed. With the count back at 3 both conditions hold.
        Assert.False(ReturnAfter(game, 86400 * 2 - 1));
        Prefs.SetInt("GAME_OPEN_SESSION_COUNT", 2);
        Assert.False(ReturnAfter(game, 1));
        Prefs.SetInt("GAME_OPEN_SESSION_COUNT", 3);

        var log = EventLog.Listen();
        Assert.True(ReturnAfter(game, 1));
        Assert.Equal(["fullads_img_show_notready", "openads_show"], log.Names.Where(name => name.Contains("ads_")));
        Assert.Contains("AttributionSdk: ad_impression with 8 values", log.Lines);
        CloseAd(game);

        HouseAds.Fault = HouseAdFault.ShowFails;
        Assert.False(ReturnAfter(game, 5));
        Assert.Contains("openads_show_failed", log.Names);
        // A failed show must clear the flag, or the controller would go on believing that an ad is
        // open.
        Assert.False(Ads.isAdsShowing);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, true, false)]
    public void Leaving_during_another_ad_counts_only_under_the_rule(bool always, bool withRule, bool isShown)
    {
        using var game = Start(config => (config.bIsShowOpenAdsAll, config.bIsShowOpenAdsWithRule) = (always, withRule));
        // The pause begins while another ad is showing, and that ad ends before the return. The
        // first return is thus judged by the state at leaving; the second pause begins without
        // another ad and leads to an ad under either setting.
        AdsV2.Api!.showingAds = true;
        World.SetPaused(true);
        AdsV2.Api.showingAds = false;
        Assert.Equal(isShown, ReturnAfter(game, 5));
        Assert.True(ReturnAfter(game, 5));
    }

    [Fact]
    public void A_long_absence_hands_over_to_the_screen_and_a_missing_answer_blocks_nothing_for_long()
    {
        using var game = Start(config => config.enableForegroundFS = true);
        PlayerDataService.Instance.isTutorialDone = true;
        var handOvers = 0;
        MessageBus.Instance.Subscribe(MessageBusType.ShowProgressionFS, _ => handOvers++);
        // Forty seconds away, but on the first day: an ordinary ad. After two more days, ten
        // seconds away are too short for a hand-over, so again an ordinary ad. Only both together,
        // enough days and a long absence, publish ShowProgressionFS.
        Assert.True(ReturnAfter(game, 40));
        CloseAd(game);
        _now = _now.AddDays(2);
        Assert.True(ReturnAfter(game, 10));
        CloseAd(game);
        Assert.Equal(0, handOvers);

        ReturnAfter(game, 40);
        Assert.Equal(1, handOvers);
        // The controller counts itself as showing until the interstitial it handed over to is
        // answered; a refusal is an answer too.
        AdsV2.Api!.TriggerHook(AdsEventType.INTER_SHOW_NOTREADY);
        Assert.False(Ads.isAdsShowing);

        // With this screen disabled the hand-over stays unclaimed. The flag must then fall without
        // any event, or later ads would remain blocked.
        GameDriver.Find<MergeSceneUI_3>().Enabled = false;
        ReturnAfter(game, 40);
        Assert.True(Ads.willClaimForegroundFS);
        game.Until(() => !Ads.isAdsShowing, 40);
    }

    [Fact]
    public void The_home_answers_a_hand_over_with_an_interstitial()
    {
        // A trigger day of 0 permits the hand-over on the first day. The lines below remove what
        // else could hold an interstitial back: the count of starts, the interval and an empty
        // cache.
        using var game = Start(config => (config.enableForegroundFS, config.foregroundFSTriggerDay) = (true, 0));
        _ = new FakeWeb();
        PlayerDataService.Instance.isTutorialDone = true;
        AnalyticsHelper.SetAccummulatedCount("me_start", 10);
        ConfigManager.Instance.spinoffConfig!.ISAdsInterval = 0;
        game.Until(() => AdsV2.Api!.nAdsCached > 0, 30);
        var log = EventLog.Listen();
        // No card is open three frames after the return, because the home starts the interstitial
        // later; its placement in the log shows that it came from the hand-over.
        Assert.False(ReturnAfter(game, 40));
        game.Until(() => !Ads.isAdsShowing, 20);
        game.Until(() => log.Names.Contains("fullads_finish"), 20);
        Assert.Equal("fs_app_resume", log.Last("fullads_show")["placement"]);
        Assert.Equal("fs_app_resume", log.Last("fullads_finish")["placement"]);
    }

    [Fact]
    public void An_ad_on_return_leaves_a_song_where_it_was()
    {
        using var game = Start(_ => { });
        PlayerDataService.Instance.isTutorialDone = true;
        game.LoadSong();
        game.Until(game.TapStartTile);
        game.Run(0.2);
        Assert.True(ReturnAfter(game, 5));
        game.Until(() => !AdCard.IsOpen, 20);
        game.Run(3);
        // The song has neither ended nor resumed by itself, and the time scale is back at 1, so it
        // is not frozen time that holds it.
        Assert.Equal((false, false, 1f), (GamePlayCore.Instance.isEnded, GamePlayCore.Instance.isPlaying, Clock.Scale));
    }

    /// <summary>
    /// Taps nothing: the card closes by itself within the 20 seconds, and the half second lets the
    /// game deal with the close.
    /// </summary>
    private static void CloseAd(GameDriver game)
    {
        game.Until(() => !AdCard.IsOpen, 20);
        game.Run(0.5);
    }

    private GameDriver Start(Action<OpenAppAdModel> configure)
    {
        var game = new GameDriver(10, prepare: _ => Clock.WallClock = () => _now);
        Config.bIsEnableAdOpenApp = true;
        configure(Config);
        // The configuration changes after the game has started, so the ads are initialised again
        // to take it up.
        AdsHelperV2.Init();
        game.Run(1);
        return game;
    }

    /// <summary>Minimises the window for so long; returns whether an ad is open afterwards.</summary>
    private bool ReturnAfter(GameDriver game, double seconds)
    {
        World.SetPaused(true);
        // Only the wall clock moves during the pause. The three frames afterwards give the
        // controller time to open the card.
        _now = _now.AddSeconds(seconds);
        World.SetPaused(false);
        game.Host.Step(3);
        return AdCard.IsOpen;
    }
}
