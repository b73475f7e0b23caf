/*
 * Tests starting a song from a checkpoint: who is offered the second start tile, what it costs,
 * and which loop, stars and score the game then begins with. Begin prepares the profile, the
 * configuration and the test groups and opens the board of song 101; the tests then tap the
 * checkpoint tile or let the game play itself. Flags reads the markers on the star bar. Further
 * tests cover the lesson for players new to checkpoints, and a video that is replaced by another.
 */
using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Hud;

public class CheckpointTests
{
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    [Fact]
    public void Whoever_has_reached_the_last_star_begins_there_for_a_video_as_often_as_the_test_allows()
    {
        using var game = Begin(stars: 4);
        var core = PlayScreen.Core;
        var checkpoint = SceneTree.Find<TileStartCheckPoint>()!;
        Assert.Equal((1, 3), (PlayScreen.Screen.Node.GetInChildren<TileStart>()!.lane, checkpoint.lane));
        // Four stars lead back to the checkpoint of the third; the fourth has none of its own.
        Assert.Equal(3, Profile.GetSongCheckpoint("101")!.star);
        Assert.Equal("checkpoint normal normal", string.Join(' ', Flags().Select(flag => flag.checkpointVS.Current)));

        var speed = core.CurrentScale;
        // Aims a little above the tile's origin, in world units, before turning the place into a
        // screen position.
        game.Host.Tap(core.cam.WorldToScreen(checkpoint.Node.WorldPosition + new Vector2(0, 2)));
        // The game first shows the skipped part and only then begins to play.
        game.Host.Until(() => core.IsSkipping, 5, "The show");
        game.Host.Until(() => core.isPlaying, 5, "The game");
        // Three stars stand for one flawless loop, so the game begins in loop 1 with exactly that
        // score.
        Assert.Equal((1, 3, core.FlawlessScore), (core.currentLoop, Counter.star, Counter.score));
        Assert.True(core.CurrentScale > speed);
        Assert.Equal(1, PlayerDataService.Instance.GetSongData(PlayScreen.Song(101))!.numAdsCheckPoint);
    }

    /// <summary>
    /// The loop is the star less three: five stars begin in loop 2 with two flawless scores, six in
    /// loop 3 with three.
    /// </summary>
    [Theory]
    [InlineData(5, 2)]
    [InlineData(6, 3)]
    public void Crowns_lead_to_later_loops_and_a_booster_opens_them(int star, int loop)
    {
        using var game = Begin(stars: star);
        // With the booster no video is needed.
        Profile.Inventory.infCheckpoint = 100;
        var core = PlayScreen.Core;
        game.Host.Tap(core.cam.WorldToScreen(SceneTree.Find<TileStartCheckPoint>()!.Node.WorldPosition + new Vector2(0, 2)));
        game.Host.Until(() => core.isPlaying, 5, "The game");
        Assert.Equal((loop, star, star, core.FlawlessScore * loop), (core.currentLoop, Counter.star, Counter.startStar, Counter.score));
    }

    [Fact]
    public void A_game_from_a_checkpoint_has_the_crowns_of_its_loop_on_the_bar_before_the_endless_mode_opens()
    {
        // One unlocked song, where the other tests have five, keeps the endless mode closed, so
        // the bar starts with three points only.
        using var game = Begin(stars: 3, newSongs: 1);
        var bar = StarCrownBar.Instance!;
        Assert.Equal(3, bar.StarPoints.Count(point => point.Node.Active));
        game.Host.Tap(PlayScreen.Core.cam.WorldToScreen(SceneTree.Find<TileStartCheckPoint>()!.Node.WorldPosition + new Vector2(0, 2)));
        game.Host.Until(() => PlayScreen.Core.isPlaying, 8, "The game");
        Assert.Equal(5, bar.StarPoints.Count(point => point.Node.Active));
        // Three of the five points are reached, and 3 / 5 is 0.6.
        Assert.Equal(0.6f, bar.FillProgress.FillAmount, 0.01f);
    }

    [Fact]
    public void A_checkpoint_is_saved_when_its_star_is_reached()
    {
        using var game = Begin(stars: 0);
        Assert.Null(SceneTree.Find<TileStartCheckPoint>());
        Assert.Equal("normal normal normal", string.Join(' ', Flags().Select(flag => flag.checkpointVS.Current)));
        var core = PlayScreen.Core;
        Assert.True(game.TakesTap());
        // The game plays itself, as the stars have to be earned here and not written to the
        // profile.
        core.isAutoplay = true;
        game.Host.Until(() => Counter.star == 2, 200, "The second star");
        // Two stars leave nothing behind; the third saves the checkpoint, with the score of one
        // flawless loop.
        Assert.False(Profile.HasSongCheckpoint("101"));
        game.Host.Until(() => Counter.star == 3, 200, "The third star");
        Assert.Equal((3, core.FlawlessScore), (Profile.GetSongCheckpoint("101")!.star, Profile.GetSongCheckpoint("101")!.score));
        Assert.Equal("checkpoint", Flags()[0].checkpointVS.Current);
    }

