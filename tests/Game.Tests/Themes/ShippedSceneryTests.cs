/*
 * Runs shipped bundles inside a game, or in a bare world for the drawing cost. Themes are built
 * under the game's camera node, sent moods and stars over the message bus, and destroyed before
 * the next is built. The sliced backdrop is taken through a phase, into fever and back, each step
 * starting from the state the last one left. Two tests look at memory instead: a game that was
 * left must be collected, and a settled backdrop must draw without allocating.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;
using Starlume.Engine;

namespace Starlume.Game.Tests.Themes;

/// <summary>The shipped themes and the sliced backdrop, from their bundles.</summary>
public sealed class ShippedSceneryTests
{
    [Fact]
    public void Every_theme_has_a_name_a_preview_and_tiles_and_changes_with_the_mood()
    {
        using var game = LocalServices.StartGame();
        var core = game.LoadSong().coreGamePlay;
        foreach (var id in ThemedGame.Ids)
        {
            var name = id.ToLowerInvariant();
            var theme = ThemedGame.Load(game, "themes/" + name).Build<ThemeController>(core.cam.Node);
            game.Host.Step(2);
            // Mood 4 picks the backdrop named mood-intense in each theme.
            MessageBus.Annouce(new Message(MessageBusType.MoodChange, 4));
            game.Run(0.2);
            Assert.Equal("mood-intense", theme.scale!.Node.Find("bgMain")!.Need<SpriteRenderer>().Sprite!.Name);
            Assert.NotSame(BuiltIn.Need<Sprite>("themes/stagenew/tile"), theme.GetTileSet().tiles[0].sprite.Sprite);
            Assert.NotNull(BuiltIn.Load<Sprite>("Sprites/theme_icon/" + id));
            // A key without a text comes back as itself, so a difference proves that the name
            // exists.
            Assert.NotEqual("theme.name." + name, Localization.Get("theme.name." + name));
            theme.Node.DestroyNow();
        }
    }

    [Fact]
    public void Every_theme_that_testers_can_choose_runs_through_its_stars_and_a_trial()
    {
        using var game = new GameDriver(10);
        var core = game.LoadSong().coreGamePlay;
        var choice = new GMGameplay().Rows.OfType<GMChoice>().Single(row => row.Label == "Test theme");
        for (var option = 1; option < choice.Options.Length; option++)
        {
            choice.Set(option);
            var theme = GameSettingInitial.TestTheme!.Build<ThemeController>(core.cam.Node);
            game.Host.Step();
            // No time passes between the stars, so their effects overlap, and the trial must still
            // call back in time.
            for (var star = 1; star <= 3; star++) MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, star));
            var isBlurred = false;
            theme.ShowBlurBG(() => isBlurred = true);
            game.Until(() => isBlurred, 2, choice.Options[option]);
            theme.Node.DestroyNow();
        }
    }

    [Fact]
    public void A_game_that_was_left_is_not_kept_in_memory()
    {
        using var game = LocalServices.StartGame();
        var board = PlayThemed(game);
        game.OpenScene(Scenes.MergeSceneUI_3);
        // Which looks for its target among the views that are left.
        game.Host.Tap(default);
        GC.Collect();
        // The weak reference does not hold the board, so it is alive only if something else still
        // does.
        Assert.False(board.IsAlive);
    }

    [Fact]
    public void Many_layers_of_backdrop_are_enlarged_once_and_not_in_every_frame()
    {
        using var world = new Headless();
        var layers = "calm warm cool intense fever".Split(' ').Select(mood =>
            $"<Node><SpriteRenderer Sprite='themes/stagenew/mood-{mood}' IsBackdrop='true' CoversWindow='true' /></Node>");
        Template.Parse("Layers", $"<Node><Camera />{string.Concat(layers)}</Node>").Build();
        using var bitmap = new SKBitmap(160, 90);
        using var canvas = new SKCanvas(bitmap);
        var bytes = new long[4];
        for (var frame = 0; frame < bytes.Length; frame++)
        {
            world.Step();
            var before = GC.GetAllocatedBytesForCurrentThread();
            Renderer.Draw(canvas, bitmap.Width, bitmap.Height);
            bytes[frame] = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        // The first frame enlarges the pictures and must allocate; by the last one they are
        // reused, so a single allocated byte fails. The frames between are not checked.
        Assert.Equal((true, 0), (bytes[0] > 0, bytes[^1]));
    }

    [Fact]
    public void The_air_follows_the_song_and_taps_raise_the_bars()
    {
        using var game = LocalServices.StartGame();
        var core = ThemedGame.Play(game, "JXT");
        game.Until(() => Counter.tile_hit >= 3);
        var follower = GameDriver.Find<VisualEffectGamePlay>();
        // The effects follow an audio source of their own, which must keep within a quarter of a
        // second of the song.
        Assert.Equal(core.GetAudioTime(), follower.au!.Time, 0.25);
        Assert.True(follower.auReacts[0].Node.Need<Particles>().SimulationSpeed > 1);
        Assert.Equal((16, 5), (GameDriver.Find<SpectrumController>().listContent.Count, GameDriver.Find<SpectrumController>().maxTile));
        core.Pause();
        Assert.False(follower.au.IsPlaying);
    }

    [Fact]
    public void The_slices_sweep_to_a_phase_into_fever_and_back()
    {
        using var game = LocalServices.StartGame();
        var slices = ThemedGame.Load(game, "gameplay/slice_anim").Build<SliceAnim>();
        // The last slice of 16 rows by 9 columns: 15 x 9 + 8 = 143, the index used into the phase
        // pictures below.
        var last = slices.sliceAnimRows[15].cols[8];
        slices.Init();
        slices.RunPhase(2);
        game.Run(1);
        // After one second the sweep is under way: the first slice is at full size, the last has
        // not begun, and the main picture has not changed yet.
        Assert.Equal(("phase-1", 1, 0), (slices.mainSpr.Sprite!.Name, slices.sliceAnimRows[0].cols[0].Node.Scale.X, last.Node.Scale.X));
        slices.RunPhase(2);
        game.Run(2);
        Assert.Equal(("phase-2", slices.phase2[143]), (slices.mainSpr.Sprite.Name, last.Sprite));

        // A fever that returns before the slices have swept back keeps them.
        foreach (var isFever in new[] { true, false, true }) slices.RunBgFeverMode(isFever);
        game.Run(2);
        Assert.Equal((true, slices.feverPhase[143]), (slices.groupSlice!.Active, last.Sprite));
        // Sets the phase that leaving fever returns to, which is why phase-3 shows below and not
        // phase-2.
        slices.SetPhaseForBackup(3);
        slices.RunBgFeverMode(false);
        game.Run(2);
        Assert.Equal((false, "phase-3"), (slices.groupSlice.Active, slices.mainSpr.Sprite.Name));

        MessageBus.Annouce(new Message(MessageBusType.MoodChange, 7));
        game.Run(0.2);
        // Mood 7 lies beyond the four phases and is held at 4.
        Assert.Equal(("phase-4", 4), (slices.mainSpr.Sprite.Name, GlobalService.Instance.bgIdxMoodChange));

        slices.ChangeBackgroundColor(Color.Black);
        game.Run(4.1);
        Assert.Equal((slices.phase4[143], Color.Black, -1), (last.Sprite, last.Color, slices.phaseBkup));
        slices.RunNewMood(1);
        // No time is run before this check: RunNewMood sets the slices at once, without a sweep.
        Assert.Equal((slices.phase1[143], 1), (last.Sprite, GlobalService.Instance.bgIdxMoodChange));

        slices.Node.Active = false;
        MessageBus.Annouce(new Message(MessageBusType.MoodChange, 4));
        game.Run(0.2);
        // While inactive the slices ignore moods, so the index stays at the 1 set above.
        Assert.Equal(1, GlobalService.Instance.bgIdxMoodChange);
    }

    /// <summary>In a method of its own, so that the caller's frame holds nothing of the game.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference PlayThemed(GameDriver game) => new(ThemedGame.Play(game, "OST"));
}
