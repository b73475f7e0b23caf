using System.Numerics;

namespace Starlume.Engine;

/// <summary>Where a node's rectangle is on the screen and how much of it shows, for impressions and for the keyboard focus.</summary>
public static class UiVisibility
{
    /// <summary>The upright rectangle around the node in screen units; a point for a node without a rectangle.</summary>
    public static Bounds ScreenBounds(this Node node)
    {
        var world = (node.Rect is { } rect ? new Bounds(rect.Min, rect.Max) : default).Transformed(node.WorldMatrix);
        return node.GetInParents<UiCanvas>().IfAlive() is { } canvas ? world.Transformed(canvas.FromWorld()) : world;
    }

    /// <summary>
    /// True if some of the rectangle, and at least the given share of its area, is in view: see <see cref="VisibleShare"/>.
    /// </summary>
    public static bool IsInView(this Node node, float share = 0) => node.VisibleShare() is var visible and > 0 && visible >= share - 1e-3f;

    /// <summary>
    /// The share of the rectangle's area that the screen, masks and scroll views leave visible; 0 while the node is inactive or
    /// faded out. What is drawn over it, such as a popup, does not count.
    /// </summary>
    public static float VisibleShare(this Node node)
    {
        if (!node.Alive() || !node.ActiveInHierarchy) return 0;
        var whole = node.ScreenBounds();
        var visible = Intersect(whole, new Bounds(Vector2.Zero, Screen.Size));
        for (var above = node; above.Alive(); above = above.Parent)
        {
            foreach (var component in above.Components)
            {
                if (component is not UiBranch { IsWorking: true } branch) continue;
                if (branch.BranchAlpha <= 0) return 0;
                if (branch.Clips && branch is not UiMask { IsInverted: true } && above != node)
                    visible = Intersect(visible, above.ScreenBounds());
            }
        }

        return Area(whole) > 0 ? Area(visible) / Area(whole) : 0;
    }

    internal static float Area(Bounds bounds) => Math.Max(0, bounds.Size.X) * Math.Max(0, bounds.Size.Y);

    private static Bounds Intersect(Bounds a, Bounds b) => new(Vector2.Max(a.Min, b.Min), Vector2.Min(a.Max, b.Max));
}
