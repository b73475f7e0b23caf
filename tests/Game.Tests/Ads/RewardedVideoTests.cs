/*
 * Follows a rewarded video from the player's request to the payment, through faults of the
 * network, waiting, cancelling, minimising and restarting. Requests enter through AdHelper; the ad
 * core and the house network answer, and the outcome appears as messages on the bus, changes of
 * the balance and open popups. Faults, fill and durations are static settings of HouseAds that a
 * test changes before or between requests. The constructor subscribes to the three outcome
 * messages and waits until a video is ready, so no test begins during the first load.
 */
using Starlume.Engine;
using static Starlume.AdsEventType;
using Bus = Starlume.MessageBusType;

namespace Starlume.Game.Tests.Ads;

public sealed class RewardedVideoTests : IDisposable
{
    private readonly GameDriver _game = new(10);
    /// <summary>
    /// Holds the messages in the order they arrived, and only those of subscribed types. Tests that
    /// do not clear it between requests work with running totals.
    /// </summary>
    private readonly List<Message> _heard = [];

    public RewardedVideoTests()
    {
        foreach (var type in new[] { Bus.VideoAdsRewarded, Bus.ShowRewardFail, Bus.RewardClose })
            MessageBus.Instance.Subscribe(type, _heard.Add);
        _game.Until(() => HouseAdSdk.Instance.Rewarded.IsReady);
    }

    private static AdHelper Ads => AdHelper.Instance;
    private static GameConfigFirebase Config => ConfigManager.Instance.configsFrb!;
    private static int Diamonds => PlayerDataService.Instance.GetRuby();
    /// <summary>
    /// True when nothing of a video is left: no pending click, no card, no loading shield and time
    /// at normal speed. It serves both as the end to wait for and as proof that the player is not
    /// stuck.
    /// </summary>
    private static bool IsFree => !Ads.isClicked && !AdCard.IsOpen && !SceneManager.Instance.GetIsLoadingShield() && Clock.Scale == 1;
    private static AudioSource Music => AudioEffectManager.Instance.Get<AudioSource>()!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_order_of_events_pays_at_most_once()
    {
        // The network opens nothing by itself, so the core hears only the events that the test
        // reports.
        HouseAds.Fault = HouseAdFault.NeverOpens;
        HouseAds.LoadSeconds = 0;
        var events = new Dictionary<char, Action>
        {
            ['R'] = () => Report(REWARD_ADS_REWARD_RECEIVED),
            ['C'] = () => Report(REWARD_ADS_CLOSE),
            ['F'] = () => Report(REWARD_ADS_SHOW_FAILED),
            ['T'] = () => Ads.OnFinishRewardVideo(RewardVideoResult.TIME_OUT),
        };
        // Four letters in three places give 64 orders, repeats included, and each runs in both
        // modes.
        var orders = (from a in "RCFT" from b in "RCFT" from c in "RCFT" select $"{a}{b}{c}").ToList();
        foreach (var failurePays in new[] { false, true })
        {
            Config.enableVideoAdsLocal = !failurePays;
            foreach (var order in orders)
            {
                var before = Diamonds;
                Ads.ShowRewardedVideoAds(TypeReward.SpecialGiftRuby, "", "");
                foreach (var letter in order) events[letter]();
                // A reward pays wherever it stands, so CRF pays even after the close and RRT pays
                // 5 and not 10. When failures pay, the first event decides for the rest: FCT and
                // TCF pay, but CFT does not, since the close has already ended the request.
                var pays = order.Contains('R') || (failurePays && order[0] != 'C');
                Assert.Equal((order, pays ? 5 : 0, true), (order, Diamonds - before, IsFree));
                ViewFramework.CloseAll();
                // Moves the host on after the popups are closed, so that what one order leaves
                // behind is over before the next balance is read.
                _game.Host.Step(3);
            }
        }
    }

