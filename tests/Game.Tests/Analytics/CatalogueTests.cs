/*
 * Checks which analytics events the builders of AnalyticsHelper send, and with which keys, by
 * running them in a started game. The constructor hands GameDriver a prepare callback that
 * attaches an EventLog and pins the wall clock; the tests then call builders and compare what the
 * log caught. EventLog.Of runs an action and gives back its events as text, while Names, Lines and
 * Last look at what the log holds at that moment. Counters, preferences and the game's singletons
 * carry over from call to call within a test, so the order of calls is part of what is expected.
 */
using System.Reflection;
using Starlume.Engine;
using static Starlume.AnalyticsHelper;

namespace Starlume.Game.Tests.Analytics;

public sealed class CatalogueTests : IDisposable
{
    /// <summary>
    /// Owned by this class and shut down in Dispose; the singletons and static settings used below
    /// are set up against this running game.
    /// </summary>
    private readonly GameDriver _game;
    /// <summary>
    /// The id 9001 and index 4 come back in expected texts such as "song_id=9001 No=4", so changing
    /// them breaks rows far from here.
    /// </summary>
    private readonly ConfigSongDataItem _song = new() { id = 9001, songName = "A", qvnID = "q", levelUnlock = -1, indexSong = 4 };
    /// <summary>
    /// Stays null until the prepare callback runs, which is the one place that assigns it.
    /// </summary>
    private EventLog _log = null!;
    /// <summary>
    /// Days added to the pinned clock. The clock lambda reads this field whenever it is called, so
    /// a new value counts from the next reading, without a new lambda.
    /// </summary>
    private int _daysLater;

