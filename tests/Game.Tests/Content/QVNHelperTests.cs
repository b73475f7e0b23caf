/*
 * Checks QVNHelper, which searches the service's songs, keeps those found in a cache, and removes
 * withdrawn ones from the main list. Start brings up a game with the local services and returns
 * once the sign-in has succeeded. Tests then steer the services through Fault, FaultPath and
 * Override, and wait for callbacks with WhileTimeStandsStill, mostly through Await or Songs. The
 * helper, the song table and the stored data are shared state, so a restart, ClearQvnState and
 * RefreshQvn show what outlasts a new start or another catalogue.
 */
using System.Text;
using Music.QVN;
using Starlume.Engine;
using static Starlume.Game.Tests.LocalServices;

namespace Starlume.Game.Tests.Content;

public class QVNHelperTests
{
    private static QVNHelper Helper => QVNHelper.Instance;
    /// <summary>
    /// Not held in a variable by most tests, because a restart or a downloaded song list replaces
    /// the table.
    /// </summary>
    private static ConfigSongData Table => ConfigManager.Instance.configSongData!;

    [Fact]
    public void A_song_that_only_the_service_has_is_found_and_played_and_stays_playable_offline()
    {
        using var game = Start();
        var shipped = GameDriver.Song(102);
        // Taken out of the game's own list, so the song can only come from the service.
        Drop(shipped);
        var answers = new List<string>();
        List<ConfigSongDataItem>? found = null;
        Helper.SearchSong("ode", "", null, (_, _, _, keyword) => answers.Add(keyword));
        // This frame lets the first search go out. The next two follow each other without a frame,
        // so "replaced" is superseded and must call neither its success nor its error callback.
        World.Frame(0);
        Helper.SearchSong("replaced", "", answers.Add, (_, _, _, keyword) => answers.Add(keyword));
        Helper.SearchSong("korob", "", null, (songs, _, _, _) => found = songs);
        WhileTimeStandsStill(() => found != null);
        Assert.Equal(["ode"], answers);
        // A different object shows that the song was built from the service's record.
        Assert.NotSame(shipped, Assert.Single(found!));
        Helper.CheckSongSearchForCache(found!);

        Play(game, found![0]);
        // The exact list also shows that each file was requested only once.
        Assert.Equal(["/songs/korobeiniki.mid", "/songs/korobeiniki.ogg"], LocalServices.Requests.Where(path => path.Contains("korob")));

        game.Restart();
        Device.IsForcedOffline = true;
        // The restart has filled the main list again, so the song is dropped a second time.
        Drop(GameDriver.Song(102));
        var cached = Helper.GetSongDataFromCache(0, "song-102")!;
        // Without its URLs only the service's files can play.
        cached.urlNoteData = cached.urlAudioFile = "";
        Play(game, cached);
    }

    [Fact]
    public void Playlists_come_page_by_page_once_and_from_the_package_without_the_service()
    {
        using var game = Start();
        var pages = 0;
        // Two requests for the same page are made before an answer can come. Both are answered,
        // yet the cache holds 3 songs, not 6.
        Helper.GetSongByPlaylist("drama", 3, (_, _, _) => pages++);
        Helper.GetSongByPlaylist("drama", 3, (_, _, _) => pages++);
        WhileTimeStandsStill(() => pages == 2);
        Assert.Equal((3, false), (Helper.CachePlaylists["drama"].Count, Helper.CachePlaylists["drama"].isCompleted));
        while (!Helper.CachePlaylists["drama"].isCompleted) Fetch("drama");
        // Once the playlist is complete, a further request gives the whole list, in the order of
        // the embedded one.
        Assert.Equal(GameService.LoadEmbeddedPurePlaylist("drama")!.data.Select(song => song.id),
            Fetch("drama").Songs!.Select(song => song.qvnID));

        // With the service stopped, "night" can be answered from the package. "genre-folk" has no
        // such fallback: it reports an error and leaves no entry in the cache.
        LocalServices.Fault = ServiceFault.Stopped;
        Assert.Contains(GameDriver.Song(113), Fetch("night").Songs!);
        Assert.NotNull(Fetch("genre-folk").Error);
        Assert.DoesNotContain("genre-folk", Helper.CachePlaylists.Keys);

        static (List<ConfigSongDataItem>? Songs, string? Error) Fetch(string id) =>
            Await<(List<ConfigSongDataItem>?, string?)>(done => Helper.GetSongByPlaylist(id, 3, (songs, _, error) => done((songs, error))));
    }

