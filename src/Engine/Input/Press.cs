using System.Numerics;

namespace Starlume.Engine;

/// <summary>One finger from its press to its release, as the pointer's targets see it. Not to be kept after the release.</summary>
public sealed class Press
{
    /// <summary>The id of a click that came from the keyboard or from code.</summary>
    public const int NoTouch = -1;

    public int Id { get; internal set; }

    /// <summary>In screen units.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 Start { get; internal set; }

    /// <summary>Movement since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Where the finger is in the world of the view that was hit: the board's units for a collider.</summary>
    public Vector2 World => Surface?.ToWorld(Position) ?? Position;

    /// <summary>The node under the finger now.</summary>
    public Node? Over { get; internal set; }

    /// <summary>The node that was hit by the press.</summary>
    public Node? Hit { get; internal set; }

    /// <summary>Real time of the press itself.</summary>
    public double Time { get; internal set; }

    internal ITouchSurface? Surface { get; set; }
    internal Node? PressNode { get; set; }
    internal Node? ClickNode { get; set; }
    internal Node? DragNode { get; set; }
    internal Node? HoverNode { get; set; }
    internal bool HasMoved { get; set; }
}