    public CatalogueTests() => _game = new GameDriver(prepare: _ =>
    {
        _log = EventLog.Listen();
        // Wall time stands still at noon UTC and moves by whole days through _daysLater, so a
        // test's own running time can't carry it over midnight. Time that passes in _game.Run
        // shows in Clock.RealTime instead.
        Clock.WallClock = () => new DateTime(2026, 1, 5, 12, 0, 0, DateTimeKind.Utc).AddDays(_daysLater);
    });

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The rows run from top to bottom and lean on each other: the tournament id must be stored
    /// before LogTourReward can report season=7, and the battle steps measure time since the step
    /// before. The first row shows how loose pairs are treated: an empty or null key, a null value
    /// and a last item without a partner are dropped, leaving a and c. Where a count is preset to
    /// 1, two of three further calls still get through.
    /// </summary>
    [Fact]
    public void Builders_send_their_keys_counts_and_conditions()
    {
        (Action Act, string Events)[] cases =
        [
            (() => LogNormalAnalyticMultipleKeyValue("e", ["a", 1, "", 2, null, 3, "b", null, "c", "\"\n", "odd"]), "e a=1 c=\"\n"),
            (() => LogOnline("MP x", "v"), "MP_x MP x=v"),
            (() => Repeat(5, () => LogEventPer2Times("e")), "e | e"),
            (() => Repeat(13, () => LogEventWithNumber("e", "n", LOG_CONTINUE_CLICK_LIST, ["k", 1])), "e_9 k=1 | e_12 k=1"),
            (() => LogEventWithAccummulatedUpdate("c", new() { ["accumulated_count"] = 7 }), "c accumulated_count=7"),
            (() => Repeat(2, () => LogNormal("c")), "c accumulated_count=1 | c accumulated_count=2"),
            (() => LogNormalSongPurchase("A", isDiscount: true, "", byDiamonds: false), "Normal_song_purchase song_name=A source=Coin"),
            (() => LogNormalSongPurchase("A", isDiscount: true, "pack"), "Normal_song_purchase song_name=A source=discount from=pack"),
            (() => LogOpenShopPopup(""), ""),
            (() => LogOpenShopPopup("home"), "shop_popup_show accumulated_count=1 location=home"),
            (() => LogThemePreviewEvent("T", 2, "free", "action_phase", false), "theme_preview theme_id=T order=2 unlock_type=free "
                + "location=action_phase preview_section_loading=fail connection=offline accummulated_count=1"),
            (LogFBLoginSuccess, ""),
            (() => LogFBLoginClick("ldb"), "fb_login_click accumulated_count=1 location=ldb"),
            (() => LogFBLoginClick(""), ""),
            (() => LogDataSyncPopupShow(true), "data_sync_popup_show accumulated_count=1 option=server location=ldb"),
            (() => LogAvatarChangeClosed(3, "cat"), "avt_change_close accumulated_count=1 id=cat own_number=3"),
            (() => LogAdsFullStateEvent(false), ""),
            (() => LogAdsRewardStateEvent(true, TypeReward.UnlockSong), "rewarded_started for=Special song"),
            (() => LogQuestClick(3, 1, "Mainmenu", 0.5f),
                "quest_click quest_id=3 reward_pack_no=1 category=Mainmenu progression=0.5 accummulated_count=1"),
            (() => Prefs.SetString("old_tournament_id", "a|7"), ""),
            (() => LogTourReward(90, 2, "r"),
                "tour_reward_received season=7 highscore=90 crown_no=0 rank=2 reward_received=r accummulated_count=1"),
            (() => LogSongSearch(" ", default, 0, [], []), ""),
            (() => LogSongSearch("k", SearchFinishAction.clear_search_bar, 1, new() { ["name"] = "A" }, new() { ["id"] = "song:1" }),
                "song_search action_after_search=clear_search_bar search_keywords=k number_of_results=1 connection=offline mode=normal id=song:1 name=A"),
            (LogTimeReadySongToBattleReady, null!),
            (LogTimeBeginToMovetoGP, "MP_Step1__Begin_To_Moveto Time_Range=3"),
            (() => _game.Run(4), null!),
            (LogTimeMoveToGPToReadySong, "MP_Step2_Moveto_To_ReadySong Time_Range=5"),
            (LogTimeReadySongToBattleReady, "MP_Step3_ReadySong_To_BattleStart Time_Range=3"),
            (() => LogBattlePointRange(50, 0), "MP_Player_Score_Range Song=<50"),
            (() => LogBattlePointRange(3000, 0), "MP_Player_Score_Range Song=2000-3000"),
            (() => LogBattlePlayerInfo(9, 101), "MP_Room_Range_Song MP Room Range Song=0"),
            (() => LogAudioDeviceConnect(null), ""),
            (() => LogAudioDeviceConnect(new(AudioDeviceType.Wire, "N", "R")),
                "extaudio_connect type=wire name=N raw_type=R accumulated_count=1"),
            (() => LogNotificationClick("""{"notification_id":"n"}"""), ""),
            (() => NotificationsSettingHandler.IsAllowed = true, ""),
            (() => LogNotificationClick("""{"notification_id":" "}"""), ""),
            (() => LogNotificationClick("""{"notification_id":"n"}"""), "ln_click id=n accumulated_count=1"),
            // The start of the ad network has sent one.
            (() => SetAccummulatedCount("map_user_id", 1), ""),
            (() => Repeat(3, () => LogUserIdMapping(new() { ["k"] = 1 })), "map_user_id k=1 | map_user_id k=1"),
            (() => LogLoadingResult(LoadingType.result_retry_loading, "1", "A", 2, "fail", "e"),
                "loading_result loading_type=result_retry_loading song_id=1 song_name=A time=2 internet_status=Offline result=fail error_id=e"),
            (() => LogSongPreview(_song), "song_preview song_id=9001 No=4"),
            (() => LogSongReplayMM(true, 1, _song), ""),
            (() => LogSongStartUnique(false, _song), "Song_start_unique_special quantity=1"),
        ];
        foreach (var (act, events) in cases)
        {
            var logged = _log.Of(act);
            // A null expectation marks a step run for its effect alone, such as letting time pass.
            // An empty string is a real check: the action must send nothing.
            if (events != null) Assert.Equal(events, logged);
        }

        // Durations are reported as the upper end of a range: 45 falls under 50, and 500 is held
        // at the top value 60. The same rounding turns the 4 seconds run above into Time_Range=5.
        Assert.Equal([50, 60], new[] { GetRangeTime(45), GetRangeTime(500) });
        _game.Expect("Something wrong while parsing parameter");
        // The second "a" breaks off the reading of the pairs. The event still goes out with what
        // was gathered until then, so a=1 is there and b is lost.
        Assert.Equal("e a=1", _log.Of(() => LogNormalAnalyticMultipleKeyValue("e", ["a", 1, "a", 2, "b", 3])));
    }