    [Fact]
    public void No_fault_of_the_network_keeps_the_player_or_the_music()
    {
        (HouseAdFault Fault, int Paid)[] cases =
        [
            (HouseAdFault.None, 1), (HouseAdFault.ShowFails, 0), (HouseAdFault.NeverOpens, 0), (HouseAdFault.NoReward, 0),
            (HouseAdFault.RewardAfterClose, 1), (HouseAdFault.RewardTwice, 1), (HouseAdFault.NeverReportsClose, 1),
        ];
        // Stopping the preview also mutes a song that plays as the menus' music.
        AudioEffectManager.Instance.PlayDelayBG(GameDriver.Song(101));
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(101), GameDriver.Song(101).ActionPhase, GAME_PLAY_MODE.NORMAL, "");
        _game.WaitForPictures();
        foreach (var (fault, paid) in cases)
        {
            _heard.Clear();
            HouseAds.Fault = fault;
            Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
            _game.Until(() => IsFree, 7);
            // A reward may come after the close, when the player is already free again. Without
            // this extra time RewardAfterClose would be counted as unpaid.
            _game.Run(1.5);
            // Only a video that never appeared is explained to the player. One closed without a
            // reward pays nothing either, but brings no message.
            var isFailure = fault is HouseAdFault.ShowFails or HouseAdFault.NeverOpens;
            Assert.Equal((fault, paid, isFailure), (fault, Count(Bus.VideoAdsRewarded), ViewFramework.CurrentPopup == "MessageBoxPopup"));
            Assert.True(Music is { IsPlaying: true, Volume: > 0 }, $"No music after {fault}");
            ViewFramework.CloseAll();
        }
    }

    [Fact]
    public void A_reward_that_comes_during_the_next_video_pays_for_its_own()
    {
        HouseAds.Fault = HouseAdFault.RewardAfterClose;
        var before = Diamonds;
        foreach (var kind in new[] { TypeReward.SpecialGiftRuby, TypeReward.RubyOnceTime })
        {
            Ads.ShowRewardedVideoAds(kind, "", "");
            _game.Until(() => AdCard.IsOpen);
            _game.Until(() => IsFree, 10);
        }

        // The first video's late reward arrives while the second is under way and must pay the
        // first kind's 5. Credited to the current request, it would have paid 50 here. The second
        // video's own 50 follows within the next second and makes 55.
        Assert.Equal(5, Diamonds - before);
        _game.Run(1);
        Assert.Equal(55, Diamonds - before);
    }

    [Fact]
    public void A_double_click_shows_one_card_whose_time_stands_still_while_minimised_and_a_skipped_one_pays_nothing()
    {
        HouseAds.VideoSeconds = 5;
        var videos = LogActionService.Instance.GetLogAction().VideoAds;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(0.3);
        _game.Host.PressKey(Keys.Back);
        // Forty seconds are eight times the length of the video. If its time ran on while
        // minimised, the card would be gone at the check below.
        _game.Minimise(40);
        _game.Run(1);
        Assert.True(AdCard.IsOpen);
        _game.Host.PressKey(Keys.Back);
        _game.Run(8);
        // The close is the only message: a skipped video is neither rewarded nor reported as
        // failed. The second request leaves no trace here, and the count of videos rises by one.
        Assert.Equal([Bus.RewardClose], _heard.Select(message => message.messageType));
        Assert.Equal((true, false, videos + 1), (IsFree, Overlays.Any, LogActionService.Instance.GetLogAction().VideoAds));
    }

    [Fact]
    public void Lane_keys_start_no_game_behind_the_waiting_popup_or_the_card()
    {
        HouseAds.VideoSeconds = 5;
        var core = _game.LoadSong().coreGamePlay;
        HouseAds.Fill = 0;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(0.5);
        // All lane keys go down at once, so the check does not depend on the lane in which the
        // start tile lies.
        _game.Host.PressKeys([.. LaneKeys.Chosen]);
        HouseAds.Fill = 1;
        _game.Until(() => AdCard.IsOpen);
        _game.Run(1);
        _game.Host.PressKeys([.. LaneKeys.Chosen]);
        _game.Run(5);
        Assert.Equal((false, true), (core.isPlaying, IsFree));
        // The counterpart to the checks above: once the card is gone, the start tile's key does
        // start the song. Without this, a game that ignored the keys altogether would pass.
        _game.Host.PressKey(LaneKeys.Chosen[GameDriver.Find<TileStart>().lane]);
        _game.Until(() => core.isPlaying, 1);
    }

    [Fact]
    public void Listening_pauses_the_music_and_keeps_the_card_until_the_player_goes_on()
    {
        _game.Until(() => Music.IsPlaying);
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(0.8);
        Assert.Contains("videoads_click ", EventLog.Listen().Of(() => _game.Tap("Listen")));
        // The card has a player of its own, apart from the menus' music; one must sound while the
        // other is silent.
        _game.Until(() => SceneTree.Find<AdCard>()!.music.IsPlaying, 20);
        _game.Run(2);
        Assert.False(Music.IsPlaying);
        _game.Tap("Proceed");
        // Nothing runs between the tap and this check, so the reward and the return of the music
        // have to come with the tap itself.
        Assert.Equal((1, true), (Count(Bus.VideoAdsRewarded), Music.IsPlaying));
    }

    [Fact]
    public void A_window_that_closes_after_the_video_costs_no_reward()
    {
        Ads.ShowRewardedVideoAds(TypeReward.SpecialGiftRuby, "", "");
        _game.Run(0.8);
        _game.Tap("Listen");
        _game.Run(2);
        Assert.True(AdCard.IsOpen);
        // Both numbers are read while the card is still open and nothing has been paid. The 5
        // diamonds and the counted ad can therefore only come from what the game stored before the
        // restart.
        var (diamonds, ads) = (Diamonds, MegaChestController.AdsCount);
        _game.Restart();
        Assert.Equal((diamonds + 5, ads + 1), (Diamonds, MegaChestController.AdsCount));
    }

    [Fact]
    public void A_missing_video_is_waited_for_until_it_comes_the_player_cancels_or_time_runs_out()
    {
        HouseAds.Fill = 0;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(14.5);
        // After 14.5 seconds the popup still waits and nothing has been announced; one second
        // later the request has failed. The limit lies between the two.
        Assert.Equal(("WaitingAdsPopup", 0), (ViewFramework.CurrentPopup, _heard.Count));
        _game.Run(1);
        Assert.Equal((1, true, false), (Count(Bus.ShowRewardFail), IsFree, Overlays.Any));

        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Settle();
        _game.Tap("Cancel");
        HouseAds.Fill = 1;
        _game.Run(4);
        // The first failure was the timeout, the second the cancel. A total of two messages also
        // shows that the video which became available after the cancel was not played.
        Assert.Equal((2, 2), (Count(Bus.ShowRewardFail), _heard.Count));

        HouseAds.Fill = 0;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(3);
        HouseAds.Fill = 1;
        _game.Run(3);
        // The video comes after three seconds of waiting and starts without another request from
        // the player.
        Assert.Equal((1, false), (Count(Bus.VideoAdsRewarded), Overlays.Any));

        // Without the switch, the core's retries end in the reward.
        HouseAds.Fill = 0;
        Config.enableVideoAdsLocal = false;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(12);
        Assert.Equal((2, true), (Count(Bus.VideoAdsRewarded), IsFree));
    }

    [Fact]
    public void The_wait_and_its_popup_end_together()
    {
        HouseAds.Fill = 0;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(1);
        // The popup is closed from outside and not through its Cancel button. The wait must end
        // with it, or the video that is available a moment later would open unasked.
        ViewFramework.CloseAll();
        HouseAds.Fill = 1;
        _game.Run(5);
        Assert.Equal([Bus.ShowRewardFail], _heard.Select(message => message.messageType));

        // The reward of an earlier video comes late.
        HouseAds.Fill = 0;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        // The reward arrives while the popup still waits for a video. It pays and closes the
        // popup; the single failure counted below is the one from the first half.
        Report(REWARD_ADS_REWARD_RECEIVED);
        _game.Run(1);
        Assert.Equal((1, 1, false), (Count(Bus.VideoAdsRewarded), Count(Bus.ShowRewardFail), Overlays.Any));
    }

    [Fact]
    public void Music_that_was_about_to_start_comes_after_the_video()
    {
        var song = GameDriver.Song(101);
        GlobalService.Instance.SetSongToPlay(song, song.ActionPhase, GAME_PLAY_MODE.NORMAL, "");
        AudioEffectManager.Instance.PlayDelayBG(song);
        _game.WaitForPictures();
        AudioEffectManager.Instance.StopBGOnly();
        // The start is a second away when the video is asked for, so no music is playing that
        // could be paused. A video that only resumed what it had interrupted would leave the menus
        // silent.
        AudioEffectManager.Instance.PlayBGwithCache(song, delay: 1);
        Watch(TypeReward.Life, "");
        _game.Until(() => Music is { IsPlaying: true, Volume: > 0 }, 3);
    }

    [Fact]
    public void The_membership_video_stands_in_for_a_missing_one_and_pays_once()
    {
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        HouseAds.Fault = HouseAdFault.ShowFails;
        _game.Until(() => Music.IsPlaying);
        var before = Diamonds;
        Ads.ShowRewardedVideoAds(TypeReward.Ruby, "", "diamond_shop");
        // The network's video fails to show, and the membership video takes its place. Waiting
        // first for its start and then for its end keeps the second wait from passing before it
        // has begun.
        _game.Until(() => PromoteVIPVideoHelper.isShowing);
        _game.Until(() => !PromoteVIPVideoHelper.isShowing, 20);
        _game.Run(5);
        _game.Press("Escape");
        _game.Run(2);
        Assert.Equal((5, true, false), (Diamonds - before, IsFree, Overlays.Any));
        Assert.True(Music is { IsPlaying: true, Volume: > 0 });
    }

    [Fact]
    public void A_core_that_does_not_answer_is_given_up_after_seven_seconds()
    {
        // Turns off the popup that waits for a video, whose own limit would otherwise end the
        // request.
        AbtestController.Instance.GetModelAb(ABName.AB_WAITING_ADS_POPUP)!.focusOp = -1;
        // The constructor does not subscribe to the timeout, so without this line the list would
        // stay empty.
        MessageBus.Instance.Subscribe(Bus.ShowRewardTimeOut, _heard.Add);
        HouseAds.Fill = 0;
        // The core reads the switch at each call and retries in silence without it.
        AdsV2.eventHook += ad => Config.enableVideoAdsLocal &= ad.type != REWARD_ADS_SHOW_CALLED;
        Ads.ShowRewardedVideoAds(TypeReward.Life, "", "");
        _game.Run(6.5);
        Assert.False(IsFree);
        // Ten more seconds leave time for a late answer of the core. The list must still hold the
        // timeout alone, with no reward or failure after it.
        _game.Run(10);
        Assert.Equal([Bus.ShowRewardTimeOut], _heard.Select(message => message.messageType));
        Assert.Equal((true, "MessageBoxPopup"), (IsFree, ViewFramework.CurrentPopup));
    }

    [Fact]
    public void Currencies_are_granted_by_kind_and_the_twelfth_request_is_an_event()
    {
        var (player, log) = (PlayerDataService.Instance, EventLog.Listen());
        (Counter.pefect, Counter.good, Counter.bad) = (70, 20, 10);
        Config.coinPerTile = 0.525f;
        // The four videos below raise the counter to 11, 12, 13 and 14. Only the twelfth leaves an
        // event, so the second grant is the one that logs it.
        Prefs.SetInt("pref_videoads_click_counter", 10);
        (TypeReward Kind, int Diamonds, int Coins)[] grants =
            [(TypeReward.DubbleCoin, 0, 53), (TypeReward.DailyReward, 5, 500), (TypeReward.RubyOnceTime, 50, 0),
                (TypeReward.DoubleExp, 0, 0)];
        foreach (var grant in grants)
        {
            var (diamonds, coins) = (Diamonds, player.GetCoin());
            Watch(grant.Kind, "place");
            Assert.Equal(grant, (grant.Kind, Diamonds - diamonds, player.GetCoin() - coins));
        }

        // Doubled experience changes neither currency; its only trace is this stored entry.
        Assert.NotEmpty(Prefs.GetString("CACHE_DOUBLE_EXP_MAR1"));
        Assert.Equal(["videoads_click_12"], log.Names.Where(name => name.StartsWith("videoads_click_", StringComparison.Ordinal)));
    }

    [Fact]
    public void Five_diamond_videos_a_day_also_when_the_next_month_has_the_same_day()
    {
        var label = UiCanvas.Create("Test").Node.AddRect<UiText>("Label");
        label.Node.Add(new LableLimitVideo_UI { lblLimitVideo = label, localizeID = "ui.free" });
        // The clock is fixed at noon, well away from midnight, so the day cannot change while the
        // six videos run.
        var now = new DateTime(2031, 3, 5, 12, 0, 0, DateTimeKind.Utc);
        Clock.WallClock = () => now;
        Config.videoAdsRewardRuby = 0;
        var before = Diamonds;
        Watch(TypeReward.Ruby, "");
        Assert.Equal((10, "Free (4/5)"), (Diamonds - before, label.Text));
        // One of the five has been used. Of these requests four pay 5 each, which lifts the gain
        // from 10 to 30, and the last is refused with a failure message.
        for (var i = 0; i < 5; i++) Watch(TypeReward.Ruby, "diamond_shop");
        Assert.Equal((30, "Free (0/5)", 1), (Diamonds - before, label.Text, Count(Bus.ShowRewardFail)));
        Assert.Equal(30, LogActionService.Instance.GetLogAction().RubyFromVideoReward);
        // From 5 March to 5 April the day number stays the same. A limit that compared only that
        // number would still report none left.
        now = now.AddMonths(1);
        Assert.Equal(5, DiamondVideoLimit.Left);
    }

    [Fact]
    public void Each_entry_announces_its_reward_with_its_subject()
    {
        (Action Ask, Bus Message, object? Data, string Placement)[] entries =
        [
            (() => Ads.TrialSongWithVideo("7", "Album"), Bus.TrialSong, "7", "trial_albumtab"),
            (() => Ads.WatchRewardAdsToPlayEndless(103, "", "endless"), Bus.WatchRewardAdsToPlayEndless, 103, "endless"),
            (() => Ads.WatchAdsSelectionThemeV2("boy", "", "theme"), Bus.UnlockSelectionThemeV2, "boy", "theme"),
            (() => Ads.WatchRWToX2GiftBox("", "gift"), Bus.X2GiftBox, null, "gift"),
            (() => Ads.UnlockSongsWithVideo(112, ""), Bus.UnlockSongWithVideo, 112, "Special song"),
        ];
        foreach (var entry in entries)
        {
            _heard.Clear();
            // Subscriptions of earlier entries stay in place. That does no harm as long as each
            // entry announces only its own message, and an extra one would break the comparison
            // below.
            MessageBus.Instance.Subscribe(entry.Message, _heard.Add);
            entry.Ask();
            _game.Run(2);
            // The order matters: the entry's own message comes first, then the general reward,
            // then the close.
            Assert.Equal([entry.Message, Bus.VideoAdsRewarded, Bus.RewardClose], _heard.Select(message => message.messageType));
            Assert.Equal((entry.Data, entry.Placement), (_heard[0].data, AdsV2.Api!.cachePlacementId));
        }
    }

    [Fact]
    public void A_song_of_several_videos_asks_between_them_and_remembers_those_watched()
    {
        var song = ForVideos(GameDriver.Song(112), 3);
        Ads.UnlockSongsWithVideo(song, "HomeScene");
        _game.Until(() => ViewFramework.CurrentPopup == "ProgressAdsPopup");
        _game.Press("Escape");
        Assert.Equal((true, false), (IsFree, SongOffer.Of(song).IsOpen));
        Ads.UnlockSongsWithVideo(song, "HomeScene");
        _game.Until(() => ViewFramework.CurrentPopup == "ProgressAdsPopup");
        _game.Tap("Continue");
        _game.Until(() => SongOffer.Of(song).IsOpen);
        // One video was watched before the escape and two after it. Had the first been forgotten,
        // the song would have needed four.
        Assert.Equal(3, Prefs.GetInt("event_count_imp_total_rw"));
    }

    [Fact]
    public void In_a_battle_one_video_is_enough_for_any_song()
    {
        _game.Open(Scenes.OnlineSelectSongPopup);
        var row = SceneTree.FindAll<OnlineSongItem>()[0];
        // The song asks for two videos, but one request must make the row selectable.
        row.Init(ForVideos(ConfigManager.Instance.ConfigOnlineSong!.records[^1], 2), 1);
        row.OnBtnLockAds();
        _game.Until(() => row.btnSelect.Active);
        _game.Run(1);
        // Outside a battle ProgressAdsPopup would ask for the second video here; the selection
        // popup still on top shows that it did not.
        Assert.Equal("OnlineSelectSongPopup", ViewFramework.CurrentPopup);

        // At home a song that is sold keeps its price.
        var sold = ConfigManager.Instance.ConfigOnlineSong!.records.First(song => song.Types_S == SongTypes.COIN);
        row.Init(sold, 2);
        row.OnBtnLockAds();
        _game.Until(() => row.btnSelect.Active);
        _game.Run(1);
        Assert.Equal(SongAccess.Coins, SongOffer.Of(GameDriver.Song(sold.id)).Access);
    }

    [Fact]
    public void A_song_that_only_a_search_has_found_is_unlocked_too()
    {
        var songs = Array.ConvertAll(["other", "found"], id => new ConfigSongDataItem
        {
            qvnID = id,
            songName = id,
            types_Str = nameof(SongTypes.UNLOCK_BY_VIDEO),
            totalVideoUnlock = 2,
        });
        // Hands the songs over as a search would, so that unlocking can find them though they were
        // made up here.
        QVNHelper.Instance.CheckSongSearchForCache([.. songs]);
        // The videos of each song count for it alone.
        foreach (var song in songs)
        {
            Ads.UnlockSongsWithVideo(song, "HomeScene");
            _game.Until(() => ViewFramework.CurrentPopup == "ProgressAdsPopup");
            // Leaves the first song at one of its two videos. If videos were counted together, the
            // second song's first one would already complete the pair and its popup would never
            // come.
            if (song == songs[0]) _game.Press("Escape");
        }

        _game.Tap("Continue");
        _game.Until(() => SongOffer.Of(songs[1]).IsOpen);
        Assert.Equal(SongAccess.Video, SongOffer.Of(songs[0]).Access);
    }

    [Fact]
    public void A_battle_asks_no_video_for_a_song_that_was_bought_and_never_played()
    {
        var song = ForVideos(GameDriver.Song(112), 1);
        _game.Open(Scenes.OnlineSelectSongPopup);
        var row = SceneTree.FindAll<OnlineSongItem>()[0];
        row.Init(song, 1);
        // Confirms that the row asks for a video first; otherwise the check after the purchase
        // could pass without any change.
        Assert.True(row.btnAd.Active);
        PlayerDataService.Instance.UnlockSong(song);
        row.Refresh();
        Assert.Equal((true, false), (row.btnSelect.Active, row.btnAd.Active));
    }

    [Fact]
    public void The_network_hears_of_the_segment_and_only_impressions_with_revenue_are_reported()
    {
        SegmentationForIRS.SetDemographicInfo(9, "35");
        SegmentationForIRS.SetDemographicInfo(8, "44,45");
        Assert.True(HouseAdSdk.Instance.Segment is { age: 19, gender: null, isPaying: false, userCreationDate: > 0 });

        var lines = new List<string>();
        LogV2.SetTagHash([LogV2Type.EVENT_ANALYTICS]);
        LogV2.OnLogCallback += (_, _, text) => lines.Add($"{text}");
        Watch(TypeReward.Life, "");
        // The first video ran before a revenue was set and the second runs with 0.25. Two videos
        // and a single matching line show that the first was left out.
        HouseAds.Revenue = 0.25;
        Ads.UnlockSongsWithVideo(GameDriver.Song(112), "");
        _game.Run(2);
        var line = Assert.Single(lines, text => text.Contains("ad_impression_zel", StringComparison.Ordinal));
        // Nine of the impression, three of the song, and the reward.
        Assert.EndsWith("13 parameters", line);
    }

    /// <summary>
    /// Changes the given song itself and returns the same object, so a test can set it up and pass
    /// it on in one expression. Level 0 keeps the number of videos as the only condition set here.
    /// </summary>
    private static ConfigSongDataItem ForVideos(ConfigSongDataItem song, int videos)
    {
        song.SetUnlockType(SongTypes.UNLOCK_BY_VIDEO, level: 0);
        song.totalVideoUnlock = videos;
        return song;
    }

    /// <summary>
    /// Hands an event straight to the core in the network's name. That allows orders and moments
    /// that the network's own faults do not produce.
    /// </summary>
    private static void Report(AdsEventType type) => AdsV2.Api!.HandleEvent(AdsV2.Api.GetAdsNetwork(AdsV2_IronSrc.ID)!, type, null);

    private int Count(Bus type) => _heard.Count(message => message.messageType == type);

    /// <summary>
    /// Two seconds are enough for a ready video to play, pay and close at the default length, so
    /// callers can check the outcome at once. A test that lengthens the video or takes away the
    /// fill has to wait for itself.
    /// </summary>
    private void Watch(TypeReward type, string placement)
    {
        Ads.ShowRewardedVideoAds(type, "", placement);
        _game.Run(2);
    }
}
