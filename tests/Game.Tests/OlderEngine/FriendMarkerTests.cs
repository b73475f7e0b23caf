/*
 * Checks where friends' scores turn up: as markers on notes, in the banner of the board, in a row
 * of the result and in the popup that compares two players. Each test starts a GameDriver and
 * stores the records before it opens the board or the result. On the board Counter.score is set by
 * hand, so that exact distances to a friend can be tried without playing. The result is reached
 * through ResultSamples, and its row is then driven by messages, direct calls and taps.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Ranking;
using Starlume.Game.Tests.Result;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>Friends' best scores: on the notes of the older engine, on the result, and in a popup.</summary>
public sealed class FriendMarkerTests
{
    private static InGameUIControllerSyncOp3 Board => InGameUIControllerSyncOp3.Instance;

    [Fact]
    public void Friends_ride_on_notes_when_the_player_is_about_to_pass_them()
    {
        using var game = new GameDriver();
        RankingSamples.Befriend(game, 900, 400, 200, 50);
        OlderGame.Open(game, "DEFAULT");
        var (friends, banner) = (GameDriver.Find<ProgessFriendPoint>(), GameDriver.Find<ProgressScoreInGame>());
        // The list runs from the highest score down and closes with an entry of 0. The banner
        // names the lowest score still ahead, here 50.
        Assert.Equal([900, 400, 200, 50, 0], friends.ListPlayerRankingForAddToNotes.Select(friend => friend.score));
        Assert.Equal("50", banner.lbScore.Text);

        // Low scores get no marker, and who comes too soon after the last one is left out.
        Assert.Equal("5", Marks((0, 0), (0, 45), (4, 150), (5, 190), (6, 300), (8, 390), (9, 890)));
        // At 185 the friend with 50 has been passed, so the next score to beat is 200.
        Counter.score = 185;
        friends.UpdateProgress();
        friends.UpdateProgress();
        Assert.Equal("200", banner.lbScore.Text);

        // Joining the string runs the steps in order, and what the component remembers carries
        // over from one to the next. Each marker is switched off first, so that only this call can
        // turn it on. Note 5 is marked at 190, ten short of 200; 150 and 300 are too far from the
        // next friend, and at notes 8 and 9 the last marker is too recent.
        string Marks(params (int Note, int Score)[] steps) => string.Join(' ', steps.Where(step =>
        {
            var note = Board.listNoteActive.First(note => note.tileIndex == step.Note);
            note.addAvatar!.Node.Active = false;
            Counter.score = step.Score;
            friends.GetFriendToShow(note);
            return note.addAvatar.Node.Active;
        }).Select(step => step.Note));
    }

    [Theory]
    [InlineData(80, false, 0)]
    [InlineData(500, true, 1)]
    public void Without_friends_the_player_s_own_best_is_shown_once(int best, bool isShown, int marks)
    {
        using var game = new GameDriver();
        // Song 101 is the one that Open plays by default, and its record must exist before the
        // board opens.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 1, best, false, "");
        OlderGame.Open(game, "DEFAULT");
        Assert.Equal(isShown, SceneTree.Find<ProgressScoreInGame>() is { IsWorking: true });
        Counter.score = 490;
        // A score of 490 is just short of a best of 500. All active notes are offered, yet only
        // one may get the marker; a best of 80 is already passed and gets none.
        foreach (var note in Board.listNoteActive) GameDriver.Find<ProgessFriendPoint>().GetFriendToShow(note);
        Assert.Equal(marks, Board.listNoteActive.Count(note => note.addAvatar.IfAlive() is { IsWorking: true }));
    }

    /// <summary>
    /// The first case passes no scores, so the array is empty and the player has no friends. The
    /// rank is 1 in both cases, but only the friend with 40 makes it a lead.
    /// </summary>
    [Theory]
    [InlineData("Your place among friends")]
    [InlineData("You lead your friends!", 40)]
    public void Only_a_player_with_friends_behind_leads_them(string message, params int[] scores)
    {
        using var game = new GameDriver();
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 1, 500, false, "");
        RankingSamples.Befriend(game, scores);
        RankingSamples.Answer(_ => "");
        ResultSamples.Finish(game, stars: 1, score: 500, tiles: 80);
        var row = GameDriver.Find<FacebookResultController>();
        Assert.Equal(("1", message), (row.lbRanking.Text, row.lbLevelRanking.Text));
    }

    [Fact]
    public void The_result_names_the_friend_who_was_passed_and_compares_the_two()
    {
        using var game = new GameDriver();
        Finish(game, score: 700);
        var row = GameDriver.Find<FacebookResultController>();
        // Among 900, 400 and 0, a score of 700 takes second place, and the friend right below is
        // named. The long name is cut to 13 characters and three dots.
        Assert.Equal(("2", "You beat Maximiliane-S...!"), (row.lbRanking.Text, row.lbFriendName.Text));

        // Neither the ranks nor the sign-in may leave the row waiting.
        foreach (var failure in (MessageBusType[])[MessageBusType.FailSyncLevelRanking, MessageBusType.FacebookLoginFailed])
        {
            // This message makes the row wait, which disables its button. It is sent again for
            // each failure, so that each has to end the wait by itself.
            MessageBus.Annouce(new Message(MessageBusType.FinishGetInfoFacebook));
            game.Host.Step(2);
            Assert.False(row.btnLevelRank.Interactable);
            MessageBus.Annouce(new Message(failure));
            game.Host.Step(2);
            Assert.True(row.btnLevelRank.Interactable);
        }

        row.SendNotificationForFriend();
        game.WaitFor(Scenes.MessageInviteFriends);
        game.Tap("MessageInviteFriends/yes");
        game.Settle();
        // Once the player has confirmed the message, it cannot be sent a second time from this
        // row.
        Assert.False(row.btnSendNotify.Active);
        row.OnFriendClick();
        game.WaitFor(Scenes.DefeatFriendPopup);
        var popup = GameDriver.Find<DefeatFriendPopupController>();
        // The popup's name is not the one set in the song's list, and tags in it stay in the text
        // as they are.
        Assert.Equal(("2", "3", "<b>Bold</b>"), (popup.me.rank.Text, popup.friend.rank.Text, popup.friend.name.Text));

        // A friend who leads the board in spite of a lost song was not passed there.
        game.Press(Keys.Back);
        LevelRankingService.Instance.infoAllSong.dicFriend["friend1"].totalCrown = 90;
        row.OnFriendClick();
        game.WaitFor(Scenes.LevelRanking);
    }

    [Fact]
    public void Who_scored_nothing_has_beaten_nobody()
    {
        using var game = new GameDriver();
        // One friend's record is 0 as well, so a tie must not count as a win.
        Finish(game, score: 0);
        Assert.Equal("", GameDriver.Find<FacebookResultController>().lbFriendName.Text);
    }

    /// <summary>Plays a song on which three friends have records, one of them without a point, and the player has none.</summary>
    private static void Finish(GameDriver game, int score)
    {
        // The player's records go first, so that no earlier score takes part. The entries changed
        // below exist only after Befriend has filled the ranking.
        RankingSamples.Profile.ClearPlayerSongs();
        RankingSamples.Befriend(game, 900, 400, 0);
        RankingSamples.Answer(_ => "");
        var ranking = LevelRankingService.Instance.infoAllSong;
        // The entry at index 1 belongs to the friend with 400, the one whom a score of 700 passes.
        ranking.DicSong["101"].listPlayer[1].player_name = "Maximiliane-Sophie";
        // Three stars pass this friend on the board.
        var friend = ranking.dicFriend["friend1"];
        (friend.level, friend.totalCrown, friend.totalStar) = (1, 0, 2);
        // All records have to be in place by now, since the result compares the finished song with
        // them.
        game.PlaySong();
        ResultSamples.Finish(game, stars: 3, score, tiles: 80);
    }
}
