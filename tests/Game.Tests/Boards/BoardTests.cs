/*
 * Drives whole games through the song, player and daily boards and checks what a player would see.
 * Some tests run on a plain GameDriver with prepared data, others on LocalServices, whose Fault
 * and FaultPath decide which requests go wrong. Scores are mostly written straight into the
 * profile or the Counter instead of being played. Since loading is asynchronous, tests wait with
 * Until before they look, and the order of fault, request and wait is what gives each test its
 * meaning.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Ranking;

namespace Starlume.Game.Tests.Boards;

public sealed class BoardTests
{
    private static PlayerDataModel Profile => RankingSamples.Profile;
    /// <summary>
    /// Searches the scene anew at each use, so it follows a popup that was closed and opened again.
    /// Single throws when no board or more than one is working, so read it while exactly one is
    /// open.
    /// </summary>
    private static SongLevelRanking Board => SceneTree.FindAll<SongLevelRanking>().Single(board => board.IsWorking);

    /// <summary>
    /// The own 640 lies between the friends' 1000 and 450, which puts the player second. The visit
    /// to the worldwide tab in between must not disturb those rows.
    /// </summary>
    [Fact]
    public void Friends_are_ranked_with_plain_names_and_stay_after_a_change_of_tab()
    {
        using var game = new GameDriver();
        Profile.SetSongData("101", new(101, 0, 2, 640, 640, false, ""));
        RankingSamples.Befriend(game, 1000, 450);
        // The name changes after the friends were set up, so the own row and the friend list must
        // both pick up the current name rather than an earlier one.
        Profile.facebook_name = "Renamed";
        game.Open(Scenes.LevelRanking, GameDriver.Song(101));
        game.Tap("GlobalTab");
        // The worldwide request has to end in its error first. Going back to the friends while it
        // is still running would not show whether a late failure spoils their list.
        game.Until(() => Board.currState == StateRequestServer.ERROR);
        Assert.Equal((false, "312"), (Board.loadingObj.Active, Board.lbMess.Key));
        game.Tap("FriendsTab");
        var rows = Enumerable.Range(0, 3).Select(i => Board.listView.mLoopListView.RowAt(i)!.Need<LevelRankingSongItemView_UI>()).ToList();
        // Each row is turned into one string of name, kind of icon and number of lit icons. An
        // icon counts as lit when its colour is white, and the first icon's sprite tells crown
        // from star.
        Assert.Equal(["Mirabel crown 2", "Renamed star 2", "<b>Bold</b> star 2"], rows.Select(row =>
            $"{row.lblUserName!.Text} {(row.starBar[0].Sprite == row.starAndCrown[1] ? "crown" : "star")} {row.starBar.Count(icon => icon.Color == Color.White)}"));
        Assert.False(rows[2].lblUserName!.HasMarkup);
        Assert.Equal("2", Board.meRanking.lbIndex.Text);
        Assert.Contains(LevelRankingService.Instance.infoAllSong.GetDescFriendList(), player => player.name == "Renamed");
    }

    /// <summary>
    /// Walks one song through a garbled answer, a recovery and a new best score. FaultPath limits
    /// the fault to the list request, so signing in and reporting scores are not hit by it.
    /// </summary>
    [Fact]
    public void The_worldwide_list_recovers_from_rubbish_and_shows_a_new_best_at_once()
    {
        using var game = LocalServices.StartGame();
        var id = TestAccounts.SignIn(game);
        LocalServices.FaultPath = "GetSongLeadMult";
        LocalServices.Fault = ServiceFault.Garbled;
        Assert.Equal(StateRequestServer.ERROR, Worldwide(700).State);
        LocalServices.Fault = ServiceFault.None;
        // The 700 was already reported during the failed attempt, hence isNew is false. Getting it
        // back shows that the score arrived and that the failed list was not kept as a result.
        Assert.Equal((StateRequestServer.DONE, 700), Worldwide(700, isNew: false));
        Assert.Equal((StateRequestServer.DONE, 900), Worldwide(900));
        // The count is taken after the list with 900 has been shown. Neither opening the same song
        // again nor opening a local song may raise it: the first is served without a new request,
        // the second gets a message instead of a list.
        var asked = LocalServices.Requests.Count(path => path.Contains("GetSongLeadMult"));
        Worldwide(900, isNew: false);
        game.Open(Scenes.LeaderboardPopup, new ConfigSongDataItem { id = LocalSong.START_ID });
        game.Tap("GlobalTab");
        Assert.Equal(("board.own_song", asked), (Board.lbMess.Key, LocalServices.Requests.Count(path => path.Contains("GetSongLeadMult"))));

        (StateRequestServer State, int? Score) Worldwide(int best, bool isNew = true)
        {
            // Stores the best score locally and, when it is new, reports it to the service before
            // the board opens. Afterwards the board is left again, so that the next call starts
            // from a closed popup.
            Profile.SetSongData("133", new(133, 0, 2, best, best, false, ""));
            if (isNew) GlobalService.Instance.UpdateBestScore(133, "", best);
            game.Open(Scenes.LeaderboardPopup, GameDriver.Song(133));
            game.Tap("GlobalTab");
            game.Until(() => Board.currState != StateRequestServer.PROGRESS);
            // Must be read before Back is pressed, because Board finds nothing once the popup has
            // closed. The score is null when there is no list or no row with the player's id.
            var seen = (Board.currState, Board.sGlobal?.data?.Find(row => row.facebook_id == id)?.score);
            game.Press(Keys.Back);
            return seen;
        }
    }

    /// <summary>
    /// Three games run one after another against the same server, each with its own account. Scores
    /// fall from 9300 to 9100, so the order of players is also the expected order on both boards,
    /// and the last game, in third place, does the checking.
    /// </summary>
    [Fact]
    public void Three_games_on_one_server_see_each_others_scores_names_and_avatars()
    {
        List<(string Id, string Name, int Score, string Avatar)> players = [];
        Play(9300, "avatar_3", null);
        Play(9200, "avatar_5", null);
        Play(9100, "avatar_6", game =>
        {
            game.Restart();
            TestAccounts.BePatient();
            // The second player must be among the loaded friends before the board opens, or the
            // comparison could meet a list that is still incomplete.
            game.Until(() => LevelRankingService.Instance.infoAllSong.dicFriend.ContainsKey(players[1].Id), 600);
            game.Open(Scenes.LeaderboardPopup, GameDriver.Song(102));
            var expected = players.Select(player => (player.Name, player.Score));
            Assert.Equal(expected, Board.listPlayerRankingModel.Take(3).Select(row => (row.player_name, row.score)));
            game.Tap("GlobalTab");
            game.Until(() => Board.sGlobal != null, 600);
            Assert.Equal(expected, Board.sGlobal!.data!.Take(3).Select(row => (row.facebook_name, row.score)));
            Assert.Equal("3", Board.meRanking.lbIndex.Text);
            // Checks the two other players, whose avatars had to come from the server. A row shows
            // its default picture until the real one arrives, and the two textures are different
            // objects, so their encoded bytes are compared.
            foreach (var (index, player) in players.Take(2).Index())
            {
                var row = Board.listView.mLoopListView.RowAt(index)!.Need<RankRow>();
                game.Until(() => row.avatar.Sprite != row.defaultAvatar, 600);
                Assert.Equal(BuiltIn.Need<Texture>("avatar/" + player.Avatar).EncodePng(), row.avatar.Sprite!.Texture.EncodePng());
            }

            // The filter asks again although the cached list is fresh.
            var asked = LocalServices.Requests.Count(path => path.Contains("GetSongLeadMult"));
            game.Tap("FilterButton");
            game.Press(Keys.Back);
            // Back closes just the filter's menu here; the popup under it stays open.
            Assert.Equal((false, nameof(LeaderboardPopup)), (Board.filterObj.Active, ViewFramework.CurrentPopup));
            game.Tap("FilterButton");
            game.Tap("CurrentMultiplier");
            game.Until(() => Board.sGlobal != null, 600);
            // Exactly one request more: opening the menu and leaving it with Back costs none,
            // choosing a multiplier costs one.
            Assert.Equal(asked + 1, LocalServices.Requests.Count(path => path.Contains("GetSongLeadMult")));
            Assert.False(Board.filterObj.Active);
        });

        void Play(int score, string avatar, Action<GameDriver>? then)
        {
            using var game = LocalServices.StartGame();
            var name = TestAccounts.NewName();
            var id = TestAccounts.SignIn(game, name);
            // Added before the callback runs, so the third game finds itself and both earlier
            // players in the list.
            players.Add((id, name, score, avatar));
            game.Until(() => Profile.isCreated, 600);
            // Starts from an avatar that none of the three games chooses, so that saving is a real
            // change.
            Profile.AvatarId = "avatar_1";
            game.LoadSong(102);
            // The score is set directly and the result scene opened, which spares the test from
            // playing the song.
            Counter.score = score;
            game.OpenScene(Scenes.ResultUI);
            game.Open(Scenes.EditAvatarPopUp);
            game.Tap(avatar);
            game.Tap("Save");
            game.Until(() => Profile.avatarId == avatar, 600);
            // The profile changes before the server has stored the avatar. Without this second
            // wait the game could be disposed during the upload, and the later games would not see
            // the picture.
            game.Until(() => TestAccounts.Stored(id).avatarId == avatar, 600, "The avatar's upload");
            then?.Invoke(game);
        }
    }

    /// <summary>
    /// The button for the ranks cannot be reached until the song has a score. With no friends to
    /// compare with, the board opens on that song and shows the invitation.
    /// </summary>
    [Fact]
    public void A_played_songs_card_opens_its_board_which_has_a_hint_for_a_lone_player()
    {
        using var game = new GameDriver();
        Assert.False(GameDriver.CanReach("CardRanks"));
        Profile.SetSongData("101", new(101, 0, 2, 640, 640, false, ""));
        RankingSamples.Befriend(game);
        // The score went straight into the profile, without the events of a played song. This
        // message is announced before the card's button is looked for.
        MessageBus.Annouce(new Message(MessageBusType.OnBuySong));
        game.Tap("CardRanks");
        Assert.Equal((101, true, "ranks.invite"), (Board.currSongModel!.id, Board.lbMess.Node.ActiveInHierarchy, Board.lbMess.Key));
    }

    /// <summary>
    /// The first synchronisation has to succeed, so that the failure comes from the retry alone and
    /// the reload is tested on a popup that is already open.
    /// </summary>
    [Fact]
    public void Friends_that_could_not_be_loaded_can_be_reloaded_from_the_board()
    {
        using var game = LocalServices.StartGame();
        TestAccounts.SignIn(game);
        game.Until(() => LevelRankingService.Instance.isSyncFinish, 600);
        game.Open(Scenes.LeaderboardPopup);
        var popup = GameDriver.Find<LeaderboardPopup>();
        LocalServices.Fault = ServiceFault.Stopped;
        LevelRankingService.Instance.RetryInitFriendData();
        game.Until(() => popup.reloadFriendBtn.Active, 600);
        LocalServices.Fault = ServiceFault.None;
        // Keeps the old list to recognise its replacement: the wait below ends when another list
        // object is in place, even if it holds the same friends.
        var before = popup.GlobalDataCtrl.listFriends;
        game.Tap("Reload");
        game.Tap("yes");
        game.Until(() => popup.GlobalDataCtrl.listFriends != before && !popup.loadingBg.Active, 600);
        Assert.False(LevelRankingService.Instance.isFailSyncData);
    }

    /// <summary>
    /// The callback reads the captured variable whenever a start runs it. The first start therefore
    /// finds no fault, while the restart finds the server stopped.
    /// </summary>
    [Fact]
    public void A_signed_in_player_who_starts_without_the_server_is_offered_a_reload()
    {
        var fault = ServiceFault.None;
        using var game = LocalServices.StartGame(prepare: _ => LocalServices.Fault = fault);
        TestAccounts.SignIn(game);
        game.Until(() => LevelRankingService.Instance.isSyncFinish, 600);
        // Without the cache file the friends cannot come from disk, so the restarted game depends
        // on the server that does not answer.
        FileUtilities.DeleteFile(LevelRankingService.CacheFile);
        fault = ServiceFault.Stopped;
        game.Restart();
        game.Open(Scenes.LeaderboardPopup);
        game.Until(() => GameDriver.CanReach("Reload"), 600);
        Assert.False(GameDriver.CanReach("PlayerBoard/SignIn"));
    }

    /// <summary>
    /// Gives up the first sign-in and completes the second. The same board object must show its
    /// message after the first and fill its lists after the second, without the popup being opened
    /// anew.
    /// </summary>
    [Fact]
    public void The_player_boards_appear_after_a_sign_in_from_them()
    {
        using var game = LocalServices.StartGame();
        game.Open(Scenes.LeaderboardPopup);
        var board = GameDriver.Find<GlobalLeaderBoard_UI>();
        game.Tap("PlayerBoard/SignIn");
        GameDriver.Find<SignInDialog>().Close();
        game.Until(() => board.fbMess.Active);
        game.Settle();
        game.Press(Keys.Back);
        game.Tap("PlayerBoard/SignIn");
        // The name starts with an unclosed tag, which must not turn up in the text of the player's
        // own label.
        var name = "<i>" + TestAccounts.NewName();
        var id = TestAccounts.SignIn(game, name);
        game.Until(() => board.listGlobal.Count > 0 && board.listFriends != null);
        Assert.Contains(board.listFriends!, friend => friend.id == id);
        Assert.DoesNotContain("<i>", board.lbName.Text);
        Assert.False(NotificationsManager.IsOn(NotificationType.G2_leaderBoard));
        // Shortening begins exactly at a million: 999999 is written out, 1000000 becomes 1M. A
        // negative number passes through unchanged.
        Assert.Equal(["999999", "1M", "31M", "-1"],
            new[] { 999_999, 1_000_000, 31_000_000, -1 }.Select(GlobalLeaderBoard_UI.ConvertNumToText));
    }

    /// <summary>
    /// Gives up a sign-in at two places. The location in the events follows the place, while the
    /// count goes on from 1 to 2 instead of starting again.
    /// </summary>
    [Fact]
    public void A_sign_in_is_reported_with_the_place_where_it_began()
    {
        using var game = LocalServices.StartGame();
        var log = EventLog.Listen();
        game.Open(Scenes.LeaderboardPopup);
        GiveUpAt("PlayerBoard/SignIn");
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(101), "", GAME_PLAY_MODE.NORMAL, "");
        game.OpenScene(Scenes.ResultUI);
        GiveUpAt("SongRanks");
        string[] events =
        [
            "fb_login_click accumulated_count=1 location=ldb", "login_fail_popup_show accumulated_count=1 location=ldb",
            "fb_login_click accumulated_count=2 location=result", "login_fail_popup_show accumulated_count=2 location=result",
        ];
        // The filter also lets ldb_click through, although it is not expected: if one were logged,
        // the exact comparison would fail.
        Assert.Equal(events,
            log.Events.Where(logged => logged.Name.Contains("login") || logged.Name == "ldb_click").Select(logged => $"{logged}"));

        void GiveUpAt(string button)
        {
            // Closing the dialog leads to a message about the failed sign-in. It has to be awaited
            // and dismissed, or it would still lie over the screen when the next button is tapped.
            game.Tap(button);
            GameDriver.Find<SignInDialog>().Close();
            game.Until(() => GameDriver.CanReach("MessagePopup/MainButton"));
            game.Press(Keys.Back);
        }
    }

    /// <summary>
    /// Follows one challenge score from a guest's own record to the shared board and on to the
    /// change of day.
    /// </summary>
    [Fact]
    public void A_guests_challenge_score_reaches_the_board_after_signing_in_and_ends_with_the_day()
    {
        using var game = LocalServices.StartGame();
        ViewFramework.OpenPopup(nameof(ChallengePopup));
        game.Settle();
        // The three challenges must offer three different songs; items without a song name are not
        // counted.
        Assert.Equal(3,
            ChallengeListView.Instance!.items.Select(item => item.songName.Text).Where(song => song.Length > 0).Distinct().Count());
        game.Tap("skilled/Play");
        game.WaitFor(Scenes.GamePlay);
        Assert.Equal((GAME_PLAY_MODE.CHALLENGE_SKILLED, false), (GlobalService.Instance.PlayMode, Overlays.Any));
        Counter.score = 1234;
        game.OpenScene(Scenes.ResultUI);
        Assert.Equal(1234, ChallengeBestScore.Mine.skilled);
        game.Tap("SongRanks");
        var id = TestAccounts.SignIn(game);
        // The guest had no account when the score was made, so finding 1234 under the new id shows
        // that it was handed over at sign-in.
        game.Until(() => GameDriver.Find<DailyLeaderBoardPopup>().m_topUser.Exists(row => row.fbId == id && row.score == 1234));
        Assert.Equal(1234, ChallengeBestScore.World.skilled);
        // Moves the stored day back by one, which makes today's scores look like yesterday's. Both
        // the own and the world's best must then fall to 0.
        Prefs.SetInt("CHALLENGE_DAY", Prefs.GetInt("CHALLENGE_DAY") - 1);
        ChallengeScores.ForgetYesterday();
        Assert.Equal((0, 0), (ChallengeBestScore.Mine.skilled, ChallengeBestScore.World.skilled));
    }

    /// <summary>
    /// The first case mixes good and bad rows: a score of "7" as text is read and its missing name
    /// becomes guest, the score "x" and the bare 3 are dropped, and Al stays. A board that is not a
    /// list counts as empty, whereas an answer without any board counts as failed.
    /// </summary>
    [Theory]
    [InlineData("""{"beginner":[{"score":"7"},{"fbUsername":"Bo","score":"x"},3,{"fbUsername":"Al","score":5,"fbAvatar":"file:///a"}]}""", "guest Al", false)]
    [InlineData("""{"leftDay":"3","beginner":"none"}""", "", false)]
    [InlineData("{}", "", true)]
    public void The_daily_board_shows_what_is_readable(string result, string names, bool fails)
    {
        using var game = new GameDriver();
        BoardSamples.AnswerCalls(JsonMapper.General.Read<Dictionary<string, object>>(result));
        game.Open(Scenes.DailyLeaderBoard);
        var popup = GameDriver.Find<DailyLeaderBoardPopup>();
        game.Until(() => !popup.loadingAnm.Active);
        Assert.Equal(names, string.Join(' ', popup.listTopRank.Where(row => row.Node.Active).Select(row => row.lblUserName!.Text)));
        Assert.Equal((fails, "challenge.title"), (popup.messWaiting.Active, popup.lblTitle.Key));
        // Al's avatar pointed to a local file; such an address must not reach the row.
        Assert.All(popup.m_topUser, row => Assert.Empty(row.linlAvatar));
    }
}
