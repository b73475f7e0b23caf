/*
 * Checks when an interstitial may interrupt the player and that the flow around it always comes to
 * an end. Ask makes an ad due: it waits for a cached one, lifts the limits for new players and for
 * the interval, and starts the show with a fallback that counts in _fallbacks. The game may then
 * put a break popup before the ad card. Ads.IsBusy spans the whole flow, so most tests end by
 * checking that it is false again and that the fallback ran as often as it should.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Ads;

public sealed class InterstitialTests : IDisposable
{
    private readonly GameDriver _game = new(10);
    private int _fallbacks;

    public InterstitialTests()
    {
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
    }

    private static AdHelper Ads => AdHelper.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Twenty_songs_of_a_new_player_meet_no_ad_in_the_first_three_and_none_within_a_quarter_of_an_hour_of_the_last()
    {
        // The hook reads song when the ad opens, so each entry holds the number of the song that
        // was current at that moment.
        var shown = new List<(int Song, double Time)>();
        var song = 0;
        AdsV2.eventHook += ad =>
        {
            if (ad.type == AdsEventType.INTER_OPEN) shown.Add((song, Clock.RealTime));
        };
        // Slow first songs, so that only their number keeps the ad away.
        Pass(1000);
        for (song = 1; song <= 20; song++)
        {
            GameDriver.ChooseSong(GameDriver.Song(101));
            // Some songs begin with a question.
            _game.Until(() => !Overlays.KeyBack() && _game.TapStartTile());
            // A game counts from its fifteenth second.
            GamePlayCore.Instance.isAutoplay = true;
            _game.Until(() => Counter.time_played > 15, 30);
            GamePlayCore.Instance.isAutoplay = false;
            // Once autoplay is off, the long frame brings the game to its end. Together with the
            // 15 seconds before it a song takes at least 100 seconds, so 900 seconds span up to
            // nine songs.
            Pass(85);
            _game.WaitFor(Scenes.ResultUI);
            _game.Run(5);
            _game.Until(() => AdCard.IsOpen || !Ads.IsBusy);
            if (!AdCard.IsOpen) continue;
            _game.Until(() => GameDriver.CanReach("CloseAd"), 3.1);
            _game.Tap("CloseAd");
            Assert.False(Ads.IsBusy);
        }

        Assert.Equal(4, shown[0].Song);
        // With the first ad after song 4 and about nine songs between two ads, the second falls
        // near song 13 and a third just fits or just misses the twentieth.
        Assert.InRange(shown.Count, 2, 3);
        Assert.All(shown.Zip(shown.Skip(1)), pair => Assert.True(pair.Second.Time - pair.First.Time >= 900));
        Assert.Equal(shown.Count, LogActionService.Instance.GetLogAction().FullScreen_ads);
    }

    [Fact]
    public void Members_and_buyers_get_no_interstitial_also_when_they_buy_during_the_break()
    {
        var player = PlayerDataService.Instance;
        // Both rights are tested twice: held before the ad is asked for, and gained while the
        // break popup is open. In the second case the break must end without an ad, and without
        // the fallback, which is not owed to someone who bought their way out.
        foreach (var own in new Action<int>[] { player.SetVipPass, player.SetRemoveAds })
        {
            own(1);
            Ask();
            Assert.False(Ads.IsBusy);
            own(0);
            Ask();
            _game.Run(1);
            Assert.Equal("InterstitialBreakPopup", ViewFramework.CurrentPopup);
            own(1);
            InterstitialBreakHandler.Instance.OnCloseVipOffer();
            _game.Run(3);
            Assert.Equal((false, false, 0), (Ads.IsBusy, Overlays.Any, _fallbacks));
            own(0);
        }
    }

    [Theory]
    [InlineData(false, null, true)]
    [InlineData(true, null, true)]
    [InlineData(false, "Buy", false)]
    [InlineData(false, "RemoveAdsToday", false)]
    public void The_break_waits_for_the_offer_that_it_opened(bool isKidOffer, string? purchase, bool hasAd)
    {
        ConfigManager.Instance.configsFrb!.kidPaywallFirst = isKidOffer;
        var ads = 0;
        AdsV2.eventHook += ad => ads += ad.type == AdsEventType.INTER_OPEN ? 1 : 0;
        Ask();
        _game.Tap("InterstitialBreakPopup/RemoveAds");
        _game.Run(10);
        // Ten seconds are longer than the break would last by itself; while the offer is open no
        // ad may come and the flow stays busy.
        Assert.Equal((0, true), (ads, Ads.IsBusy));
        if (purchase != null) _game.Tap(purchase);
        // Closing the offer without a purchase can take several presses; the limit of eight keeps
        // a stuck overlay from looping forever.
        for (var i = 0; i < 8 && Overlays.Any; i++) _game.Press("Escape");
        _game.Run(10);
        Assert.Equal((hasAd ? 1 : 0, false, ""), (ads, Ads.IsBusy, ViewFramework.CurrentPopup));
        // Of the three outcomes, only "Buy" marks the player as paying; the pass for today stops
        // the ad without doing so.
        Assert.Equal(purchase == "Buy", HouseAdSdk.Instance.Segment!.isPaying);
    }

    [Fact]
    public void The_break_ends_when_its_offer_is_swept_away()
    {
        Ask();
        _game.Tap("InterstitialBreakPopup/RemoveAds");
        // Both popup systems are cleared from outside, so the offer never reports a close. The
        // break has to notice that itself.
        SceneManager.Instance.CloseAllPopup();
        ViewFramework.CloseAll();
        _game.Until(() => !Ads.IsBusy && !Overlays.Any, 15);
    }

    [Fact]
    public void The_test_of_unique_songs_holds_ads_back_until_enough_were_started()
    {
        // The group's value is 3: with 2 unlocked songs the request is dropped, with 3 it goes
        // through.
        BoardGame.Join("AB_SHOW_FULLADS_UNIQUE_SONG", "3");
        Prefs.SetInt("song_unlock", 2);
        Ask();
        Assert.False(Ads.IsBusy);
        Prefs.SetInt("song_unlock", 3);
        Ask();
        Assert.True(Ads.IsBusy);
    }

    [Fact]
    public void The_song_of_a_card_is_not_heard_over_a_preview()
    {
        var audio = AudioEffectManager.Instance;
        PlaySongPreviewManager.Instance.PlayPreview(GameDriver.Song(102));
        // The last audio source of the manager plays the preview. The check at the end reads the
        // first one, which must be audible again after the card closes.
        _game.Until(() => audio.Node.Components.OfType<AudioSource>().Last().IsPlaying, 20);
        Ask();
        _game.Until(() => AdCard.IsOpen);
        _game.Run(0.6);
        _game.Tap("Listen");
        _game.Until(() => SceneTree.Find<AdCard>()!.music.IsPlaying, 20);
        _game.Run(3);
        Assert.False(audio.IsMusicPlaying);
        _game.Tap("CloseAd");
        _game.Until(() => audio.Get<AudioSource>() is { IsPlaying: true, Volume: > 0 });
    }

    /// <summary>
    /// A failure that is reported and an ad that never opens both lead to the fallback. With a
    /// double rate of 100 a further show is tried, and the fallback must still run once, not once
    /// per failure.
    /// </summary>
    [Theory]
    [InlineData(HouseAdFault.None, 100, 0)]
    [InlineData(HouseAdFault.ShowFails, 0, 1)]
    [InlineData(HouseAdFault.ShowFails, 100, 1)]
    [InlineData(HouseAdFault.NeverOpens, 0, 1)]
    public void The_fallback_runs_once_when_every_show_has_failed(HouseAdFault fault, int doubleRate, int fallbacks)
    {
        HouseAds.Fault = fault;
        AdsV2.Api!.config.doubleAdsRate = doubleRate;
        Ask();
        _game.Run(12);
        Assert.Equal((fallbacks, false, false), (_fallbacks, Ads.IsBusy, Overlays.Any));
    }

    [Fact]
    public void Without_an_ad_only_the_reward_flow_calls_its_fallback()
    {
        Ask();
        // The first ad is shown and used up before the fill drops to 0, so the following calls
        // find nothing cached.
        _game.Run(11);
        HouseAds.Fill = 0;
        _game.Run(2);
        Ads.lastTimeISAdsShown = -1000;
        // The two fallbacks add different amounts. The final 1 therefore proves that the reward
        // flow's ran once and this one did not; otherwise the sum would be 10 or more.
        Ads.StartCoroutine_ShowFullAds(() => _fallbacks += 10, "gameplay");
        Ads.StartRoutine(Ads.ShowFSAdsForReward(() => _fallbacks++, "fail", isShowUIProgress: true));
        Assert.Equal((0, true), (_fallbacks, PromoteVIPVideoHelper.isShowing));
        // The reward flow waits behind its progress popup, and closing that popup is what triggers
        // its fallback.
        ViewFramework.CloseAll();
        Assert.Equal((1, false), (_fallbacks, Ads.IsBusy));
    }

    private void Ask()
    {
        _game.Until(() => AdsV2.Api!.nAdsCached > 0);
        AnalyticsHelper.SetAccummulatedCount("me_start", 5);
        // A last show at -1000 lies more than the 900 seconds of the interval in the past, even at
        // the start of the clock.
        Ads.lastTimeISAdsShown = -1000;
        Ads.StartCoroutine_ShowFullAds(() => _fallbacks++, "result_normal");
    }

    /// <summary>Lets real time pass in one long frame.</summary>
    private void Pass(double seconds)
    {
        // The usual frame length is put back afterwards, or every later step would be just as
        // long.
        var frame = _game.Host.FrameSeconds;
        _game.Host.FrameSeconds = seconds;
        _game.Host.Step();
        _game.Host.FrameSeconds = frame;
    }
}
