using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Sets a grid to two square cells a row, from its own width after the first layout.</summary>
public sealed class ResizeItemWithGroup : Component
{
    public const float SPACE = 30;

    public UiGrid group = null!;

    public override void OnStart() => StartRoutine(Resize());

    private IEnumerator Resize()
    {
        yield return Wait.EndOfFrame;
        group.Cell = new Vector2((Node.MakeRect().Width - 3 * SPACE) / 2);
        group.Spacing = new Vector2(SPACE);
        group.Padding = group.Padding with { Left = 0, Right = 0 };
    }
}

/// <summary>Gives its node's <see cref="UiLayoutItem"/> a minimum width that is a share of the parent's width.</summary>
public sealed class LayoutElementWithPercent : Component
{
    /// <summary>From 0 to 1.</summary>
    public float minWidth;

    public override void OnLateFrame()
    {
        var item = Node.GetOrAdd<UiLayoutItem>();
        item.Min = item.Min with { X = minWidth * (Node.Parent?.Rect?.Width ?? 0) };
    }
}

/// <summary>Makes an element the largest square that fits a target, at its parent's origin.</summary>
public sealed class FitPosPreserveAspect : Component
{
    public Node myRect = null!;
    public Node targetRect = null!;

    public void Fit()
    {
        var size = targetRect.MakeRect().Size;
        myRect.MakeRect().SizeDelta = new Vector2(Math.Min(size.X, size.Y));
        myRect.Position = Vector2.Zero;
    }

    public IEnumerator DelayToFit()
    {
        yield return Wait.Seconds(0.25);
        Fit();
    }
}

/// <summary>Keeps a rectangle at a multiple of the size of an image's sprite. Both default to this node.</summary>
public sealed class ScaleWidthBox : Component
{
    public Node? rectTransform;
    public UiImage? img;
    public float x = 1;
    public float y = 1;

    public override void OnFrame()
    {
        if ((img ??= Get<UiImage>())?.Sprite.IfAlive() is { } sprite)
            (rectTransform ?? Node).MakeRect().Size = sprite.Size * new Vector2(x, y);
    }
}
