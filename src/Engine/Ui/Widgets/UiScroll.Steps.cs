using System.Numerics;

namespace Starlume.Engine;

/// <summary>Scrolling in steps: by the wheel, and for the keyboard focus.</summary>
public sealed partial class UiScroll
{
    /// <summary>How long a step by key takes.</summary>
    internal const float KeySeconds = 0.12f;

    private const float WheelStep = 120;
    private const float WheelSeconds = 0.2f;

    /// <summary>Room kept beyond a node that is scrolled into view, so that the next one shows.</summary>
    private const float RevealMargin = 56;

    public void OnWheel(Vector2 notches)
    {
        if (IsDragged) return;
        // The usual wheel belongs to an upright view around this one, if there is one; otherwise a sideways view follows it.
        if ((!Overflows || (!Vertical && notches.X == 0)) && Controls.ScrollAbove(Node) is { Vertical: true } outer)
        {
            outer.OnWheel(notches);
            return;
        }

        var sideways = notches.X != 0 || Vertical ? notches.X : -notches.Y;
        var unfinished = _glide.IsOn ? Content.Position - _glide.Goal : Vector2.Zero;
        ScrollBy(unfinished + new Vector2(sideways, notches.Y) * WheelStep, WheelSeconds);
    }

    /// <summary>Scrolls as little as it takes to show a node below the content.</summary>
    public void ScrollIntoView(Node node, float seconds = 0)
    {
        var rect = node.Rect!;
        var view = Node.Rect!;
        var min = Node.ToLocal(node.ToWorld(rect.Min));
        var max = Node.ToLocal(node.ToWorld(rect.Max));
        var margin = Vector2.Clamp((view.Size - (max - min)) / 2, Vector2.Zero, new Vector2(RevealMargin));
        var move = Vector2.Max(max + margin - view.Max, Vector2.Zero) + Vector2.Min(min - margin - view.Min, Vector2.Zero);
        if (move != Vector2.Zero) ScrollBy(move, seconds);
    }

    /// <summary>True if more content lies in a direction.</summary>
    internal bool CanScroll(Vector2 direction)
    {
        var step = new Vector2(Horizontal ? direction.X : 0, Vertical ? direction.Y : 0);
        return step != Vector2.Zero && Excess(Content.Position - step).Length() < 0.5f;
    }

    internal void ScrollToEnd(Vector2 direction)
    {
        // A list learns the sizes of its last rows only when it shows them.
        for (var tries = 0; tries < 4 && CanScroll(direction); tries++)
        {
            ScrollBy(direction * Range);
            Settle();
        }
    }

    /// <summary>Ends a step at once at its goal, with a list's rows in place.</summary>
    internal void Settle()
    {
        if (_glide.IsOn) Content.Position = _glide.Goal;
        Stop();
        Get<UiList>()?.Update();
    }
}