    [Fact]
    public void Genres_artists_and_recommendations_answer_and_an_unreadable_record_fails_only_a_search()
    {
        using var game = Start();
        // Song 104 is left to the service alone; the folk searches below depend on that.
        Drop(GameDriver.Song(104));
        Assert.All(GenreController.SortedGenre!.Where(info => info.genre != QVNHelper.OTHER_GENRE),
            info => Assert.InRange(Songs(done => Helper.SearchByGenre(info.genre, "", null, done)).Count, 4, 50));
        Assert.Contains(Songs(done => Helper.SearchByGenre("folk", "", null, done)), song => song.id == 104);
        var others = Songs(done => Helper.SearchExcludeGenres(["folk"], "", null, done));
        Assert.Equal((true, false), (others.Exists(song => song.id == 101), others.Exists(song => song.id == 104)));
        Assert.NotEmpty(Songs(done => Helper.GetRecommendSongsById("song-101", null, done)));
        // An empty list of ids is still answered, with an empty list.
        Assert.Empty(Songs(done => Helper.GetSongsByIds([], null, done, 10)));
        var artist = Await<QVNCache>(done => Helper.GetSongsByArtistId("ludwig-van-beethoven", 50, (entry, _, _) => done(entry!)));
        Assert.Equal((true, 101), (artist.isCompleted, artist[0].id));

        game.Expect("correct format");
        // The override gives song-101 the id "x", which is no number. A request by ids leaves that
        // record out and still returns 102, while a search reports the error.
        QVNSDK.Instance.SetOverrideData("qvn_id,id\nsong-101,x", SongReaderCSV.Delimiter.Comma);
        Assert.Equal([102], Songs(done => Helper.GetSongsByIds(["song-101", "song-102"], null, done, 10)).Select(song => song.id));
        Assert.Contains("correct format", Await<string>(done => Helper.SearchSong("ode", "", done, (_, _, _, _) => { })));

        // Running on for 10.1 seconds gives the cache time to be stored before the kill. Offline,
        // the search then returns just 104, the song that was missing from the main list when it
        // was found.
        game.Run(10.1);
        game.Restart(kill: true);
        Device.IsForcedOffline = true;
        Assert.Equal([104], Songs(done => Helper.SearchByGenre("folk", "", null, done)).Select(song => song.id));
    }

    [Fact]
    public void Only_songs_that_the_service_has_withdrawn_leave_the_list_and_the_cache()
    {
        var isOffline = false;
        // The captured flag is read again at each restart, which lets one test move between online
        // and offline starts.
        using var game = LocalServices.StartGame(prepare: _ => Device.IsForcedOffline = isOffline);
        WhileTimeStandsStill(() => Helper.CurrentInitState == InitState.Successful);
        var count = Table.count;
        // The service does not know this id, so a proper check must remove song 103.
        GameDriver.Song(103).qvnID = "withdrawn";
        // One cached song is unknown to the service, the other is offered under song-101.
        Helper.CheckSongSearchForCache([new() { qvnID = "gone" }, new() { id = 900, qvnID = "song-101" }]);
        // The failures come first: the check at the top of each round shows that the stopped and
        // the garbled service removed nothing. Only the last round may remove songs.
        foreach (var fault in (ServiceFault[])[ServiceFault.Stopped, ServiceFault.Garbled, ServiceFault.None])
        {
            Assert.Equal((count, 2), (Table.count, Helper.cacheSearchSong.Count));
            LocalServices.Fault = fault;
            Await<SdkResponse<ISearchSongResponse>>(done =>
            {
                QVNSDK.Instance.OnResponse_SearchSong.Add(done);
                Helper.FilterOfflineCache();
            });
            Helper.SaveCacheSearch();
            // A cached song with an id is filed under it, here "900"; one without is filed under
            // its qvnID.
            if (fault == ServiceFault.None) Assert.Equal(["900"], Helper.cacheSearchSong.Keys);
            // The earlier outcome is cleared so that the main list is checked again in this round,
            // under the current fault.
            Helper.ClearQvnState();
            Helper.RefreshQvn(Helper.FilterMainSongList, null);
            WhileTimeStandsStill(() => Helper.FilterFinished);
        }

        Assert.Equal((count - 1, null), (Table.count, Table.GetSongDataItemById(103)));

        // A new list of songs comes while nobody can say whether the song is offered again.
        var old = Table;
        (LocalServices.Fault, LocalServices.FaultPath) = (ServiceFault.Stopped, "/license");
        // A differing stored value makes the download take the list as new, which replaces the
        // table.
        Prefs.SetString(TableSteps.MainSongListPrefKey, "an older list");
        TableSteps.DownloadSongConfigOTA();
        game.Until(() => Table != old && Helper.FilterFinished);
        // The new table would bring song 103 back; it stays out because the withdrawal was
        // remembered.
        Assert.Equal((count - 1, null), (Table.count, Table.GetSongDataItemById(103)));
        LocalServices.Fault = ServiceFault.None;
        isOffline = true;
        game.Restart();
        Assert.Equal((count - 1, null), (Table.count, ConfigManager.Instance.ConfigSongDataSummary.GetSongDataItem(103)));

        // The service offers it again.
        isOffline = false;
        // The start has loaded the song with its shipped qvnID again. The service confirms that
        // one, which lifts the remembered withdrawal.
        game.Restart();
        WhileTimeStandsStill(() => Helper.FilterFinished);
        Assert.Equal(count, Table.count);
    }

