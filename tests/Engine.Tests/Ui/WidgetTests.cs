/*
 * Drives the widgets as a player would, by taps, touches, keys and typed text, and reads back
 * their values, events, measured sizes or pixels. Each test has its own headless world and canvas;
 * input goes through static classes such as Touches and TextInput, and the tests that need a frame
 * to pass run it themselves. The last tests draw to a Skia surface instead, to see that one
 * failing graphic spoils nothing else and that steady frames allocate no memory.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly Node _canvas = UiCanvas.Create("Canvas").Node;

    public void Dispose() => _world.Dispose();

    private UiInput Field()
    {
        var input = _canvas.AddRect<UiInput>("Field").At(new(0.5f), Vector2.Zero, new(300, 60));
        _world.Step();
        // The field is anchored to the middle of the screen, so this tap hits it and gives it the
        // focus, without which typed text is not taken.
        _world.Tap(Screen.Size / 2);
        return input;
    }

    [Fact]
    public void A_field_takes_the_keys_while_it_has_the_focus_and_edits_whole_characters()
    {
        var input = Field();
        TextInput.Type("Anna 👩‍👩‍👧");
        foreach (var key in new[] { "Backspace", "Backspace", "Home", "Delete", "Right", "Backspace" }) Keys.Press(key);
        // The two Backspaces remove the family, one visible character made of several code points,
        // and then the space. Delete at the start turns "Anna" into "nna"; Right and Backspace
        // remove its first n.
        Assert.Equal("na", input.Text);
        Assert.False(Keys.IsHeld("Right"));
        input.Selection = (0, 1);
        TextInput.Type("U");
        Assert.Equal("Ua", input.Text);

        string? ended = null;
        input.Ended.Add(text => ended = text);
        _world.Tap(new Vector2(10));
        TextInput.Type("x");
        Assert.Equal(("Ua", "Ua", false), (ended, input.Text, TextInput.IsOn));
    }

    /// <summary>
    /// Rejected characters do not count towards the limit, and a limit of 0 means none. A line
    /// break of two characters becomes one space, or one \n where lines are allowed. The emoji
    /// takes two chars, so after "a" it would exceed a limit of 2; it is left out whole, and the
    /// "b" behind it does not move up.
    /// </summary>
    [Theory]
    [InlineData(InputKind.Digits, 4, "12a34 56", "1234")]
    [InlineData(InputKind.Text, 0, "one\r\ntwo", "one two")]
    [InlineData(InputKind.Lines, 9, "one\r\ntwo and more", "one\ntwo a")]
    [InlineData(InputKind.Text, 2, "a👩b", "a")]
    public void A_field_lets_in_what_its_kind_allows(InputKind kind, int limit, string typed, string text)
    {
        var input = Field();
        (input.Kind, input.Limit) = (kind, limit);
        TextInput.Type(typed);
        Assert.Equal(text, input.Text);
        input.Text = typed;
        Assert.Equal(text, input.Text);
    }

    [Fact]
    public void Of_a_group_one_toggle_is_on_and_only_real_changes_are_told()
    {
        var group = _canvas.Add<UiToggleGroup>();
        var told = new List<string>();
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var toggle = _canvas.AddRect<UiToggle>($"{i}").At(Vector2.Zero, new(i * 100, 0), new(100));
            toggle.Group = group;
            toggle.Changed.Add(isOn => told.Add($"{i} {isOn}"));
            return toggle;
        }).ToList();
        toggles[0].SetWithoutNotify(true);
        _world.Step();
        Assert.Empty(told);
        // The first tap switches toggle 1 on and thereby toggle 0 off. The second would leave the
        // group with none on, so it changes nothing and tells nothing.
        for (var i = 0; i < 2; i++) _world.Tap(new Vector2(150, 50));
        Assert.Equal(["0 False", "1 True"], told);
        group.AllowsNone = true;
        _world.Tap(new Vector2(150, 50));
        Assert.Null(group.Chosen);
    }

    [Fact]
    public void A_slider_follows_the_finger_in_whole_steps()
    {
        var slider = _canvas.AddRect<UiSlider>("Slider").At(Vector2.Zero, new(100, 100), new(200, 10));
        (slider.Max, slider.IsWhole, slider.Value) = (10, true, 3);
        var told = new List<float>();
        slider.Changed.Add(told.Add);
        Touches.Begin(1, new Vector2(200, 110));
        _world.Step();
        Touches.Move(1, new Vector2(243, 150));
        _world.Step();
        Touches.Move(1, new Vector2(900, 150));
        _world.Step();
        // The track runs from x 100 to 300 for values 0 to 10. Touches at 200 and 243 give 5 and
        // 7.15, rounded to 7; 900 is held at the maximum. The finger is still followed after it
        // has left the slider's height.
        Assert.Equal([5, 7, 10], told);
    }

    [Fact]
    public void Text_shrinks_to_its_smallest_size_and_follows_the_language()
    {
        Localization.Load("key,English,German\nplay,Play,Noch einmal spielen");
        var text = _canvas.AddRect<UiText>("Text").At(new(0.5f), Vector2.Zero, new(120, 40));
        text.Key = "play";
        var play = text.PreferredSize;
        Localization.Language = "German";
        Assert.Equal("Noch einmal spielen", text.Text);
        // The text holds a key, so the switch of language changes it without a new assignment. The
        // German wording has 19 characters against 4.
        Assert.True(text.PreferredSize.X > 2 * play.X);
    }

    [Fact]
    public void What_players_wrote_is_never_read_as_markup()
    {
        var text = _canvas.AddRect<UiText>("Text");
        text.SetMarkup("<b>{0}</b>", "<size=90>Ann</size>");
        var named = text.PreferredSize;
        text.HasMarkup = false;
        text.Text = "<size=90>Ann</size>";
        // Equal sizes show that the tags in the argument took up room as plain letters, while the
        // <b> of the pattern did not.
        Assert.Equal(text.PreferredSize, named);
    }

    [Fact]
    public void A_picture_that_fails_is_left_out_and_the_rest_is_drawn()
    {
        _world.Expect("cannot be drawn");
        _canvas.AddRect<Broken>("Broken");
        _canvas.AddRect<UiImage>("Green").Color = new Color(0, 1, 0);
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(588, 1045));
        for (var i = 0; i < 3; i++)
        {
            _world.Step();
            Renderer.Draw(surface.Canvas, 588, 1045);
        }

        using var pixels = surface.Snapshot().PeekPixels();
        Assert.Equal(new SkiaSharp.SKColor(0, 255, 0), pixels.GetPixelColor(10, 10));
        // Three frames were drawn, yet the failure may be logged only once.
        Assert.Single(_world.Log, line => line.Contains("cannot be drawn"));
    }

    public sealed class Broken : UiGraphic
    {
        protected override void Paint(Painter painter, Vector2 size)
        {
            // The transform is still entered when the exception comes. If it stayed in force, its
            // scale of 0 would collapse the green image drawn next.
            painter.Enter(Matrix3x2.CreateScale(0));
            throw new InvalidOperationException("This cannot be drawn.");
        }
    }

    [Fact]
    public void A_steady_frame_allocates_nothing_also_while_a_score_counts()
    {
        var score = _canvas.AddRect<UiNumber>("Score");
        (score.Size, score.Glow) = (60, 8);
        var row = _canvas.AddRect<UiRow>("Row");
        for (var i = 0; i < 5; i++)
        {
            var image = row.Node.AddRect<UiImage>("Image").At(new(0.5f), Vector2.Zero, new(80));
            (image.Gradient, image.Radius, image.Glow, image.Fill, image.FillAmount) =
                ([Color.White, Color.Black], 12, 6, FillKind.Clockwise, 0.4f);
            image.Node.Add<UiButton>();
            image.Node.AddRect<UiText>("Label").Text = "Label";
        }

        var list = _canvas.AddRect<UiScroll>("Scroll");
        list.Content.Rect!.Height = 5000;
        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(588, 1045));
        // These frames let caches and buffers fill before anything is measured; the touch that
        // follows stays down, so a held finger is part of the measured frames.
        Frames(60);
        Touches.Begin(1, new Vector2(200));
        Frames(5);
        // The runtime itself sometimes allocates a little when it compiles a method anew.
        Assert.Contains(0, Enumerable.Range(0, 5).Select(_ =>
        {
            // Only the 20 frames lie between the two readings, so what the query and its list
            // allocate is not counted. One round of five without any allocation is enough.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Frames(20);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }).ToList());

        void Frames(int count)
        {
            for (var i = 0; i < count; i++)
            {
                score.Value += 7;
                World.Frame(1 / 60.0);
                Renderer.Draw(surface.Canvas, 588, 1045);
            }
        }
    }
}
