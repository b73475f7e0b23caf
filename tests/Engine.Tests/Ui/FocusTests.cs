/*
 * Drives the user interface with simulated keys, taps, hovers and typing and checks where the
 * focus goes, which buttons are clicked and how lists, popups and text fields respond. The tests
 * lay out their scenes with helpers such as Button, Popup and List; Walk presses keys and gathers
 * the focused names, and _clicks gathers the buttons that were pressed. Positions count from the
 * lower left, so a larger y stands higher. UiFocus.Current is static, and tests let the Headless
 * world run on where a change of focus needs time.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine.Tests;

public sealed class FocusTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly Node _canvas = UiCanvas.Create("Canvas").Node;
    private readonly List<string> _clicks = [];

    public void Dispose() => _world.Dispose();

    private static string? Focused => UiFocus.Current?.Name;

    private UiButton Button(string name, float x, float y, Node? parent = null)
    {
        // The lower left corner stands at x, y, so a button at 100, 500 covers 100 to 200 by 500
        // to 550. The points that tests tap and hover rely on this size.
        var button = (parent ?? _canvas).AddRect<UiButton>(name).At(Vector2.Zero, new(x, y), new(100, 50));
        button.Click.Add(() => _clicks.Add(name));
        return button;
    }

    private static Node Popup()
    {
        var popup = UiCanvas.Create("Popup", depth: 5).Node;
        popup.AddRect<UiImage>("Shade");
        return popup;
    }

    /// <summary>Cards of 100 units with a main button on each, between a button above and one below.</summary>
    private UiList List(int count)
    {
        Button("above", 20, 950);
        // Leaves 200 units free above and below for the two buttons. Of 1045 units the view keeps
        // 645, enough for five whole rows of 100 with gaps of 10.
        var list = _canvas.AddRect<UiList>("List").Stretched(0, 200, 0, 200);
        Button("below", 20, 50);
        var card = list.Node.AddRect<UiButton>("card").At(new(0.5f, 1), Vector2.Zero, new(540, 100)).Node;
        card.AddRect<UiButton>("play").At(new(1, 0.5f), new(-10, 0), new(100, 50)).IsMain = true;
        list.Templates = [card];
        list.Spacing = 10;
        list.Show(count, static (list, _) => list.NewRow("card"));
        _world.Step();
        return list;
    }

    /// <summary>
    /// Each entry is the focus right after its key, so an expected list reads as a path. A repeated
    /// name means that the focus stayed or went to a namesake in another row.
    /// </summary>
    private List<string?> Walk(params string[] keys) => [.. keys.Select(key =>
    {
        _world.PressKey(key);
        return Focused;
    })];

    [Fact]
    public void Arrows_and_Tab_move_the_focus_past_what_is_disabled_and_a_touch_hides_it()
    {
        Button("a", 100, 500);
        Button("off", 220, 500).Interactable = false;
        Button("b", 340, 500);
        Button("c", 340, 300);
        _world.Step();
        Assert.Null(Focused);
        // The first Down only brings up the focus, on a. Right passes over off, then stays on b as
        // nothing lies beyond, and Tab wraps from c to a.
        Assert.Equal(["a", "b", "b", "c", "a", "b"], Walk("Down", "Right", "Right", "Down", "Tab", "Tab"));
        _world.PressKey("Tab", KeyModifiers.Shift);
        _world.PressKeys("Return", "Space");
        Assert.Equal(["a", "a"], _clicks);
        _world.Tap(new Vector2(10));
        Assert.Null(Focused);
    }

    [Fact]
    public void Enter_presses_the_only_main_button_once_however_long_it_is_held()
    {
        Button("other", 100, 500);
        Button("main", 100, 300).IsMain = true;
        // Pressing without a release stands for a key that is held, so three frames must give just
        // one click.
        for (var i = 0; i < 3; i++)
        {
            Keys.Press("Return");
            _world.Step();
        }

        Assert.Equal(["main"], _clicks);
        // With two main buttons there is no single answer: Space only shows the focus and presses
        // neither.
        Button("second", 300, 200).IsMain = true;
        _world.PressKey("Space");
        Assert.Equal(("main", 1), (Focused, _clicks.Count));
    }

    [Fact]
    public void The_focus_stays_inside_a_popup_and_returns_when_it_closes()
    {
        Button("a", 100, 500).IsMain = true;
        Button("b", 100, 300);
        _world.PressKeys("Down", "Down");
        var popup = Popup();
        Button("no", 100, 400, popup);
        Button("yes", 300, 400, popup).IsMain = true;
        _world.Step();
        // Starts on yes, the popup's main button. Down stays there, though b of the page lies
        // lower, and Tab goes round between the popup's two buttons.
        Assert.Equal(["yes", "yes", "no", "yes"], Walk("Up", "Down", "Tab", "Tab"));
        popup.Destroy();
        _world.Run(0.2);
        Assert.Equal("b", Focused);
    }

    [Fact]
    public void The_focus_returns_over_two_popups_to_a_row_that_was_filled_anew_meanwhile()
    {
        var list = List(20);
        Assert.Equal(["play", "play", "play"], Walk("Down", "Down", "Down"));
        // Every card has a play button, so the name alone would not show that the focus came back
        // to the same row.
        var row = list.IndexOf(UiFocus.Current!);
        var first = Popup();
        // As it slides in, it covers the button before the card.
        first.Rect!.AnchoredPosition += new Vector2(400, 0);
        Button("pick", 100, 400, first);
        _world.Run(0.3);
        first.Rect.AnchoredPosition -= new Vector2(400, 0);
        Assert.Equal(["pick"], Walk("Down"));
        var second = UiCanvas.Create("Second", depth: 9).Node;
        second.AddRect<UiImage>("Shade");
        Button("buy", 100, 300, second);
        _canvas.Active = false;
        Assert.Equal(["buy"], Walk("Down"));
        second.Destroy();
        _canvas.Active = true;
        // Fills the rows anew while the first popup is still open, so the remembered place has to
        // survive as a row, not just as a node.
        list.Refresh();
        _world.Run(0.2);
        Assert.Equal("pick", Focused);
        first.Destroy();
        _world.Run(0.3);
        Assert.Equal(("play", row), (Focused, list.IndexOf(UiFocus.Current!)));
    }

    [Fact]
    public void A_popup_that_opens_again_starts_anew_and_a_press_meant_for_the_last_page_does_nothing()
    {
        Button("open", 100, 500).IsMain = true;
        var popup = Popup();
        Button("no", 100, 400, popup).Click.Add(() => popup.Active = false);
        Button("yes", 300, 400, popup).IsMain = true;
        for (var round = 0; round < 2; round++)
        {
            popup.Active = true;
            // The second round expects yes again, though the focus stood on no when the popup
            // closed.
            Assert.Equal(["yes", "no"], Walk("Down", "Left"));
            // The first Return presses no and closes the popup; the second comes right after and
            // must not press open. After the 0.3 seconds below, a Return counts again.
            _world.PressKeys("Return", "Return");
            Assert.Equal("open", Focused);
            _world.Run(0.3);
        }

        Assert.Equal(["no", "no"], _clicks);
        _world.PressKey("Return");
        Assert.Equal("open", _clicks[^1]);
    }

    [Theory]
    [InlineData("Left", "no")]
    [InlineData("Right", "yes")]
    [InlineData("Up", "yes")]
    public void The_first_arrow_in_a_box_goes_on_from_the_answer_that_Enter_would_press(string key, string focused)
    {
        var popup = Popup();
        Button("no", 100, 400, popup);
        Button("yes", 300, 400, popup).IsMain = true;
        _world.Step();
        Assert.Equal([focused], Walk(key));
    }

    [Fact]
    public void A_page_starts_on_its_content_and_a_row_on_the_button_below_the_last_one()
    {
        // The highest button on the page, yet as a way out it is passed over when the focus first
        // appears and reached by going up.
        Button("back", 20, 980).IsWayOut = true;
        Button("first", 20, 800);
        Button("second", 20, 700);
        Assert.Equal(["first", "back"], Walk("Down", "Up"));
    }

    [Fact]
    public void Down_into_a_row_takes_the_button_below_and_not_a_small_one_that_stands_higher()
    {
        Button("go", 380, 920);
        var list = _canvas.AddRect<UiList>("List").Stretched(0, 100, 0, 200);
        var row = list.Node.AddRect<UiImage>("row").At(new(0.5f, 1), Vector2.Zero, new(588, 100)).Node;
        Button("play", 360, 10, row);
        // Its lower edge at 60 is the upper edge of play, so it stands nearer to go. But play
        // reaches under go, from 380 to 460, and must win.
        Button("heart", 480, 60, row).Node.Rect!.Size = new(36, 36);
        list.Templates = [row];
        list.Show(3, static (list, _) => list.NewRow("row"));
        _world.Step();
        // After Select the first arrow stays on go, and only the next one moves into the list.
        UiFocus.Select(_canvas.Find("go")!);
        Assert.Equal(["go", "play", "play", "heart"], Walk("Down", "Down", "Down", "Right"));
    }

    [Fact]
    public void A_chosen_tab_hands_the_focus_to_its_page_and_not_to_the_last_tab()
    {
        Button("content", 100, 500).IsMain = true;
        UiButton[] tabs = [Button("home", 100, 100), Button("shop", 300, 100)];
        foreach (var tab in tabs)
            tab.Click.Add(() => Array.ForEach(tabs, other => other.Interactable = other != tab));
        // Return on home disables it, so the focus goes to content, the page's main button. Tab
        // then reaches shop, as the disabled home is skipped.
        Assert.Equal(["content", "home", "content", "shop", "content"], Walk("Down", "Down", "Return", "Tab", "Return"));
    }

    [Fact]
    public void A_tap_to_continue_area_answers_Enter_but_shows_no_hand()
    {
        Button("behind", 100, 500).IsMain = true;
        Popup().AddRect<UiButton>("Anywhere").Click.Add(() => _clicks.Add("anywhere"));
        _world.Hover(new Vector2(150, 520));
        _world.PressKey("Return");
        Assert.Equal(["anywhere"], _clicks);
        Assert.Equal(CursorShape.Arrow, UiHover.Cursor);
    }

    [Fact]
    public void Enter_presses_the_one_button_of_a_box_but_not_one_that_stands_on_a_page()
    {
        Button("leave", 100, 500);
        _world.PressKey("Return");
        // On a page the lone button only gets the focus and is not pressed.
        Assert.Equal((0, "leave"), (_clicks.Count, Focused));
        UiFocus.Hide();
        var box = Popup();
        // Does not count as a second button of the box, so ok is still the one that Return
        // presses.
        box.AddRect<UiButton>("Beside").Click.Add(() => _clicks.Add("beside"));
        Button("ok", 100, 400, box);
        _world.Step();
        _world.PressKey("Return");
        Assert.Equal(["ok"], _clicks);
    }

    [Fact]
    public void Keys_that_are_held_off_press_nothing_until_the_player_pauses()
    {
        Button("main", 100, 500).IsMain = true;
        UiFocus.HoldOff(["D", "Space", "Return", "Left"]);
        foreach (var key in new[] { "Space", "D", "D", "Return", "Left", "Space" })
        {
            // Half a second between presses is too short a pause to end the hold. The tap with
            // Touch.FirstKeyId lands on the main button and must be ignored as well.
            _world.Run(0.5);
            _world.PressKey(key);
            _world.Tap(new Vector2(150, 520), Touch.FirstKeyId);
        }

        Assert.Empty(_clicks);
        _world.Run(UiFocus.QuietSeconds);
        _world.PressKey("Space");
        Assert.Equal(["main"], _clicks);
    }

    [Fact]
    public void The_focus_walks_through_recycled_rows_and_Tab_leaves_the_list()
    {
        var list = List(5000);
        _world.PressKey("Down");
        for (var i = 0; i < 40; i++) _world.PressKey("Down");
        At(40, "play");
        // The play button lies inside its card, so Left goes from the button to the card around
        // it, and Up then keeps to cards.
        _world.PressKey("Left");
        _world.PressKey("Up");
        At(39, "card");
        _world.PressKey("PageDown");
        At(44, "card");
        _world.PressKey("End");
        At(4999, "card");
        Assert.Equal(["below", "card"], Walk("Down", "Up"));
        _world.PressKey("Home");
        At(0, "card");
        // Tab steps to play in the same row and then out to below, instead of through the other
        // 4999 rows.
        Assert.Equal(["play", "below", "above", "card"], Walk("Tab", "Tab", "Tab", "Tab"));

        void At(int row, string name)
        {
            _world.Run(0.3);
            Assert.Equal((row, name), (list.IndexOf(UiFocus.Current!), Focused));
            Assert.True(UiFocus.Current!.IsInView(1));
        }
    }

    /// <summary>In a margin the bar stands beside the view.</summary>
    [Theory]
    [InlineData(0, 580)]
    [InlineData(20, 576)]
    public void Wheel_paging_keys_and_the_bar_scroll_a_view_without_controls(float margin, float bar)
    {
        var scroll = _canvas.AddRect<UiScroll>("Text").Stretched(margin, 45, margin, 0);
        // The view is 1045 - 45 = 1000 units high, so 4000 of the 5000 can be scrolled. Each wheel
        // step moves 120, PageDown 850 and Down 90.
        scroll.Content.Rect!.Height = 5000;
        _world.Step();
        _world.Wheel(new Vector2(300), -1);
        _world.Wheel(new Vector2(300), -1);
        Scrolled(240);
        _world.PressKeys("PageDown", "Down");
        Scrolled(240 + 850 + 90);
        _world.PressKey("End");
        Scrolled(4000);
        _world.PressKey("Home");
        Scrolled(0);

        // The thumb is a fifth of its track of 984 units.
        _world.Drag(new Vector2(bar, 1000), new Vector2(500, 1000 - 984 * 0.8f / 2));
        // The thumb can travel 984 × 0.8 = 787.2 units, and dragging it half of that scrolls half
        // of 4000. The sideways part of the drag must not matter.
        Scrolled(2000);
        _world.Tap(new Vector2(bar, 50));
        Scrolled(4000);

        void Scrolled(float units)
        {
            _world.Run(0.5);
            // Position.Y is 1 at the top and 0 at the bottom, so this turns it into units from the
            // top.
            Assert.Equal(units, (1 - scroll.Position.Y) * 4000, tolerance: 1);
        }
    }

    [Fact]
    public void Sliders_toggles_and_drop_downs_work_by_keys()
    {
        var slider = _canvas.AddRect<UiSlider>("slider").At(Vector2.Zero, new(100, 900), new(200, 10));
        var toggle = _canvas.AddRect<UiToggle>("toggle").At(Vector2.Zero, new(100, 800), new(200, 50));
        var drop = _canvas.AddRect<UiDropDown>("drop").At(Vector2.Zero, new(100, 700), new(200, 50));
        drop.Label = drop.Node.AddRect<UiText>("Label");
        drop.Panel = _canvas.AddRect<UiColumn>("Panel").At(Vector2.Zero, new(100, 500), new(200, 190)).Node;
        drop.Row = drop.Panel.AddRect<UiButton>("row").At(Vector2.Zero, Vector2.Zero, new(200, 50)).Node;
        drop.Row.AddRect<UiText>("Text");
        drop.Options = ["a", "b", "c"];
        drop.Index = 1;
        _world.Step();

        // End sets the slider to 1 and two Lefts take 0.05 each. Space turns the toggle on. Return
        // opens the drop-down at index 1, Up goes to 0 and stays there, and the last Return
        // chooses it and gives the focus back to drop.
        _world.PressKeys("Tab", "End", "Left", "Left", "Down", "Space", "Down", "Return", "Up", "Up", "Up", "Return");
        Assert.Equal((0.9f, true, 0, "drop"), (MathF.Round(slider.Value, 2), toggle.IsOn, drop.Index, Focused));
        _world.Run(0.3);
        _world.PressKey("Return");
        Keys.Press(Keys.Back);
        _world.Step();
        // Back closes the open drop-down and is used up by it, so it no longer counts as pressed
        // in this frame.
        Assert.Equal((false, false), (drop.IsOpen, Keys.WentDown(Keys.Back)));
    }

    [Fact]
    public void Tab_goes_through_text_fields_and_Return_presses_their_button()
    {
        var first = _canvas.AddRect<UiInput>("first").At(Vector2.Zero, new(100, 900), new(300, 60));
        var second = _canvas.AddRect<UiInput>("second").At(Vector2.Zero, new(100, 800), new(300, 60));
        second.Submit = Button("send", 100, 700);
        _world.Step();
        _world.Tap(new Vector2(200, 930));
        _world.Type("one");
        _world.PressKey("Tab");
        _world.Type("two");
        _world.PressKey("Return");
        Assert.Equal(("one", "two", false), (first.Text, second.Text, TextInput.IsOn));
        Assert.Equal(["send"], _clicks);

        _world.PressKey("Up");
        _world.Type("new");
        // Entering the field by key lets typing replace the old text: new, not onenew.
        Assert.Equal((true, "new"), (first.IsFocused, first.Text));
        Popup();
        _world.Step();
        Assert.False(TextInput.IsOn);
    }

    [Fact]
    public void Hover_and_focus_show_on_the_widget_and_in_the_cursor_without_allocating()
    {
        Button("button", 100, 500).Node.Add<UiImage>().Color = Color.Black;
        Button("off", 300, 500).Interactable = false;
        _canvas.AddRect<UiInput>("field").At(Vector2.Zero, new(100, 300), new(300, 60));
        Assert.Equal([CursorShape.Hand, CursorShape.Arrow, CursorShape.Text, CursorShape.Arrow],
            [CursorAt(150, 520), CursorAt(350, 520), CursorAt(200, 330), CursorAt(500, 700)]);
        using var surface = SKSurface.Create(new SKImageInfo(588, 1045));
        Assert.Equal((0, 0), Brightness());
        CursorAt(150, 520);
        Assert.True(Brightness() is ( > 15, 0));
        _world.PressKey("Down");
        CursorAt(500, 700);
        Assert.True(Brightness() is (0, > 200));

        List(50);
        CursorAt(150, 480);
        // One round of twenty frames and a drawing without a new byte is enough, as earlier rounds
        // may still allocate while code and caches warm up.
        Assert.Contains(0, Enumerable.Range(0, 5).Select(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _world.Step(20);
            Renderer.Draw(surface.Canvas, 588, 1045);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }).ToList());

        CursorShape CursorAt(float x, float y)
        {
            _world.Hover(new Vector2(x, y));
            _world.Run(0.2);
            return UiHover.Cursor;
        }

        (int Inside, int Ring) Brightness()
        {
            Renderer.Draw(surface.Canvas, 588, 1045);
            using var pixels = surface.PeekPixels();
            // Canvas units count upward and pixels downward, hence 1045 - y. The second point lies
            // 4 units above the button's upper edge at 550, where the focus ring shows.
            return (pixels.GetPixelColor(150, 1045 - 525).Red, pixels.GetPixelColor(150, 1045 - 554).Red);
        }
    }
}
