/*
 * Checks gameplay helpers one at a time: the volume curve, option draw, sound pool, milestones,
 * line flashes, coin effect, touch sparkles, tester rows, fade-out and loop skipping. Tests of a
 * lone component run on a bare Headless host, those that need a loaded song use GameDriver, and
 * those that need moving tiles use BoardGame. The managers are reached through shared instances
 * and static fields, so each test creates its host or game before it touches them. Settings go in
 * before the call that reads them, and simulated time passes only when the test steps the host.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class PlayHelpersTests
{
    /// <summary>
    /// Position 10 must still give the 0.75 of position 8, while 10.1 has already dropped to 0.7,
    /// which pins the boundary from both sides.
    /// </summary>
    [Theory]
    [InlineData(8, 0.75f)]
    [InlineData(10, 0.75f)]
    [InlineData(10.1f, 0.7f)]
    [InlineData(11, 0)]
    public void The_volume_curve_falls_within_each_interval(float position, float volume)
    {
        using var host = new Headless();
        Assert.Equal(volume, ABSmoothnessManager.Instance.GetRealVolume(position), 0.001f);
    }

    [Theory]
    [InlineData(100, -1)]
    [InlineData(101, 1)]
    public void A_drawn_volume_option_is_stored_and_a_forced_one_is_not(int weight, int stored)
    {
        using var host = new Headless();
        ConfigManager.Instance.configs = new GameConfigModel { listABSmooth = [0, weight] };
        // The tuple is evaluated left to right, so the option is chosen before the preference is
        // read. Option 0 has weight 0, which leaves option 1 as the result in both cases. The -1
        // is the default given to GetInt and stands for nothing stored: weight 100 leaves it so,
        // 101 writes 1.
        Assert.Equal((1, stored), (ABSmoothnessManager.Instance.GetCurrOptionSmoothness(), Prefs.GetInt("AB_ABSmoothness", -1)));
    }

    [Fact]
    public void A_busy_pool_cuts_off_the_source_after_the_last_one()
    {
        using var host = new Headless();
        var pool = new Node("Pool").Add<MultipleAudioSource>();
        pool.maxSFXStream = 2;
        // Each clip holds one second of sound and no time passes between the calls, so both
        // sources are still busy when the third clip arrives.
        var clips = Enumerable.Range(0, 3).Select(i => new AudioClip("clip" + i, new float[48000], 1, 48000)).ToList();
        clips.ForEach(pool.PlayClip);
        // The third clip wraps round to the first source: clip 0 is replaced by clip 2, and clip 1
        // keeps playing on the second.
        Assert.Equal([clips[2], clips[1]], pool.sfxPlayers.Select(source => source.Clip));
    }

    [Theory]
    [InlineData(true, "0 2 5 9 11 18 27")]
    [InlineData(false, "0 3 7 11 14 22 33")]
    public void A_new_game_finds_its_milestones_and_its_speed(bool isMarked, string milestones)
    {
        using var host = new Headless();
        GlobalService.Instance.CurrentSongPlay =
            new ConfigSongDataItem { str_SongSpeed = "2;3", beginDistanceBySecond = 100, gameSpeedBegin = 1.5f };
        var data = StarlumeGameplayData.Instance;
        data.notesData = BoardGame.Beats(12);
        // The marks must be set before ResetNewGame, which works out the milestones. The marked
        // indices 2, 5, 9 and 11 then return in the list after its leading 0; without marks the
        // first loop is split at 3, 7 and 11.
        if (isMarked) foreach (var end in new[] { 2, 5, 9, 11 }) data.notesData[end].noteEvent = 2;
        data.ResetNewGame();
        Assert.Equal(milestones, string.Join(' ', data.PointToNextStart));
        // 100 for the distance, times the begin speed 1.5, times the first song speed 2, makes
        // 300.
        Assert.Equal(300, data.CameraSpeed, 0.2f);
        data.InGameTrack = 3;
        data.Star = 9;
        // Nine stars are cut to 6, the last index of the seven milestones, and -1 says that no
        // further star follows. Track 3 lies past the two listed speeds, so the last one counts: 3
        // * 1.5 = 4.5.
        Assert.Equal((6, -1, 4.5f), (data.Star, data.GetNumTileTillNextStar(), data.GetSpeedSoundTrack()));
    }

    [Fact]
    public void A_normal_judgement_flashes_only_the_second_kind_of_line_centre()
    {
        using var host = new Headless();
        var line = Template.Find("Gameplay/LineCenter").Build();
        var (first, second) = (line.GetInChildren<LineCenterEffectOp1>()!, line.GetInChildren<LineCenterEffectOp2>()!);
        host.Step();
        line.Need<PerfectControl>().ShowStatus(0);
        Assert.Equal(("", "Show"), (first.animator.Playing, second.animator.Playing));
        line.Need<PerfectControl>().ShowStatus(2);
        // The status also picks the picture: status 2 shows the sprite at index 2.
        Assert.Equal(("Show", first.lstSprite[2]), (first.animator.Playing, first.spriteImage.Sprite));
    }

    [Fact]
    public void A_coin_gain_stands_inside_the_right_edge_of_the_lanes()
    {
        using var game = new GameDriver();
        var cam = game.LoadSong().coreGamePlay.cam;
        var coin = Template.Parse("coin", """<Node id="gain" size="90 44"><UiNumber /><EffectCoin number="#gain" /></Node>""")
            .Build<EffectCoin>();
        coin.OnShowEffect(5);
        coin.OnShowEffect(1000);
        // Subtracting two projected points cancels the camera's offset and leaves the width of one
        // world unit on the screen.
        var unit = cam.WorldToScreen(new(1, 0)).X - cam.WorldToScreen(new(0, 0)).X;
        Assert.Equal(Screen.Width - unit, coin.Node.WorldPosition.X, 1f);
        Assert.Equal(5, coin.number.Value);
    }

    [Fact]
    public void Presses_sparkle_outside_the_game_and_loading_icons_wait_for_their_pictures()
    {
        using var game = new GameDriver();
        var sparks = GameDriver.Find<TouchManager>().fxTouch.Node;
        game.Host.Tap(new(3, 500));
        Assert.Equal(new(3, 500), sparks.WorldPosition);

        const string url = FakeWeb.Host + "a.png";
        new FakeWeb().Put("a.png", FakeWeb.Picture(8));
        ConfigManager.Instance.configsFrb!.loadingScreenConfig.icons = [new() { label = "New", imageUrl = url }];
        var cover = game.LoadSong().canvasGroup.Node;
        game.Host.Tap(new(5, 20));
        // With a song loaded the tap at (5, 20) must not move the sparkles, so they stay where the
        // earlier tap put them.
        Assert.Equal(new(3, 500), sparks.WorldPosition);
        var icons = cover.GetInChildren<SongLoadingScreenConfig>(includeInactive: true)!;
        Assert.False(icons.hasInit);
        game.Until(() => ImageFactory.Contains(url), what: "The icon");
        // Switching the cover off and on makes the icons look again, now that the picture is
        // loaded. One configured icon fills the first of three views.
        cover.Active = false;
        cover.Active = true;
        Assert.Equal([true, false, false], icons.iconviews.Select(view => view.Node.Active));
        Assert.Equal("New", icons.iconviews[0].label.Text);
    }

    [Fact]
    public void The_testers_rows_shift_the_tiles_and_take_their_hit_boxes()
    {
        using var game = new BoardGame(BoardGame.Beats(4), configure: static () => GMTool.useTouchAssistant = true);
        new GMGameplay().Rows.OfType<GMField>().Single(row => row.Label.StartsWith("Tile shift")).Set("0.75");
        game.PressStart();
        game.Host.Until(() => game.Core.elapsedTime >= game.Core.noteDatas[0].timeAppear);
        var tile = game.Core.activeTiles[0];
        Assert.Equal(2.4f, tile.MiddleY - game.Core.perfectLine.WorldPosition.Y, 0.3f);
        game.Host.Tap(game.Core.cam.WorldToScreen(tile.Node.WorldPosition with { Y = tile.MiddleY }));
        // The tap lands on the middle of the shifted tile as it is drawn, and still must not hit
        // it.
        Assert.False(tile.isHit);
    }

    [Fact]
    public void A_trial_that_ends_stops_the_board_at_once_and_the_song_after_its_fade()
    {
        using var game = new BoardGame(BoardGame.Beats(40));
        var core = game.Core;
        core.isAutoplay = true;
        game.PressStart();
        game.Host.Run(4);
        var time = core.elapsedTime;
        core.FadeOutMusicAndForcePause();
        game.Host.Run(5);
        Assert.Equal((time, true, true), (core.elapsedTime, core.isEnded, core.source.IsPlaying));
        // Five seconds into the fade the music is quieter but audible; after 10.1 seconds it has
        // stopped. The board's time has stood still since the call.
        Assert.InRange(core.source.Volume, 0.1f, 0.9f);
        game.Host.Run(5.1);
        Assert.False(core.source.IsPlaying);
    }

    [Fact]
    public void A_skipped_loop_plays_itself_and_gives_the_pace_back()
    {
        using var game = new BoardGame(BoardGame.Beats(10));
        game.Host.Step();
        Assert.True(game.Core.SkipOneLoop());
        game.Host.Until(() => game.Core.currentLoop == 1, 4);
        // All ten tiles count as hit, and both the clock's scale and autoplay are back at their
        // normal values once the loop is over.
        Assert.Equal((10, 1f, false), (Counter.tile_hit, Clock.Scale, game.Core.isAutoplay));
    }
}
