using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone;

/// <summary>Keeps its rectangle inset from its anchors on the left and the right.</summary>
public sealed class ForceUpdatePadding : Component
{
    public float forcePadding = 15;

    public override void OnFrame()
    {
        var rect = Node.MakeRect();
        if (rect.OffsetMin.X != forcePadding) rect.SetLeft(forcePadding);
        if (rect.OffsetMax.X != -forcePadding) rect.SetRight(forcePadding);
    }
}

/// <summary>Makes its rectangle fill its anchors again whenever its top edge has moved.</summary>
public sealed class ForceUpdatePosition : Component
{
    public override void OnFrame()
    {
        var rect = Node.MakeRect();
        if (rect.OffsetMax.Y == 0) return;
        rect.OffsetMin = Vector2.Zero;
        rect.OffsetMax = Vector2.Zero;
    }
}

/// <summary>Restores the height of a collapsed element, and of the column that holds it.</summary>
public sealed class ForceUpdateSize : Component
{
    private const float CollapsedBelow = 300;
    private const float ParentHeight = 1040;

    public int forceHeight = 328;
    public int contentMissHeight = 300;

    public override void OnFrame()
    {
        var rect = Node.MakeRect();
        if (rect.Height >= CollapsedBelow) return;
        rect.Height = forceHeight;
        Node.Parent?.Get<UiColumn>()?.Enabled = true;
        Node.Parent?.MakeRect().Height = ParentHeight;
        Node.Y -= contentMissHeight / 2;
    }
}
