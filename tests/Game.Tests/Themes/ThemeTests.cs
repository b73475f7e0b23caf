/*
 * Tests the stage theme by sending it bus messages for mood, phase and fever, and reading its
 * background, particles and glow. The constructor prepares the bus and the configs, builds the
 * board, and hangs the theme under the board's camera. Notify is the usual way in: it sends one
 * message and lets a second pass, so that the asserts see a finished change.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Themes;

/// <summary>The game's own theme behind a board.</summary>
public sealed class ThemeTests : IDisposable
{
    private readonly Headless world = new();
    private readonly ThemeStageNew theme;

    public ThemeTests()
    {
        MessageBus.Instance.Initialize();
        ConfigManager.Instance.configs = new GameConfigModel();
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
        Template.Find("Gameplay/Board").Build();
        // The theme's parent is the camera node of the core, so the board has to be built first.
        theme = Template.Find("themes/stagenew").Build<ThemeStageNew>(GamePlayCore.Instance.cam.Node);
        world.Step(2);
    }

    private SpriteRenderer Background => theme.scale!.Node.Find("bgMain")!.Need<SpriteRenderer>();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0, "mood-calm")]
    [InlineData(2, "mood-warm")]
    [InlineData(3, "mood-cool")]
    [InlineData(4, "mood-intense")]
    [InlineData(9, "mood-intense")]
    public void The_background_follows_the_mood_of_the_song(int mood, string picture)
    {
        var tilesChange = 0;
        MessageBus.Instance.Subscribe(MessageBusType.ChangeTile, _ => tilesChange++);
        // Each case starts from mood 1, and each of the two messages must cause one ChangeTile.
        // Mood 9 gives the same picture as mood 4.
        Notify(MessageBusType.MoodChange, 1);
        Notify(MessageBusType.MoodChange, mood);
        Assert.Equal((picture, 1f), (Background.Sprite!.Name, Background.Alpha));
        Assert.Equal(2, tilesChange);
    }

    [Fact]
    public void Stars_fill_the_air_unless_the_song_has_moods()
    {
        Notify(MessageBusType.ActionPhaseBG, 1);
        Notify(MessageBusType.ActionPhaseBG, 2);
        // Phase 2 adds to phase 1, as both effects are on here; phase 4 brings the flying stars
        // and stops the snow.
        Assert.True(theme.particleBubble!.IsEmitting && theme.particleSnow!.IsEmitting);
        Notify(MessageBusType.ActionPhaseBG, 4);
        Assert.True(theme.particleStarFly!.IsEmitting && !theme.particleSnow.IsEmitting);

        GlobalService.Instance.moodMapListNew.Add((1, 1));
        // The star node is switched off by hand, so that emission left from the first part cannot
        // hide whether phase 4 starts it again.
        theme.particleStarFly.Node.Active = false;
        Notify(MessageBusType.ActionPhaseBG, 4);
        Assert.False(theme.particleStarFly.IsEmitting);
    }

    [Fact]
    public void With_the_cosmetic_shop_the_stars_change_the_background()
    {
        Gameplay.BoardGame.Join("AB_COSMETIC_SHOP", "");
        // With the experiment joined, the phase message alone changes the picture, with no
        // MoodChange sent.
        Notify(MessageBusType.ActionPhaseBG, 3);
        Assert.Equal("mood-intense", Background.Sprite!.Name);
    }

    [Fact]
    public void The_stage_glows_during_fever()
    {
        Notify(MessageBusType.FeverModeColor, Look.Orange);
        Assert.True(theme.feverBg.Alpha > 0);
        Assert.Equal("perfect-line-fever", theme.perfectLineSR.Sprite!.Name);
        // White is the signal that fever is over: the glow goes to 0 and the plain line returns.
        Notify(MessageBusType.FeverModeColor, Color.White);
        Assert.Equal((0, "perfect-line"), (theme.feverBg.Alpha, theme.perfectLineSR.Sprite!.Name));
    }

    [Fact]
    public void A_mood_that_changes_during_fever_keeps_the_tint()
    {
        Notify(MessageBusType.FeverModeColor, Look.Orange);
        // The message is sent directly because Notify would let a full second pass; the tint on
        // PreviousSprite is read after 0.3 seconds.
        MessageBus.Annouce(new Message(MessageBusType.MoodChange, 4));
        world.Run(0.3);
        Assert.Equal((Look.Orange, "mood-intense"),
            (theme.scale!.Node.Find("PreviousSprite")!.Need<SpriteRenderer>().Color, Background.Sprite!.Name));
    }

    private void Notify(MessageBusType type, object data)
    {
        MessageBus.Annouce(new Message(type, data));
        world.Run(1);
    }
}
