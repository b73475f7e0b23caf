using System.Net;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Analytics;

/// <summary>What the real game reports while it is played.</summary>
public sealed class SongRoadTests : IDisposable
{
    private const string Shared = "song_id song_name song_unlock_type song_play_type connection location detailed_song_location "
        + "audiodevice_info accumulated_count filter_source song_order";

    private const string Outcome = "song_progress song_score song_playtime song_last_note song_playtime_midi";

    private readonly GameDriver _game;
    private EventLog _log = null!;

    public SongRoadTests() => _game = new GameDriver(prepare: _ => _log = EventLog.Listen());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_first_song_chosen_after_the_tutorial_is_reported_once()
    {
        _game.Run(2);
        PlayerDataService.Instance.isTutorialDone = false;
        FirstRun.Finish();
        var card = SceneTree.FindAll<SongCardUGUI>().First(card => card.tempPos == 2);
        var song = card.Model;
        _game.Tap(card.Node.AllInChildren<UiButton>().First(button => GameDriver.IsCalled(button.Node, "Play")).Node);
        Assert.Equal($"{song.id}", _log.Last("FN_next_song_after_tutorial")["song_id"]);
        Assert.Equal("", _log.Of(() => FirstRun.ReportNextSong(song)));
    }

    [Fact]
    public void A_card_below_a_popup_does_not_count_as_seen()
    {
        _game.Open(Scenes.SyncMusicPopup);
        _game.Run(4);
        Assert.DoesNotContain("song_impression", _log.Names);
        _game.Press(Keys.Back);
        _game.Run(2.5);
        Assert.Contains("song_impression", _log.Names);
    }

    [Fact]
    public void A_song_from_its_card_to_its_result_yields_its_events_in_order()
    {
        _game.Run(2);
        Assert.Equal("home.1",
            _log.Events.Where(logged => logged.Name == "song_impression").Min(logged => logged["detailed_song_location"]));
        _log.Lines.Clear();
        // A new profile already has a record of the first song.
        var card = SceneTree.FindAll<SongCardUGUI>().First(card => card.tempPos == 2);
        var song = card.Model;
        _game.Tap(card.Node.AllInChildren<UiButton>().First(button => GameDriver.IsCalled(button.Node, "Play")).Node);
        _game.Until(_game.TapStartTile);
        var notes = GamePlayCore.Instance.noteDatas.Count;
        var length = GamePlayCore.Instance.GetAudioLength();
        new ScriptedPlayer(_game.Host, GamePlayCore.Instance).PlayUntil(() => GameDriver.IsOpen(Scenes.ResultUI));
        _game.Settle();

        string[] road =
        [
            "song_click", "get_midi_start", "parse_midi_success", "song_ap", "song_unlock", "unique_song_start", "song_start",
            "content_playback_session_start", "me_start", "unique_song_end", "song_end", "screen_view", "me_result", "song_result",
        ];
        Assert.Equal(road, _log.Names.Where(road.Contains));
        var keys = new Dictionary<string, string>
        {
            ["song_click"] = "",
            ["song_ap"] = "song_session_id genre",
            ["song_unlock"] = "",
            ["unique_song_start"] = "genre",
            ["song_start"] = "song_session_id genre theme_id",
            ["me_start"] = "song_session_id theme_id",
            ["unique_song_end"] = "song_playtime",
            ["song_end"] = "song_session_id song_playtime",
            ["me_result"] = Outcome,
            ["song_result"] = $"song_session_id {Outcome} accuracy continue_count achievement theme_id",
        };
        foreach (var (name, own) in keys)
        {
            var logged = _log.Last(name);
            var sent = logged.Data.Keys.Except(["cosmetic_id", "unlock_cost", "multi_score"]);
            Assert.Equal($"{name} {Shared} {own}".Trim(), string.Join(' ', sent.Prepend(name)));
            Assert.Equal(!name.StartsWith("unique"), logged.Data.ContainsKey("multi_score"));
            Assert.Equal(("101_201", "0_0"), (logged["cosmetic_id"], logged["unlock_cost"]));
            Assert.Equal(($"{song.id}", song.songName, "1", "2"),
                (logged["song_id"], logged["song_name"], logged["accumulated_count"], logged["song_order"]));
        }

        Assert.Equal((UGUI_Home.selectedSongTab, "home"), (_log.Last("song_click")["location"], _log.Last("song_click")["song_play_type"]));
        Assert.Equal("gameplay", _log.Last("song_start")["location"]);
        var result = _log.Last("song_result");
        Assert.Equal(("result", "100", "3"), (result["location"], result["song_progress"], result["achievement"]));
        Assert.Equal(($"{Counter.score}", $"{notes}"), (result["song_score"], result["song_last_note"]));
        Assert.Equal(length, float.Parse(_log.Last("me_result")["song_playtime_midi"]), 0.01);
        var heard = _log.Last("content_playback_session_threshold_hit");
        Assert.Equal((result["song_session_id"], "15000"), (heard["playback_session_GUID"], heard["threshold_level"]));
        Assert.InRange((long)heard.Data["playback_position"], 10_000, 20_000);
        Assert.Equal(_log.Events.Count, _log.Events.DistinctBy(logged => logged.Id).Count());
        Assert.Contains(_log.Lines, line => line.StartsWith("FirebaseLogEvent: song_result"));
        Assert.DoesNotContain(_log.Lines, line => line.StartsWith("FirebaseLogEvent: unique_song_start"));
        Assert.Contains(_log.Lines, line => line.StartsWith("LogAFAnalytic:song_start_1"));
        var player = AnalyticsSdk.UserProperties;
        Assert.Equal(("1", "1", "010000"), (player["Songstart"], player["Songend"], player["utype"]));
        Assert.Equal(1 + Counter.time_played, float.Parse(player["TimeSP"]), 0.01);

        // The second game is counted on, and the song is no longer new.
        _log.Lines.Clear();
        _game.Tap("Replay");
        _game.Until(_game.TapStartTile);
        string[] again = ["song_click", "Song_replay_result_normal", "Song_replay_3stars_result_normal", "song_ap", "song_start"];
        Assert.Equal(again, _log.Names.Where(name => again.Contains(name) || name is "song_unlock" or "unique_song_start"));
        Assert.Equal(("2", "replay"), (_log.Last("song_start")["accumulated_count"], _log.Last("song_start")["song_play_type"]));
        Assert.Equal("2", _log.Last("Song_replay_result_normal")["no"]);
        Assert.Equal(2, GlobalService.Instance.songStartEachSession);
    }