    [Fact]
    public void Players_new_to_checkpoints_see_where_they_stand_and_begin_at_theirs()
    {
        using var game = Begin(stars: 4, isNew: true);
        // The flags are hidden until the presentation has brought them in, which the seven seconds
        // allow for.
        Assert.Empty(Flags());
        game.Host.Run(7);
        Assert.Equal(3, Flags().Length);
        // The ordinary start tile is closed to these players, so the checkpoint is the only way
        // in.
        Assert.False(game.TakesTap());
        var checkpoint = SceneTree.Find<TileStartCheckPoint>()!;
        game.Host.Tap(PlayScreen.Core.cam.WorldToScreen(checkpoint.Node.WorldPosition + new Vector2(0, 2)));
        game.Host.Until(() => PlayScreen.Core.isPlaying, 8, "The game");
    }

    [Fact]
    public void Whoever_leaves_the_presentation_may_choose_a_theme()
    {
        using var game = Begin(stars: 4, isNew: true, songStarts: 3);
        game.Host.Run(7);
        var themes = PlayScreen.Screen.themeShop.Node;
        Assert.False(themes.Active);
        // Back ends the presentation, which opens both the themes and the ordinary start.
        game.Host.PressKey(Keys.Back);
        game.Host.Until(() => themes.Active, 2, "The themes");
        Assert.InRange(PlayScreen.Screen.choices[^1].WorldPosition.Y, 500, 1200);
        Assert.True(game.TakesTap());
    }

    [Fact]
    public void A_bar_that_is_switched_off_does_not_keep_the_lesson_from_its_game()
    {
        using var game = Begin(stars: 4, isNew: true, hasBar: false);
        game.Host.Tap(PlayScreen.Core.cam.WorldToScreen(SceneTree.Find<TileStartCheckPoint>()!.Node.WorldPosition + new Vector2(0, 2)));
        game.Host.Until(() => PlayScreen.Core.isPlaying, 8, "The game");

        // With the bar gone altogether, the game must still count its stars up to the sixth.
        StarCrownBar.Instance!.DestroyNow();
        PlayScreen.Core.isAutoplay = true;
        game.Host.Until(() => Counter.star == 6, 400, "The third crown");
    }

    /// <summary>
    /// Counts only flags that are really on show, so a hidden parent gives an empty array.
    /// </summary>
    private static CheckpointUI[] Flags() => [.. StarCrownBar.Instance!.checkpoints.Where(flag => flag.Node.ActiveInHierarchy)];

    [Fact]
    public void The_membership_video_in_place_of_a_missing_one_counts_as_one_video()
    {
        using var game = Begin(stars: 4);
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        // The device is online but its video fails to show, which brings up the membership video
        // instead.
        HouseAds.Fault = HouseAdFault.ShowFails;
        var core = PlayScreen.Core;
        game.Host.Tap(core.cam.WorldToScreen(SceneTree.Find<TileStartCheckPoint>()!.Node.WorldPosition + new Vector2(0, 2)));
        game.Host.Until(() => PromoteVIPVideoHelper.isShowing);
        game.Host.Until(() => !PromoteVIPVideoHelper.isShowing, 20);
        game.Host.Run(5);
        game.Host.PressKey(Keys.Back);
        game.Host.Until(() => core.isPlaying, 10, "The game");
        Assert.True(Profile.GetPlayerSongData("101", out var song));
        // The replacement counts once, and the clock runs at its normal speed again after the
        // pause.
        Assert.Equal((1, 1f), (song.numAdsCheckPoint, Clock.Scale));
    }

    /// <summary>
    /// The configuration, groups and profile must be set before the song is chosen, because the
    /// board is built from them. With no stars the profile gets no record of the song at all, and
    /// so no checkpoint.
    /// </summary>
    private static PlayScreen Begin(int stars, bool isNew = false, bool hasBar = true, int newSongs = 5, int songStarts = 0)
    {
        var game = new PlayScreen();
        ConfigManager.Instance.configsFrb!.enableIAP = true;
        ConfigManager.Instance.configsFrb.enableStarCrownBar = hasBar;
        BoardGame.Join("AB_CHECKPOINT", "");
        BoardGame.Join("AB_REWARD_ADS_CHECKPOINT", "1");
        AnalyticsHelper.SetAccummulatedCount("song_unlock", newSongs);
        if (stars > 0) Profile.UpdateSongDataScore(101, 0, stars, 900, false, "");
        for (var i = 0; i < songStarts; i++) GlobalService.Instance.GetSongStartTotal(addOne: true);
        // Set to true, this makes the board play its presentation for newcomers.
        GlobalService.Instance.isSkipCheckPointOnboarding = isNew;
        PlayScreen.Choose(PlayScreen.Song(101));
        game.Host.Until(() => PlayScreen.IsUncovered, what: "The board");
        game.Host.Run(0.5);
        return game;
    }
}
