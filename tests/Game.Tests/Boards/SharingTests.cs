/*
 * Covers sharing from the choice of rows and the shortening of names to the finished picture. The
 * first tests call pure functions, the later ones run a game in which one share at a time passes
 * through SocialPost: request, answer, picture, preview, then save or cancel. The share has a time
 * limit in game time, so ShareAndWait and HoldTime stop the clock while the server works. Tests
 * check that isProcessing ends, since it marks a share as still under way.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Ranking;

namespace Starlume.Game.Tests.Boards;

public sealed class SharingTests
{
    private static SocialPost Post => SocialPost.Instance;

    /// <summary>
    /// indexMe is the player's place among the three ranks, not in the order they are listed. With
    /// five players and own 2, ranks 2 to 4 are taken and the player is second, although the own
    /// row comes first. Short boards are filled up with rows named "...".
    /// </summary>
    [Theory]
    [InlineData(1, 0, "1 Player0|2 ...|3 ...", 1)]
    [InlineData(2, 1, "1 Playe...|2 Player1|3 ...", 2)]
    [InlineData(5, 0, "1 Player0|2 Playe...|3 Playe...", 1)]
    [InlineData(5, 2, "3 Player2|4 Playe...|2 Playe...", 2)]
    [InlineData(5, 4, "5 Player4|4 Playe...|3 Playe...", 3)]
    public void Three_rows_are_cut_around_the_player(int count, int own, string rows, int indexMe)
    {
        // Ids count from 0 and ranks from 1, so the player with id 2 has rank 3.
        var board = Enumerable.Range(0, count).Select(i => new RawDataUserShare { rank = i + 1, fbId = $"{i}", name = $"Player{i}" })
            .ToList();
        // Someone who is not on the board gets no request at all.
        Assert.Null(ShareWindow.Around(TYPESCENESHARE.friendLeaderboard, board, "stranger"));
        var request = ShareWindow.Around(TYPESCENESHARE.friendLeaderboard, board, $"{own}")!;
        Assert.Equal((rows, indexMe, own + 1),
            (string.Join('|', request.rawDataUser.Select(row => $"{row.rank} {row.name}")), request.indexMe, request.myRank));
        // The own row alone keeps its id; the other rows go out without one.
        Assert.True(Assert.Single(request.rawDataUser, row => row.fbId != null).me);
    }

    /// <summary>
    /// Six letters keep five of them, but five letters keep just one, so a short name is not given
    /// away whole. An emoji made of two chars is kept in one piece.
    /// </summary>
    [Theory]
    [InlineData("Kevin", "K...")]
    [InlineData("Kelvin", "Kelvi...")]
    [InlineData("", "...")]
    [InlineData("😀a", "😀...")]
    public void Other_names_are_shortened(string name, string shared) => Assert.Equal(shared, SocialPost.ParseNameUserToShare(name));

    /// <summary>
    /// Shares the same result twice. The first share is cancelled and must leave nothing behind,
    /// neither an overlay nor the folder; the second is saved.
    /// </summary>
    [Fact]
    public void A_result_becomes_a_picture_that_can_be_saved()
    {
        using var game = LocalServices.StartGame();
        var events = EventLog.Listen();
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(101), "", GAME_PLAY_MODE.NORMAL, "");
        Counter.score = 2318;
        game.OpenScene(Scenes.ResultUI);
        game.Run(4);
        ShareAndWait(game, () => game.Tap("ShareResult"));
        // A second request while the first is still in its preview must be ignored, hence the
        // single click event.
        BoardShare.Result(GameDriver.Song(101), 1, 1);
        Assert.Single(events.Lines, line => line.Contains("Log Event:Result_share_Click"));
        game.Tap("ShowImageShare/share");
        game.Press(Keys.Back);
        Assert.False(Post.isProcessing || Overlays.Any || Directory.Exists(ShareDialog.Folder));

        ShareAndWait(game, () => game.Tap("ShareResult"));
        game.Tap("ShowImageShare/share");
        GameDriver.Find<MessagePopup>().OnYesBtnClicked();
        game.Until(() => SceneTree.Find<MessageInviteFriends>() is { IsWorking: true });
        game.Settle();
        // After saving, the clipboard holds the path of the picture. Decoding that file proves
        // that a complete image 1000 pixels wide was written.
        Assert.Equal(1000, Texture.Decode(File.ReadAllBytes(Clipboard.Text))!.Width);
        Assert.Single(events.Lines, line => line.Contains("Log Event:Result_share_Shared"));
        game.Press(Keys.Back);
        Assert.True(GameDriver.IsOpen(Scenes.ResultUI) && !Overlays.Any);
    }

    /// <summary>
    /// Both popups can preview a share and both are open here. The upper one must take it, and the
    /// profile below must stay untouched.
    /// </summary>
    [Fact]
    public void Over_the_profile_only_the_leaderboard_previews_its_share()
    {
        using var game = LocalServices.StartGame();
        RankingSamples.Befriend(game, 300);
        game.Open(Scenes.UserProfilerPopup);
        game.Open(Scenes.LeaderboardPopup);
        ShareAndWait(game, () => game.Tap("ShareBoard"));
        // The texture is fetched before Back, so that its release can be checked once the preview
        // is gone.
        var picture = GameDriver.Find<LeaderboardPopup>().preview.r!.texture;
        Assert.Null(GameDriver.Find<ProfilerUserPopup>().preview.r);
        game.Press(Keys.Back);
        Assert.False(picture.Alive() || Post.isProcessing);
        Assert.Equal("LeaderboardPopup", ViewFramework.CurrentPopup);
    }

    /// <summary>
    /// The fault hits either the answer to the share or the picture it names. Each must end in one
    /// message, with a different text for an unreadable picture.
    /// </summary>
    [Theory]
    [InlineData(ServiceFault.Stopped, "shareResult")]
    [InlineData(ServiceFault.Garbled, "shareResult")]
    [InlineData(ServiceFault.Slow, "shareResult")]
    [InlineData(ServiceFault.Garbled, ".jpg")]
    public void A_failed_share_ends_in_one_message(ServiceFault fault, string path)
    {
        using var game = LocalServices.StartGame();
        game.Open(Scenes.UserProfilerPopup);
        if (path == ".jpg") game.Expect("cannot be read");
        LocalServices.FaultPath = path;
        LocalServices.Fault = fault;
        BoardShare.Result(GameDriver.Song(101), 10, 1);
        // A slow server is meant to run into the time limit, so there the clock goes on. For the
        // other faults it stands still until the share has ended or received its address, so that
        // the fault and not the limit ends it.
        if (fault != ServiceFault.Slow) HoldTime(game, () => !Post.isProcessing || Post.url.Length > 0);
        game.Until(() => !Post.isProcessing, 60);
        game.Settle();
        Assert.False(SceneManager.Instance.GetIsLoadingShield());
        Assert.Equal(Localization.Get(path == ".jpg" ? "405" : "404"), GameDriver.Find<MessagePopup>().content.Text);
        GameDriver.Find<MessagePopup>().OnConfirmClicked();
        LocalServices.Fault = ServiceFault.None;
        // With the server working again, a further second would bring out a late second message.
        // The profile must be the one overlay left.
        game.Run(1);
        Assert.Equal(("UserProfilerPopup", 1), (ViewFramework.CurrentPopup, Overlays.All.Count()));
    }

    /// <summary>
    /// An address with the file scheme would have the game read from the player's own disk. It is
    /// refused in the same way as an answer without an image.
    /// </summary>
    [Fact]
    public void An_answer_cannot_name_a_local_file()
    {
        using var host = new Headless();
        Assert.Null(SocialPost.DeserializeShare("""{"image":"file:///etc/hosts"}"""));
        Assert.Null(SocialPost.DeserializeShare("{}"));
    }

    private static void ShareAndWait(GameDriver game, Action share)
    {
        // The clock stops before the share begins, so that none of its time limit is used up.
        // HoldTime sets it running again before the screen settles.
        Clock.Scale = 0;
        share();
        HoldTime(game, () => !SceneManager.Instance.GetIsLoadingShield());
        game.Settle();
    }

    /// <summary>The share's time limit runs in game time, which would outrun a loaded server.</summary>
    private static void HoldTime(GameDriver game, Func<bool> until)
    {
        // Until goes on working while game time stands still. Afterwards the scale is set to 1,
        // not to what it was before.
        Clock.Scale = 0;
        game.Until(until, 600);
        Clock.Scale = 1;
    }
}
