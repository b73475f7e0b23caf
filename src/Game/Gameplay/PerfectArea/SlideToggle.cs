/*
 * Switches the background at once and slides the handle by moving its pivot's x to 1 for on or 0
 * for off.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The look of a switch whose state is decided elsewhere.</summary>
public sealed class SlideToggle : Component
{
    private const float Seconds = 0.3f;

    public Node BGOn = null!;
    public Node handle = null!;

    public bool isOn { get; private set; }

    public void SetState(bool on)
    {
        isOn = on;
        BGOn.Active = on;
        MoveToggle();
    }

    public void MoveToggle()
    {
        var rect = handle.Rect!;
        // Ends a slide still under way, so two never pull at the handle.
        Tween.Kill(handle);
        Tween.Between(handle, rect.Pivot.X, isOn ? 1 : 0, Seconds, x => rect.Hang(new Vector2(x, 0.5f), Vector2.Zero, rect.Size));
    }
}
