using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Gives an element the width that keeps its own proportions inside a target, each time it is shown.</summary>
public sealed class FitWidthAspect : Component
{
    public Node? target;
    public Node? me;
    public UiGroup? meGroup;
    public Vector2 nativeSizeTarget = Vector2.One;

    public override void OnEnable() => StartRoutine(Fit());

    private IEnumerator Fit()
    {
        if (!target.Alive() || !me.Alive()) yield break;
        while (target.MakeRect().Size is not { X: > 0, Y: > 0 })
        {
            if (meGroup.Alive()) meGroup.Alpha = 0;
            yield return Wait.Seconds(0.1);
        }

        var size = target.MakeRect().Size;
        me.MakeRect().Width = size.X > size.Y ? nativeSizeTarget.X * (size.Y / nativeSizeTarget.Y) : size.X;
        if (meGroup.Alive()) meGroup.Alpha = 1;
    }
}
