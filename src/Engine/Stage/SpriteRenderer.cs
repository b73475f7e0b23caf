using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Shows a sprite on the board: as it is, stretched inside its borders, or repeated.</summary>
public sealed class SpriteRenderer : BoardVisual
{
    private readonly Tint _tint = new();
    private Vector2? _size;

    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>Only a sliced or tiled sprite takes another <see cref="Size"/> than its own.</summary>
    [Authored] public ImageKind Kind { get; set; }

    /// <summary>
    /// For a backdrop's picture: where the window is wider or higher than the picture, it is enlarged about the window's middle.
    /// </summary>
    [Authored] public bool CoversWindow { get; set; }

    [Authored] public bool FlipX { get; set; }
    [Authored] public bool FlipY { get; set; }

    /// <summary>In world units, before the node's scale; the sprite's own size until it is set.</summary>
    [Authored]
    public Vector2 Size
    {
        get => _size ?? Sprite.IfAlive()?.WorldSize ?? Vector2.Zero;
        set => _size = value;
    }

    protected internal override Bounds LocalBounds
    {
        get
        {
            if (!Sprite.Alive()) return default;
            var size = Kind == ImageKind.Simple ? Sprite.WorldSize : Size;
            var pivot = new Vector2(FlipX ? 1 - Sprite.Pivot.X : Sprite.Pivot.X, FlipY ? 1 - Sprite.Pivot.Y : Sprite.Pivot.Y);
            return new Bounds(-size * pivot, size * (Vector2.One - pivot));
        }
    }

    protected override void Draw(Painter painter, SKBlendMode blend)
    {
        if (!Sprite.Alive()) return;
        var size = (Kind == ImageKind.Simple ? Sprite.WorldSize : Size) * Sprite.PointsPerUnit;
        var canvas = painter.Canvas;
        if (CoversWindow) Enlarge(canvas);
        canvas.Scale((FlipX ? -1 : 1) / Sprite.PointsPerUnit, (FlipY ? 1 : -1) / Sprite.PointsPerUnit);
        var left = -size.X * Sprite.Pivot.X;
        var top = -size.Y * (1 - Sprite.Pivot.Y);
        var area = SKRect.Create(left, top, size.X, size.Y);
        if (CoversWindow && !painter.IsOnCard && Kind == ImageKind.Simple && canvas.TotalMatrix is { SkewX: 0, SkewY: 0 }
            && area.Contains(SKRect.Inflate(canvas.LocalClipBounds, -1, -1)))
            BackdropPictures.Draw(painter, Sprite, area, Color, blend);
        else Paint(painter, Sprite, area, blend);
    }

    private void Paint(Painter painter, Sprite sprite, SKRect area, SKBlendMode blend)
    {
        var paint = painter.Fill(Color);
        paint.BlendMode = blend;
        _tint.Apply(paint, Color);
        SpritePaint.Draw(painter.Canvas, sprite, area, Kind, paint);
    }

    private void Enlarge(SKCanvas canvas)
    {
        var window = canvas.LocalClipBounds;
        var own = LocalBounds;
        float x = window.MidX, y = window.MidY;
        if (!own.Contains(new Vector2(x, y))) return;
        var wider = Math.Max((window.Right - x) / (own.Max.X - x), (x - window.Left) / (x - own.Min.X));
        var higher = Math.Max((window.Bottom - y) / (own.Max.Y - y), (y - window.Top) / (y - own.Min.Y));
        var scale = Math.Max(wider, higher);
        if (scale > 1 && float.IsFinite(scale)) canvas.Scale(scale, scale, x, y);
    }
}