    /// <summary>A builder and its row meet only at run time, and many builders have no caller yet.</summary>
    [Fact]
    public void Every_builder_fits_its_row_in_both_forms()
    {
        // Strings are sampled as "x", which is no JSON object, so LogNotificationClick is bound to
        // report an error here.
        _game.Expect("LogNotificationClick error");
        // Option 2 sends the old and the standardized form together, so one call exercises both.
        ForcedAnalyticOption = 2;
        var song = GameDriver.Song(101);
        // Gives song 101 a stored score, while _song gets none here. The two calls per builder
        // thus meet a played song and one without this record.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(song.id, 0, 3, 10, false, song.qvnID);
        // Builders are found by name, so a new public static method joins this test just by
        // starting with "Log" or ending in "_Click". Under another name it would go unchecked.
        var builders = typeof(AnalyticsHelper).GetMethods(BindingFlags.Public | BindingFlags.Static)
            .Where(method => method.Name.StartsWith("Log") || method.Name.EndsWith("_Click"));
        foreach (var builder in builders)
        {
            // An exception inside a builder comes out of Invoke wrapped in a
            // TargetInvocationException and ends the test. The two calls differ in their flags and
            // in the song; the other samples are alike.
            builder.Invoke(null, [.. builder.GetParameters().Select(parameter => Sample(parameter.ParameterType, true))]);
            builder.Invoke(null, [.. builder.GetParameters().Select(parameter => Sample(parameter.ParameterType, false))]);
        }

        // The lower bound catches a name filter that finds too little or builders that fall
        // silent; the gap up to 200 leaves room for new event names.
        Assert.InRange(_log.Names.Distinct().Count(), 120, 200);
        // Joining the keys makes their order part of the check, not just their presence.
        Assert.Equal(
            "song_id song_name type tile_count perfect_pct great_pct cool_pct score continue_count per_streak time_played achievement No",
            string.Join(' ', _log.Last("Song_end").Data.Keys));

        // The order of the branches matters: int and the song type must come before the general
        // one, which would otherwise give 0 and a blank song. The array branch also serves
        // parameters typed as object or as a sequence of objects. A type without a parameterless
        // constructor ends up as null.
        object? Sample(Type type, bool flag) =>
            type == typeof(string) ? "x"
            : type == typeof(bool) ? flag
            : type == typeof(int) ? 101
            : type == typeof(ConfigSongDataItem) ? (flag ? song : _song)
            : type.IsAssignableFrom(typeof(object[])) ? Array.Empty<object>()
            : type.IsValueType || type.GetConstructor([]) != null ? Activator.CreateInstance(type)
            : null;
    }

    [Fact]
    public void The_option_chooses_between_old_and_standardized_forms()
    {
        // Blanks around both names are trimmed. The second line has three columns instead of two
        // and is passed over, which is why song_ap converts to itself below.
        LoadOldEventNames(" song_click , Old \nsong_ap,a,b");
        Assert.Equal("song_ap", ConvertToOldEventName("song_ap"));
        // Option 0 sends the old name, 1 the standardized one, 2 both with the old one first, and
        // 3 nothing.
        foreach (var (option, names) in new[] { (0, "Old"), (1, "song_click"), (2, "Old song_click"), (3, "") })
        {
            ForcedAnalyticOption = option;
            _log.Of(() => LogSongClick(_song));
            // Names holds the events of the latest Of call alone; otherwise the names of earlier
            // options would pile up here.
            Assert.Equal(names, string.Join(' ', _log.Names));
        }
    }

