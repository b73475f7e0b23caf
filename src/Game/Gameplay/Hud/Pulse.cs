using Starlume.Engine;

namespace Starlume;

/// <summary>Lets a node breathe for as long as it is shown, to draw the eye to it.</summary>
public sealed class Pulse : Component
{
    /// <summary>The scale at its largest.</summary>
    public float most = 1.15f;

    /// <summary>From one breath to the next.</summary>
    public float seconds = 0.9f;

    private float age;

    public override void OnEnable() => age = 0;

    public override void OnFrame()
    {
        age += Clock.Delta;
        Node.Scale = new(1 + (most - 1) * (1 - MathF.Cos(age / seconds * MathF.Tau)) / 2);
    }

    public override void OnDisable() => Node.Scale = new(1);
}
