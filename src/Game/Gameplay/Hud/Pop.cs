using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Lets a node of the canvas spring up when it is switched on, stand for a while and fade; then it is switched off again.
/// </summary>
public sealed class Pop : Component
{
    public UiGroup group = null!;

    /// <summary>The scale at first; it passes 1 a little before it rests there.</summary>
    public float from = 0.6f;

    // Seconds. What does not fade stays.
    public float grow = 0.16f;
    public float stay = 0.5f;
    public float fade = 0.25f;

    private float age;

    public override void OnEnable() => Restart();

    public void Restart()
    {
        age = 0;
        Pose();
    }

    public override void OnFrame()
    {
        if (fade <= 0 && age >= grow) return;
        age += Clock.Delta;
        Pose();
        if (fade > 0 && age >= grow + stay + fade) Node.Active = false;
    }

    private void Pose()
    {
        Node.Scale = new(from + (1 - from) * Ease.OutBack(Math.Min(1, age / grow)));
        group.Alpha = fade > 0 ? Math.Clamp(1 - (age - grow - stay) / fade, 0, 1) : 1;
    }
}
