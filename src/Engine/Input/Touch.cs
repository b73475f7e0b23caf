using System.Numerics;

namespace Starlume.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger, the mouse with its button down, or a touch that the game feeds in itself.</summary>
public sealed class Touch
{
    public const int MouseId = 0;

    /// <summary>Touches from this id on stand for keys of the game. They reach the board only, never a screen or popup over it.</summary>
    public const int FirstKeyId = 100;

    public int Id { get; internal init; }
    public TouchPhase Phase { get; internal set; }

    /// <summary>In screen units, the origin at the bottom left.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 Start { get; internal init; }

    /// <summary>Movement since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Real time of the press itself, which lies before the frame that first shows it.</summary>
    public double PressTime { get; internal init; }

    public bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}
