/*
 * Plays the friends' ranking end to end: records and sign-ins feed LevelRankingService, whose
 * merged list is read by the tab, rows, song banner and next-goal hint. Tests of the exchange with
 * a server begin with LocalServices.StartGame and sign in through TestAccounts; tests of pure
 * ranking rules begin with a bare GameDriver and let Befriend fill the list. Profile, Prefs and
 * the services are global state, so a test creates its game first, then sets records, then builds
 * or syncs the list. The sync and the fetches run across frames, so results are read after
 * game.Until has seen them finish.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using static Starlume.Game.Tests.Ranking.RankingSamples;

namespace Starlume.Game.Tests.Ranking;

public sealed class FriendRankingTests
{
    /// <summary>
    /// Looked up at each use, because the first test destroys the service's node and goes on with
    /// the instance that exists afterwards.
    /// </summary>
    private static LevelRankingService Service => LevelRankingService.Instance;

    /// <summary>
    /// Follows one pair of players through sign-in, world ranking, rename, server faults, restart
    /// and logout. The steps build on each other: the faults must leave the order [me, friend] that
    /// the 900 points created, and the restart must bring the same order back from the cache file.
    /// </summary>
    [Fact]
    public void Friends_records_arrive_after_a_sign_in_outlast_the_server_and_leave_with_the_account()
    {
        string friend;
        using (var other = LocalServices.StartGame())
        {
            // Recorded before the sign-in, so the sign-in has to carry the score to the server. No
            // step makes the two players friends; having an account on the same server is enough
            // here.
            Profile.UpdateSongDataScore(7101, 1, 4, 800, false, "");
            friend = TestAccounts.SignIn(other);
        }

        using var game = LocalServices.StartGame();
        // The exact lists below need a song that other accounts on the shared server have no
        // record for; an id such as 101, used by many tests, would bring in strangers.
        Profile.UpdateSongDataScore(7101, 0, 2, 300, false, "");
        Profile.UpdateSongDataScore(100001, 3, 6, 300, false, "");
        var me = TestAccounts.SignIn(game);
        game.Until(() => Service.isSyncFinish);
        Assert.Equal([friend, me], Ids("7101"));
        // Places count from zero, so 1 is second, behind the friend's 800. Song 100001 has a
        // record with crown 3, yet it gets no place (-1) and adds nothing to totalCrown.
        Assert.Equal((1, -1, 0), (Service.GetRankMeBySong("7101"), Service.GetRankMeBySong("100001"), Service.playerMe!.totalCrown));
        Profile.UpdateSongDataScore(7101, 1, 4, 900, false, "");
        Assert.Equal(0, Service.GetRankMeBySong("7101"));

        // Must come before the fetch, as the player's world row is expected to carry isVip 1.
        PlayerDataService.Instance.SetVipSubcription((int)VIPSUBCRIPTION_TYPE.WEEK);
        Service.FetchGlobalLeaderboard(7101, "", 900);
        GlobalRankingData? world = null;
        Service.GetGlobalRankingData(true, 100, 0, ranking => world = ranking);
        // Two independent requests are under way, so both the flag and the callback's result are
        // awaited.
        game.Until(() => !Service.fetchingGlobalLeaderboard && world != null);
        var first = Service.globalLeaderboardWithMultiplier!.data![0];
        // Unlike GetRankMeBySong, index_me counts from one: 1 is the top here, where the friends'
        // list says 0.
        Assert.Equal((1, 900, 1), (Service.globalLeaderboardWithMultiplier.index_me, first.score, first.isVip));
        Assert.Contains(world!.data!, player => player.user_id == friend && player.total_crown == 1);

        OpenTab(game);
        var panel = GameDriver.Find<LeaderBoardHomeUGUI>();
        Assert.Contains(panel.listItem, row => row.Node.ActiveInHierarchy && row.currentID == me);
        Profile.facebook_name = "Renamed";
        MessageBus.Annouce(new Message(MessageBusType.SetUsername));
        game.Settle();
        Assert.Contains(panel.listItem, row => row.lblUserName!.Text == "Renamed");
        // Breaks the two requests in turn, so that a failure of either one is shown to bring up
        // the retry view and leave the merged list untouched.
        foreach (var path in (string[])["/friends", "QueryLevelRank"])
        {
            LocalServices.FaultPath = path;
            LocalServices.Fault = ServiceFault.Garbled;
            panel.OnClickRetry();
            game.Until(() => panel.retry.Active);
            Assert.Equal([me, friend], Ids("7101"));
        }

        LocalServices.Fault = ServiceFault.None;
        game.Tap(panel.Node);
        game.Until(() => panel.data.Active);
        game.Tap(panel.Node);
        Assert.Equal(nameof(Scenes.LeaderboardPopup), ViewFramework.CurrentPopup);
        game.Press(Keys.Back);
        game.Until(() => GameDriver.CanReach("Sort"));

        // Simulates a restart: the list in memory goes with the node, and Initial has to fill it
        // again from what was stored.
        Service.Node.DestroyNow();
        Service.Initial();
        game.Until(() => Service.isSyncFinish);
        Assert.True(Service.usingLocalData);
        Assert.Equal([me, friend], Ids("7101"));

        FacebookManager.Instance.FBLogout();
        game.Until(() => panel.login.Active);
        // Logging out must clear both copies. If the cache file stayed, the next start could show
        // the records of an account that has left.
        Assert.Empty(Ids("7101"));
        Assert.False(FileUtilities.IsFileExist(LevelRankingService.CacheFile));

        // Reads the list anew at each call and keeps its order, so the assertions check places as
        // well as membership.
        static IEnumerable<string> Ids(string song) => Service.infoAllSong.GetListPlayerBySongId(song).Select(row => row.player_id);
    }

    [Fact]
    public void The_boards_know_what_friends_have_played_since_the_sign_in()
    {
        using var game = LocalServices.StartGame();
        // This friend has an account but no game of its own, so its record can be put on the
        // server after the player's first sync is over.
        var friend = LocalServices.Server.Accounts.Create(new(Guid.NewGuid().ToString()), TestAccounts.NewName(),
            TestAccounts.Passphrase).AccountId;
        TestAccounts.SignIn(game);
        game.Until(() => Service.isSyncFinish);
        var record =
            JsonMapper.General.Write(new OnePlayerRankingData { id = friend, new_rank = new() { ["101"] = new() { score = 900 } } });
        LocalServices.Server.Store.Execute($"INSERT INTO public_records VALUES ({friend}, {record})");
        // Passes the minute during which a cloud call is reused; opening the tab sooner could be
        // answered with the earlier result.
        game.Run(61);
        OpenTab(game);
        game.Until(() => Service.infoAllSong.GetListPlayerBySongId("101").Exists(row => row.player_id == friend && row.score == 900));

        game.Tap("HomeTab");
        game.Run(61);
        LocalServices.FaultPath = "/friends";
        LocalServices.Fault = ServiceFault.Garbled;
        OpenTab(game);
        // A fixed second gives the garbled answer time to arrive. Success leaves the page as it
        // was, so there is no change to wait for.
        game.Run(1);
        Assert.True(GameDriver.Find<LeaderBoardHomeUGUI>().data.Active);
    }

    [Fact]
    public void A_childs_games_change_neither_the_accounts_places_nor_show_its_friends()
    {
        using var game = LocalServices.StartGame();
        Profile.UpdateSongDataScore(101, 0, 2, 300, false, "");
        var me = TestAccounts.SignIn(game);
        game.Until(() => Service.isSyncFinish);
        PlayerDataService.Instance.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
        // From here the same profile plays as the child. The 900 points and crown 2 that follow
        // must stay out of the account's list, totalCrown and first_score, which remains 300.
        Prefs.SetInt(KidModeController.PREF_KID_MODE, 1);
        Profile.UpdateSongDataScore(101, 2, 5, 900, false, "");
        GlobalService.Instance.UpdateBestScore(101, "", 900);
        Assert.Empty(Service.infoAllSong.GetListPlayerBySongId("101"));
        Assert.Null(NextGoal.Find("101", 900));
        Assert.Equal(0, Service.LoadPlayerMe().totalCrown);
        Assert.Equal(300, Profile.first_score);

        Prefs.SetInt(KidModeController.PREF_KID_MODE, 0);
        // Picks the row by id, since other accounts on the shared server may have a record for
        // song 101 too.
        Assert.Equal(300, Assert.Single(Service.infoAllSong.GetListPlayerBySongId("101"), row => row.player_id == me).score);
        GlobalService.Instance.UpdateBestScore(101, "", 300);
        game.Until(() => LocalServices.Requests.Any(path => path.Contains("SongScoreUpdate")));
        // Exactly one request proves that the 900 reported in kid mode was not sent; otherwise it
        // would be counted beside the 300.
        Assert.Single(LocalServices.Requests, path => path.Contains("SongScoreUpdate"));
    }

    [Fact]
    public void Newer_records_of_the_friends_do_not_hide_whom_the_game_has_passed()
    {
        using var game = new GameDriver();
        Profile.SetSongData("101", new(101, 0, 1, 300, 300, false, ""));
        // Gives the order 600, 300 (the player), 200, which RememberRanks stores. Rebuilding the
        // list afterwards must not overwrite it: with 700 the player is first, and comparing with
        // the stored place still yields friend0, who has 600.
        Befriend(game, 600, 200);
        Service.RememberRanks("101");
        Befriend(game, 600, 200);
        Profile.UpdateSongDataScore(101, 0, 2, 700, false, "");
        Befriend(game, 600, 200);
        Assert.Equal("friend0", Service.GetYouBeatPlayerBySong("101")?.player_id);
    }

    [Fact]
    public void A_call_is_shared_by_its_key_for_a_minute_unless_forced()
    {
        using var game = new GameDriver();
        var first = Ask("GetEachSongTop100|12");
        Assert.NotSame(first, Ask("GetEachSongTop100|13"));
        // Key 12 is held by a SongRankingGlobal call at this point. Asking for it as
        // GlobalRankingData gives null rather than an object of the other type.
        Assert.Null(CloudFunctionCache.CallFunctionAsync<GlobalRankingData>("Other|12", []));
        Age(59);
        // The part after the bar decides: another function name with 12 gets the same call, while
        // 13 got its own.
        Assert.Same(first, Ask("GetSongLeadMult|12"));
        var forced = Ask("GetEachSongTop100|12", force: true);
        Assert.NotSame(first, forced);
        Age(59);
        Assert.Same(forced, Ask("GetEachSongTop100|12"));
        // Brings the forced call to 60.1 seconds, just past the limit; at 59 it was still shared.
        // The forced call had replaced the first one and started a new minute.
        Age(1.1);
        Assert.NotSame(forced, Ask("GetEachSongTop100|12"));

        static object? Ask(string name, bool force = false) => CloudFunctionCache.CallFunctionAsync<SongRankingGlobal>(name, [], force);

        // Moves the stored request times back instead of waiting. Entries are replaced by index,
        // as the list is changed while it is walked.
        static void Age(double seconds)
        {
            var calls = CloudFunctionCache.listCachedCalls;
            for (var i = 0; i < calls.Count; i++) calls[i] = calls[i] with { timeRequest = calls[i].timeRequest - seconds };
        }
    }

    [Fact]
    public void Ties_and_the_window_around_the_player_follow_their_rules()
    {
        using var game = new GameDriver();
        // Listed in the expected order: score first, then crown, so "few" comes last despite 6
        // stars. With equal crowns, "implied" without stars still precedes 4 stars, and a full tie
        // goes by name in descending order.
        InfoPlayerInSong[] rows = [Row("more", 0, 1, 501), Row("implied", 2, 0, 500), Row("zed", 2, 4, 500), Row("abe", 2, 4, 500),
            Row("few", 1, 6, 500)];
        // Order is a stable sort and the input is reversed, so "abe" would stay before "zed" if
        // the comparer called them equal.
        Assert.Equal(rows, rows.AsEnumerable().Reverse().Order(new CompareInfoPlayerInSong()));

        Profile.facebook_id = "m";
        // The window holds at most three users with the player in the middle, shifted inwards at
        // either end: "abmcd" gives "bmc" and rank 3, "mabc" gives "mab" and rank 1. Without the
        // player it is empty, and IndexOf's -1 becomes rank 0.
        foreach (var (board, window) in new[] { ("m", "m"), ("am", "am"), ("mabc", "mab"), ("abmcd", "bmc"), ("abcdm", "cdm"), ("abc", "") })
        {
            var around = FriendsPanel.GetListUserAroundMe([.. board.Select(id => new OnePlayerRankingData { id = $"{id}" })], out var rank,
                out _);
            Assert.Equal((window, board.IndexOf('m') + 1), (string.Concat(around.Select(user => user.id)), rank));
        }

        static InfoPlayerInSong Row(string name, int crown, int star, int score) => new(name, name, crown, star, score, 0, 1, 1, 0, "");
    }

    [Fact]
    public void A_refilled_row_asks_only_for_the_picture_of_its_last_player()
    {
        using var game = LocalServices.StartGame();
        var id = TestAccounts.SignIn(game);
        var row = Template.Find("Ranking/PlayerRow").Build(null).Need<GlobalLeaderBoardItem_UI>();
        // A player without a name in third place: the label falls back to "Unknown" and the colour
        // is imgBGIndex[2], so the array is indexed by rank minus one.
        row.InitUI(3, new OnePlayerRankingData { id = "earlier", country = "de" });
        Assert.Equal(("Unknown", row.imgBGIndex[2], true, 0),
            (row.lblUserName!.Text, row.iconTop.Color, row.flagParent!.Active, row.vsMe.Index));
        row.Node.Active = false;
        // Refilled before a frame has run, as a recycled row is. Rank 4 takes the last colour,
        // "../x" gives no flag, and the id of the signed-in player switches vsMe to 1.
        row.InitUI(4, new GlobalRankingPlayer { user_id = id, country = "../x" });
        row.Node.Active = true;
        game.Until(() => row.avatar.Sprite != row.defaultAvatar);
        Assert.Equal((row.imgBGIndex[^1], false, 1), (row.iconTop.Color, row.flagParent.Active, row.vsMe.Index));
        Assert.DoesNotContain(LocalServices.Requests, path => path.Contains("earlier"));
    }

    [Fact]
    public void Friends_ahead_take_turns_on_the_banner_and_ride_on_a_tile()
    {
        using var game = new GameDriver();
        Profile.SetSongData("101", new(101, 0, 1, 90, 90, false, ""));
        Befriend(game, 80, 110, 100, 140, 600, 900);
        var core = game.PlaySong();
        var marks = GameDriver.Find<ProgessFriendPointInTile>();
        var (banner, score) = (marks.bannerFriend, GameDriver.Find<IncreaseScoreInGame>());
        // 100 is too close to the player's own 90, and 110 to 100.
        Assert.Equal([140, 600, 900], marks.listPlayer.Select(row => row.score));
        // The friend with 140 is the fourth score given to Befriend, hence Names[3], "Oksana".
        Assert.Equal((true, "Oksana", "140"), (banner.Node.Active, banner.lbName.Text, banner.lbScore.Text));
        Assert.Equal(0, marks.tileIndexCheck);

        // Lifts the total to exactly 140. Drawing level is enough for the banner to move on to
        // 600.
        score.AddScoreToGame(140 - Counter.score);
        Assert.Equal("600", banner.lbScore.Text);
        new ScriptedPlayer(game.Host, core).PlayUntil(() => marks.tileIndexCheck == 1, seconds: 10);
        var bearer = Assert.Single(SceneTree.FindAll<TileShort>(), tile => tile.avtRer.Alive() && tile.avtRer.Node.ActiveInHierarchy);
        Assert.Equal(bearer.globalIndex, marks.indexShowAudio);

        SocialSdk.LogOut();
        Profile.SetSongData("101", new(101, 0, 1, 250, 250, false, ""));
        // Run again by hand because the targets are chosen in this call; changing the login or the
        // best score alone does not alter the banner. Without friends, the player's own 250 is the
        // target.
        marks.OnInitFriendCtrl();
        Assert.Equal(("You", "250"), (banner.lbName.Text, banner.lbScore.Text));
        GlobalService.Instance.SetPlayMode(GAME_PLAY_MODE.DAILY_QUEST);
        marks.OnInitFriendCtrl();
        Assert.False(banner.Node.Active);
    }

    [Fact]
    public void A_lost_game_names_the_next_goal_in_the_shipped_popup()
    {
        using var game = new GameDriver();
        Profile.SetSongData("101", new(101, 0, 1, 700, 700, false, ""));
        // Nobody taps the tiles, so the song is lost and the popup follows.
        game.PlaySong();
        game.WaitFor(Scenes.ContinuePopupABApr1);
        Assert.Equal(700 - Counter.score, GameDriver.Find<NextRankHint>().textNextScore.Value);
    }

    [Fact]
    public void The_next_goal_is_the_first_of_tournament_own_best_world_and_friends()
    {
        using var game = new GameDriver();
        Profile.SetSongData("101", new(101, 0, 1, 700, 700, false, ""));
        Befriend(game, 3000, 1500, 1200);
        // A Highscore goal carries the points still missing, 700 - 400 = 300, whereas a
        // Leaderboard goal carries the score to beat and its place, counted from one.
        Assert.Equal(new(GoalKind.Highscore, 300), NextGoal.Find("101", 400));
        Assert.Equal(new(GoalKind.Leaderboard, 1200, 3), NextGoal.Find("101", 700));
        // Equalling 1500 counts as having passed it, so the goal is the place above; at 3000
        // nobody is left and the result is null.
        Assert.Equal(new(GoalKind.Leaderboard, 3000, 1), NextGoal.Find("101", 1500));
        Assert.Null(NextGoal.Find("101", 3000));

        var list = new SongRankingGlobal { index_me = 2, data = [new() { score = 1000 }] };
        Answer(_ => new CloudResultData<SongRankingGlobal> { result = list });
        Service.FetchGlobalLeaderboard(101, "", 700);
        game.Until(() => !Service.fetchingGlobalLeaderboard);
        // With a world list for this song, its row of 1000 goes before the friend's 1200. At 850
        // the friend is the goal again, and song 102 has neither list nor record.
        Assert.Equal(new(GoalKind.Leaderboard, 1000, 1), NextGoal.Find("101", 799));
        Assert.Equal(new(GoalKind.Leaderboard, 1200, 3), NextGoal.Find("101", 850));
        Assert.Null(NextGoal.Find("102", 799));

        Profile.appsflyer_id = "me";
        TournamentPopup.ranks = [new() { score = 900 }, new() { score = 440 }, new() { appsflyer_id = "me", score = 100 }];
        Prefs.SetString(APIRankingController.TOUR_END_TIME, Clock.Now.AddDays(1).ToString("o"));
        // The nearest tournament score above 400 is 440 in second place, and it goes before the
        // player's own best while the end time lies ahead. Once that time has passed, the same
        // ranks are ignored.
        Assert.Equal(new(GoalKind.Tournament, 440, 2), NextGoal.Find("101", 400));
        Prefs.SetString(APIRankingController.TOUR_END_TIME, Clock.Now.AddDays(-1).ToString("o"));
        Assert.Equal(GoalKind.Highscore, NextGoal.Find("101", 400)!.Kind);
    }
}
