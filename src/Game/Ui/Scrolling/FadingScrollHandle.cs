using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the handle of a <see cref="UiScrollBar"/> while its view scrolls, and fades it out a second later.</summary>
public sealed class FadingScrollHandle : Component
{
    private const float HoldSeconds = 1;
    private const float FadeSeconds = 1;
    private const float Opacity = 0.5f;

    public UiImage handle = null!;

    private float _secondsLeft;

    public override void OnStart() => Listen<Vector2>(Node.Need<UiScrollBar>().Scroll!.Changed, ScrollRect_OnValueChanged, Until.Destroyed);

    public void ScrollRect_OnValueChanged(Vector2 position) => _secondsLeft = HoldSeconds + FadeSeconds;

    public override void OnFrame()
    {
        // A mouse can only take hold of a handle that it sees.
        if (Node.Rect!.Contains(Touches.Hover)) _secondsLeft = HoldSeconds + FadeSeconds;
        _secondsLeft = Math.Max(0, _secondsLeft - Clock.RealDelta);
        handle.Alpha = Opacity * Math.Min(1, _secondsLeft / FadeSeconds);
    }
}
