/*
 * Checks the star, score and country boards from registration to the rows on the page. Start
 * registers a player and moves it to a country, Score records a song and waits for its submission,
 * Rename changes the server's profile, and Rows reads the page once it has loaded.
 * LeaderboardSubmittedKey in Prefs links these steps: it becomes 1 after a submission, so it is
 * deleted before a new one is awaited.
 */
using System.Text.Json.Nodes;
using Starlume.Engine;
using static Starlume.Game.Tests.Ranking.RankingSamples;

namespace Starlume.Game.Tests.Ranking;

public sealed class PlayerBoardTests
{
    /// <summary>
    /// Found again at each use, since a test may run several games and each has its own page.
    /// </summary>
    private static UGUI_Leaderboard Page => GameDriver.Find<UGUI_Leaderboard>();
    private static int BoardRequests => LocalServices.Requests.Count(path => path.EndsWith("/leaderboards", StringComparison.Ordinal));

    [Fact]
    public void A_players_totals_name_and_avatar_appear_on_another_players_board()
    {
        var name = $"<b>{TestAccounts.NewName()}</b>";
        using (var first = Start("aq"))
        {
            Assert.Matches(@"^User #\d{10}$", Profile.username);
            Assert.Null(Rename(first, name, "avatar_5"));
            // Must not count: the other player later sees 2 stars and 900 points, without this
            // song's 6 stars and 9000. It is set before Score so that the submission could have
            // included it.
            Profile.SetSongData("100001", new(100001, 3, 6, 9000, 9000, false, ""));
            Score(first, 101, star: 2, score: 900);
        }

        using var game = Start("aq");
        // Names are unique on the server, and its refusal reaches the caller as the error text.
        Assert.Contains("duplicate key", Rename(game, name, null));
        Score(game, 101, star: 3, score: 500);
        OpenTab(game);
        game.Tap("ranks.country");
        Assert.Equal([$"1 {Profile.username} 3", $"2 {name} 2"], Rows(game));
        var other = Page.list.RowAt(1)!.Need<LeaderboardItem>();
        // The name contains tags, which must be shown as plain characters and not as formatting.
        Assert.False(other.lblUserName!.HasMarkup);
        Assert.Same(ResourcesManager.Instance.GetAvatar("avatar_5"), other.avatar.Sprite);

        game.Tap("Sort");
        game.Tap("HighestScore");
        Assert.Equal([$"1 {name} 900", $"2 {Profile.username} 500"], Rows(game));
        // The player's own line is filled separately from the list, so it is awaited on its own.
        game.Until(() => Page.self.lbIndex.Text == "2");

        var asked = BoardRequests;
        Page.RefreshData();
        // With no new score, a refresh keeps the rows and sends no further board request.
        Assert.Equal((2, asked), (Rows(game).Length, BoardRequests));
        Score(game, 102, star: 0, score: 401);
        Page.RefreshData();
        // 500 + 401 = 901, one point more than the other player's 900, which swaps the first two
        // rows.
        Assert.Equal($"1 {Profile.username} 901", Rows(game)[0]);
    }

    [Fact]
    public void A_device_that_takes_the_stored_profile_is_listed_with_its_name_and_totals()
    {
        var (account, name) = (TestAccounts.NewName(), TestAccounts.NewName());
        using (var first = Start("hm"))
        {
            Assert.Null(Rename(first, name, "avatar_6"));
            // Rename changes the server's user; the local profile needs the same values, because
            // this is what the sign-in stores for the second device.
            Profile.Username = name;
            Profile.AvatarId = "avatar_6";
            Score(first, 101, star: 3, score: 900);
            Profile.Coin = 5;
            TestAccounts.SignIn(first, account);
        }

        using var game = Start("hm");
        Score(game, 101, star: 1, score: 100);
        OpenTab(game);
        TestAccounts.Submit(game, account, isNew: false);
        game.Until(() => ViewFramework.CurrentPopup == nameof(NewConflictDataPopup));
        // Deleted before the stored profile is taken, so that the 1 awaited below can only come
        // from a submission made after the takeover.
        Prefs.Delete(LeaderboardServices.LeaderboardSubmittedKey);
        game.Tap("Cloud/Keep");
        game.Until(() => Prefs.GetInt(LeaderboardServices.LeaderboardSubmittedKey) == 1, what: "The submission");

        LeaderboardServices.LeaderboardItem? row = null;
        Finish(game, LeaderboardServices.Instance.GetStarLeaderboard("hm", isCurrentUser: true, board => row = board[0], _ => { }));
        Assert.Equal((name, "avatar_6", 3), (row!.name, row.avatar, row.customInfo.star));
        Assert.Equal((name, "3"), (Page.self.lblUserName!.Text, Page.self.metric.Text));

        // Both devices are on the board.
        game.Tap("ranks.country");
        // The player is expected once, with the 3 stars of the stored profile and not the 1 star
        // scored on this device.
        Assert.Equal([$"1 {name} 3"], Rows(game));
    }

