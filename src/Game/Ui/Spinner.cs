using Starlume.Engine;

namespace Starlume;

/// <summary>Turns its node clockwise, also while the game is paused.</summary>
public sealed class Spinner : Component
{
    public float TurnsPerSecond = 0.8f;

    public override void OnFrame() => Node.Angle = (Node.Angle - 360 * TurnsPerSecond * Clock.RealDelta) % 360;
}