    /// <summary>
    /// Only a body with a data list counts as an answer. An empty list is a valid one and withdraws
    /// the whole table, whereas a missing list changes nothing.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("""{ "status": "ok" }""", false)]
    [InlineData("""{ "total": 0, "data": [] }""", true)]
    public void An_answer_without_a_list_withdraws_nothing(string body, bool withdraws)
    {
        using var game = Start();
        var count = Table.count;
        // Null leaves other paths to their usual answers.
        LocalServices.Override = path => path.EndsWith("/license") ? Encoding.UTF8.GetBytes(body) : null;
        Helper.FilterMainSongList();
        WhileTimeStandsStill(() => Helper.FilterFinished);
        Assert.Equal(withdraws ? 0 : count, Table.count);
    }

    [Fact]
    public void A_long_list_is_checked_in_batches_and_the_last_answer_ends_the_filter()
    {
        using var game = Start();
        var count = Table.count;
        // Fills the table up to 230 records with songs the service does not know; the check takes
        // three requests for them.
        Table.records.AddRange(Enumerable.Range(0, 230 - count).Select(i => new ConfigSongDataItem { id = 9000 + i, qvnID = $"gone-{i}" }));
        var finished = new List<bool>();
        // Notes the state at each answer. Just the third may see the filter finished, or songs of
        // a later batch would be missed.
        QVNSDK.Instance.OnResponse_LicenseCheck.Add(_ => finished.Add(Helper.FilterFinished));
        Helper.FilterMainSongList();
        WhileTimeStandsStill(() => Helper.FilterFinished);
        Assert.Equal([false, false, true], finished);
        Assert.Equal(count, Table.count);
    }

    [Fact]
    public void A_check_without_an_answer_does_not_hold_up_that_of_the_next_catalogue()
    {
        using var game = Start();
        // The first check stays unanswered while the catalogue changes.
        LocalServices.Fault = ServiceFault.Slow;
        Helper.FilterMainSongList();
        Assert.False(Helper.FilterFinished);
        Helper.ClearQvnState();
        // An empty table needs no request, so the filter ends at once, provided the pending check
        // no longer counts.
        Table.records.Clear();
        Helper.FilterMainSongList();
        Assert.True(Helper.FilterFinished);
    }

    [Fact]
    public void A_fresh_song_outlasts_a_change_of_mode_and_a_start_in_kid_mode()
    {
        using var game = Start("""
            { "listAllAbtest_2019Jan2": [{ "dataVersion": 2, "data": [{ "abName": "AB_KID_MODE", "state": "FOCUS", "applyFor": "all" }] }] }
            """);
        // The song has no id, so "fresh" is its key in the cache; the next line records a
        // downloaded file for it.
        Helper.CheckSongSearchForCache([new() { qvnID = "fresh" }]);
        Helper.GetCacheSongData.UpdateSongIdSlotIdLocalName("fresh", "slot", "fresh.ogg", "");
        Helper.SaveCacheSearch();
        // The save runs in the background and has to be finished before the state is cleared.
        WhileTimeStandsStill(() => !Background.IsBusy);
        Helper.ClearQvnState();
        // An answer that comes in between, and the window is closed.
        Helper.CheckSongSearchForCache([new() { qvnID = "late" }]);
        Helper.OnAppPause(true);
        Helper.RefreshQvn(null, null);
        // Only what was saved before the clearing comes back. "late" arrived in between and must
        // not be stored over it, even by the pause.
        Assert.Equal(["fresh"], Helper.cacheSearchSong.Keys);

        WhileTimeStandsStill(() => !Background.IsBusy);
        // Kid mode needs three things together: the subscription, the preference and the test
        // switched on in the remote configuration above.
        PlayerDataService.Instance.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
        Prefs.SetInt("PREF_KID_MODE", 1);
        Assert.True(ABTestManager.Instance.IsABTestKidMode);
        // One step of the iterator is enough to pass the point where the cache could be lost; true
        // means that it has not ended.
        Assert.True(TableSteps.LoadKidCatalogue().MoveNext());
        Assert.Equal(["fresh"], Helper.cacheSearchSong.Keys);
        // A new CacheSongService reads the stored record, so the file name must have been saved
        // and not just held in memory.
        Assert.Equal("fresh.ogg", new CacheSongService().GetLocalFileNameBySongIdAndSlotId("fresh", "slot", ""));
    }

