/*
 * Follows passes, promotions and packs on the screens where a player meets them, above all the
 * result and the home. xUnit creates a new instance of the class for each test case, so the game
 * and the event log in the fields are fresh each time and Dispose ends the game. Finish brings a
 * song to its result screen, and Pass moves the clock forward while that screen stays open. Tests
 * that change promotion settings write them into the loaded configuration before the helper
 * concerned reads it.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.Shop.PassSamples;

namespace Starlume.Game.Tests.Shop;

/// <summary>Passes and promotions on the screens that show them.</summary>
public sealed class OfferFlowTests : IDisposable
{
    private readonly GameDriver _game = new(20);
    private readonly EventLog _log = EventLog.Listen();

    private static PlayerDataService Player => PlayerDataService.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_pass_that_ends_on_the_result_closes_its_songs_to_replay_and_next()
    {
        // Collected before the pass starts, since a pass opens these songs and the list would come
        // out empty.
        var locked = FirstRun.MainSongs.FindAll(song => !SongOffer.Of(song).IsOpen);
        Player.GetPlayerData().ActiveVipPassByDay(1);
        // Looks for a locked song whose successor is locked too, so that the end of the pass
        // affects both the replay and the next song.
        var result = Finish(locked.FindLast(song => locked.Contains(NextSong.After(song)))!.id);
        var next = result.nextTitle.Text;
        Assert.True(AdsHelperV2.isVip);
        Pass(TimeSpan.FromHours(2));
        // The open result has to pick another next song by itself once the pass has run out;
        // nothing reloads the screen here.
        Assert.NotEqual(next, result.nextTitle.Text);
        Assert.False(AdsHelperV2.isVip);

        // Replay on a song that has closed again leads to the paywall, while next skips to a song
        // that is still open.
        result.OnReplayClick();
        _game.Settle();
        Assert.Equal(nameof(VipSubPopup5), Overlays.Top?.Node.Name);
        _game.Press(Keys.Back);
        result.OnNextClick();
        Assert.True(SongOffer.Of(GlobalService.Instance.CurrentSongPlay!).IsOpen);
    }

    [Fact]
    public void A_pass_that_ends_on_a_page_without_the_banner_locks_that_page()
    {
        Player.GetPlayerData().ActiveVipPassByDay(1);
        // Runs the action behind the promotion's button, which opens the album's page without
        // showing the popup first.
        VIPAlbumPromotePopup.PromoteData.For("6").OnDiscover!();
        _game.Run(1.5);
        Assert.False(GameDriver.CanReach("BuyWithVip"));
        Pass(TimeSpan.FromHours(2));
        Assert.True(GameDriver.CanReach("BuyWithVip"));
    }

    [Fact]
    public void The_result_offers_the_free_day_again_even_if_the_closing_song_had_no_result()
    {
        UnaskedOffers.IsOn = true;
        Player.GetPlayerData().ActiveVipPassByDay(1);
        Pass(TimeSpan.FromDays(1));
        // Neither 10 nor 40 song starts bring the offer back, but 45 do. In that last step the
        // result screen must ask by itself, because Finish calls no offer method.
        foreach (var songStarts in new[] { 10, 40 })
        {
            Prefs.SetInt("song_start_total", songStarts);
            Assert.False(ResultOffers.ShowFirstDue());
        }

        Prefs.SetInt("song_start_total", 45);
        Finish(101);
        _game.Until(() => Overlays.Top?.Node.Name == nameof(VipPassByDayActivePopup));
    }

    [Fact]
    public void The_home_gives_its_free_day_once_after_two_weeks_and_not_to_members()
    {
        // Thirteen days are too few. The next step reaches fourteen, but by then a pass of 14 * 24
        // + 1 = 337 hours is running, and members get no offer. After fifteen more days that pass
        // is over and the offer is due.
        Pass(TimeSpan.FromDays(13));
        Assert.False(MergeSceneUI_3.CheckShowFreeVIP());
        Player.GetPlayerData().ActiveVipPassByDay(14 * 24 + 1);
        Pass(TimeSpan.FromDays(1));
        Assert.False(MergeSceneUI_3.CheckShowFreeVIP());
        Pass(TimeSpan.FromDays(15));
        Prefs.SetInt(SurveyController.DoneKey, 1);
        // Opening a popup and going back returns to the home, which then has to show the free day
        // without being asked. The check after it finds nothing left to give.
        _game.Open(Scenes.UserProfilerPopup);
        _game.Press(Keys.Back);
        _game.Until(() => Overlays.Top?.Node.Name == nameof(VipPassByDayActivePopup));
        Assert.False(MergeSceneUI_3.CheckShowFreeVIP());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_queued_album_outlasts_a_restart_but_is_not_shown_to_a_member(bool isMember)
    {
        UnaskedOffers.IsOn = true;
        Prefs.SetInt("song_start_total", 20);
        // This call puts the album in the queue, and nothing shows the queue before the restart,
        // so the entry has to survive in saved data.
        PopupSessionController.CheckAndShowPromoteVIPAlbum("6");
        _game.Restart();
        UnaskedOffers.IsOn = true;
        if (isMember) Player.GetPlayerData().ActiveVipPassByDay(1);
        PopupSessionController.CheckAndShowPromoteVIPAlbum("6");
        SceneManager.Instance.ShowPopUpWithFlow();
        _game.Settle();
        // Find returns null when no such popup exists, which is the expected outcome for a member.
        Assert.Equal(isMember ? null : Pack(6).albumName, SceneTree.Find<VIPAlbumPromotePopup>()?.albumName.Text);
    }

    [Fact]
    public void An_album_bought_on_the_result_leaves_its_list()
    {
        ConfigManager.Instance.configsFrb!.defaultConfig.promoteAlbumConfigList =
            [new() { enable = true, albumId = "4", promoteResultPosition = 0 }];
        // Init has to run after the new list is in place and before Finish, because the result
        // screen builds its suggestions from it.
        PromoteAlbumHelper.Init();
        var list = Finish(101).suggestions.list;
        var rows = list.Count;
        // Thirty diamonds are the price of pack 4, so the click on the offer can pay at once.
        Player.AddRuby(30, false);
        GameDriver.Find<SongPackPromoteView>().OnBG_Click();
        _game.Run(1);
        Assert.Equal((true, rows - 1), (Player.IsBoughtPack(4), list.Count));
    }

    [Fact]
    public void An_ad_closes_a_banner_and_the_music_returns_after_it()
    {
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        var music = AudioEffectManager.Instance.Node.Get<AudioSource>()!;
        // Waits for a cached ad before the banner opens, so that the ad can start while the
        // banner's sound is playing.
        _game.Until(() => AdsStart.EnsureCore().nAdsCached > 0, 60);
        ViewFramework.OpenOverlay(nameof(VipBarPopup), new VipBarData { audioName = "banner1_1" });
        var banner = GameDriver.Find<VipBarPopup>();
        _game.Until(() => banner.audioSource.IsPlaying);
        _game.Run(0.6);
        // The banner's sound silences the music completely. It may come back only after the ad has
        // been closed as well, hence the last wait for a volume above 0.4.
        Assert.Equal(0, music.Volume);
        AdHelper.GMIronAds();
        _game.Until(() => AdCard.IsOpen);
        Assert.False(banner.IsOpen);
        _game.Until(() => GameDriver.CanReach("CloseAd"));
        _game.Tap("CloseAd");
        _game.Until(() => music.Volume > 0.4f);
    }

    [Fact]
    public void The_options_of_tests_switch_the_promotions_on_and_replace_their_settings()
    {
        // Fresh settings replace the loaded ones, so the values checked below cannot stem from the
        // shipped configuration.
        ConfigManager.Instance.configsFrb!.vipBarConfig = new();
        ConfigManager.Instance.configsFrb.defaultConfig.promoteAdsConfig = new();
        Join(ABName.AB_VIP_BAR, """{"enableAudio":false,"bannerBGUrl":"ignored"}""");
        Join(ABName.AB_PROMOTE_VIP_VIDEO, """{"interstitial":40}""");
        Join(ABName.AB_ALBUM_GLM, """{"albumId":"1","level":[1]}""");
        // Data that cannot be parsed must not throw or keep the other options from taking effect.
        Join(ABName.AB_ALBUM_VIP, "not JSON");
        Join(ABName.AB_INTRODUCTORY_OFFER, "");
        // Switched off first, so that the true expected below can come only from InitABTest.
        PayAsYouGoHelper.config!.enable = false;
        VipBarHelper.Init();
        PayAsYouGoHelper.InitABTest();
        Assert.Equal((true, false, ""), (VipBarHelper.IsActiveVipBarAtHome, VipBarHelper.IsEnableAudio, VipBarHelper.BannerBGUrl));
        // The key "is" reads the interstitial share, which the joined data sets to 40.
        Assert.Equal((true, 40f), (PromoteVIPVideoHelper.IsActivePromoteAds, PromoteVIPVideoHelper.GetAdsShowPercent("is")));
        Assert.True(PayAsYouGoHelper.config.enable);
        Assert.Equal((true, null), (PromoteAlbumHelper.IsActiveDespacitoAlbum, PromoteAlbumHelper.GetAlbumConfig("46")));
        PopupSessionController.CheckAndShowPromoteVIPAlbum("45");
        SceneManager.Instance.ShowPopUpWithFlow();
        Assert.Contains("popup_glintmouse_show", _log.Names);

        static void Join(ABName test, string data) => Gameplay.BoardGame.Join(test.ToString(), data);
    }

    [Fact]
    public void The_older_panel_shows_a_popular_pack_after_a_moment_and_sells_it()
    {
        _game.LoadSong();
        GameDriver.Find<ThemeController>().Node.Name = "POPULAR_1";
        var offer = Template.Find("Shop/BuyPackInMainGame").Build(null).Need<BuyPackInMainGame>();
        // ShowUIPack displays whatever dataPack holds, so the pack has to be assigned first.
        offer.dataPack = Pack(2);
        offer.ShowUIPack();
        _game.Run(1);
        // Nothing is shown after 1 second, but the buy button can be tapped after 2.5, so the
        // content appears somewhere in between.
        Assert.Null(SceneTree.Find<PopularContent>());
        _game.Run(1.5);
        _game.Tap("BuyForMoney");
        _game.WaitFor(Scenes.MergeSceneUI_1);
        Assert.True(Player.IsBoughtPack(2));
        Assert.Single(_log.Names, "popular_trial_show");
    }

    private ResultSceneController Finish(int song)
    {
        // Quits the song as soon as it plays, then gives the result screen 3 seconds to build up
        // before handing over its controller.
        _game.PlaySong(song).QuitGame();
        _game.WaitFor(Scenes.ResultUI);
        _game.Run(3);
        return GameDriver.Find<ResultSceneController>();
    }

    private void Pass(TimeSpan time)
    {
        // Wraps the present clock in a new one, so calls add up: 13 days and then 1 day make 14.
        // The install day is worked out again from the moved clock, and the short run lets open
        // screens react.
        var clock = Clock.WallClock;
        Clock.WallClock = () => clock() + time;
        Player.CalculateInstallDay0h(0);
        _game.Run(0.2);
    }
}