    [Fact]
    public void A_server_that_missed_the_registration_gets_the_player_with_the_next_score()
    {
        // The fault is limited to the user requests, so registration fails while the rest of the
        // server answers.
        using var game = LocalServices.StartGame(ServiceFault.Stopped, _ => LocalServices.FaultPath = "/users");
        TestAccounts.BePatient();
        // The key set to 1 marks an update still owed to the server; waiting for the background
        // work as well makes sure the attempt is over before isCreated is read.
        game.Until(() => !Background.IsBusy && Prefs.GetInt(UserProfileServices.RemoteUserUpdateKey) == 1);
        Assert.False(Profile.isCreated);
        var id = UserProfileServices.Instance.FirebaseId;
        LocalServices.Fault = ServiceFault.None;
        Score(game, 101, star: 1, score: 100);
        Assert.True(Profile.isCreated);
        game.Restart();
        // The id exists before the server knows the player, and must survive both the late
        // registration and a restart.
        Assert.Equal(id, UserProfileServices.Instance.FirebaseId);
    }

    [Theory]
    [InlineData(ServiceFault.Stopped)]
    [InlineData(ServiceFault.Garbled)]
    [InlineData(ServiceFault.CutOff)]
    public void A_broken_server_is_reported_and_the_page_recovers(ServiceFault fault)
    {
        using var game = Start("bv");
        Score(game, 101, star: 1, score: 100);
        // Set after the registration and a first score, which need a working server.
        LocalServices.Fault = fault;
        Assert.NotEmpty(Rename(game, TestAccounts.NewName(), null)!);
        OpenTab(game);
        // With no answer, the own line is built from local data: the 1 star, and a rank of 0,
        // which is shown as "Top\n99%".
        Assert.Equal((true, "Top\n99%", "1"), (Page.failed.Active, Page.self.lbIndex.Text, Page.self.metric.Text));
        LocalServices.Fault = ServiceFault.None;
        game.Tap("Reload");
        // The three cases share the country "bv", so the number of rows depends on how many have
        // run.
        Assert.NotEmpty(Rows(game));
    }

    [Fact]
    public void A_submission_carries_four_totals_and_is_repeated_at_the_start_only_after_a_success()
    {
        using var game = new GameDriver();
        Answer(_ => "");
        var sent = new List<JsonNode>();
        // Must follow Answer, which installs a transport of its own; this one keeps the body of
        // each submission and replies with an empty success.
        WebCall.Transport = async (request, _) =>
        {
            if (request.RequestUri!.AbsolutePath.EndsWith("/leaderboards", StringComparison.Ordinal))
                sent.Add(JsonNode.Parse(await request.Content!.ReadAsStringAsync(CancellationToken.None))!);
            return new HttpResponseMessage();
        };
        var boards = LeaderboardServices.Instance;
        // There are no songs yet, so nothing is sent, and the retry stays silent because no
        // submission has succeeded before it.
        Finish(game, boards.SubmitLeaderboard());
        Profile.country = "";
        for (var i = 0; i < 4; i++) Profile.SetSongData($"{101 + i}", new(101 + i, i == 0 ? 2 : 1, 4, 25, 25, false, ""));
        Finish(game, boards.RetryFailedLeaderboardSync());
        Assert.Empty(sent);

        Finish(game, boards.SubmitLeaderboard());
        Finish(game, boards.RetryFailedLeaderboardSync());
        // One from SubmitLeaderboard and one from the retry, which sends now that a submission has
        // succeeded.
        Assert.Equal(2, sent.Count);
        var data = sent[0]["data"]!.AsArray();
        // Two totals are packed into one number as first × 10,000 + second. Four songs give 12
        // stars, since 4 stars count as 3, and crowns 2 + 1 + 1 + 1 = 5: stars then crowns is
        // 120005, crowns then stars 50012, and 4 × 25 points then stars 1000012. These values are
        // small enough for a float to hold exactly.
        Assert.Equal([120005f, 50012f, 1000012f, 40012f], data.Select(entry => (float)entry!["metrics"]!["primaryScore"]!));
        Assert.Equal("leaderboard:com.ovn.popshimmer::highest:crown_star", (string?)data[1]!["keys"]![1]);
        Assert.Equal(5, (int)data[1]!["metrics"]!["crown"]!);
    }

