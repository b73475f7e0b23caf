/*
 * Builds a scene of a camera, a backdrop, four tiles and a line of text, all from nodes with
 * components. Afterwards the engine drives it through callbacks: a tile changes colour while
 * pressed, and the text shows clock, input and sound state anew in each frame. The two private
 * components find their renderer or text on their own node, so Show must add those to the same
 * node.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Desktop;

/// <summary>A small scene for trying out the window, until the game starts here.</summary>
internal static class Sketch
{
    public static void Show()
    {
        var camera = new Node("Camera").Add<Camera>();
        camera.OrthographicSize = 8.745f;
        // 17.49 is twice the camera's orthographic size of 8.745, so the two numbers must change
        // together.
        var backdrop = new Node("Backdrop") { Scale = new Vector2(17.49f / 9) }.Add<SpriteRenderer>();
        backdrop.Sprite = BuiltIn.Load<Sprite>("themes/stagenew/mood-calm");
        backdrop.IsBackdrop = backdrop.CoversWindow = true;
        backdrop.SortingOrder = -1;
        for (var lane = 0; lane < 4; lane++)
        {
            // Centres the four lanes around 0: x is -3.69, -1.23, 1.23 and 3.69, while y climbs
            // from -6 to 0 in steps of 2.
            var tile = new Node("Tile " + lane) { Position = new Vector2((lane - 1.5f) * 2.46f, lane * 2 - 6) };
            var shown = tile.Add<SpriteRenderer>();
            shown.Sprite = BuiltIn.Load<Sprite>("themes/stagenew/tile");
            shown.Kind = ImageKind.Sliced;
            shown.Size = new Vector2(2.46f, 4.8f);
            var box = tile.Add<BoxCollider>();
            box.Size = new Vector2(2.46f, 4.8f);
            // Half the height of 4.8; a new tile height needs a new offset.
            box.Offset = new Vector2(0, 2.4f);
            tile.Add<SketchTile>();
        }

        var text = new Node("Text", UiCanvas.Create("Texts", 1).Node).Add<UiText>();
        text.Rect.Hang(new Vector2(0.5f, 1), new Vector2(0, -20), new Vector2(560, 200));
        text.Wraps = true;
        text.Node.Add<SketchText>();
    }

    private sealed class SketchTile : Component, IPressTarget
    {
        public void OnPress(Press press)
        {
            Node.Get<SpriteRenderer>()!.Color = Color.Parse("#FF5C9E");
            // The age is the world's clock less the press's own time: 0.016 s prints as 16.0 ms.
            Console.WriteLine($"press {Name} at {press.Position}, {(Clock.RealTime - press.Time) * 1000:0.0} ms ago");
        }

        public void OnRelease(Press press) => Node.Get<SpriteRenderer>()!.Color = Color.White;
    }

    private sealed class SketchText : Component
    {
        private string _typed = "";
        /// <summary>
        /// Counts only the changes into pause, not the returns from it.
        /// </summary>
        private int _pauses;

        public override void OnCreate()
        {
            TextInput.Typed += typed => _typed += typed;
            Keys.Pressed += key =>
            {
                // Only opens text input at that place; the characters themselves arrive through
                // Typed.
                if (key == "T") TextInput.Start(new Vector2(300, 900));
                if (key == Keys.Back) World.Quit();
            };
        }

        public override void OnAppPause(bool paused)
        {
            if (paused) _pauses++;
            Console.WriteLine($"paused {paused}");
        }

        public override void OnAppFocus(bool focused) => Console.WriteLine($"focus {focused}");

        public override void OnFrame() =>
            Get<UiText>()!.Text = $"{Clock.RealTime:0} s, {_pauses} pauses, D {(Keys.IsHeld("D") ? "held" : "up")}, hover {Touches.Hover.X:0} {Touches.Hover.Y:0}, typed '{_typed}', sound {AudioOutput.Latency * 1000:0} ms";
    }
}