    [Fact]
    public void Songs_that_come_while_a_child_plays_stay_out_of_kid_mode()
    {
        using var game = Start();
        PlayerDataService.Instance.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
        Prefs.SetInt("PREF_KID_MODE", 1);
        game.Restart();
        WhileTimeStandsStill(() => Helper.CurrentInitState == InitState.Successful);
        // Choosing a song to play brings further songs into the search cache.
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(118), "", GAME_PLAY_MODE.NORMAL, "");
        WhileTimeStandsStill(() => Helper.cacheSearchSong.Count > 0);
        var other = Helper.cacheSearchSong.Values.First();
        // The song is in the cache but hidden while kid mode is on. Once it is off the same object
        // is returned, so the song was filtered and not removed.
        Assert.Null(GlobalService.Instance.GetSongByQvnID(other.qvnID));

        Prefs.SetInt("PREF_KID_MODE", 0);
        Assert.Same(other, GlobalService.Instance.GetSongByQvnID(other.qvnID));
    }

    [Fact]
    public void The_remote_configuration_switches_the_catalogue_and_overrides_songs()
    {
        // The override is a CSV table sent as Base64; it gives song-101 a single recommendation.
        var table = Convert.ToBase64String(Encoding.UTF8.GetBytes("qvn_id,reco_song_ids\nsong-101,song-105"));
        using var game = Start($$"""{ "qvn_override_song_data": "{{table}}" }""");
        Assert.Equal([105], Songs(done => Helper.GetRecommendSongsById("song-101", null, done)).Select(song => song.id));

        var catalogue = ABTestManager.Instance.ABTestKWR;
        // Switches the alternate catalogue on in the running game; CheckSwitchingAccessKey then
        // has to act on it.
        catalogue.enable = true;
        Helper.CheckSongSearchForCache([new() { qvnID = "found" }]);
        Helper.CheckSwitchingAccessKey();
        WhileTimeStandsStill(() => Helper.CurrentBGMSlotId == QVNHelper.BGM_SlotID_KWR);
        // The cached song survives the change of catalogue.
        Assert.Equal(["found"], Helper.cacheSearchSong.Keys);
        Assert.EndsWith("ode_to_joy.jpg",
            Await<DownloadInfo>(done => Helper.DownloadSongImage("song-101", "", null, null, done)).localPath);

        // A song has to have been played first, as the recommendations start from the recent ones.
        // Song 104 is folk, and so is the first suggestion.
        PlayerDataService.Instance.AddSongPlayed(104, GameDriver.Song(104).qvnID);
        GlobalService.Instance.FetchArbeloRecommend(catalogue.recommendAPI!, catalogue.limitRecentID);
        WhileTimeStandsStill(() => GlobalService.Instance.arbeloRecommends.Count > 0);
        Assert.Equal("Folk", GlobalService.Instance.arbeloRecommends[0].genre);

        game.Restart();
        // Checked without waiting: the new start already begins with the other catalogue's key.
        Assert.Equal("starlumeother", QVNSDK.Instance.AccessKey);
    }

    [Fact]
    public void Testers_can_choose_the_alternate_catalogue_whose_songs_bring_recommendations()
    {
        using var game = Start();
        // Manual mode has to be on before the choice, and the restart applies both.
        GM_ABTest.SetManual(true);
        GM_ABTest.Choose(ABName.AB_KWR, 0);
        game.Restart();
        WhileTimeStandsStill(() => Helper.CurrentBGMSlotId == QVNHelper.BGM_SlotID_KWR);
        // With the minimum at 0, one played song is enough to bring recommendations.
        ABTestManager.Instance.ABTestKWR.minSongStartForRecommend = 0;
        PlayerDataService.Instance.AddSongPlayed(104, GameDriver.Song(104).qvnID);
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(105), "", GAME_PLAY_MODE.NORMAL, "");
        WhileTimeStandsStill(() => GlobalService.Instance.arbeloRecommends is { Count: > 0 });
    }

    [Fact]
    public void The_chosen_catalogue_is_taken_though_the_first_sign_in_fails()
    {
        var fault = ServiceFault.None;
        // The fault is set again at each start and limited to the sign-in path. The first start is
        // healthy, the second fails.
        using var game = LocalServices.StartGame(prepare: _ => (LocalServices.Fault, LocalServices.FaultPath) = (fault, "/init"));
        GM_ABTest.SetManual(true);
        GM_ABTest.Choose(ABName.AB_KWR, 0);
        fault = ServiceFault.Garbled;
        game.Restart();
        game.Until(() => Helper.CurrentInitState == InitState.Failed, 60);
        game.Run(0.5);
        // The service recovers without another restart, so the helper must try again by itself and
        // then still switch to the chosen catalogue.
        LocalServices.Fault = ServiceFault.None;
        game.Until(() => Helper.CurrentBGMSlotId == QVNHelper.BGM_SlotID_KWR, 60);
    }

    [Fact]
    public void Spans_follow_the_stored_settings_and_a_preview_is_a_listening_session()
    {
        using var game = new GameDriver();
        // Before any settings arrive, both a span and its child are created.
        Assert.NotNull(Helper.CreateChildActivity("step", Helper.CreateActivity("loading_screen")));
        Helper.UpdateObservability(new() { enable = true, events = [new() { name = "never" }, new() { name = "always", percent = 100 }] });
        // Null must not wipe the settings stored just before; the restart shows that they are
        // still there.
        Helper.UpdateObservability(null);
        game.Restart();
        // An event that is not listed and one without a percentage give no span; 100 percent gives
        // one.
        Assert.Equal([false, false, true],
            ((string[])["loading_screen", "never", "always"]).Select(name => Helper.CreateActivity(name) != null));

        var log = EventLog.Listen();
        PlaySongPreviewManager.Instance.PlayPreview(GameDriver.Song(102));
        WhileTimeStandsStill(() => Sent("start"));
        // Resetting the preview has to end the session that PlayPreview began.
        PlaySongPreviewManager.Instance.Reset();
        game.Until(() => Sent("end"));

        bool Sent(string what) => log.Lines.Exists(line => line.Contains("AnalyticsSdk: content_playback_session_" + what));
    }

    private static GameDriver Start(string? remoteConfig = null)
    {
        var game = LocalServices.StartGame(prepare: _ =>
        {
            if (remoteConfig != null) Files.Write(Path.Combine(Files.DataFolder, RemoteConfigFile.FileName), remoteConfig);
        });
        // With a remote configuration the sign-in alone is not enough: without the second
        // condition a test could run before its own settings have arrived.
        WhileTimeStandsStill(
            () => Helper.CurrentInitState == InitState.Successful && (remoteConfig == null || QVNSDK.Instance.IsFirebaseConfigFetched));
        return game;
    }

    /// <summary>
    /// The song is looked up in two places, the table's index and the summary's main list, so it
    /// has to leave both to count as unknown.
    /// </summary>
    private static void Drop(ConfigSongDataItem song)
    {
        Table.RemoveFromIndex(song);
        ConfigManager.Instance.ConfigSongDataSummary.RemoveSongFromMainList(song.id);
    }

    private static void Play(GameDriver game, ConfigSongDataItem song)
    {
        GameDriver.ChooseSong(song);
        // The start tile can be tapped only once the song is loaded, so success means that its
        // files were found.
        game.Until(game.TapStartTile, what: "The start tile");
    }

    /// <summary>
    /// Keeps only the songs from the search callback.
    /// </summary>
    private static List<ConfigSongDataItem> Songs(Action<OnSearchSuccessDelegate<ConfigSongDataItem>> start) =>
        Await<List<ConfigSongDataItem>>(done => start((songs, _, _, _) => done(songs)));

    private static T Await<T>(Action<Action<T>> start)
    {
        // Answers are collected in a list, so a callback that has fired twice by then fails the
        // test instead of passing unseen.
        var answers = new List<T>();
        start(answers.Add);
        WhileTimeStandsStill(() => answers.Count > 0);
        return Assert.Single(answers);
    }
}