    [Fact]
    public void From_rank_1000_a_row_shows_its_share_of_the_board()
    {
        using var game = new GameDriver();
        SocialSdk.SharedServer = "friends:6969";
        OpenTab(game);
        // The share replaces the number from 1000 on; 0.125 is 12.5 percent and is shown as 13.
        // Rank 0, a player without a place, becomes 99%.
        foreach (var (rank, text) in new[] { (999, "999"), (1000, "Top\n13%"), (0, "Top\n99%") })
        {
            Page.self.SetLeaderboardItemViewModel(new() { Rank = rank, RankPercentage = 0.125f, Username = "" });
            Assert.Equal(text, Page.self.lbIndex.Text);
        }
    }

    [Fact]
    public void Bad_words_are_found_as_written_and_harmless_words_pass()
    {
        using var host = new Headless();
        const string Text = "Shit, xxFUCKyy, Shit und Arschloch";
        Assert.Equal("****, xx****yy, **** und *********",
            BadWordFilterService.CensorBadWords(Text, BadWordFilterService.GetBadWords(Text)));
        // Replacement respects case, so the words must be passed exactly as GetBadWords found them
        // in the text.
        Assert.Equal("ABC ***", BadWordFilterService.CensorBadWords("ABC abc", ["abc"]));
        Assert.DoesNotContain(["Classic", "Scunthorpe", "I am Mona", "Allegro con brio", "Piano Trio", "性格"],
            BadWordFilterService.IsContainsBadWords);
    }

    /// <summary>All tests share one server; a country of its own gives a test an empty board.</summary>
    private static GameDriver Start(string country)
    {
        var game = LocalServices.StartGame();
        TestAccounts.BePatient();
        // Registers the player with nothing changed. Finish waits for the answer, so later steps
        // do not run ahead of the registration.
        Finish(game, UserProfileServices.Instance.UpdateUser(null, null, null));
        Profile.country = country;
        return game;
    }

    /// <summary>
    /// Runs a coroutine on the service's node and lets the game advance until it ends; without
    /// frames it would not progress.
    /// </summary>
    private static void Finish(GameDriver game, System.Collections.IEnumerator steps)
    {
        var routine = LeaderboardServices.Instance.StartRoutine(steps);
        game.Until(() => routine.IsDone);
    }

    private static string? Rename(GameDriver game, string name, string? avatar)
    {
        // Stays in place if the callback is not called, so silence is not mistaken for success,
        // which is null.
        string? error = "no answer";
        Finish(game, UserProfileServices.Instance.UpdateUser(name, avatar, text => error = text));
        return error;
    }

    private static void Score(GameDriver game, int song, int star, int score)
    {
        // Removes the mark of an earlier submission; otherwise the wait below would end before
        // this score was sent.
        Prefs.Delete(LeaderboardServices.LeaderboardSubmittedKey);
        // The crown is derived from the stars: 3 stars give 0, 2 give -1.
        Profile.UpdateSongDataScore(song, star - 3, star, score, false, "");
        game.Until(() => Prefs.GetInt(LeaderboardServices.LeaderboardSubmittedKey) == 1, what: "The submission");
    }

    /// <summary>
    /// Returns at most the first three rows as "rank name value". The short run after loading lets
    /// the list build its rows before RowAt is asked for them.
    /// </summary>
    private static string[] Rows(GameDriver game)
    {
        game.Until(() => !Page.loadingIndicator.Active);
        game.Run(0.1);
        return [.. Enumerable.Range(0, Math.Min(3, Page.list.Count)).Select(i => Page.list.RowAt(i)!.Need<LeaderboardItem>())
            .Select(row => $"{row.lbIndex.Text} {row.lblUserName!.Text} {row.metric.Text}")];
    }
}
