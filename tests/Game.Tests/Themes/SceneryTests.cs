/*
 * Builds theme components beside five small pictures, sends them stars, moods or taps, and reads
 * which pictures are on. Build writes a template in which the component refers to the pictures as
 * #a to #e; Fading does the same for themes that fade between layers. Notify announces a message
 * and then runs the world, since the effects take time. Shown turns the active pictures into a
 * string such as "bcd", which is what the letters in the test data mean.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Themes;

/// <summary>How the theme classes react to stars, moods and taps.</summary>
public sealed class SceneryTests : IDisposable
{
    private const string Pictures = "themes/stagenew/dot themes/stagenew/snow themes/stagenew/ring themes/stagenew/glow";
    private const string Clip = "<ClipPlayer><Clips><Clip Name='go' Seconds='0.5' /></Clips></ClipPlayer>";
    private readonly Headless _world = new();

    public SceneryTests()
    {
        MessageBus.Instance.Initialize();
        ConfigManager.Instance.configs = new GameConfigModel();
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("XmasTheme", "1", "b")]
    [InlineData("ThemeChina", "1 2 3", "c")]
    [InlineData("ThemeJapan", "1", "a")]
    [InlineData("ThemeJapan", "1 2", "b")]
    [InlineData("VisualTheme", "1 2 3", "c")]
    public void Stars_fade_to_the_layer_of_their_phase(string type, string stars, string shown)
    {
        var theme = Fading(type);
        // 3.1 seconds are enough for a fade to end, so each star starts from a settled layer.
        foreach (var star in stars.Split(' ')) Notify(MessageBusType.ActionPhaseBG, int.Parse(star), 3.1);
        Assert.Equal(shown, Shown(theme));
    }

    [Theory]
    [InlineData("LetItGoTheme", "bcd")]
    [InlineData("ShapeOfYouTheme", "abcd")]
    public void Only_some_themes_complete_a_running_fade(string type, string shown)
    {
        var theme = Fading(type);
        // One second is too short for the fade, so the second star meets layers still changing.
        // LetItGoTheme switches a off at once, ShapeOfYouTheme leaves it on, and d is the blur
        // shown meanwhile. Both settle on c.
        Notify(MessageBusType.ActionPhaseBG, 1, 1);
        Notify(MessageBusType.ActionPhaseBG, 2, 1);
        Assert.Equal(shown, Shown(theme));
        _world.Run(2.2);
        Assert.Equal("c", Shown(theme));
    }

    /// <summary>
    /// With pictures to blur, the callback waits; with only a backdrop it comes within the call.
    /// The second ShowBlurBG adds no call of its own.
    /// </summary>
    [Theory]
    [InlineData("<XmasTheme effectsPhase='#a' blurEffect='#d' bgTrial='#e' />", 0)]
    [InlineData("<ThemeFaded bgVS='#e' blurTrialThemes='#a #b' />", 0)]
    [InlineData("<ThemeFaded bgVS='#e' />", 1)]
    public void The_end_of_a_trial_calls_back_once(string component, int atOnce)
    {
        var theme = Build<ThemeController>(component);
        var calls = 0;
        theme.ShowBlurBG(() => calls++);
        theme.ShowBlurBG(() => calls++);
        Assert.Equal(atOnce, calls);
        _world.Run(1.1);
        Assert.Equal(1, calls);
    }

    [Theory]
    [InlineData("<ThemeBlueSky chim='#b' song='#c' botbien='#d' />", "ab ab abcd")]
    [InlineData("<ThemeValley effectLacay='#b' effectChim='#c' />", "ab ab abc")]
    [InlineData("<ThemeSummer chim='#b' />", "a ab ab")]
    [InlineData("<ThemeWorldCup cloud1='#b' cloud2='#c' smoke1='#d' goal='#a' goalRend='#a' />", "abc abcd abcd")]
    [InlineData("<ThemeRock fireUp='#b' musicNote1='#c' musicNote2='#d' spectrum='#e' />", "ab ab abcd")]
    [InlineData("<ThemeFaded bgVS='#e' effectsPhase='#a #b #c' blurEffect='#e' />", "b c c")]
    public void Stars_switch_on_pieces(string component, string shown)
    {
        var theme = Build<ThemeController>(component);
        // The theme is not rebuilt between stars, so each word shows what has gathered so far: "ab
        // ab abcd" means that the third star adds c and d to what the first two left.
        Assert.Equal(shown, string.Join(' ', Enumerable.Range(1, 3).Select(star =>
        {
            Notify(MessageBusType.ActionPhaseBG, star, 2.1);
            return Shown(theme);
        })));
    }

    [Fact]
    public void The_audience_takes_turns()
    {
        var crowd = Build<ThemeRock>("<ThemeRock spectrum='#e' effects='#a #b #c' />").effects;
        _world.Run(8.2);
        // At 8.2 seconds the second group is lit; at 16.2 the turn is back at the first and the
        // third is dark.
        Assert.Equal((0, 1), (crowd[0].Alpha, crowd[1].Alpha));
        _world.Run(8);
        Assert.Equal((1, 0), (crowd[0].Alpha, crowd[2].Alpha));
    }

    /// <summary>
    /// The index is the mood less one, held at the last picture: 3 gives 2, and 9 would give 8 but
    /// stays at 3.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, 2)]
    [InlineData(9, 3)]
    public void Pictures_and_lights_follow_the_mood(int mood, int index)
    {
        var theme = Build<ThemeVelvetine>($"""
            <ThemeVelvetine moodChangeBgs='{Pictures}' modeChangeGirls='{Pictures}' girlSprite='#e' arrEffectBackground='#a #b #c #d' />
            """);
        var film = Build<ThemeFilm>("<ThemeFilm modeChangeCharacters='#a #b #c #d' />");
        Notify(MessageBusType.MoodChange, mood, 0.2);
        Assert.Same(theme.modeChangeGirls[index], theme.girlSprite!.Sprite);
        Assert.Equal(($"{"abcd"[index]}", $"{"abcd"[index]}"), (Shown(theme), Shown(film)));
    }

    [Fact]
    public void Every_tap_ends_its_own_block_of_the_lights()
    {
        var theme = Build<ThemeCORVA>("<ThemeCORVA arrEffectBackground='#b' />");
        // The taps fall at 0, 0.3 and 0.7 seconds. The light is put out by hand before each, so
        // finding it on shows that this tap was let through; the one at 0.3 was not.
        Assert.Equal([true, false, true], new[] { 0, 0.3, 0.4 }.Select(wait =>
        {
            _world.Run(wait);
            theme.arrEffectBackground[0].Active = false;
            theme.Tap();
            return theme.arrEffectBackground[0].Active;
        }));
    }

    [Fact]
    public void A_flash_is_not_prolonged_and_a_blink_returns_to_half()
    {
        var girl = Build<ThemeGirl>("<ThemeGirl backgroundLightVFX='#a' />");
        var stage = Build<ThemeStage>("<ThemeStage stageLight='#a' />");
        // Built with its light on, the theme must put it out by itself.
        Assert.Equal("", Shown(girl));
        girl.Tap();
        stage.Tap();
        _world.Run(0.65);
        // This tap comes at 0.65 seconds, while the first flash is on. The flash is gone by 0.75,
        // so its length counts from the first tap.
        girl.Tap();
        Assert.Equal(("a", 0.5f), (Shown(girl), stage.stageLight.Alpha));
        _world.Run(0.1);
        Assert.Equal("", Shown(girl));
    }

    /// <summary>
    /// The share is cut down to whole segments: 0.99 x 5 = 4.95 lights 4, and 0.99 x 3 = 2.97
    /// lights 2. Mode 1 fills both halves alike, while in mode 0 a value of -0.5 goes to the lower
    /// half alone, 1.5 giving 1.
    /// </summary>
    [Theory]
    [InlineData(0.99f, 5, 1, 4, 4)]
    [InlineData(0.99f, 3, 1, 2, 2)]
    [InlineData(-0.5f, 3, 0, 0, 1)]
    [InlineData(0, 3, 0, 0, 0)]
    public void A_column_lights_its_share(float value, int most, int mode, int top, int bottom)
    {
        var column = Build<SpectrumContent>("<SpectrumContent listTop='#a #b #c #d #e' />");
        column.Show(value, most, mode, 0);
        Assert.Equal((top, bottom), (column.listTop.Count(segment => segment.Enabled), column.showBot));
    }

    [Fact]
    public void An_early_release_keeps_the_bars_high_and_restarts_the_wait()
    {
        var bars = new Node("Bars").Add<SpectrumController>();
        bars.NoteTouch(true, false);
        // Releases come at 0.4, 1.2 and 2.3 seconds. The second is 1.2 after the touch but only
        // 0.8 after the first release, which restarted the wait, so the bars stay at 5; the third,
        // 1.1 later, finds them down to 3.
        Assert.Equal([5, 5, 3], new[] { 0.4, 0.8, 1.1 }.Select(wait =>
        {
            _world.Run(wait);
            bars.NoteTouch(false, false);
            return bars.maxTile;
        }));
    }

    [Fact]
    public void Particles_follow_the_power()
    {
        var react = Build<AudioReact>("<Particles Rate='0' Life='9' Size='3' Colors='#FF00004D' /><AudioReact />");
        _world.Step();
        var particles = react.Node.Need<Particles>();
        particles.Emit(120);
        react.UpdatePower(0.5f);
        Assert.Equal((new Color(1, 0, 0, 1), 3, 11), (particles.Live[0].Color, particles.Live[0].Size, particles.SimulationSpeed));
        react.ScaleReact = true;
        react.UpdatePower(0);
        // The alpha falls back to the template's own, hex 4D, which is 77 / 255 or about 0.3.
        Assert.Equal(0.3, particles.Live[119].Color.A, 0.01);
        Assert.Equal((particles.Live[19].Size, 9), (particles.Live[119].Size, particles.SimulationSpeed));
    }

    [Fact]
    public void Ambient_effects_repeat_within_their_area()
    {
        var firework = Build<FireworkShow>("<FireworkShow bottomLeft='#a' topRight='#e' tfMain='#b' pars='#a' />");
        var sway = Build<RandomRotateObj>("<RandomRotateObj anm='#a' limmitTimeWait='0 1' />");
        var riser = Build<RandomPosMove>("<RandomPosMove bottomLeft='#a' topRight='#e' limmitTimeWait='0 0.1' normalSpeed='4 5' />");
        var cloud = Build<CloudsMove>("<CloudsMove tfMove='#a' rend='#a' endPos='4 0' speed='1' randomDelay='0' />");
        firework.ActiveEffect(0.5f, 1);
        // Gathered into a list once, since reading the query again would run the world for another
        // 5 seconds.
        var seen = Enumerable.Range(0, 50).Select(_ =>
        {
            _world.Run(0.1);
            return (Burst: firework.tfMain.Position, sway.Node.Angle, Riser: riser.Node.Position, Cloud: cloud.tfMove.X);
        }).ToList();
        Assert.All(seen,
            now => Assert.True(now is { Burst: { X: >= 0 and <= 4, Y: >= 0 and <= 2 }, Riser.Y: >= 0 and <= 2, Angle: >= -10 and <= 10 }));
        Assert.True(seen.DistinctBy(now => now.Burst).Count() > 4 && seen.DistinctBy(now => now.Angle).Count() > 2);
        // Each fall in X is the cloud jumping back towards its start.
        Assert.Equal(4, seen.Zip(seen.Skip(1)).Count(pair => pair.Second.Cloud < pair.First.Cloud));

        // On this tall screen x shrinks to 0.8, and z gets the inverse, 1 / 0.8 = 1.25.
        var scaled = new AutoScaleEffectWithScreenSize { scaleZ = true }.ScaleFor(Vector3.One, new Vector2(1080, 2400));
        Assert.True(Vector3.Distance(new Vector3(0.8f, 1, 1.25f), scaled) < 0.001f);
    }

    /// <summary>A component beside five pictures, "a" to "e", of which only the first is shown.</summary>
    private static T Build<T>(string component) where T : Component
    {
        const string picture = "<SpriteRenderer Sprite='themes/stagenew/dot' />";
        var hidden = string.Concat("bcd".Select(id => $"<Node id='{id}' name='{id}' active='false'>{picture}</Node>"));
        // Node e stands at (4, 2), which with a at the origin spans the area that the ambient
        // effects are held to.
        return Template.Parse("Theme", $"""
            <Node>
              {component}<Node id='a' name='a'>{picture}{Clip}</Node>{hidden}
              <Node id='e' name='e' active='false' position='4 2'>
                {picture}<SpectrumController /><UiStates><States><State /><State /><State /></States></UiStates>
              </Node>
            </Node>
            """).Build<T>();
    }

    private static PhaseFadeTheme Fading(string type) =>
        Build<PhaseFadeTheme>($"<{type} effectsPhase='#a #b #c' blurEffect='#d' bgTrial='#e' />");

    /// <summary>
    /// Reads the active flag and not the alpha, so a layer that is still fading counts as shown.
    /// </summary>
    private static string Shown(Component theme) =>
        string.Concat(theme.Node.Children.Where(child => child.Active).Select(child => child.Name));

    private void Notify(MessageBusType type, int data, double seconds)
    {
        MessageBus.Annouce(new Message(type, data));
        _world.Run(seconds);
    }
}