    /// <summary>
    /// No step is undone, so a row shows what wins while the earlier conditions still hold. For
    /// example, "discovery.album.3" gives the play type album and the order 3; the reward screen
    /// later replaces the location and drops the playlist name, yet the 3 stays.
    /// </summary>
    [Fact]
    public void Later_rules_for_place_and_unlock_override_earlier_ones()
    {
        var run = GlobalService.Instance;
        var profile = PlayerDataService.Instance.GetPlayerData();
        var scenes = SceneManager.Instance;
        var playlist = new Playlist { Id = "p", Name = "Mine" };
        (Action Change, string Values)[] steps =
        [
            (() => run.detailedSongLocation = "tutorial.0", $"ads home {UGUI_Home.selectedSongTab}"),
            (() => scenes.SceneLocation = SceneLocationForAnalytics.result, "ads recommended_result result"),
            (() => run.CurrentSongPlay = _song, "ads recommended_result result"),
            (() => QVNHelper.Instance.CachePlaylists["q"] = [_song], "ads recommended_result_playlist result"),
            (() => scenes.SceneLocation = SceneLocationForAnalytics.sub_offer, "ads home result"),
            (() => run.detailedSongLocation = "discovery.album.3", "ads album result 3"),
            (() => AnalyticsContext.ViewedPlaylist = () => playlist, "ads discovery_playlist discovery_playlist 3"),
            (() => playlist.IsPersistent = true, "ads playlist_for_you playlist_for_you Mine 3"),
            (() => profile.SongData["9001"] = new() { id = 9001, unlockMethod = 1 },
                "wordhunt_reward wordhunt_reward playlist_for_you Mine 3"),
            (() => profile.SongData["9001"].songUnlockType = "own", "own wordhunt_reward playlist_for_you Mine 3"),
            (() => run.CurrentSongPlayType = "igpopup", "igpopup igpopup playlist_for_you Mine 3"),
            (() => run.isInRewardScreen = true, "is_reward album is_reward_screen 3"),
            (() => profile.song_buy["9001"] = 1, "shard album is_reward_screen 3"),
            (() => _song.totalVideoUnlock = 3, "multi_ads album is_reward_screen 3"),
            (() => profile.UnlockAllFreeSong = 1, "no_ads_user album is_reward_screen 3"),
            (() => MegaChestController.idSongClickedInReward = 9001, "mega_reward album is_reward_screen 3"),
            (() => ProgressionSongReward.enablePopupReward = true, "mega_reward no_ads_user is_reward_screen 3"),
        ];
        string[] keys = ["song_unlock_type", "song_play_type", "location", "playlist_name", "song_order"];
        foreach (var (change, values) in steps)
        {
            change();
            var data = InitProductParams("song_click", _song, paramsOnly: true);
            // The values follow the order of keys, not that of the dictionary, and a missing key
            // leaves no gap. Three values in a row therefore mean that playlist_name and
            // song_order are absent.
            Assert.Equal(values, string.Join(' ', keys.Where(data.ContainsKey).Select(key => data[key])));
        }

        // The builds with paramsOnly left the counter alone, so this is still the first count for
        // song_click.
        Assert.Equal(1, GetAccumulatedCount("song_click", 1));
    }

    [Fact]
    public void In_the_free_hour_a_game_is_reported_as_free_and_its_choice_is_not()
    {
        // With the hour granted, the event name decides: song_click keeps the song's usual "ads",
        // song_start says "free1h".
        UnlockSongToFreePlayController.Grant(TimeSpan.FromHours(1));
        Assert.Equal(["ads", "free1h"],
            new[] { "song_click", "song_start" }.Select(name => InitProductParams(name, _song)["song_unlock_type"]));
    }

