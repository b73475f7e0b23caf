using Starlume.Engine;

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
    public void Twenty_songs_of_a_new_player_meet_no_ad_in_the_first_three_and_none_within_six_minutes_of_the_last()
    {
        var shown = new List<(int Song, double Time)>();
        var song = 0;
        AdsV2.eventHook += ad =>
        {
            if (ad.type == AdsEventType.INTER_OPEN) shown.Add((song, Clock.RealTime));
        };
        // Slow first songs, so that only their number keeps the ad away.
        Pass(400);
        for (song = 1; song <= 20; song++)
        {
            GameDriver.ChooseSong(GameDriver.Song(101));
            // Some songs begin with a question.
            _game.Until(() => !Overlays.KeyBack() && _game.TapStartTile());
            AnalyticsHelper.Log_Me_Start(GameDriver.Song(101), "normal");
            Pass(100);
            _game.WaitFor(Scenes.ResultUI);
            _game.Run(5);
            _game.Until(() => AdCard.IsOpen || !Ads.IsBusy);
            if (!AdCard.IsOpen) continue;
            _game.Until(() => GameDriver.CanReach("CloseAd"), 3.1);
            _game.Tap("CloseAd");
            Assert.False(Ads.IsBusy);
        }

        Assert.Equal(4, shown[0].Song);
        Assert.InRange(shown.Count, 4, 6);
        Assert.All(shown.Zip(shown.Skip(1)), pair => Assert.True(pair.Second.Time - pair.First.Time >= 360));
        Assert.Equal(shown.Count, LogActionService.Instance.GetLogAction().FullScreen_ads);
    }

    [Fact]
    public void Members_and_buyers_get_no_interstitial_also_when_they_buy_during_the_break()
    {
        var player = PlayerDataService.Instance;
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
        _game.Run(11);
        HouseAds.Fill = 0;
        _game.Run(2);
        Ads.lastTimeISAdsShown = -1000;
        Ads.StartCoroutine_ShowFullAds(() => _fallbacks += 10, "gameplay");
        Ads.StartRoutine(Ads.ShowFSAdsForReward(() => _fallbacks++, "fail", isShowUIProgress: true));
        Assert.Equal((0, true), (_fallbacks, PromoteVIPVideoHelper.isShowing));
        ViewFramework.CloseAll();
        Assert.Equal((1, false), (_fallbacks, Ads.IsBusy));
    }

    private void Ask()
    {
        _game.Until(() => AdsV2.Api!.nAdsCached > 0);
        AnalyticsHelper.SetAccummulatedCount("me_start", 5);
        Ads.lastTimeISAdsShown = -1000;
        Ads.StartCoroutine_ShowFullAds(() => _fallbacks++, "result_normal");
    }

    /// <summary>Lets real time pass in one long frame.</summary>
    private void Pass(double seconds)
    {
        var frame = _game.Host.FrameSeconds;
        _game.Host.FrameSeconds = seconds;
        _game.Host.Step();
        _game.Host.FrameSeconds = frame;
    }
}