    [Fact]
    public void A_lost_game_reports_how_far_it_came_and_its_count_survives_a_kill()
    {
        var core = _game.PlaySong();
        var player = new ScriptedPlayer(_game.Host, core) { Skips = tile => tile.globalIndex >= 4 };
        player.PlayUntil(() => _log.Lines.Exists(line => line.StartsWith("Log Event:song_revive_impression,")));
        var fail = _log.Last("song_fail");
        Assert.Equal(("tile_go_out_of_screen", "yes", $"{Counter.tile_hit}"),
            (fail["obstacle_type"], fail["able_to_revive"], fail["song_last_note"]));
        Assert.Equal($"{Math.Ceiling(Counter.tile_hit * 100.0 / core.noteDatas.Count)}", fail["song_progress"]);
        Assert.Equal("revive", _log.Last("song_revive_impression")["location"]);

        _game.Until(() => !Background.IsBusy);
        _game.Host.Step();
        _game.Restart(kill: true);
        Assert.Equal(2, AnalyticsHelper.GetAccumulatedCount("song_revive_impression", 1));
    }

    [Fact]
    public void The_start_sets_the_user_properties_and_reports_where_the_last_run_was_killed()
    {
        Assert.Equal(["af_user", "event_device_system_info", "new_user_installation", "FN_loading_result"], _log.Names.Where(IsOfTheStart));
        Assert.Equal("Organic", AppsFlyerHelper.Instance.Status);
        var properties = AnalyticsSdk.UserProperties;
        Assert.Equal(("1", "000000", "1", AttributionSdk.Id),
            (properties["lvl"], properties["utype"], properties["Session"], properties["appsflyer_id"]));

        _game.PlaySong();
        AnalyticsHelper.Instance!.OnAppPause(true);
        _game.Restart(kill: true);
        Assert.Equal(["event_device_system_info", "song_force_close", "screen_force_close", "loading_result"],
            _log.Names.Where(IsOfTheStart));
        Assert.Equal(("101", "1"), (_log.Last("song_force_close")["song_id"], _log.Last("song_force_close")["accumulated_count"]));
        Assert.Equal("2", AnalyticsSdk.UserProperties["Session"]);
        Assert.Equal("screen_force_close screen=ap accumulated_count=1", _log.Last("screen_force_close").ToString());

        _game.Open(Scenes.ChooseLanguagePopUp);
        Assert.Equal("language", ScenePopupTracking.GetCurrentScenePopup());
        _game.Press("Escape");
        Assert.Equal("home_scene", ScenePopupTracking.GetCurrentScenePopup());
        _game.Restart();
        Assert.DoesNotContain(_log.Names, name => name.EndsWith("force_close"));

        // Minimised while a song loads, which is then left before its start
        _game.LoadSong();
        AnalyticsHelper.Instance!.OnAppPause(true);
        _game.OpenScene(Scenes.MergeSceneUI_3);
        _game.Restart();
        Assert.DoesNotContain(_log.Names, name => name.EndsWith("force_close"));

        static bool IsOfTheStart(string name) =>
            name.EndsWith("loading_result") || name.EndsWith("force_close")
            || name is "af_user" or "new_user_installation" or "event_device_system_info";
    }

    [Fact]
    public void No_event_leaves_the_machine_and_no_secret_reaches_the_log()
    {
        const string secret = "s3cr3t";
        var requests = new List<string>();
        WebCall.Transport = (request, _) =>
        {
            lock (requests) requests.Add(request.RequestUri + request.Content?.ReadAsStringAsync().Result);
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound));
        };
        var config = ConfigManager.Instance;
        config.configsFrb!.defaultConfig.APPSFLYER_DEV_KEY_ANDROID = secret;
        config.configs!.tapStreamSDKSecret = secret;
        config.configs.ENABLE_ZELANALYTIC = true;
        LogV2.SetTagHash(LogV2Type.GetAllValueFields());
        Device.IsForcedOffline = false;
        Advertising.Id = "advertiser";
        AnalyticsStart.Run();
        AnalyticsHelper.InitializeTapStream();
        AnalyticsHelper.InitAppsFlyer();
        AnalytictFunnel.SL_Analytics.LogEventFunnel("funnel_step");
        AnalyticsHelper.LogSongListOTALoadStart($"https://user:{secret}@songs.example/list.tsv?token={secret}");
        new Session("", $"https://songs.example/a.mid?sig={secret}", "A", null, 0, 1).Start();
        ReportLogService.LogException($"cannot load 'https://songs.example/a.mp3#{secret}' again");
        _game.Run(9);

        Assert.Equal("https://songs.example/list.tsv", _log.Last("songlist_ota_load_start")["url"]);
        Assert.Empty(Directory.GetFiles(Files.DataFolder, "ZelAnalytics*"));
        Assert.DoesNotContain(_game.Host.Log, line => line.Contains(secret));
        lock (requests) Assert.DoesNotContain(requests, request => request.Contains("event") || request.Contains(Device.Id));
    }
}
