/*
 * Tests that rewards are paid once, also across restarts, kills, a moved clock and a profile from
 * another device. Time comes from the field _now, which the constructor ties to the game's clock;
 * a test moves it and then restarts, runs or asks the game. Payments are checked by comparing
 * Wealth before and after. The private methods at the end earn one kind of reward through the
 * interface or the ad handlers, so the long test can chain them, and several check what they leave
 * behind.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume.Game.Tests.Result;

public sealed class RewardTests : IDisposable
{
    private readonly GameDriver _game;
    /// <summary>
    /// A fixed start keeps the runs repeatable, and lying a few days before the end of a year it
    /// lets the eight-day test cross into the next.
    /// </summary>
    private DateTime _now = new(2031, 12, 27, 12, 0, 0, DateTimeKind.Local);

    /// <summary>
    /// The lambda reads the field whenever the game asks for the time, so assigning _now is enough
    /// to move the clock.
    /// </summary>
    public RewardTests() => _game = new(10, prepare: _ => Clock.WallClock = () => _now.ToUniversalTime());

    /// <summary>
    /// Looked up anew on each use, because a restart or data from the server can put another model
    /// in place.
    /// </summary>
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    /// <summary>
    /// Tuples compare by value, so one assertion covers all four figures. Revives is -1 as long as
    /// no revive reward was claimed and 3 after one, as the rows of the kill test show.
    /// </summary>
    private static (int Coins, int Diamonds, int Songs, int Revives) Wealth =>
        (Profile.Coin, Profile.Ruby, Profile.song_buy.Count, MegaChestController.freeReviveCount);

    private static (string, int) Shown => (UGUI_Home.selectedSongTab, GameDriver.Find<UGUI_Home>().list.Count);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Eight_days_pay_every_reward_once_and_a_clock_set_back_costs_one_day()
    {
        // What each day brings beside the calendar, and the coins, diamonds and songs of both.
        (Action Play, int Coins, int Diamonds, int Songs)[] days =
        [
            (WatchGift, 0, 5, 0),
            (() => OpenChest("Revives"), 50, 0, 0),
            (() => OpenChest("FreeSongs"), 75, 0, 1),
            (() => OpenChest("FreeHours"), 0, 3, 0),
            (EarnAdSong, 100, 0, 1),
            (() => ClaimProgression(coins: 260, steps: 2), 150, 0, 2),
            (() => RewardSamples.WinShards(SongShards.Needed + 3, () => { }), 0, 5, 1),
            (() => { }, 0, 0, 1),
        ];
        foreach (var (index, day) in days.Index())
        {
            var before = Wealth;
            // The first day has no calendar reward; from the second on, the calendar is claimed
            // first and its pay is part of the day's expected figures.
            Assert.Equal(index > 0, DailyCalendar.CanClaim);
            if (index > 0) ClaimCalendar();
            day.Play();
            var after = Wealth;
            // The index stands on both sides so that a failure names the day.
            Assert.Equal((index, day.Coins, day.Diamonds, day.Songs),
                (index, after.Coins - before.Coins, after.Diamonds - before.Diamonds, after.Songs - before.Songs));
            // Seven steps forward and then three back: the run ends on day 4 counted from the
            // start, although the last claim was made on day 7.
            _now = _now.AddDays(index < days.Length - 1 ? 1 : -3);
            _game.Restart();
            Assert.Equal(after, Wealth);
        }

        // The 3 revives come from the chest of the second day, the 3 shards are what was left over
        // when the shard song was paid.
        Assert.Equal((3, 3), (Wealth.Revives, SongShards.Owned));
        var final = Wealth;
        for (var day = 0; day < 4; day++, _now = _now.AddDays(1))
        {
            // The loop runs through days 4 to 7. Day 4 gives nothing, but day 5 can be claimed
            // although the last claim bears the later day 7, so setting the clock back costs one
            // day and not three.
            Assert.Equal(day > 0, DailyCalendar.CanClaim);
            ProgressionSongReward.Claim("");
            // Both must decline: the chest is not full and no won song is waiting, so a true from
            // either would mean a second payment.
            Assert.False(MegaChestController.Claim(MegaRewardKind.revive) || RewardSongs.OfferWaiting(""));
            Assert.Null(SongShards.Redeem());
            Assert.False(UnlockSongToFreePlayController.IsFreePlayAllSong);
        }

        Assert.Equal(final, Wealth);
        // Seven claims were made in the first loop and none in the second, so the next is the
        // eighth.
        Assert.Equal(8, DailyCalendar.Claim()?.day);
    }

    [Fact]
    public void Rewards_of_levels_are_claimed_once_behind_the_level_in_the_top_bar()
    {
        Assert.False(GameDriver.CanReach("Purse/RedDot"));
        (Profile.Level, Profile.level_reward_claimed) = (10, [2, 3, 4, 5, 6]);
        MessageBus.Annouce(new Message(MessageBusType.UserLevelChanged));
        var before = Wealth;
        _game.Tap("Purse/Level");
        // The numbers serve just to tap twice: at level 10, with 2 to 6 claimed, the rewards of 8
        // and 10 are open.
        foreach (var _ in new[] { 8, 10 }) _game.Tap("LevelRewardPopup/Claim");
        Assert.False(GameDriver.CanReach("LevelRewardPopup/Claim"));
        Assert.Equal((before.Diamonds + 5, before.Songs + 1), (Wealth.Diamonds, Wealth.Songs));
        _game.Restart(kill: true);
        // State 2 stands for a claimed reward; reading it after a kill shows that the claim itself
        // was stored and not just the diamonds.
        Assert.Equal((before.Diamonds + 5, 2), (Wealth.Diamonds, PlayerDataService.Instance.GetStateLevelReward(10)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_level_s_song_that_the_player_has_by_then_is_shown_and_paid_as_coins(bool isBought)
    {
        // Two ways to have the song that level 10 gives: by purchase, which adds to song_buy, or
        // by an entry in the song data alone. Both must turn the reward into coins.
        if (isBought) PlayerDataService.Instance.BuySong("116");
        else Profile.SetSongData("116", new() { id = 116, unlockMethod = (int)UNLOCK_METHOD.ACTION_REWARD_SONG });
        (Profile.Level, Profile.level_reward_claimed) = (10, [2, 3, 4, 5, 6, 8]);
        // Taken after the purchase, so that the bought song does not count as paid by the reward.
        var before = Wealth;
        _game.Tap("Purse/Level");
        // Single also checks that exactly one row can be claimed, that of level 10.
        var row = SceneTree.FindAll<LevelRewardRow>().Single(row => row.claim.ActiveInHierarchy);
        Assert.Equal((false, 200), (row.song.Node.Active, row.amount.Value));
        _game.Tap("LevelRewardPopup/Claim");
        Assert.Equal((before.Coins + 200, before.Songs), (Wealth.Coins, Wealth.Songs));
    }

    [Fact]
    public void Won_songs_are_uploaded_with_the_note_of_their_claim()
    {
        QuestReward[] song = [QuestReward.Of(QuestRewardType.SONGS, 1)];
        TournamentPopup.personalRewards = [new() { totalStar = 10, reward = song }];
        (Profile.crownsTournament, Profile.crownsOldTournament) = (10, 10);
        // The transport is asynchronous and may continue on another thread while the test polls
        // the count, hence a concurrent queue.
        ConcurrentQueue<string> uploads = [];
        // Keeps the bodies of profile uploads and answers with 404 throughout, so no request
        // leaves the test.
        WebCall.Transport = async (request, _) =>
        {
            if (request.RequestUri!.AbsolutePath.EndsWith("UpdateUserData")) uploads.Enqueue(await request.Content!.ReadAsStringAsync());
            return new HttpResponseMessage(HttpStatusCode.NotFound);
        };
        // Uploads are let through after the transport is replaced, so the first one is already
        // recorded.
        Device.IsForcedOffline = false;
        GlobalService.Instance.ReadyForSync(true);
        PlayerDataService.Instance.ClaimWordHuntReward(0, song);
        // Waiting for the upload before the next claim keeps one copy per claim; two claims could
        // otherwise end up in one upload and the copies would not match the expected rows.
        _game.Until(() => uploads.Count == 1);
        Tournament.ClaimMilestone();
        _game.Until(() => uploads.Count == 2);
        APIRankingController.Instance.CheckOldPersonalReward();
        _game.Until(() => uploads.Count == 3);
        // The profile is JSON inside a JSON string, so the body is parsed first and its
        // user_data_raw then read as a model.
        var copies = uploads.Select(body => JsonMapper.General.Read<PlayerDataModel>((string)JsonNode.Parse(body)!["user_data_raw"]!));
        // A copy must hold the song together with the mark of its claim, or loading it could pay
        // again. The first adds the word hunt, the second sets claimedPersonalReward to 1, and the
        // third brings the old crowns from 10 to 0.
        Assert.Equal(
            [(1, 1, 0, 10), (2, 1, 1, 10), (3, 1, 1, 0)],
            copies.Select(
                copy => (copy.song_buy.Count, copy.claimedWordHunts?.Count ?? 0, copy.claimedPersonalReward, copy.crownsOldTournament)));
    }

    [Fact]
    public void A_claim_survives_a_crash_and_the_last_day_completes_the_calendar()
    {
        _game.Restart();
        // Marks 27 days as claimed, so the claim that follows is the last of the calendar.
        PlayerDataService.Instance.GMClaimReward(27);
        ClaimCalendar();
        Prefs.SetInt(GameConsts.COUNT_COIN_SONG, 100);
        // Listening starts before the claim, since the event is sent during it.
        var log = EventLog.Listen();
        ProgressionSongReward.Claim("home");
        var unlocked = log.Last("reward_unlock");
        Assert.Equal((Profile.song_buy.Keys.Last(), "home", "1"), (unlocked["song_id"], unlocked["placement"], unlocked["time_reward"]));
        var wealth = Wealth;
        _now = _now.AddDays(1);
        _game.Restart(kill: true);
        // One of the two songs is the progression's, the other came with the calendar; the kill
        // must neither lose nor repeat them.
        Assert.Equal((wealth, 2), (Wealth, Wealth.Songs));
        Assert.Equal((true, false, false), (DailyCalendar.IsComplete, DailyCalendar.CanClaim, ProgressionSongReward.CanClaim));
    }

    /// <summary>
    /// A row names the reward, then the songs, revives and free hours expected after repeated
    /// claims. Names that are not a chest reward use the progression or the waiting songs instead.
    /// </summary>
    [Theory]
    [InlineData("progression", 1, -1, false)]
    [InlineData("ads", 1, -1, false)]
    [InlineData("song", 1, -1, false)]
    [InlineData("revive", 0, 3, false)]
    [InlineData("free_song_hour", 0, -1, true)]
    public void A_kill_before_or_after_the_preferences_are_written_pays_once(string reward, int songs, int revives, bool isFree)
    {
        Prefs.SetInt(GameConsts.COUNT_COIN_SONG, reward == "progression" ? 100 : 0);
        RewardSongs.Waiting = reward == "ads" ? 1 : 0;
        // For "progression" and "ads" this fails and leaves the enum's default in kind. ClaimAll
        // still tries it, but the chest was not filled and pays nothing.
        var isChest = Enum.TryParse(reward, out MegaRewardKind kind);
        while (isChest && !MegaChestController.IsFull) MegaChestController.HandleEventAdsFS();
        // Writes the state before the claim to disk, so the text read below is a true picture of
        // it.
        Prefs.Save();
        var path = Path.Combine(Files.DataFolder, "preferences.json");
        var before = File.ReadAllText(path);
        ClaimAll();
        // Puts the unclaimed preferences back under a profile that has been paid, as if the game
        // had died between the two writes. The profile's own record must then stop a second
        // payment.
        File.WriteAllText(path, before);
        // The second kill comes before the profile records the payment.
        for (var kill = 0; kill < 2; kill++)
        {
            _game.Restart(kill: true);
            ClaimAll();
            Assert.Equal((songs, revives, isFree), (Wealth.Songs, Wealth.Revives, UnlockSongToFreePlayController.IsFreePlayAllSong));
            // A repeated grant could add its hour to the first; the limit of one hour catches what
            // IsFreePlayAllSong alone would not show.
            Assert.True(UnlockSongToFreePlayController.GetTimeLeft() <= TimeSpan.FromHours(1));
        }

        void ClaimAll()
        {
            ProgressionSongReward.Claim("");
            if (RewardSongs.Waiting > 0) RewardSongs.ClaimWaiting("");
            MegaChestController.Claim(kind);
        }
    }

    [Fact]
    public void Claims_and_progress_follow_the_profile_to_another_device()
    {
        Prefs.SetInt(GameConsts.COUNT_COIN_SONG, 120);
        ResultSamples.Finish(_game, stars: 1, score: 300, tiles: 40);
        ProgressionSongReward.Claim("");
        MegaChestController.HandleEventAdsFS();
        RewardSongs.Waiting = 1;
        // Writing and reading back gives a separate copy, so clearing the local profile below does
        // not touch it.
        var cloud = JsonMapper.General.Read<PlayerDataModel>(JsonMapper.General.Write(Profile));
        // Removes the local claims and counts, so the figures at the end can come from the copy
        // alone.
        Profile.SyncLocalData.rewardClaims = null;
        Prefs.Delete(GameConsts.COUNT_COIN_SONG);
        Prefs.Delete(RewardSongs.WaitingKey);
        PlayerDataService.Instance.SetDataFromServer(cloud);
        MessageBus.Annouce(new Message(MessageBusType.PlayerDataSyncFinished));
        _game.Run(0.3);
        Assert.Equal((120, 1, 1, 1),
            (ProgressionSongReward.Progress, ProgressionSongReward.Claimed, MegaChestController.AdsCount, RewardSongs.Waiting));
    }

    [Fact]
    public void A_progression_by_stars_counts_only_new_stars()
    {
        ConfigManager.Instance.configsFrb!.song_reward_progression = new() { type = "star", target = [3], song_amount = [1] };
        // Pairs of a game's stars and the progress after it. After 2 stars, a game with 1 adds
        // nothing; 5 stars bring 3 new ones, but 2 + 3 is held at the target of 3, and 6 stars
        // leave it there.
        foreach (var (stars, progress) in new[] { (0, 0), (2, 2), (1, 2), (5, 3), (6, 3) })
        {
            Profile.UpdateSongDataScore(102, stars - 3, stars, 100 * stars, false, GameDriver.Song(102).qvnID);
            Assert.Equal((progress, progress == 3), (ProgressionSongReward.Progress, ProgressionSongReward.CanClaim));
        }
    }

    /// <summary>
    /// Minutes forward, then minutes back, after a grant of one hour. 59 is still inside it and 61
    /// is past it. 61 - 30 = 31 and 50 - 45 = 5 would be inside again, but songs must stay closed
    /// after a step back.
    /// </summary>
    [Theory]
    [InlineData(59, 0, true)]
    [InlineData(61, 0, false)]
    [InlineData(61, -30, false)]
    [InlineData(50, -45, false)]
    public void Free_hours_open_every_song_until_they_end_or_the_clock_goes_back(int minutes, int thenMinutes, bool isOpen)
    {
        UnlockSongToFreePlayController.Grant(TimeSpan.FromHours(1));
        _now = _now.AddMinutes(minutes);
        // Read for its effect: the game has to notice the time at this point. Without it the clock
        // would seem to have gone straight to 31 or 5 minutes.
        _ = UnlockSongToFreePlayController.IsFreePlayAllSong;
        _now = _now.AddMinutes(thenMinutes);
        Assert.Equal(isOpen, SongOffer.Of(GameDriver.Song(122)).IsOpen);
    }

    [Fact]
    public void Free_hours_lead_to_a_category_of_all_songs_that_ends_with_them()
    {
        // Starts from another category, so that the change to "unlocked" can be put down to the
        // grant.
        MessageBus.Annouce(new Message(MessageBusType.MoveToTab, "hard"));
        _game.Run(0.2);
        UnlockSongToFreePlayController.Grant(TimeSpan.FromHours(1));
        _game.Run(0.2);
        Assert.Equal(("unlocked", 35), Shown);
        _now = _now.AddMinutes(50);
        PlayAndReturn();
        Assert.Equal(("unlocked", 35), Shown);
        // 50 + 20 = 70 minutes, so the hour is over. The open category first shrinks from 35 songs
        // to 12, and the home falls back to "all" when it is next entered.
        _now = _now.AddMinutes(20);
        Assert.False(SongOffer.Of(GameDriver.Song(122)).IsOpen);
        _game.Run(0.2);
        Assert.Equal(("unlocked", 12), Shown);
        PlayAndReturn();
        Assert.Equal("all", UGUI_Home.selectedSongTab);

        void PlayAndReturn()
        {
            _game.LoadSong();
            _game.OpenScene(Scenes.MergeSceneUI_3);
        }
    }

    [Fact]
    public void Each_level_reward_is_given_once_and_its_songs_are_in_the_catalogue()
    {
        // Found by its label, so a change of that text makes Single throw here.
        var claim = GMRow.All().OfType<GMCall>().Single(row => row.Label == "Claim the rewards of the levels reached");
        Profile.Level = 10;
        claim.Run();
        Assert.Equal((325, 15, 1), (Wealth.Coins, Wealth.Diamonds, Wealth.Songs));
        Profile.Level = 99;
        claim.Run();
        var wealth = Wealth;
        // At level 99 the run before has taken what was left, so this one must change nothing.
        claim.Run();
        Assert.Equal(wealth, Wealth);
        // The keys of won songs must be numbers that the catalogue knows, and the songs must be
        // open to play.
        Assert.All(Profile.song_buy.Keys, id => Assert.True(SongOffer.Of(GameDriver.Song(int.Parse(id))).IsOpen));
    }

    [Fact]
    public void The_day_s_ads_count_anew_only_on_a_later_date()
    {
        // Counted from the start: 17 ads on day 5, then 17 more on day 4. The earlier date does
        // not start a new count, so Watched stays at the last target and just one song waits. Day
        // 6 is later and gives 0.
        _now = _now.AddDays(5);
        for (var ad = 0; ad < 17; ad++) AdsV2.Api!.TriggerHook(AdsEventType.INTER_SHOW_SUCCESS);
        _now = _now.AddDays(-1);
        for (var ad = 0; ad < 17; ad++) AdsV2.Api!.TriggerHook(AdsEventType.INTER_SHOW_SUCCESS);
        Assert.Equal((1, AdRewards.Steps[^1].Target), (RewardSongs.Waiting, AdRewards.Watched));
        _now = _now.AddDays(2);
        Assert.Equal(0, AdRewards.Watched);
        // A far jump is treated differently from one day back: after ads on day 46, the return to
        // day 6 reads 0, so a clock once set far ahead does not hold the count at its end.
        _now = _now.AddDays(40);
        for (var ad = 0; ad < 17; ad++) AdsV2.Api!.TriggerHook(AdsEventType.INTER_SHOW_SUCCESS);
        _now = _now.AddDays(-40);
        Assert.Equal(0, AdRewards.Watched);
    }

    [Fact]
    public void Won_songs_are_new_to_the_player_even_under_a_pass_and_coins_stand_in_for_missing_ones()
    {
        // The pass must not make songs count as owned, or there would be nothing left to win.
        PlayerDataService.Instance.SetVipPass(1);
        Prefs.SetString("gm_tool_force_country", "mx");
        var first = RewardSongs.Grant(3, REWARD_FOR.MISSION);
        Assert.Equal("La Cucaracha", first.Songs[0].songName);
        // Sorted, because apart from the first song, which goes with the country set above, the
        // order is not what is tested.
        Assert.Equal([107, 116, 117], first.Songs.Select(song => song.id).Order());
        var rest = RewardSongs.Grant(14, REWARD_FOR.WORD_HUNT);
        Assert.All(rest.Songs, song => Assert.True(song.levelUnlock > 1));
        // Of 14 songs asked for, 9 could be given; the other 14 - 9 = 5 are paid in coins, which
        // are the player's whole purse here.
        Assert.Equal((9, 5 * RewardSongs.CoinsPerMissingSong), (rest.Songs.Count, Profile.Coin));
        Assert.Equal(RewardSongs.CoinsPerMissingSong, QuestReward.Of(QuestRewardType.SONGS, 1).Amount.Value);
    }

    [Fact]
    public void A_won_song_plays_from_its_view_and_leaves_no_popup_over_the_game()
    {
        Prefs.SetInt(GameConsts.COUNT_COIN_SONG, 100);
        ProgressionSongReward.ShowPopup(100, "home");
        _game.Tap("Claim");
        _game.Tap("WonSong/Play");
        _game.WaitFor(Scenes.GamePlay);
        Assert.True(PlayerDataService.Instance.IsSongPurchased(GlobalService.Instance.CurrentSongPlay));
        // The song was started from inside a chain of popups, so the open popup's name and the
        // flags are checked for a reward view left behind.
        Assert.False(ViewFramework.CurrentPopup.StartsWith("Reward", StringComparison.Ordinal) || ProgressionSongReward.enablePopupReward);
        Assert.False(GlobalService.Instance.isInRewardScreen);
    }

    [Fact]
    public void A_battle_s_shard_song_starts_from_the_home()
    {
        _game.OpenScene(Scenes.Empty);
        // The callback that closes the result opens the home, which is where the song is to start
        // from.
        var view = RewardSamples.WinShards(SongShards.Needed, () => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3));
        // The win is built for place 1, counted from zero, so the second bar shows and the first
        // is hidden.
        Assert.Equal([false, true], view.sliderSongShards.Select(bar => bar.Node.Active));
        _game.Tap("PlayShardSong");
        _game.WaitFor(Scenes.GamePlay);
        Assert.Equal(SongTypes.SONG_SHARD, GlobalService.Instance.CurrentSongPlay!.Types_S);
        // Nine shard songs fall into two kinds of access, one song and eight. The counts are
        // ordered by the access value, so the order of that enum matters here.
        Assert.Equal([1, 8], SongShards.Songs.CountBy(song => SongOffer.Of(song).Access).OrderBy(count => count.Key).Select(count => count.Value));
    }

    [Theory]
    [InlineData("not due", 0)]
    [InlineData("none loaded", 0)]
    [InlineData("closed", 0)]
    [InlineData("shown", 1)]
    public void The_ad_with_the_bar_completes_once_whatever_happens(string happens, int ads)
    {
        var completed = 0;
        if (happens != "not due") RewardSamples.MakeAdsDue();
        if (happens is "shown" or "closed") LoadAd();
        ProgressionFSReward.ShowProgressionFS(true, () => completed++, false, "", "fail");
        // Asks again while the first request is still pending; the count of 1 at the end shows
        // that this does not complete twice.
        if (happens != "not due") ProgressionFSReward.ShowProgressionFS(true, () => completed++, false, "", "fail");
        if (happens == "closed") _game.Press(Keys.Back);
        if (happens == "shown") CloseAd();
        // Runs just for "none loaded", where completion may take a while; the limit of 60 seconds
        // keeps a hang from blocking the test.
        for (var second = 0; happens == "none loaded" && completed == 0 && second < 60; second++)
        {
            _game.Run(1);
            // The membership video and its paywall stand in.
            if (Overlays.All.Count() > 1) _game.Press(Keys.Back);
        }

        _game.Until(() => completed > 0);
        // Gives a second, late completion time to show up before the count is compared.
        _game.Run(3);
        // A closed or missing ad completes as well but adds nothing; a shown one counts for both
        // the ad rewards and the chest.
        Assert.Equal((1, ads, ads), (completed, AdRewards.Watched, MegaChestController.AdsCount));
    }

    [Fact]
    public void The_ad_after_a_fail_counts_and_leads_to_the_offer_to_continue()
    {
        ConfigManager.Instance.configsFrb!.ad_song_fail = new() { enable = true, interval_start = -1 };
        RewardSamples.MakeAdsDue();
        LoadAd();
        _game.PlaySong();
        _game.Until(() => SceneTree.Find<ProgressionFSReward>() != null, 30);
        // The offer must wait behind the ad: it is absent while the ad popup stands and appears
        // after the ad is closed.
        Assert.False(ContinuePopUpAB_Apr1.isActivePopup);
        CloseAd();
        _game.Until(() => ContinuePopUpAB_Apr1.isActivePopup);
        Assert.Equal(1, AdRewards.Watched);
    }

    [Fact]
    public void The_songs_of_the_old_reward_file_move_into_the_profile()
    {
        var path = FileUtilities.GetWritablePath(JsonSaveSystemForAdRewardSong.FileName);
        // The file has one list of numbers and one of strings; both must end up as string keys in
        // song_buy.
        Files.Write(path, """{"CurrentWatched":2,"SongRewarded":[107],"SongRewardedNew":["109"]}""");
        _game.Restart();
        Assert.Equal(["107", "109"], Profile.song_buy.Keys.Order());
        // The file has to go once its songs are moved, or a later start would find it again.
        Assert.False(File.Exists(path));
    }

    /// <summary>
    /// Claims one day through the home. The button must be gone at once, and the overlays are
    /// closed so that the next tap reaches the home again.
    /// </summary>
    private void ClaimCalendar()
    {
        _game.Tap("DailyReward");
        _game.Tap("DailyRewardPopUp/Claim");
        Assert.False(GameDriver.CanReach("DailyRewardPopUp/Claim"));
        while (Overlays.Any) _game.Press(Keys.Back);
    }

    private void WatchGift()
    {
        _game.Open(Scenes.GiftPopUp);
        _game.Tap("Watch");
        _game.Tap("GiftPopUp/Done");
        // Watching the gift's ad also counts towards the chest.
        Assert.Equal(1, MegaChestController.AdsCount);
    }

    private void OpenChest(string reward)
    {
        // The chest is not full yet, so a claim must be refused; the ads below then fill it.
        Assert.False(MegaChestController.Claim(MegaRewardKind.song));
        for (var ad = 0; ad < MegaChestController.AdsNeeded; ad++) MegaChestController.HandleEventAdsFS();
        _game.Tap("MegaChest");
        _game.Tap(reward + "/Claim");
        // Song 122 serves as the closed song: it opens with the free hours and must stay closed
        // with the other chest rewards.
        Assert.Equal(reward == "FreeHours", SongOffer.Of(GameDriver.Song(122)).IsOpen);
    }

    /// <summary>
    /// Watches as many ads as the first step asks for, which makes one song wait, and claims it.
    /// The popup must be gone before the next message, or that message would meet the old one.
    /// </summary>
    private void EarnAdSong()
    {
        RewardSamples.MakeAdsDue();
        for (var ad = 0; ad < AdRewards.Steps[0].Target; ad++)
        {
            LoadAd();
            MessageBus.Annouce(new Message(MessageBusType.ShowProgressionFS));
            CloseAd();
            _game.Until(() => SceneTree.Find<ProgressionFSReward>() == null);
        }

        _game.Tap("RewardSongPopup2/Claim");
    }

    /// <summary>
    /// The caller gives the number of steps the coins reach, such as 2 for 260; the last check
    /// fails if a further one could still be claimed.
    /// </summary>
    private void ClaimProgression(int coins, int steps)
    {
        Prefs.SetInt(GameConsts.COUNT_COIN_SONG, coins);
        _game.Tap("SongRewards");
        for (var step = 0; step < steps; step++)
        {
            _game.Tap("RewardSongList/Claim");
            _game.Tap("RewardSongPopup2/Done");
        }

        Assert.False(GameDriver.CanReach("RewardSongList/Claim"));
    }

    /// <summary>
    /// Switches the network on and leaves it so, then allows up to 60 seconds for an ad to be
    /// cached. Must come before the popup that is to show the ad.
    /// </summary>
    private void LoadAd()
    {
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        _game.Until(() => AdsV2.Api!.nAdsCached > 0, 60);
    }

    private void CloseAd()
    {
        // The button is not there as soon as the ad starts, so a tap without this wait could miss
        // it.
        _game.Until(() => GameDriver.CanReach("CloseAd"));
        _game.Tap("CloseAd");
    }
}
