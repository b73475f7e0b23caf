/*
 * Opens the two older ranking popups through OpenOlder and checks their rows, messages and the
 * player's own line on the friends and global tabs. The song popup runs against the local server
 * with a real sign-in, while the player popup gets its friends from Befriend and its world ranking
 * from Answer. Answers are cached, so a test clears CloudFunctionCache before it expects a tab to
 * ask again.
 */
using static Starlume.Game.Tests.Ranking.RankingSamples;

namespace Starlume.Game.Tests.Ranking;

public sealed class OlderBoardTests
{
    [Fact]
    public void The_song_popup_signs_a_guest_in_and_enters_the_best_score_worldwide()
    {
        using var game = LocalServices.StartGame();
        var song = new ConfigSongDataItem { id = 7202, songName = "Song" };
        Profile.SetSongData("7202", new(7202, -1, 2, 450, 0, false, ""));
        var popup = OpenOlder<LevelRanking2>(game, song);
        Assert.Equal((true, false), (popup.login.Active, popup.btnShare.Active));

        TestAccounts.SignIn(game);
        game.Until(() => popup.list.Count == 1);
        Assert.Equal((false, true), (popup.login.Active, popup.btnShare.Active));
        LocalServices.Fault = ServiceFault.Garbled;
        game.Tap("GlobalTab");
        game.Until(() => popup.currState == StateRequestServer.ERROR);
        Assert.Equal((false, "312"), (popup.loading.Active, popup.message.Key));

        LocalServices.Fault = ServiceFault.None;
        // Without this the global tab could be given the failed call again, as calls are shared
        // for a minute.
        CloudFunctionCache.Clear();
        // Leaving the tab and coming back is what makes the popup ask again.
        game.Tap("FriendsTab");
        game.Tap("GlobalTab");
        game.Until(() => popup.currState == StateRequestServer.DONE);
        Assert.Equal("450", popup.list.RowAt(0)!.Need<LevelRankingItemView>().lbScore.Text);
        game.Tap("Actions/Ranks");
        game.Until(() => !Overlays.Any && GameDriver.CanReach("Sort"));
    }

    [Fact]
    public void The_player_popup_ranks_friends_and_asks_again_after_an_answer_without_a_list()
    {
        using var game = new GameDriver();
        Befriend(game, 100, 900);
        var ranking = new GlobalRankingData { result_code = 0 };
        Answer(_ => new CloudResultData<GlobalRankingData> { result = ranking });
        CloudFunctionCache.Clear();
        var popup = OpenOlder<LeaderBoardAvatar2>(game);
        // Friends have 900 and 100 and the player has no record, so friend1 leads, the player is
        // third, and the invitation follows the three rows.
        Assert.Equal(("friend1", "3", "Invite"), (IdAt(0), popup.me.lbIndex.Text, popup.list.RowAt(3)!.Name));

        game.Tap("GlobalTab");
        game.Until(() => popup.message.Node.Active);
        Assert.Equal(("127", "..."), (popup.message.Key, popup.me.lbIndex.Text));
        // The function given to Answer reads this variable at each request, so assigning it
        // changes the next answer.
        ranking =
            new()
            {
                result_code = 1,
                index_me = 2_500_000,
                data = [new() { user_id = "low" }, new() { user_id = "high", total_crown = 1 }],
            };
        CloudFunctionCache.Clear();
        game.Tap("GlobalTab");
        game.Until(() => popup.list.Count > 0);
        // Rows are sorted by total_crown, not left in the server's order, and 2,500,000 is cut to
        // "2M", not rounded up.
        Assert.Equal(("high", "2M"), (IdAt(0), popup.me.lbIndex.Text));

        string IdAt(int index) => popup.list.RowAt(index)!.Need<RankRow>().currentID;
    }
}
