/*
 * Checks where the game's tables come from: the shipped ones, a download from a configured
 * address, or the local copy of an earlier download. Most tests write a remote configuration file
 * in prepare, start the game against LocalServices and answer chosen paths through Override. They
 * then compare row counts with the shipped tables, and Restart shows whether a copy was kept.
 * Served tables are deliberately shorter than the shipped ones, so the count tells the source.
 */
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>The tables at the start and at the result screen, with the real services.</summary>
public class TableStartTests
{
    private const string Host = Deployment.ContentHost + "fresh/";

    private static ConfigManager Config => ConfigManager.Instance;

    /// <summary>
    /// Takes one line more than asked because the first is the header: 3 rows are 4 lines. Each
    /// line gets its line break back, the last one too.
    /// </summary>
    internal static string FirstRows(string table, int rows) =>
        string.Concat(ShippedTables.Read(table)!.Split('\n').Take(rows + 1).Select(line => line + "\n"));

    /// <summary>Starts with remote addresses for songs, packs and hints; the second start is that of a returning player.</summary>
    private static GameDriver StartWithRemoteTables(Func<string, byte[]?> serve) => LocalServices.StartGame(prepare: game =>
    {
        // Written in prepare, since the start reads the addresses from this file.
        File.WriteAllText(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName),
            $$"""{"kpop_songlist_main": "{{Host}}songs.txt", "kpop_album_url": "{{Host}}packs.txt", "hint_url": "{{Host}}tips.txt"}""");
        game.Expect("FAIL to download song config");
        // Only paths under /fresh/ reach serve; null leaves the others to the usual answer.
        LocalServices.Override = path => path.Contains("/fresh/") ? serve(path) : null;
    });

    /// <summary>
    /// Gives three songs, two packs, or else a hint text whose mixed line ends and blank line must
    /// come out as just One and Two.
    /// </summary>
    private static byte[] Sound(string path) => Encoding.UTF8.GetBytes(
        path.EndsWith("songs.txt") ? FirstRows(ShippedTables.Songs, 3) : path.EndsWith("packs.txt")
            ? FirstRows(ShippedTables.Packs, 2) : "One\r\n\nTwo\n");

    [Fact]
    public void A_start_without_services_loads_every_table_and_they_agree()
    {
        using var game = new GameDriver();
        IConfigDataTable?[] tables =
        [
            Config.configIAPItem, Config.configPlaylistIcons, Config.configUserLevel, Config.ConfigOnlineSong, Config.ConfigGenreSong,
            Config.Config_Level_Reward, Config.configWordHunt, Config.ConfigSpecialSong, Config.ConfigTutorialSongData,
        ];
        // The pattern also fails for a table that is null.
        Assert.All(tables, table => Assert.True(table is { count: > 0 }));
        Assert.Equal(Enumerable.Range(1, 28), Config.Config_daily_reward!.Select(row => row.day));
        Assert.All(Config.configWordHunt!, row => Assert.True(row.Reward.quantity > 0));
        // Quests are grouped by day. Each day needs three different quest types, and 4 * 7 = 28
        // days must be covered.
        var questDays = Config.configDailyQuest!.GroupBy(quest => quest.dayGroup).ToList();
        Assert.All(questDays, day => Assert.Equal(3, day.Select(quest => quest.GetQuestType()).Distinct().Count()));
        Assert.Equal(4 * 7, questDays.Count);
        // A song listed under no artist would lower the sum, and one listed under two would raise
        // it.
        Assert.Equal(Config.configSongData!.count,
            Config.configArtistDiscovery!.Sum(artist => PlayerDataService.Instance.TotalSongArtist[artist.id].Count));
        Assert.Equal(Config.configArtistDiscovery!.count, Config.ArtistAndGenreConfigData!.ListArtistItem.Count);
        Config.configSongPack!.RefreshAllPacks();
        // Refreshing drops ids that the catalogue lacks, so the joined ids equal the written list
        // only if each song exists and the order is kept.
        Assert.All(Config.configSongPack,
            pack => Assert.Equal(pack.str_songID, string.Join(';', pack.ChildSongItems!.Select(song => song.id))));
        Assert.Equal(3, Config.configSongPack.GetPacksByGroupActive(GROUP_PACK.POPULAR).Count);
    }

    [Fact]
    public void New_addresses_are_downloaded_once_and_dropped_when_the_shipped_tables_change()
    {
        // Captured by the lambda: once it is false, the addresses under /fresh/ answer with an
        // empty body.
        var isServed = true;
        using var game = StartWithRemoteTables(path => isServed ? Sound(path) : []);
        // The hints arrive during the start itself, while songs and packs still come from the
        // shipped tables until the two OTA calls below.
        Assert.Equal(["One", "Two"], Config.hints);
        var shippedSongs = Config.configSongData!.count;
        var player = PlayerDataService.Instance;
        player.isTutorialDone = true;
        // The third song becomes the only one with a record. Finding it at index 0 after the
        // download shows that the new list is arranged by the player's data too.
        var last = Config.configSongData.records[2].id;
        player.ClearSongData();
        player.GetPlayerData().UpdateSongDataScore(last, 0, 1, 10, false, "");
        player.ArrangeSongBasedOnData();
        var heard = new List<MessageBusType>();
        MessageBus.Instance.Subscribe(MessageBusType.SongListChanged, _ => heard.Add(MessageBusType.SongListChanged));
        MessageBus.Instance.Subscribe(MessageBusType.AlbumChanged, _ => heard.Add(MessageBusType.AlbumChanged));
        TableSteps.DownloadSongConfigOTA();
        TableSteps.DownloadConfigSongPackOTA();
        // Waits for both messages, as the two downloads may end in either order.
        game.Until(() => heard.Count == 2);
        Assert.Equal((3, 2), (Config.configSongData.count, Config.configSongPack!.count));
        Assert.Equal(last, Config.configSongData.records[0].id);
        // The cached song table must not contain this name as readable text.
        Assert.DoesNotContain("Beethoven", File.ReadAllText(Path.Combine(Files.DataFolder, TableCache.Folder, "songs")));

        game.Restart();
        Assert.Equal((3, 2), (Config.configSongData.count, Config.configSongPack.count));
        // Going to kid mode and back has to restore the downloaded 3 songs and 2 packs from the
        // local copies.
        LazyConfigLoader.Instance.SwitchToKidMode();
        LazyLoaderTests.Finish(game);
        Assert.NotEqual(3, Config.configSongData.count);
        LazyConfigLoader.Instance.SwitchToNormalMode();
        LazyLoaderTests.Finish(game);
        Assert.Equal((3, 2), (Config.configSongData.count, Config.configSongPack.count));
        // The first start did fetch from there; the restart and both switches must not.
        Assert.DoesNotContain(LocalServices.Requests, path => path.Contains("/fresh/"));

        // A stamp that differs makes the start drop its copies. With the addresses now empty, only
        // the shipped tables are left: all songs and 6 packs.
        Prefs.SetString(TableCache.StampPrefKey, "an older build");
        isServed = false;
        game.Restart();
        Assert.Equal((shippedSongs, 6), (Config.configSongData.count, Config.configSongPack.count));
    }

    [Theory]
    [InlineData("page")]
    [InlineData("cut")]
    [InlineData("binary")]
    [InlineData("json")]
    public void A_bad_download_is_refused_by_name_and_the_shipped_table_is_used(string fault)
    {
        // The faulty answers are already served during the first start. The hint text has 10
        // bytes, fewer than the 40 cut off, so Math.Max keeps the range valid and that answer
        // becomes empty.
        var isSound = false;
        using var game = StartWithRemoteTables(path => isSound ? Sound(path) : fault switch
        {
            "page" => "<html>\n<body>\tPlease sign in</body>\n</html>"u8.ToArray(),
            "json" => """{"error": "maintenance"}"""u8.ToArray(),
            "cut" => Sound(path)[..Math.Max(0, Sound(path).Length - 40)],
            _ => [0x1f, 0x8b, 0, 0xff, 9, 10, 0xfe],
        });
        PlayerDataService.Instance.isTutorialDone = true;
        game.Restart();
        // The sound answers have 3 songs, 2 packs and 2 hints, so larger counts show that the
        // shipped tables are in use.
        Assert.True(Config.configSongData!.count > 3 && Config.configSongPack!.count > 2 && Config.hints!.Count > 2);
        // Each table must be refused under its own name in the log: songs and hints by their cache
        // names, packs by the shipped one.
        Assert.All(["songs", ShippedTables.Packs, "tips_1.0"],
            name => Assert.Contains(game.Host.Log, line => line.Contains($"'{name}' is refused")));
        // No copy of the songs or hints may remain, while the packs' copy has to equal the shipped
        // table.
        Assert.False(TableCache.Exists("songs") || TableCache.Exists("tips_1.0"));
        Assert.Equal(ShippedTables.Read(ShippedTables.Packs), TableCache.Read(ShippedTables.Packs));

        // The same addresses now give good tables, which must be accepted without a restart: a
        // refusal does not block the next attempt.
        isSound = true;
        TableSteps.DownloadSongConfigOTA();
        TableSteps.DownloadConfigSongPackOTA();
        game.Until(() => Config.configSongData.count == 3 && Config.configSongPack!.count == 2, what: "The next attempt");
    }

    [Theory]
    [InlineData(ServiceFault.None, true)]
    [InlineData(ServiceFault.CutOff, false)]
    [InlineData(ServiceFault.Slow, false)]
    public void Hints_and_packs_are_kept_only_when_they_arrive_whole_and_in_time(ServiceFault fault, bool isKept)
    {
        using var game = LocalServices.StartGame(fault, game =>
        {
            LocalServices.FaultPath = "/kpop/";
            game.Expect("FAIL to download song config");
            File.WriteAllText(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName), $$"""
                {"hint_url": "{{Deployment.ContentHost}}kpop/loading-hints.txt?v=2", "kpop_album_url": "{{Deployment.ContentHost}}kpop/none.txt"}
                """);
        });
        // The name comes from the address: loading-hints.txt?v=2 loses .txt, its ? and = become
        // underscores, and _1.0 is added.
        Assert.Equal(isKept, TableCache.Exists("loading-hints_v_2_1.0"));
        // The hints are the same in all three rows, so only the cached file shows whether the
        // download was kept.
        Assert.Equal(TableDownload.ParseHintsData(ShippedTables.Read(ShippedTables.Hints)!), Config.hints);
    }

    [Fact]
    public void Damaged_local_copies_never_stop_the_start()
    {
        using var game = new GameDriver(prepare: game =>
        {
            game.Expect("Could not re download");
            game.Expect("Fail to parse Configdata");
        });
        // Remembered before the damage, to be compared after the restart.
        var playlists = EditorialPlaylists();
        // This copy lies directly in the data folder and not in the cache folder, so it is
        // appended to the files to be damaged.
        var copy = Path.Combine(Files.DataFolder, "Playlist_songdata_1");
        foreach (var file in Directory.GetFiles(Path.Combine(Files.DataFolder, TableCache.Folder)).Append(copy))
            File.WriteAllText(file, "a\tb\nc\td\n");
        game.Restart();
        Assert.Equal(playlists, EditorialPlaylists());
        Assert.Equal(99, Config.configUserLevel!.count);
        Assert.Equal(28, Config.Config_daily_reward!.count);
        Assert.Equal(Config.configSongData!.count, Config.ConfigGenreSong!.count);
        // The stored pack version falls to -1 and no longer claims a usable copy.
        Assert.Equal(-1, Prefs.GetInt("PREF_CONFIG_SONGPACK_VERSION"));

        // A well-formed copy is preferred to the shipped playlists, so Old appears, until the
        // changed stamp makes the start drop it.
        File.WriteAllText(copy, "position\tname\tsongIds\n1\tOld\tsong-101\n");
        game.Restart();
        Assert.Equal(["Old"], EditorialPlaylists());
        Prefs.SetString(TableCache.StampPrefKey, "an older build");
        game.Restart();
        Assert.Equal(playlists, EditorialPlaylists());

        static List<string?> EditorialPlaylists() =>
            PlaylistManager.Instance.ConfigPersistentPlaylists!.records.ConvertAll(row => row.name);
    }

    [Fact]
    public void A_zipped_list_is_unpacked_and_no_address_writes_outside_the_cache()
    {
        using var game = LocalServices.StartGame();
        var outcomes = new List<string>();
        LocalServices.Override = path => path.Contains("/fresh/") ? Sound("songs.txt") : null;
        // One address returns a real zip, one says zip but gets plain text, one contains a
        // backslash path, and one has no extension and ends in profile.
        string[] urls = [Deployment.ContentHost + "kid_songdata.txt?type=zip", Host + "nozip.txt?type=zip", Host + @"x\..\escaped",
            Host + "profile"];
        foreach (var url in urls)
        {
            // Each download is waited for before the next begins, so the outcomes stand in the
            // order of the addresses.
            var count = outcomes.Count;
            GlobalService.Instance.StartRoutine(TableDownload.CheckAndLoadConfigSongCoroutine<ConfigSongData>(
                url, "", (_, from) => outcomes.Add(from), (error, _) => outcomes.Add(error.Split(':')[0]), "GM_TEST", true, true));
            game.Until(() => outcomes.Count > count);
        }

        // Only the plain text announced as zip is refused. The error is cut at its first colon,
        // which leaves the fixed part of the message.
        Assert.Equal(["online", "Data invalid", "online", "online"], outcomes);
        Assert.Equal(ShippedTables.Read(ShippedTables.KidSongs), TableCache.Read("kid_songdata_type_zip"));
        // The third address does load, yet no file with this name may appear anywhere below the
        // data folder.
        Assert.Empty(Directory.GetFiles(Files.DataFolder, "*escaped*", SearchOption.AllDirectories));
        Assert.False(File.Exists(Path.Combine(Files.DataFolder, "profile")));
    }

    [Fact]
    public void The_advertisement_a_player_came_through_chooses_the_list()
    {
        using var game = LocalServices.StartGame(prepare: _ =>
        {
            File.WriteAllText(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName), """{"enable_creative_to_product": true}""");
            AppsFlyerHelper.Instance.Status = "Non-organic";
        });
        Config.configsFrb!.kpop_songlist_main = "first";
        // Only a paid install with the ad x gets this list. An organic install, an empty ad id and
        // sample-ad all stay with the first.
        Config.configsFrb.songlist_main = "other";
        (string, string, string)[] cases = [("Organic", "x", "first"), ("Paid", "x", "other"), ("Paid", "", "first"),
            ("Paid", "sample-ad", "first")];
        foreach (var (status, ad, list) in cases)
        {
            AppsFlyerHelper.Instance.Status = status;
            AppsFlyerHelper.Instance.AdId = ad;
            Assert.Equal(list, TableSteps.getSongListUrl());
        }
    }

    [Fact]
    public void The_song_data_test_moves_the_reward_tables()
    {
        using var game = LocalServices.StartGame(prepare: game =>
        {
            game.Expect("Could not re download");
            // Seven rows against the 28 shipped, so the count shows which table was loaded.
            LocalServices.Override = path => path.EndsWith("/days.txt")
                ? Encoding.UTF8.GetBytes(FirstRows(ShippedTables.DailyRewards, 7)) : null;
            // focusOp 1 counts from zero: it picks the second entry of dataJsonStr, which holds
            // the address, and the second name b, which ends the cached file's name. The first
            // entry is empty and would move nothing.
            File.WriteAllText(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName), $$"""
                {"listAllAbtest_2019Jan2": [{"dataVersion": 2, "data": [{"abName": "AB_TEST_SONGDATA", "state": "FOCUS", "applyFor": "all",
                  "focusOp": 1, "eventName": ["a", "b"], "dataJsonStr": "[{}, {\"dailyBonusDataUrl\": \"{{Host}}days.txt\"}]"}]}]}
                """);
        });
        Assert.Equal(7, Config.Config_daily_reward!.count);
        Assert.True(TableCache.Exists("configDailyReward_b"));
        // The chosen entry names no address for the level rewards, and that table must be filled
        // all the same.
        Assert.NotEmpty(Config.Config_Level_Reward!);
    }
}