    [Fact]
    public void A_shop_table_without_tile_sets_keeps_nobody_from_a_song()
    {
        // With no tile sets and a current id of -1 there is nothing to look up. The parameters
        // must still be built, just without cosmetic_id.
        ConfigManager.Instance.CosmeticsShop.TileSets.Clear();
        PlayerDataService.Instance.GetPlayerData().ShopData.currentTileId = -1;
        Assert.False(InitProductParams("song_click", _song).ContainsKey("cosmetic_id"));
    }

    [Fact]
    public void Progress_is_exact_and_coins_are_reported_once()
    {
        Counter.tile_hit = 3;
        // Three hits without any notes give 0 rather than a division by zero. With five notes the
        // same hits give 3 / 5, that is 60 percent.
        Assert.Equal(0, GetSongProgress());
        AnalyticsContext.Notes = [new(), new(), new(), new(), new()];
        Assert.Equal(60, GetSongProgress());
        Counter.coin_collected = 4;
        // Building the result parameters uses up the collected coins, so the second build has no
        // coin key. Calling it once more just to look would lose the coins for the real event.
        Assert.Equal(4, GetSongResultParams(_song, "normal")["coin"]);
        Assert.DoesNotContain("coin", GetSongResultParams(_song, "normal").Keys);
    }

    [Fact]
    public void Each_fever_repeats_the_start_with_its_own_times()
    {
        // Without a tapped start there are no song parameters to repeat, so a fever sends nothing.
        Assert.Equal("", _log.Of(() => LogFeverEvent(0)));
        LogSongTapStart(_song, "normal");
        // Taken straight after the tap, since the reported times count from there. The first fever
        // begins at 0.5 and ends at 1, the second runs from 1.5 to 2.
        var start = (float)Clock.RealTime;
        for (var fever = 1; fever <= 2; fever++)
        {
            _game.Run(1);
            LogFeverEvent(start + fever - 0.5f);
            var data = _log.Last("fever_mode").Data;
            // The start's count travels under the name song_accumulated_count and stays 1 for both
            // fevers. The value is boxed, so the L matters: an int 1 would not be equal to it.
            Assert.Equal((1L, false, false),
                (data["song_accumulated_count"], data.ContainsKey("accumulated_count"), data.ContainsKey("detailed_song_location")));
            Assert.Equal(fever - 0.5, Convert.ToDouble(data["time_start"]), 0.01);
            Assert.Equal(fever, Convert.ToDouble(data["time_end"]), 0.01);
        }
    }

    /// <summary>
    /// On day 1 the three milestones come in this order, on day 6 habit alone is left, and from day
    /// 7 on, as far as tested, none.
    /// </summary>
    [Theory]
    [InlineData(1, "aha setup habit")]
    [InlineData(6, "habit")]
    [InlineData(7, "")]
    public void Milestones_come_once_and_only_in_the_first_days(int day, string milestones)
    {
        // Must be set before the restart, as the install day is worked out from the clock when the
        // game starts.
        _daysLater = day;
        _game.Restart();
        Assert.Equal(day, PlayerDataService.Instance.install_day_0h);
        // Twelve rounds go past the limits: a milestone sent twice would show in the joined names,
        // and the song_start_ lines stop at 10.
        Repeat(12, () =>
        {
            LogSongClick(_song);
            LogSongStart(_song, "normal");
            Log_Me_Start(_song, "normal");
        });
        Assert.Equal(milestones, string.Join(' ', _log.Names.Where(name => name is "aha" or "setup" or "habit")));
        Assert.Single(_log.Lines, line => line.StartsWith("AttributionSdk: Song_ap_min_6"));
        Assert.Equal(10, _log.Lines.Count(line => line.StartsWith("AttributionSdk: song_start_")));
    }

    private static void Repeat(int times, Action action)
    {
        for (var i = 0; i < times; i++) action();
    }
}
