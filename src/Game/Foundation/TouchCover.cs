using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>What is known of one finger.</summary>
public sealed class TouchCover(int fingerId)
{
    public int fingerId { get; } = fingerId;
    public TouchPhase phase { get; set; } = TouchPhase.Cancelled;
    public Vector2 position { get; set; }
}
