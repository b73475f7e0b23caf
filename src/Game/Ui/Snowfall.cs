/*
 * Creates 48 flakes once in OnCreate, then has OnFrame work out each position afresh from the
 * clock. No movement is accumulated: a flake's place follows from the time, the screen height and
 * the start and size kept in _flakes.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Lets snow drift down the whole canvas.</summary>
public sealed class Snowfall : Component
{
    private const int Count = 48;
    private const float Margin = 20;

    private readonly List<(Node Node, Vector2 Start, float Size)> _flakes = [];

    public override void OnCreate()
    {
        for (var i = 0; i < Count; i++)
        {
            // Multiples of irrational numbers spread evenly, and leave the game's random numbers alone.
            var start = new Vector2(i * 0.7549f % 1, i * 0.5698f % 1) * Screen.Size;
            // Sizes run from 4 to 10, so alpha runs from about 0.33 to 0.83.
            var size = 4 + i % 7;
            var flake = Node.AddRect<UiImage>("Flake");
            flake.Radius = size;
            flake.Alpha = size / 12f;
            flake.TakesTouches = false;
            flake.Rect.AnchorMin = Vector2.Zero;
            flake.Rect.AnchorMax = Vector2.Zero;
            flake.Rect.Size = new Vector2(size);
            _flakes.Add((flake.Node, start, size));
        }
    }

    public override void OnFrame()
    {
        var time = (float)Clock.Time;
        foreach (var (node, start, size) in _flakes)
        {
            // Larger flakes fall faster: 56 units per second at size 4, 140 at size 10. The
            // remainder wraps a flake from Margin below the bottom to Margin above the top, out of
            // sight.
            var fallen = (start.Y + time * size * 14) % (Screen.Height + 2 * Margin);
            node.Rect!.AnchoredPosition = new Vector2(start.X + MathF.Sin(time + start.Y) * Margin, Screen.Height + Margin - fallen);
        }
    }
}
