/*
 * Loads backdrops in a headless world and compares what is visible before and after phases, speed
 * changes and stretches of simulated time. xUnit builds the class anew for each test case, so the
 * constructor can reset the shared message bus and configuration before a theme loads. Load
 * selects a theme through GlobalService and takes its controller from StarlumeGameplayData,
 * Announce sends a phase and lets time pass, and Shown reads the visible parts. The pool of touch
 * effects is also tested on its own, built from an inline template.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>How the backdrops of the older engine react to stars, notes and speed.</summary>
public sealed class BackdropTests : IDisposable
{
    /// <summary>
    /// Stands before the camera because field initialisers run in textual order: the world has to
    /// exist when the first node is made.
    /// </summary>
    private readonly Headless _world = new();
    private readonly Camera _view = new Node("View").Add<Camera>();

    public BackdropTests()
    {
        MessageBus.Instance.Initialize();
        ConfigManager.Instance.configs = new GameConfigModel();
        _view.OrthographicSize = 9.6f;
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The parts between the bars belong to phases 1, 2, 3 and so on. A plain name appears, a name
    /// with a minus vanishes, and an empty part means that nothing changes. In DEFAULT, phase 4
    /// swaps snow for stars and phase 5 brings the snow back.
    /// </summary>
    [Theory]
    [InlineData("BLUESKY", "birds | | waves spray")]
    [InlineData("VALLEY", "leaves | | birds")]
    [InlineData("SUMMER", "| birds |")]
    [InlineData("ROCKCONCERT", "fire | | notes1 notes2")]
    [InlineData("WORLDCUP", "cloud1 cloud2 | smoke1 smoke2 |")]
    [InlineData("DEFAULT", "bubbles | snow | | -snow stars | snow")]
    [InlineData("POPULAR", "-air0 air1 | -air1 air2 |")]
    public void Stars_change_the_scene(string id, string changes)
    {
        var theme = Load(id);
        // The query is lazy: phases are announced only while Assert.Equal walks through it. A
        // second walk would announce them again to a scene that has already changed.
        var seen = changes.Split('|').Select((_, index) =>
        {
            var before = Shown(theme);
            Announce(index + 1);
            var after = Shown(theme);
            // Except leaves out what both lists share, so lasting parts are not mentioned.
            // Vanished names come before new ones, as in "-air0 air1".
            return string.Join(' ', before.Except(after).Select(name => "-" + name).Concat(after.Except(before)));
        });
        Assert.Equal(changes.Split('|').Select(change => change.Trim()), seen);
    }

    [Fact]
    public void Winter_comes_with_the_first_star_where_the_configuration_wants_it()
    {
        ConfigManager.Instance.configs!.usesnowingame = true;
        var theme = (NormalActionPhaseThemes)Load("DEFAULT");
        Announce(1);
        Assert.Equal((true, 10), (theme.particleWinter!.Node.Active, theme.particleBubble!.MaxCount));
        Announce(3);
        Assert.Equal(100, theme.particleBubble.MaxCount);
    }

    [Fact]
    public void Every_theme_fills_the_view_and_keeps_the_line_s_size()
    {
        // The themes share one world, so each is destroyed before the next one loads. The last
        // check makes sure that a destroyed theme also leaves the shared gameplay data, from which
        // Load takes its result.
        foreach (var id in BackdropLoader.Themes)
        {
            var theme = Load(id);
            var scene = theme.Node.GetInChildren<ScaleToFill>()!.spriteRenderers[0].Bounds;
            // An orthographic size of 9.6 is half the height of the view, so a scene must be at
            // least 19.2 units high. The width comes from the camera.
            Assert.True(scene.Size.Y >= 19.2f && scene.Size.X >= _view.WorldBounds.Size.X, $"{id}: {scene.Size}");
            Assert.True(theme.notes.Count is 0 or 2, id);
            theme.Node.DestroyNow();
            Assert.Null(StarlumeGameplayData.Instance.currentThemes);
        }
    }

    /// <summary>
    /// Speeds and heights are paired by position, and close neighbours pin the borders. For BLUESKY
    /// 2800 still gives 515 and 2801 gives 615, so a border belongs to the lower step.
    /// </summary>
    [Theory]
    [InlineData("POPULAR_FADED", "2500 2500.5 2700 9000", "0 100 150 200")]
    [InlineData("BLUESKY", "2500 2600 2800 2801", "315 415 515 615")]
    [InlineData("VALLEY", "2650 2651 3500 3501", "340 550 640 740")]
    public void Lights_of_long_notes_lie_higher_on_a_faster_board(string id, string speeds, string heights)
    {
        var theme = (IndipendentEffectActionThemes)Load(id);
        Assert.Equal(heights, string.Join(' ', speeds.Split(' ').Select(speed =>
        {
            theme.OnChangeCameraSpeed(float.Parse(speed, System.Globalization.CultureInfo.InvariantCulture));
            return theme.curY;
        })));
        // Joining the string has run through all speeds, so curY is that of the last one, 740 for
        // VALLEY. The touch effects must have been given the same height.
        Assert.Equal(theme.curY, theme.effectTouch!.AddYNoMulti);
    }

    [Fact]
    public void The_stadium_s_sparks_lie_lower_on_a_slow_board()
    {
        var theme = (WorldCupReskinThemesActionThemes)Load("WORLDCUP");
        // Here a border belongs to the upper step: 4499 gives -0.19, but 4500 already -0.15.
        // Single also demands that all lights for long notes have the same shift.
        Assert.Equal([-0.19f, -0.15f, -0.15f, -0.13f], new[] { 4499, 4500, 4999, 5000f }.Select(speed =>
        {
            theme.OnChangeCameraSpeed(speed);
            return theme.effectTouch!.getListMulti().Select(light => light.GetInChildren<Particles>(includeInactive: true)!.Shift.Y)
                .Distinct().Single();
        }));
    }

    [Theory]
    [InlineData("DEFAULT")]
    [InlineData("POPULAR")]
    public void A_trial_ends_behind_a_blurred_scene(string id)
    {
        var theme = Load(id);
        var calls = 0;
        // The board holds the line meanwhile.
        theme.perfectImg.SetParent(_view.Node);
        // Measured after the change of parent, so that the comparison shows only what the blur
        // does to the line's size.
        var size = theme.perfectImg.WorldScale;
        theme.EffectShowBlurBG(() => calls++);
        Assert.Equal(size.X, theme.perfectImg.WorldScale.X, 0.001f);
        // The callback is due between 1.4 and 1.6 seconds. Until then the main scene stays active,
        // and it is off once the callback has run.
        _world.Run(1.4);
        Assert.Equal((0, true), (calls, theme.bgMain!.Active));
        _world.Run(0.2);
        Assert.Equal((1, false), (calls, theme.bgMain.Active));

        // A controller without a scene has nothing to blur and must call back at once: no time
        // passes before the count goes from 1 to 2.
        var plain = new Node("Plain").Add<ActionPhaseBGMainGameController>();
        plain.EffectShowBlurBG(() => calls++);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void Touch_effects_are_used_again()
    {
        var pool = Template.Parse("Pool", """
            <Node>
              <EffectTouchPopularController effectSimpleNotes="#tap1 #tap2" effectMultiNotes="#long1 #long2" />
              <Node id="tap1" name="tap1" active="false" /><Node id="tap2" name="tap2" active="false" />
              <Node id="long1" name="long1" active="false" /><Node id="long2" name="long2" active="false" />
            </Node>
            """).Build<EffectTouchPopularController>();
        pool.myCam = _view;
        _world.Step();

        // Two lights serve two of three holds; the first one that ends frees its light.
        for (var note = 5; note < 8; note++) pool.ShowEffectTouch(new Vector2(0.5f, 0.5f), note, isLongNote: true);
        Assert.Equal([5, 6], pool.dicLong.Values);
        // Note 7 came when both lights were taken and never got one, so its end must free nothing.
        // The end of note 5 frees the first light, which note 9 then takes.
        pool.EndedEffectLong(7);
        pool.EndedEffectLong(5);
        pool.AddYNoMulti = 150;
        pool.ShowEffectTouch(new Vector2(0.5f, 0.5f), 9, isLongNote: true);
        Assert.Equal([9, 6], pool.dicLong.Values);
        // The height was raised after note 6 had got its light, so only the light shown since then
        // lies at 150.
        Assert.Equal((150, 0), (pool.effectMultiNotes[0].Y, pool.effectMultiNotes[1].Y));

        // A third tap takes the first effect, which its first tap still hides in time.
        pool.ShowEffectTouch(Screen.Size / 2, 1, isLongNote: false);
        _world.Run(0.2);
        pool.ShowEffectTouch(Screen.Size / 2, 2, isLongNote: false);
        pool.ShowEffectTouch(Vector2.Zero, 3, isLongNote: false);
        // Screen point zero is on the lower edge, 9.6 units below the middle of the view. This
        // shows that the third tap moved the first effect.
        Assert.Equal(-9.6f, pool.effectSimpleNotes[0].WorldPosition.Y, 0.01f);
        // Now 0.45 seconds have passed since the first tap and 0.25 since the other two. The first
        // effect is hidden by the older timer, while the second is still visible.
        _world.Run(0.25);
        Assert.Equal([false, true], pool.effectSimpleNotes.Select(effect => effect.Active));
    }

    /// <summary>
    /// The id must be set before the loader runs. The controller is read from the shared data after
    /// one step, and tests cast it to the class of their theme.
    /// </summary>
    private ActionPhaseBGMainGameController Load(string id)
    {
        GlobalService.Instance.actionPhaseThemes = id;
        BackdropLoader.Load(_view.Node, _view);
        _world.Step();
        return (ActionPhaseBGMainGameController)StarlumeGameplayData.Instance.currentThemes!;
    }

    /// <summary>
    /// What a phase sets off has 2.1 seconds to finish. A slower change would show up under the
    /// next phase.
    /// </summary>
    private void Announce(int phase)
    {
        MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, phase));
        _world.Run(2.1);
    }

    /// <summary>
    /// Sees only active direct children of Background that carry a template id. A part without an
    /// id, or one nested deeper, goes unnoticed by these tests.
    /// </summary>
    private static List<string> Shown(Component theme) =>
        [.. theme.Node.Find("Background")!.Children.Where(child => child.Active && child.TemplateId != null).Select(
            child => child.TemplateId!)];
}
