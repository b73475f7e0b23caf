using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// Views the board from its node's position and draws it on the screen, or only into pictures. Points convert between three
/// spaces: the world, the screen (588 x 1045) and the view, which is 0 to 1 from the lower left to the upper right.
/// </summary>
public sealed class Camera : View, ITouchSurface
{
    /// <summary>Half the height that it sees, in world units.</summary>
    [Authored] public float OrthographicSize { get; set; } = 5;

    /// <summary>The nodes' layers that it sees, one bit for each.</summary>
    [Authored] public int LayerMask { get; set; } = -1;

    /// <summary>Fills the whole window first; clear leaves what lies below.</summary>
    [Authored] public Color Background { get; set; } = Color.Clear;

    /// <summary>Shows nothing on the screen itself; others show its view by <see cref="DrawInto"/>.</summary>
    [Authored] public bool IsOffScreen { get; set; }

    /// <summary>Width divided by height.</summary>
    public static float Aspect => Screen.Width / Screen.Height;

    /// <summary>What it sees of the world.</summary>
    public Bounds WorldBounds => Bounds.Around(Vector2.Zero, new Vector2(Aspect, 1) * 2 * OrthographicSize).Transformed(Place);

    public Vector2 ScreenToWorld(Vector2 screen) => ViewportToWorld(screen / Screen.Size);
    public Vector2 WorldToScreen(Vector2 world) => WorldToViewport(world) * Screen.Size;
    public Vector2 ViewportToWorld(Vector2 view) => Vector2.Transform((view - new Vector2(0.5f)) * ViewSize, Place);

    public Vector2 WorldToViewport(Vector2 world)
    {
        Matrix3x2.Invert(Place, out var inverse);
        return Vector2.Transform(world, inverse) / ViewSize + new Vector2(0.5f);
    }

    public override void DrawWide(Painter painter)
    {
        if (IsOffScreen) return;
        if (Background.A > 0) painter.Canvas.DrawRect(painter.Window, painter.Fill(Background));
        DrawWorld(painter, ScreenArea, painter.Window, backdrop: true);
    }

    public override void Draw(Painter painter)
    {
        if (!IsOffScreen) DrawWorld(painter, ScreenArea, ScreenArea, backdrop: false);
    }

    /// <summary>Shows the view inside an area of whatever is being drawn, with y upwards and all of the view's height.</summary>
    public void DrawInto(Painter painter, SKRect area)
    {
        painter.Canvas.Save();
        painter.Canvas.ClipRect(area);
        if (Background.A > 0) painter.Canvas.DrawRect(area, painter.Fill(Background));
        DrawWorld(painter, area, area, backdrop: true);
        DrawWorld(painter, area, area, backdrop: false);
        painter.Canvas.Restore();
    }

    /// <summary>A picture of what the camera sees now.</summary>
    public Texture Photograph(int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.SetMatrix(new SKMatrix(1, 0, 0, 0, -1, height, 0, 0, 1));
        var area = new SKRect(0, 0, width, height);
        DrawInto(new Painter { Canvas = surface.Canvas, Window = area }, area);
        return Texture.From(surface.Snapshot(), Name);
    }

    /// <summary>Fingers hit colliders on the layers that the camera sees.</summary>
    public Node? HitTest(Vector2 screen) => IsOffScreen ? null : BoardCollider.At(ScreenToWorld(screen), LayerMask)?.Node;

    Vector2 ITouchSurface.ToWorld(Vector2 screen) => ScreenToWorld(screen);

    private static SKRect ScreenArea => new(0, 0, Screen.Width, Screen.Height);

    private Vector2 ViewSize => new Vector2(Aspect, 1) * 2 * OrthographicSize;

    /// <summary>From the view's centre to the world. A camera's scale is ignored.</summary>
    private Matrix3x2 Place =>
        Matrix3x2.CreateRotation(Node.WorldAngle * (MathF.PI / 180)) * Matrix3x2.CreateTranslation(Node.WorldPosition);

    /// <param name="area">Where the view stands in the painter's space.</param>
    /// <param name="seen">What of that space can be seen.</param>
    private void DrawWorld(Painter painter, SKRect area, SKRect seen, bool backdrop)
    {
        var unit = area.Height / (2 * OrthographicSize);
        if (!Matrix3x2.Invert(Place, out var toView) || !float.IsFinite(unit)) return;
        toView *= Matrix3x2.CreateScale(unit) * Matrix3x2.CreateTranslation(area.MidX, area.MidY);
        Matrix3x2.Invert(toView, out var toWorld);
        var inSight = new Bounds(new Vector2(seen.Left, seen.Top), new Vector2(seen.Right, seen.Bottom)).Transformed(toWorld);
        painter.Enter(toView);
        foreach (var visual in BoardOrder.All)
        {
            if (visual.IsBackdrop != backdrop || (LayerMask >> visual.Node.Layer & 1) == 0 || visual.Color.A <= 0) continue;
            if (!visual.Bounds.Overlaps(inSight)) continue;
            painter.Draw(visual);
        }

        painter.Leave();
    }
}
