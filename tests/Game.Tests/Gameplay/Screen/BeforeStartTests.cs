/*
 * Drives the play screen from the opening of a song to its first tap, and in the last tests on to
 * the offer that follows a lost game. Each test builds its own GameDriver, puts counts, flags or
 * player data in place, opens the song, and then acts through taps, keys or drags. Results are
 * read from the live scene, from Prefs and from the events that EventLog gathers. Scene and player
 * state sit in static singletons, so the order matters: what the screen reads while it loads must
 * be set before LoadSong, and listening must begin before the action that logs.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>What the play screen shows and offers before the first tap.</summary>
public sealed class BeforeStartTests
{
    /// <summary>
    /// Looks up the core and its camera on each read, so it follows the line after a drag, a reload
    /// or a restart. The result is a share of the view's height: 0.5 is the middle.
    /// </summary>
    private static float LineHeight => GamePlayCore.Instance.cam.WorldToViewport(GamePlayCore.Instance.perfectLine.WorldPosition).Y;

    /// <summary>
    /// Walks through one player's path in order: no overlay on the first load, the lesson in place
    /// of the invitation on the second, the invitation itself on the third. The later steps rest on
    /// the line that is fixed there, so they cannot be moved ahead of it.
    /// </summary>
    [Fact]
    public void The_invitation_comes_once_and_a_line_that_is_fixed_over_the_board_moves_it_and_its_start_tile()
    {
        using var game = new GameDriver();
        var events = EventLog.Listen();
        AnalyticsHelper.SetAccummulatedCount("song_ap", 5);
        Prefs.SetInt("song_start_total", 5);
        game.LoadSong();
        Assert.False(Overlays.Any);
        game.OpenScene(Scenes.MergeSceneUI_3);
        // A song with a lesson puts it off.
        var lessons = Prefs.GetInt(GameConsts.LessonsKey);
        // Zero makes the lesson due again. The old value is kept and put back below, or the lesson
        // would hold off the invitation on the next load too.
        Prefs.SetInt(GameConsts.LessonsKey, 0);
        game.LoadSong();
        Assert.Equal((true, false), (SceneTree.Find<LessonSheet>().Alive(), SceneTree.Find<PerfectAreaOnboardingPopup>().Alive()));
        Prefs.SetInt(GameConsts.LessonsKey, lessons);
        game.OpenScene(Scenes.MergeSceneUI_3);
        game.LoadSong();
        game.Tap("PerfectAreaOnboardingPopup/go");
        // While the adaptive mode is on there is no position to set, so the button for it must be
        // out of reach.
        Assert.False(GameDriver.CanReach("setPosition"));

        // A tap on the mode that is on chooses the other.
        game.Tap("adaptive");
        Assert.Equal("perfect_zone_mode mode=fix location=action_phase accumulated_count=1", Short(events.Last("perfect_zone_mode")));
        game.Tap("setPosition");
        // The drag ends at 0.7 of the screen's height, yet the line is found at 0.5 afterwards:
        // the setting stops the line there however far the finger goes.
        game.Host.Drag(new Vector2(294, 0.25f * Screen.Height), new Vector2(294, 0.7f * Screen.Height));
        game.Tap("Arranger/done");
        game.Press(Keys.Back);
        Assert.Equal(0.5f, LineHeight, 0.001f);
        Assert.True(GlobalService.Instance.IsFixedPerfectLine);
        var core = GamePlayCore.Instance;
        // The start tile's node lies half a tile below the line, so that the line runs through the
        // middle of the tile.
        Assert.Equal(core.perfectLine.WorldPosition.Y - core.tileSizeY / 2, GameDriver.Find<TileStart>().Node.WorldPosition.Y, 0.01f);
        Assert.True(GameDriver.Find<ThemeShop>().mLoopListView.Node.WorldPosition.Y < 0.36f * Screen.Height,
            "The themes cover the start tile.");
        // Each key has its own lane, and the start tile is in the second.
        game.Press("D");
        Assert.False(core.isPlaying);
        game.Press("F");
        // A tile can be hit only once it has come far enough, so the test waits for the first one
        // and then presses the key of that tile's lane.
        game.Until(() => core.activeTiles is [{ reachedSync: true }, ..]);
        game.Press(LaneKeys.Chosen[core.activeTiles[0].lane]);

        game.Restart();
        // The line does not move for players who use keys.
        Prefs.SetInt("PREF_PERFECT_AREA_AP_ONBOARDING_SHOWN", 0);
        Assert.False(PerfectAreaOnboardingPopup.IsDue);
        game.LoadSong();
        // The height is rounded to three digits because a tuple is compared exactly, without a
        // tolerance.
        Assert.Equal((false, 0.5f), (Overlays.Any, MathF.Round(LineHeight, 3)));
    }

    /// <summary>
    /// Goes through the whole setting without a tap once the popup is open: choose the fixed mode,
    /// reach the height, change it, and leave.
    /// </summary>
    [Fact]
    public void The_line_is_set_by_keys_alone()
    {
        using var game = new GameDriver();
        game.Tap("Settings");
        game.Tap("perfectLine");
        game.Press("Tab");
        UiFocus.Select(GameDriver.Find("fixed"));
        foreach (var key in new[] { "Return", "Down", "Return" }) game.Press(key);
        Assert.Equal("Height", UiFocus.Current?.Name);
        // Home and one Up bring the stored share to 0.196. The first Back does not have to close
        // the popup, but after the second it must be gone.
        foreach (var key in new[] { "Home", "Up", Keys.Back, Keys.Back }) game.Press(key);
        Assert.Equal(0.196f, Prefs.GetFloat("PREF_PERFECT_LINE_POSITION"), 0.001f);
        Assert.False(SceneTree.Find<PerfectAreaSettingPopup>().Alive());
    }

    /// <summary>
    /// Runs with and without the pass because a member has one more item on the screen that could
    /// cover the start tile.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_covers_the_start_tiles_at_any_height_of_the_line(bool isMember)
    {
        using var game = new GameDriver();
        Prefs.SetInt("song_start_total", 5);
        if (isMember) PlayerDataService.Instance.SetVipPass(1);
        var screen = ExtrasSamples.LoadWithBoosters(game);
        var core = screen.coreGamePlay;
        Prefs.SetInt("PREF_IS_FIXED_PERFECT_LINE", 1);
        // Goes up in hundredths of the screen's height, from 0.18 towards 0.5, the height at which
        // a drag of the line stops.
        for (var share = 0.18f; share <= 0.5f; share += 0.01f)
        {
            Prefs.SetFloat("PREF_PERFECT_LINE_POSITION", share);
            // Applies the stored share to the open screen, which spares a reload for each height.
            // The step after it lets the layout follow before anything is measured.
            screen.ApplyPerfectLineSetting();
            game.Host.Step();
            var line = core.perfectLine.WorldPosition;
            (float Bottom, float Top) tile = (Height(-core.tileSizeY / 2), Height(core.tileSizeY / 2));
            // The null stands for the start tile, whose edges come from the camera and not from a
            // Rect. Sorted by their lower edges, the places need a check only against the
            // neighbour below: if no neighbours overlap, no two places do.
            var seen = screen.choices.Append(screen.uiBoost.panel.Node).Where(node => node.ActiveInHierarchy).Append(null)
                .Select(
                    node => node == null ? tile : (Bottom: node.WorldPosition.Y + node.Rect!.Min.Y,
                        Top: node.WorldPosition.Y + node.Rect.Max.Y))
                .OrderBy(place => place.Bottom).ToArray();
            // The count includes the tile itself. Without it, an item that was hidden by mistake
            // would let the overlap check pass.
            Assert.Equal(isMember ? 4 : 3, seen.Length);
            for (var i = 1; i < seen.Length; i++) Assert.True(seen[i].Bottom >= seen[i - 1].Top, $"At {share}: {string.Join(" ", seen)}");

            // Turns a distance above the line in world units into a height on the screen, so the
            // tile can be compared with the items of the interface.
            float Height(float above) => core.cam.WorldToScreen(line with { Y = line.Y + above }).Y;
        }

        Assert.False(screen.uiBoost.textArtist.Node.ActiveInHierarchy);
        game.Press("F");
        Assert.True(core.isPlaying);
    }

    /// <summary>
    /// Both answers must end the presentation and log exactly one answer after the popup was shown.
    /// In the leaving case the line is raised first, so the tooltip is also checked at another
    /// height.
    /// </summary>
    [Theory]
    [InlineData(true, "tutorial_exit_click")]
    [InlineData(false, "tutorial_button_click")]
    public void The_checkpoint_is_presented_until_the_player_takes_it_or_leaves(bool leaves, string answer)
    {
        using var game = new GameDriver();
        var events = EventLog.Listen();
        if (leaves) BeforeStartSamples.RaiseLine();
        BeforeStartSamples.PresentCheckpoint(game);
        var screen = GameDriver.Find<GamePlaySceneController>();
        var core = screen.coreGamePlay;
        // The upper edge of the tile is half a tile above the line. The tooltip may stand at most
        // 50 screen units over it, and not below it.
        var tileTop = core.cam.WorldToScreen(core.perfectLine.WorldPosition + new Vector2(0, core.tileSizeY / 2)).Y;
        Assert.InRange(screen.skipToCheckpoint.tooltip.WorldPosition.Y - tileTop, 0, 50);
        // Back turns the checkpoint down. The other branch taps slightly above the node of the
        // checkpoint's own start tile, which takes it.
        if (leaves) game.Host.PressKey(Keys.Back);
        else game.Host.Tap(core.cam.WorldToScreen(GamePlaySceneController.tileStartCheckpoint!.Node.WorldPosition + new Vector2(0, 2)));
        game.Host.Step(2);
        // After a refusal the boosters are back within two steps; after a yes they stay out of
        // sight.
        Assert.Equal(leaves ? 1 : 0, screen.uiBoost.panel.Alpha);
        game.Run(0.5);
        // The flag is cleared either way, but after a yes the dimming stays on until the ad card
        // has closed and a moment more has passed.
        Assert.Equal((false, !leaves), (GlobalService.Instance.isSkipCheckPointOnboarding, screen.skipToCheckpoint.dim.Node.Active));
        game.Until(() => !AdCard.IsOpen);
        game.Run(1.7);
        Assert.False(screen.skipToCheckpoint.dim.Node.Active);
        var logged = events.Events.Where(one => one.Name.StartsWith("tutorial_")).Select(one => one.Name + " " + one["feature"]);
        Assert.Equal(["tutorial_popup_shown checkpoint", answer + " checkpoint"], logged);
    }

    /// <summary>
    /// The flag is set by hand for a song that has nothing to present. Loading must then leave the
    /// screen undimmed and the boosters visible, or the player could not start.
    /// </summary>
    [Fact]
    public void A_song_without_a_checkpoint_ends_the_presentation()
    {
        using var game = new GameDriver();
        GlobalService.Instance.isSkipCheckPointOnboarding = true;
        var screen = game.LoadSong();
        Assert.Equal((false, 1f), (screen.skipToCheckpoint.dim.Node.Active, screen.uiBoost.panel.Alpha));
        game.TapStartTile();
        Assert.True(screen.coreGamePlay.isPlaying);
    }

    /// <summary>
    /// Loads three times: first with a new song left, when crowns are not yet explained, then
    /// without one, when they are, and last to see that the explanation does not return.
    /// </summary>
    [Fact]
    public void Crowns_are_explained_once_when_they_can_be_won_and_the_card_tells_of_covers_video_songs_and_challenges()
    {
        using var game = new GameDriver();
        var screen = BeforeStartSamples.WithThreeStars(game, newSongs: 1);
        Assert.False(screen.onboardingCrownObject.Active);
        game.OpenScene(Scenes.MergeSceneUI_3);
        screen = BeforeStartSamples.WithThreeStars(game);
        Assert.Equal((true, true), (screen.onboardingCrownObject.Active, screen.songTitle.videoSongObj.ActiveInHierarchy));
        Assert.Equal("Original by Ada", screen.uiBoost.textArtist.text);
        game.TapStartTile();
        Assert.False(screen.onboardingCrownObject.Active);

        game.OpenScene(Scenes.MergeSceneUI_3);
        screen = game.LoadSong();
        Assert.False(screen.onboardingCrownObject.Active);
        // The two scores differ so that the card shows which one it took: the skilled mode must
        // read 2200, written as 2,200, and not the beginner's 1.
        Prefs.SetString("CHALLENGE_WORLDSCORE", """{"beginner":1,"skilled":2200}""");
        GlobalService.Instance.SetPlayMode(GAME_PLAY_MODE.CHALLENGE_SKILLED);
        screen.songTitle.ApplySongTitle();
        Assert.Equal(("Your best: 0", "World best: 2,200"), (GameDriver.TextOf("yourBest"), GameDriver.TextOf("worldBest")));
    }

    /// <summary>
    /// The song name stays in both cases; only the artist gives way to the theme.
    /// </summary>
    [Fact]
    public void The_title_has_artist_and_stars_unless_the_theme_leaves_its_tiles_open()
    {
        using var game = new GameDriver();
        var screen = game.LoadSong();
        Assert.True(screen.uiBoost.textArtist.Node.ActiveInHierarchy);
        screen.songTitle.SetCurrentTheme(new Node("Bare") { Active = false }.Add<ThemeController>());
        screen.songTitle.ApplySongTitle();
        Assert.Equal((true, false), (screen.uiBoost.textSongName.Node.ActiveInHierarchy, screen.uiBoost.textArtist.Node.ActiveInHierarchy));
    }

    /// <summary>
    /// The tile is hidden before the popup opens, as a lesson would do it. Closing the popup must
    /// not bring it back on its own account.
    /// </summary>
    [Fact]
    public void Closing_the_line_setting_leaves_the_start_tile_hidden_during_a_lesson()
    {
        using var game = new GameDriver();
        var screen = game.LoadSong();
        var tile = GameDriver.Find<TileStart>();
        screen.SetVisibleStartTile(false);
        ViewFramework.OpenScreen(nameof(PerfectAreaSettingPopup));
        game.Press(Keys.Back);
        Assert.False(tile.Node.Active);
    }

    [Fact]
    public void The_start_reports_the_tile_set_that_was_chosen()
    {
        using var game = new GameDriver();
        var events = EventLog.Listen();
        PlayerDataService.Instance.SetVipPass(1);
        var screen = game.LoadSong();
        // Takes the last tile set in the list, so a report that simply names the first one would
        // fail.
        var item = screen.contentSelection.Children[^1].Need<TileSetItem>();
        game.Tap(item.Node);
        game.TapStartTile();
        game.Run(0.1);
        Assert.Equal(item.tileSet!.name.ToLowerInvariant(), events.Last("theme_start")["name"]);
    }

    [Fact]
    public void The_shipped_continue_popup_can_be_closed_and_a_video_is_remembered_for_one_game()
    {
        // Twenty frames per second keep the number of steps small while the test waits through two
        // losses.
        using var game = new GameDriver(20);
        game.PlaySong();
        game.WaitFor(Scenes.ContinuePopupABApr1);
        game.Tap("Sheet/Video");
        game.Until(() => !ContinuePopUpAB_Apr1.isActivePopup);
        // The revived game waits for a key, so the lane of the first tile not yet hit is pressed.
        // Nothing more is hit after that, which brings the second loss.
        game.Host.PressKey(LaneKeys.Chosen[GamePlayCore.Instance.activeTiles.First(tile => !tile.isHit).lane]);
        game.WaitFor(Scenes.ContinuePopupABApr1);
        game.Until(() => GameDriver.CanReach("CloseLater"), 1, "The close button");
        game.Tap("CloseLater");
        game.WaitFor(Scenes.ResultUI, 2);
        // The mark lasts into the result and is cleared when a song is loaded again.
        Assert.True(VipBarHelper.HasRevived);
        game.LoadSong();
        Assert.False(VipBarHelper.HasRevived);
    }

    [Fact]
    public void A_lost_game_goes_on_by_the_keyboard_alone_until_the_player_gives_up()
    {
        using var game = new GameDriver(20);
        var player = PlayerDataService.Instance;
        // Adds the difference to 100, so the balance is exactly 100 whatever the player began
        // with.
        player.AddRuby(100 - player.GetRuby(), false);
        var core = game.PlaySong();
        // A video, then diamonds, then the only way that is left.
        (string[] Keys, int Diamonds)[] ways = [(["Return"], 100), (["Down", "Down", "Return"], 90), (["Return"], 75)];
        // The number is the balance after each way back: the video leaves 100, the next way costs
        // 10 and leaves 90, and the last costs 15 and leaves 75.
        foreach (var (keys, diamonds) in ways)
        {
            Lose();
            game.Host.PressKeys(keys);
            game.Until(() => !ContinuePopUpAB_Apr1.isActivePopup, what: "The answer to " + string.Join(' ', keys));
            Assert.Equal((diamonds, false), (player.GetRuby(), core.isEnded));
            game.Host.PressKey(LaneKeys.Chosen[core.activeTiles.First(static tile => !tile.isHit).lane]);
            Assert.True(core.isPlaying);
        }

        Lose();
        game.Host.PressKeys(Keys.Back, Keys.Back, Keys.Back);
        game.WaitFor(Scenes.ResultUI, 1);

        void Lose()
        {
            game.WaitFor(Scenes.ContinuePopupABApr1, 30);
            // Waits a little longer than the quiet time of the focus, so that the keys pressed
            // next are taken.
            game.Run(UiFocus.QuietSeconds + 0.3);
        }
    }

    [Fact]
    public void A_free_revive_tile_reports_its_use()
    {
        using var game = new GameDriver(20);
        var events = EventLog.Listen();
        // Both groups must be joined before the song starts, since the tile is offered in the game
        // that follows.
        BoardGame.Join("AB_CONTINUE_TILE", "");
        BoardGame.Join("AB_FREE_REVIVE_SONG_START", "60");
        game.PlaySong();
        game.WaitFor(Scenes.ContinuePopupABApr1);
        var screen = GameDriver.Find<GamePlaySceneController>();
        Assert.True(screen.tileBG!.Active);
        game.Tap(GameDriver.Find<ContinuePopUpAB_Apr1>().reviveTile.Node);
        game.Until(() => !screen.tileBG.Active);
        Assert.Equal(("1", 1), (events.Last("song_revive_free")["count"], Prefs.GetInt("REVIVED")));
        Assert.False(ContinuePopUpAB_Apr1.isActivePopup);
    }

    /// <summary>
    /// Flattens the three fields that matter into one string, so that a single comparison shows
    /// which of them is wrong.
    /// </summary>
    private static string Short(LoggedEvent logged) =>
        $"{logged.Name} mode={logged["mode"]} location={logged["location"]} accumulated_count={logged["accumulated_count"]}";
}
