/*
 * Checks how the configuration is put together from the shipped values, the stored copy of the
 * last fetch and the remote file. Tests write the file, call Start to initialize the manager and
 * step the Headless host until the fetch is over, then read Config. To look at the next start they
 * call FinishStart, then Restart on the host, then Start again. The build number that FinishStart
 * stores decides whether the copy still counts.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>The two stages of the configuration, with the file that stands for the remote side.</summary>
public class RemoteConfigTests
{
    /// <summary>
    /// Looked up at each use, because a start or restart may put another object in its place.
    /// </summary>
    private static GameConfigFirebase Config => ConfigManager.Instance.configsFrb!;

    private static void WriteRemote(string json) => File.WriteAllText(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName), json);

    /// <summary>
    /// Waits for fetchCompleteOK offline as well, so that flag means the fetch stage is over, not
    /// that values arrived.
    /// </summary>
    private static FireBaseConfigManager Start(Headless world, bool online = true)
    {
        Device.IsForcedOffline = !online;
        var manager = FireBaseConfigManager.Instance;
        manager.InitializeFirebase();
        world.Until(() => manager.fetchCompleteOK);
        return manager;
    }

    [Theory]
    [InlineData("""{"maxMultiplier": 7}""", 7)]
    [InlineData(null, 0)]
    public void The_end_of_every_fetch_is_announced(string? remote, int multiplier)
    {
        using var world = new Headless();
        if (remote != null)
            WriteRemote(remote);
        // The multiplier is recorded at the moment of the message, so a single expected entry
        // shows both that the values were already in place and that the message came once. The two
        // extra steps leave room for a second one.
        var heard = new List<int>();
        MessageBus.Instance.Initialize();
        MessageBus.Instance.Subscribe(MessageBusType.RemoteConfigFetched, _ => heard.Add(Config.maxMultiplier));
        Start(world);
        world.Step(2);
        Assert.Equal([multiplier], heard);
    }

    /// <summary>
    /// Stores the build that the next start compares with its own. The current number keeps the
    /// stored copy in use; another one, such as 27, makes the game count as updated and drops the
    /// copy.
    /// </summary>
    private static void FinishStart(string build = GameConsts.BUILD_NUMBER) => Prefs.SetString("LAST_GAME_VERSION", build);

    [Fact]
    public void The_shipped_configuration_holds_before_and_without_any_fetch()
    {
        using var world = new Headless();
        FireBaseConfigManager.Instance.InitDefaultData();
        var shipped = Config;
        Start(world, online: false);
        // The same object, not just equal values: a start without a network must not rebuild the
        // configuration.
        Assert.Same(shipped, Config);
        Assert.False(Config.TutorialFlow!.phases);
        Assert.True(Config.defaultConfig.endLoopBonusConfig.enable);
        Assert.Equal(50, Config.song_reward_progression.coin_per_song);
        Assert.True(Config.MusicalizationConfig.SliderTile.IsEnable);
    }

    [Fact]
    public void Remote_values_win_key_by_key()
    {
        using var world = new Headless();
        // Each entry tries another conversion: a number given as text, a key without a field, a
        // partial object, a list, an escape within text and a null.
        WriteRemote("""
            {
              "maxContinuePerGame": 12, "showBottomBar": false, "coinPerTile": "0.25", "unknown_key": "kept as text",
              "defaultConfig": {"endLoopBonusConfig": {"number": 70}}, "iap_values": [1], "linkUpdateGame": "two\\nlines",
              "FAN_PAGE_URL": null,
              "newGameplayConfig": {"sliderTile": "disable,0"}
            }
            """);
        Start(world);
        Assert.Equal((12, false, 0.25f), (Config.maxContinuePerGame, Config.showBottomBar, Config.coinPerTile));
        // Nested objects are merged too: only number is sent, and enable keeps its shipped true.
        Assert.Equal((70, true), (Config.defaultConfig.endLoopBonusConfig.number, Config.defaultConfig.endLoopBonusConfig.enable));
        Assert.Equal([1], Config.iap_values);
        // After JSON parsing the text still holds a backslash and an n, which become a line break
        // in a second step. The null counts as not sent, so the shipped address stays.
        Assert.Equal(("two\nlines", Deployment.FanPage), (Config.linkUpdateGame, Config.FAN_PAGE_URL));
        Assert.False(Config.MusicalizationConfig.SliderTile.IsEnable);
        Assert.True(Config.MusicalizationConfig.BigTile.IsEnable);
        Assert.True(Config.levelShowBottomBar == 1, "The shipped value of another key stays.");
    }

    /// <summary>
    /// The values are JSON source, and the file as a whole stays readable; only the conversion of
    /// the one value fails. The cases cover a wrong type, a null or wrong element in a list, and
    /// text that breaks the second unescaping.
    /// </summary>
    [Theory]
    [InlineData("maxContinuePerGame", "\"\"")]
    [InlineData("maxContinuePerGame", "\"many\"")]
    [InlineData("iap_values", "12")]
    [InlineData("filterTabs", "[null]")]
    [InlineData("hint_url", "\"\\\\uD800\"")]
    [InlineData("song_reward_progression", "{\"target\": [1, \"x\"]}")]
    [InlineData("hint_url", "\"say \\\"hi\\\"\"")]
    [InlineData("BACKEND_CLIENT_KEY", "\"secret \\\"Pa55word\"")]
    public void A_value_that_does_not_fit_changes_nothing_else_and_is_named_without_its_text(string key, string value)
    {
        using var world = new Headless();
        world.Expect("Remote Config Error");
        LogV2.Init([], false);
        // The bad key stands between two good ones, so 9 and 3 arriving shows that the failure
        // stops neither what precedes it nor what follows.
        WriteRemote($$"""{"startingPriceToContinue": 9, "{{key}}": {{value}}, "maxMultiplier": 3}""");
        FireBaseConfigManager.Instance.InitDefaultData();
        // The field is found by its name and compared as JSON, since a list or object could be a
        // new instance with the same content.
        var before = JsonMapper.General.Write(typeof(GameConfigFirebase).GetField(key)!.GetValue(Config));
        Start(world);
        Assert.Equal((9, 3), (Config.startingPriceToContinue, Config.maxMultiplier));
        Assert.Equal(before, JsonMapper.General.Write(typeof(GameConfigFirebase).GetField(key)!.GetValue(Config)));
        Assert.Contains(world.Log, line => line.Contains("Remote Config Error " + key));
        // The log has to name the key, but the rejected text may be a secret and must not appear
        // there.
        Assert.DoesNotContain(world.Log, line => line.Contains("Pa55word"));
    }

    /// <summary>
    /// The cases run from an answer without any key to a test list whose only entry is null, lacks
    /// its data or holds a null test. None of them counts as a successful fetch.
    /// </summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("""{"listAllAbtest_2019Jan2": [null]}""")]
    [InlineData("""{"listAllAbtest_2019Jan2": []}""")]
    [InlineData("""{"listAllAbtest_2019Jan2": [{"dataVersion": 2}]}""")]
    [InlineData("""{"listAllAbtest_2019Jan2": [{"dataVersion": 2, "data": [null]}]}""")]
    public void A_service_that_has_lost_its_values_or_tests_takes_none_away(string remote)
    {
        using var world = new Headless();
        WriteRemote("""{"maxMultiplier": 7}""");
        var manager = Start(world);
        WriteRemote(remote);
        _ = manager.Fetchdata();
        world.Until(() => manager.fetchCompleteOK);
        Assert.Equal((7, false), (Config.maxMultiplier, GlobalService.Instance.IsFetchDataFbSuccess));

        // The second half looks at the stored copy: an offline start still has 7 and a filled test
        // list, so the poor answer did not overwrite what the good one had saved.
        FinishStart();
        world.Restart();
        Start(world, online: false);
        Assert.Equal((7, true), (Config.maxMultiplier, Config.GetListAllAbtest.Count > 0));
    }

    [Fact]
    public void The_last_fetch_serves_the_next_start_until_the_game_is_updated()
    {
        using var world = new Headless();
        WriteRemote("""{"maxMultiplier": 7, "BACKEND_CLIENT_KEY": "Pa55word"}""");
        Start(world);
        FinishStart();
        world.Restart();
        // The copy is kept in the preferences, but the key must not be legible there; the next
        // lines show that it can still be read back complete.
        Assert.DoesNotContain("Pa55word", File.ReadAllText(Path.Combine(Files.DataFolder, "preferences.json")));
        Start(world, online: false);
        Assert.Equal((7, "Pa55word"), (Config.maxMultiplier, Config.BACKEND_CLIENT_KEY));
        Assert.DoesNotContain(world.Log, line => line.Contains("Pa55word"));

        // Another build number makes the copy stale, and the multiplier returns to the shipped 0.
        FinishStart("27");
        world.Restart();
        Start(world, online: false);
        Assert.Equal(0, Config.maxMultiplier);
    }

    [Fact]
    public void A_changed_shipped_configuration_replaces_the_copy_of_the_old_one()
    {
        using var world = new Headless();
        // This offline start leaves a copy of the shipped configuration. FinishStart keeps the
        // build the same, so only the changed content can explain the 5 at the end.
        Start(world, online: false);
        FinishStart();
        world.Restart();
        var content = Directory.CreateDirectory(Path.Combine(Files.DataFolder, "content", "Resources")).FullName;
        File.WriteAllText(Path.Combine(content, "firebaseconfig.json"), """{"maxMultiplier": 5}""");
        // The content folder is the parent of Resources, so the new firebaseconfig.json is found
        // under its resource path.
        Files.ContentFolder = Path.GetDirectoryName(content)!;
        Start(world, online: false);
        Assert.Equal(5, Config.maxMultiplier);
    }

    [Fact]
    public void The_testers_manual_configuration_fetches_nothing_and_outlives_an_update()
    {
        using var world = new Headless();
        WriteRemote("""{"maxMultiplier": 7}""");
        var manager = Start(world);
        // Changed only in memory; GM_SaveCurrentConfig has to store it before the restart.
        Config.maxMultiplier = 99;
        Config.longNoteHaptic = "";
        manager.GM_SaveCurrentConfig();
        Prefs.SetInt("Manual_set_config_ab_test", 1);
        // Build 1 looks like an update and the file still offers 7, so 99 survives only because
        // the manual setting overrules both.
        FinishStart("1");
        world.Restart();
        Start(world);
        Assert.Equal(99, Config.maxMultiplier);
        Assert.Equal(0.4f, Config.GetLongNoteHapticSetting().intensity);
    }

    [Fact]
    public void An_unreadable_remote_file_or_copy_leaves_the_shipped_configuration()
    {
        using var world = new Headless();
        world.Expect("the local configuration cannot be read");
        // The JSON breaks off in the middle, so the whole file is lost and not just one value.
        WriteRemote("""{"maxMultiplier": """);
        Start(world);
        Assert.Equal(0, Config.maxMultiplier);
        // Now the stored copy is broken as well. FinishStart keeps the build current, since
        // otherwise the copy would be dropped without being read.
        Prefs.SetString(FireBaseConfigManager.CONFIG_FIREBASE_LOCAL, "[1");
        FinishStart();
        world.Restart();
        Start(world);
        Assert.True(Config.showBottomBar);
    }

    [Fact]
    public void Focus_tests_that_the_remote_list_forgets_stay_and_its_own_win()
    {
        using var world = new Headless();
        // Version 3 is higher but empty, so the tests of version 2 still apply: AB_FEVER_MODE5
        // takes focusOp 1 from here, while AB_SHOW_DIFFICULTY, which is not named, comes from the
        // shipped list.
        WriteRemote("""
            {"listAllAbtest_2019Jan2": [
                {"dataVersion": 2, "data": [{"abName": "AB_FEVER_MODE5", "state": "FOCUS", "focusOp": 1}]},
                {"dataVersion": 3, "data": []}
            ]}
            """);
        Start(world);
        var tests = Config.GetListAllAbtest;
        Assert.Equal(1, tests.Single(test => test.GetAbName() == ABName.AB_FEVER_MODE5).focusOp);
        Assert.Contains(tests, test => test.GetAbName() == ABName.AB_SHOW_DIFFICULTY);
        var count = tests.Count;

        // Without an answer of the service, the next start has the same tests.
        FinishStart();
        world.Restart();
        // Only the first stage runs here, so an equal count means that the merged list was stored.
        FireBaseConfigManager.Instance.InitDefaultData();
        Assert.Equal(count, Config.GetListAllAbtest.Count);
    }

    [Fact]
    public void The_shipped_list_has_every_shipped_focus_test()
    {
        using var world = new Headless();
        FireBaseConfigManager.Instance.InitDefaultData();
        var focus = JsonMapper.General.Read<List<AbTestModel>>(BuiltIn.Need<string>("focusabtest"));
        // It also has tests that are stopped, for the testers' panel.
        var shipped = Config.GetListAllAbtest.Where(static test => test.state != "STOP");
        // Comparing the written JSON in sequence makes the order and the written fields count, not
        // just the names.
        Assert.Equal(focus.Select(test => JsonMapper.General.Write(test)), shipped.Select(test => JsonMapper.General.Write(test)));
    }
}
