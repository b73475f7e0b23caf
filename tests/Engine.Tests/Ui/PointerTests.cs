/*
 * Tests which node receives a touch and when it counts as a click. Buttons made by the Button
 * helper write their names into _events, and HoverLog writes to the same list, so a test compares
 * that list with what should have been heard. Touches go in through _world.Tap or through Touches
 * followed by a step, which lets the world handle them. Coordinates start at the lower left, with
 * Y upwards.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class PointerTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly List<string> _events = [];

    public void Dispose() => _world.Dispose();

    private UiButton Button(Node parent, string name, Vector2 center)
    {
        // The given point is the centre: the 100 wide button starts 50 to the left of it and 50
        // below.
        var button = parent.AddRect<UiButton>(name).At(Vector2.Zero, center - new Vector2(50), new Vector2(100));
        button.Click.Add(() => _events.Add(name));
        return button;
    }

    [Fact]
    public void A_tap_clicks_the_topmost_button_only_and_an_image_before_it_keeps_the_tap()
    {
        var low = UiCanvas.Create("Low").Node;
        Button(low, "under", new(100));
        Button(low, "free", new(400));
        Button(low, "hidden", new(250));
        // Spans 200 to 300 both ways, exactly over the button "hidden". The image has no click
        // handler, yet the tap at 250 must end there.
        low.AddRect<UiImage>("Cover").At(Vector2.Zero, new(200), new Vector2(100));
        Button(UiCanvas.Create("High", depth: 5).Node, "above", new(100));
        foreach (var at in new[] { 100, 400, 250 }) _world.Tap(new Vector2(at));
        Assert.Equal(["above", "free"], _events);
    }

    [Fact]
    public void A_finger_that_leaves_does_not_click_and_two_fingers_click_two_buttons()
    {
        var canvas = UiCanvas.Create("Canvas").Node;
        Button(canvas, "a", new(100));
        Button(canvas, "b", new(400));
        Touches.Begin(1, new Vector2(100));
        _world.Step();
        // Button "a" reaches from 50 to 150, so the finger is outside when it is lifted.
        Touches.Move(1, new Vector2(250));
        _world.Step();
        Touches.End(1, new Vector2(250));
        _world.Step();
        Assert.Empty(_events);

        Touches.Begin(1, new Vector2(100));
        Touches.Begin(2, new Vector2(400));
        _world.Step();
        Touches.End(2, new Vector2(400));
        Touches.End(1, new Vector2(100));
        _world.Step();
        // Both fingers are lifted within one step, so the names are sorted and the order of the
        // clicks is left open.
        Assert.Equal(["a", "b"], _events.Order());
    }

    [Fact]
    public void What_cannot_be_used_does_not_answer_but_what_is_faded_out_lets_touches_through()
    {
        var canvas = UiCanvas.Create("Canvas").Node;
        Button(canvas, "behind", new(100));
        var panel = canvas.AddRect<UiGroup>("Panel");
        var button = Button(panel.Node, "panel", new(100));
        Tap("panel");
        panel.Interactable = false;
        // Nothing is expected, not even "behind": a disabled panel still holds the touch. Only an
        // alpha of 0 lets it through further down.
        Tap();
        (panel.Interactable, button.Interactable) = (true, false);
        Tap();
        panel.Alpha = 0;
        Tap("behind");

        void Tap(params string[] expected)
        {
            _events.Clear();
            _world.Tap(new Vector2(100));
            Assert.Equal(expected, _events);
        }
    }

    [Fact]
    public void A_canvas_that_stands_on_the_board_is_touched_where_the_camera_sees_it()
    {
        var camera = new Node("Camera").Add<Camera>();
        camera.Node.Position = new(3, 20);
        var board = new Node("Board") { Scale = new(0.01f) };
        board.MakeRect().Size = new(200);
        board.Position = new(4, 22);
        board.Add<UiCanvas>().Camera = camera;
        var button = Button(board, "board", new(150));
        button.Node.AddRect<UiImage>("Red").Color = new Color(1, 0, 0);
        _world.Step();
        // The button's centre lies 50 right of and above the board's middle. Scaled by 0.01 that
        // is 0.5, so it is seen at (4.5, 22.5) in the world.
        var seen = camera.WorldToScreen(new(4.5f, 22.5f));
        _world.Tap(seen);
        // The button is one world unit wide; 80 pixels to the side must miss it.
        _world.Tap(seen + new Vector2(80, 0));
        Assert.Equal(["board"], _events);

        using var surface = SkiaSharp.SKSurface.Create(new SkiaSharp.SKImageInfo(588, 1045));
        Renderer.Draw(surface.Canvas, 588, 1045);
        using var pixels = surface.Snapshot().PeekPixels();
        // Screen Y counts from below and bitmap rows from above, hence 1045 - Y.
        Assert.Equal(SkiaSharp.SKColors.Red, pixels.GetPixelColor((int)seen.X, 1045 - (int)seen.Y));
    }

    [Fact]
    public void Enter_and_leave_are_heard_when_the_view_moves_under_a_resting_finger()
    {
        var canvas = UiCanvas.Create("Canvas").Node;
        var area = canvas.AddRect<UiTouchArea>("Area").At(Vector2.Zero, Vector2.Zero, new Vector2(100));
        area.Node.Add<HoverLog>().Events = _events;
        Touches.Begin(1, new Vector2(50));
        _world.Step();
        // The finger stays at 50 while the area moves away and back, so hovering must be checked
        // in each step and not only when a touch moves. Lifting the finger gives the last "leave".
        area.Node.X += 300;
        _world.Step();
        area.Node.X -= 300;
        _world.Step();
        Touches.End(1, new Vector2(50));
        _world.Step();
        Assert.Equal(["enter", "leave", "enter", "leave"], _events);
    }

    public sealed class HoverLog : Component, IHoverTarget
    {
        public List<string> Events = [];
        public void OnEnter(Press press) => Events.Add("enter");
        public void OnLeave(Press press) => Events.Add("leave");
    }
}
