/*
 * Checks what depends on time and on the current run: server time, passes, tournaments, day
 * changes, play counts, history, daily rewards and the place a song was started from. The tests
 * replace Clock.WallClock with a fixed or movable time, often a lambda over a local variable, so
 * that assigning the variable moves the device's clock. Headless.Run and Until let game time pass
 * separately from it. Where a test restarts the game, it sets the clock and fetches the service
 * again if it still needs them.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Player;

public class SessionTests
{
    // No time zone begins or ends its summer time in the days after it.
    private static readonly DateTime Noon = new(2026, 6, 5, 12, 0, 0, DateTimeKind.Local);

    private static GlobalService Session => GlobalService.Instance;

    [Fact]
    public void Server_time_goes_on_from_its_last_arrival_and_survives_another_profile()
    {
        using var game = new Headless();
        Clock.WallClock = () => Noon.ToUniversalTime();
        // A time of 0 counts as no answer.
        Session.SaveCurrentTimeServer(0);
        Assert.False(Session.CanGetTimeServer());

        // The 999 milliseconds are cut off, or the times below would be almost a second out.
        Session.SaveCurrentTimeServer(new DateTimeOffset(Noon.AddDays(2)).ToUnixTimeMilliseconds() + 999);
        PlayerDataService.Instance.GetPlayerData().SyncLocalData = new SyncLocalData();
        // The device's clock stands still here, so the five seconds come from game time. The
        // profile part replaced above does not hold the server's time.
        game.Run(5);

        Assert.Equal(Noon.AddDays(2).AddSeconds(5), Session.GetCurrentTimeServer(), TimeSpan.FromSeconds(0.1));
        Assert.Equal(Noon.AddDays(2).AddSeconds(5).ToUniversalTime(), Session.GetCurrentUTCTime(), TimeSpan.FromSeconds(0.1));
    }

    [Fact]
    public void After_a_computer_has_slept_the_server_is_asked_for_the_time_again()
    {
        using var game = LocalServices.StartGame();
        game.Until(Session.CanGetTimeServer, what: "The server's time");
        // Taken out first, because a lambda that called Clock.WallClock itself would call itself
        // without end.
        var wallClock = Clock.WallClock;
        Clock.WallClock = () => wallClock().AddHours(8);
        game.Until(() => (Clock.Now - Session.GetCurrentTimeServer()).TotalMinutes < 1, seconds: 90);
    }

    [Fact]
    public void The_zone_offset_does_not_depend_on_how_fast_the_clock_runs()
    {
        using var game = new Headless();
        var readings = 0;
        // Each reading is a second later than the last, so an offset worked out from two readings
        // would be wrong by a second.
        Clock.WallClock = () => Noon.ToUniversalTime().AddSeconds(readings++);
        Session.UnixTimeToDateTime(1700000000999);
        Assert.Equal(TimeZoneInfo.Local.GetUtcOffset(Noon).TotalSeconds, Prefs.GetInt("time_zone"));
    }

    [Fact]
    public void A_tournament_and_a_pass_end_in_time_though_summer_time_began_after_the_first_start()
    {
        using var game = new Headless();
        Clock.WallClock = () => DateTimeOffset.FromUnixTimeSeconds(1_700_000_000).UtcDateTime;
        PlayerDataService.Instance.Init();
        // An offset stored earlier that need not fit the present one. The ends of the pass and the
        // tournament must come out right in spite of it.
        Prefs.SetInt("time_zone", 9 * 3600);
        Session.SaveCurrentTimeServer(1_700_000_000_000);
        PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(24);
        Assert.Equal(Clock.Now.AddHours(24), PlayerDataService.Instance.GetPlayerData().VipPassByDayData.expiryDay,
            TimeSpan.FromSeconds(1));
        Prefs.SetString(APIRankingController.TOUR_END_TIME, "2023-11-14T23:13:20Z");
        // The end lies exactly one hour after the server time set above.
        Assert.Equal(3600, (Tournament.End - Tournament.Now).TotalSeconds, 0.1);
    }

    [Fact]
    public void Without_a_time_service_the_game_follows_the_device_into_a_new_day()
    {
        using var game = new Headless(framesPerSecond: 5);
        var now = Noon;
        Clock.WallClock = () => now.ToUniversalTime();
        var newDays = 0;
        TimeManager.Instance.OnNewDay += (_, _) => newDays++;
        game.Until(() => game.Log.Exists(line => line.Contains("TimeManager request error")));
        // Noon and 13 hours is one o'clock the next day, so midnight is crossed once.
        now = now.AddHours(13);
        game.Until(() => newDays == 1, seconds: 70);
        Assert.Equal(now, TimeManager.Instance.GameTime, TimeSpan.FromSeconds(1));
        Assert.Single(game.Log, line => line.Contains("TimeManager request error"));
    }

    [Fact]
    public void The_second_time_service_is_asked_when_the_first_stays_silent()
    {
        using var game = new Headless(framesPerSecond: 5);
        Device.IsForcedOffline = false;
        Clock.WallClock = () => Noon.ToUniversalTime();
        var tomorrow = new DateTimeOffset(Noon.AddDays(1));
        // The first service gets a task that never ends, so a timeout has to lead to the second.
        // That one answers with a page whose time stamp has a fraction after the milliseconds.
        WebCall.Transport = (request, _) => request.RequestUri!.AbsolutePath.EndsWith("ip")
            ? new TaskCompletionSource<HttpResponseMessage>().Task
            : Task.FromResult(
                new HttpResponseMessage
                {
                    Content = new StringContent($"<input id=\"serverTimeStamp\" value=\"{tomorrow.ToUnixTimeMilliseconds()}.25\">"),
                });
        var newDays = 0;
        TimeManager.Instance.OnNewDay += (_, _) => newDays++;
        game.Until(() => newDays == 1, seconds: 100);
        Assert.Equal(tomorrow.DateTime, TimeManager.Instance.GameTime, TimeSpan.FromSeconds(1));
        Assert.Equal(tomorrow.UtcDateTime, TimeManager.Instance.UtcGameTime, TimeSpan.FromSeconds(1));
        // The last millisecond of the server's day, which is one day ahead of the device's.
        Assert.Equal(Noon.Date.AddDays(2).AddMilliseconds(-1), TimeManager.Instance.GetEndOfDay());
        game.Run(30);
        // The device's clock is fixed, so the 30 seconds must be counted by the game.
        Assert.Equal(tomorrow.DateTime.AddSeconds(30), TimeManager.Instance.GameTime, TimeSpan.FromSeconds(2));
    }

    [Fact]
    public void A_vip_reward_counts_in_days()
    {
        using var game = new Headless();
        Clock.WallClock = () => Noon.ToUniversalTime();
        new QuestReward { type = QuestRewardType.VIP, quantity = 2 }.Reward("word_hunt");
        Assert.Equal(Noon.AddDays(2), PlayerDataService.Instance.GetPlayerData().VipPassByDayData.expiryDay);
    }

    /// <summary>
    /// Five hours behind UTC the sale runs from Friday 18:00 until Sunday ends. The rows stand one
    /// second before and exactly at both limits: the start belongs to the sale, the end does not.
    /// </summary>
    [Theory]
    [InlineData("2026-03-06T22:59:59Z", false)]
    [InlineData("2026-03-06T23:00:00Z", true)]
    [InlineData("2026-03-09T04:59:59Z", true)]
    [InlineData("2026-03-09T05:00:00Z", false)]
    public void The_weekend_sale_opens_on_friday_evening_five_hours_behind_utc(string time, bool open)
    {
        using var game = new Headless();
        Session.SaveCurrentTimeServer(DateTimeOffset.Parse(time).ToUnixTimeMilliseconds());
        Assert.Equal(open, Session.CheckOpenSaleIap());
    }

    [Fact]
    public void Plays_are_counted_by_day_song_and_run()
    {
        using var game = new Headless();
        var now = Noon;
        Clock.WallClock = () => now.ToUniversalTime();
        for (var i = 0; i < 1005; i++)
            Session.AddSongPlayedInDay();
        // The count stops at 999, though 1005 plays were added.
        Assert.Equal(999, Session.GetSongsPlayedInDay());
        now = now.AddDays(1);
        Assert.Equal(0, Session.GetSongsPlayedInDay());

        // A call with false counts a play and returns the new number. With true it just reads, so
        // 2 comes twice.
        Assert.Equal([1, 2, 2], new[] { false, false, true }.Select(fromResult => Session.GetSongPlayedCount_ID(7, fromResult)));
    }

    /// <summary>
    /// The install is at two in the morning. Ten hours later it is the same day and the second
    /// session, and 30 hours later a new day with its first session. A clock set back by a week
    /// gives day 0 and not a negative one, and the sessions start again at 1.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 2, 0, 2)]
    [InlineData(30, 1, 1, 1, 1)]
    [InlineData(-24 * 7, 0, 1, 0, 1)]
    public void Days_since_the_install(int hoursLater, int days, int sessions, int calendarDays, int calendarSessions)
    {
        using var game = new Headless();
        var morning = Noon.AddHours(-10);
        Clock.WallClock = () => morning.ToUniversalTime();
        PlayerDataService.Instance.Init();
        game.Restart();
        Clock.WallClock = () => morning.AddHours(hoursLater).ToUniversalTime();
        var player = PlayerDataService.Instance;
        player.Init();
        Assert.Equal((days, sessions, calendarDays, calendarSessions),
            (player.install_day, player.session_in_day, player.install_day_0h, player.session_in_day_0h));
    }

    [Fact]
    public void The_history_drops_the_song_that_was_not_played_for_longest()
    {
        using var game = new Headless();
        var now = Noon;
        Clock.WallClock = () => now.ToUniversalTime();
        var player = PlayerDataService.Instance;
        // 122 different songs go in and 120 are kept. Song 1 is played again near the end and
        // stays, so 2 and 3 are the ones that go.
        foreach (var id in Enumerable.Range(1, 121).Append(1).Append(122))
        {
            now = now.AddMinutes(1);
            player.AddSongPlayed(id, "");
        }

        var played = player.GetPlayerData().ListSongPlayed;
        Assert.Equal(120, played.Count);
        Assert.Equal([122, 1, 121], played.Take(3).Select(song => song.songID));
        Assert.DoesNotContain(played, song => song.songID == 2);
    }

    [Fact]
    public void A_tile_style_read_once_changes_for_the_run_only()
    {
        using var game = new Headless();
        Assert.Equal(1, Session.GetStylesTiles());
        Session.SetStylesTiles(0);
        // The style was read before it was set, so the change holds until the restart and 1 comes
        // back. In the last run but one it is set before any read, and then 0 is kept.
        Assert.Equal(0, Session.GetStylesTiles());
        game.Restart();
        Assert.Equal(1, Session.GetStylesTiles());
        game.Restart();
        Session.SetStylesTiles(0);
        game.Restart();
        Assert.Equal(0, Session.GetStylesTiles());
    }

    [Fact]
    public void The_daily_calendar_gives_one_reward_a_day_and_ends_after_the_last()
    {
        using var game = new Headless();
        var now = Noon;
        Clock.WallClock = () => now.ToUniversalTime();
        ConfigManager.Instance.Config_daily_reward = new ConfigDailyReward();
        ConfigManager.Instance.Config_daily_reward.AppendConfigFromData("heading\n1\t50\t0\t0\t0\t\n28\t0\t5\t0\t1\t");
        var player = PlayerDataService.Instance;
        player.UpdateDayClaimDailyReward(1);
        // The second claim on the same day adds nothing, so the coins stay at 50.
        player.UpdateDayClaimDailyReward(1);
        Assert.Equal(50, player.GetCoin());
        game.Restart();
        player = PlayerDataService.Instance;
        Clock.WallClock = () => now.ToUniversalTime();
        Assert.False(player.CanShowDailyRewardNormalPopUp());
        now = now.AddDays(1);
        Assert.True(player.CanShowDailyRewardNormalPopUp());
        player.ResetDailyRewardState();
        ConfigManager.Instance.Config_daily_reward = new ConfigDailyReward();
        ConfigManager.Instance.Config_daily_reward.AppendConfigFromData("heading\n28\t0\t5\t0\t1\t");
        player.UpdateDayClaimDailyReward(28);
        // A day later there would be a new reward, but day 28 was the last, so the calendar stays
        // closed.
        now = now.AddDays(1);
        Assert.Equal((5, false), (player.GetRuby(), player.CanShowDailyRewardNormalPopUp()));
    }

    /// <summary>
    /// Up to 200 the rank itself is told. Beyond it the share rises from 1% and stops at 95%,
    /// however far the rank.
    /// </summary>
    [Theory]
    [InlineData(200, "200")]
    [InlineData(201, "TOP 1%")]
    [InlineData(1100, "TOP 10%")]
    [InlineData(1300, "TOP 17%")]
    [InlineData(8000, "TOP 95%")]
    [InlineData(99999, "TOP 95%")]
    public void Far_ranks_are_told_as_a_share_that_rises(int rank, string text)
    {
        using var game = new Headless();
        Assert.Equal(text, Session.InterpolateRankToString(rank));
    }

    [Fact]
    public void The_place_of_a_song_is_told_along_the_way_to_it()
    {
        using var game = new Headless();
        ConfigManager.Instance.CurrentSceneType = MergeSceneType.SHOP;
        Assert.Equal(("shop.4", ""), (Session.GetDetailSongLoc(4, "shop"), Session.GetDetailSongLoc(4, "")));
        ConfigManager.Instance.CurrentSceneType = MergeSceneType.BATTLE_MODE;
        Assert.Equal("", Session.GetDetailSongLoc(4, "a battle without a room"));
        ConfigManager.Instance.CurrentSceneType = MergeSceneType.DISCOVERY;
        // The tuple is filled from left to right, so the play type is read after the call. The
        // place is empty until a category is set.
        Assert.Equal(("", "discovery"), (Session.GetDetailSongLoc(5, "x"), Session.CurrentSongPlayType));
        Session.SetDiscoverySubLoc(new DiscoveryCateModel { name = "Top Hits", pos = 2 }, "Pop Rock", 3);
        Session.discoverySeeAllClicked = true;
        Session.AddSuggestionItem("ABC", 1);
        // Each step is its position in brackets and its name in small letters with underscores for
        // spaces. The song's number comes last.
        Assert.Equal("discovery.(2)top_hits.(0)see_all.(3)pop_rock.(1)abc.5", Session.GetDetailSongLoc(5, ""));
    }
}
