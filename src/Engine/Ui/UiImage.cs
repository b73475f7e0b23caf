using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

public enum ImageKind { Simple, Sliced }

/// <summary>How a sprite of another aspect ratio is fitted into its rectangle.</summary>
public enum ImageFit { Stretch, Inside, Cover }

/// <summary>How much of an image is shown: a bar that grows from one side, or a ring that grows from the top.</summary>
public enum FillKind { Whole, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise }

[Flags]
public enum Corners
{
    None = 0, TopLeft = 1, TopRight = 2, BottomRight = 4, BottomLeft = 8, Top = 3, Bottom = 12, Left = 9, Right = 6, All = 15,
}

/// <summary>
/// A sprite, an icon, or without both a plain shape, filled with one colour or a gradient. It can have round corners, a rim,
/// and a soft glow that is blurred once.
/// </summary>
public sealed class UiImage : UiGraphic, IMeasured
{
    private readonly BakedPicture<BodyLook> _body = new();
    private readonly BakedPicture<GlowLook> _glow = new();
    private readonly Tint _tint = new();
    private readonly GradientFill _gradient = new();
    private readonly FillClip _fillClip = new();
    private SKRoundRect? _shape;
    private bool? _takesTouches;

    /// <summary>Shapes and sprites take touches unless told otherwise; icons do not.</summary>
    [Authored]
    public override bool TakesTouches
    {
        get => _takesTouches ?? string.IsNullOrEmpty(Icon);
        set => _takesTouches = value;
    }

    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>Also when it was destroyed: it then draws nothing, not the shape of an image without one.</summary>
    private bool HasSprite => Sprite is { };

    /// <summary>The name of a shipped icon; it fits into the rectangle.</summary>
    [Authored] public string? Icon { get; set; }

    [Authored] public ImageKind Kind { get; set; }
    [Authored] public ImageFit Fit { get; set; }

    /// <summary>Where a fitted sprite lies, or which part of a covering one shows: (0, 0) is the lower left.</summary>
    [Authored] public Vector2 FitAlign { get; set; } = new(0.5f);

    /// <summary>A gradient in place of the colour, from left to right or at another angle, counter-clockwise: -90 runs downwards.</summary>
    [Authored] public Color[]? Gradient { get => _gradient.Colors; set => _gradient.Colors = value; }

    [Authored] public float GradientAngle { get => _gradient.Angle; set => _gradient.Angle = value; }

    /// <summary>The four colours of the gradient lie at the corners, clockwise from the upper left.</summary>
    [Authored] public bool GradientAtCorners { get => _gradient.IsAtCorners; set => _gradient.IsAtCorners = value; }

    [Authored] public float Radius { get; set; }
    [Authored] public Corners Rounded { get; set; } = Corners.All;

    [Authored] public FillKind Fill { get; set; }

    /// <summary>The shown part of a <see cref="Fill"/>, from 0 to 1.</summary>
    [Authored] public float FillAmount { get; set; } = 1;

    /// <summary>
    /// The width of a border inside the edges. Its colour has its own opacity, so that faint cards can have clear borders.
    /// </summary>
    [Authored] public float Border { get; set; }

    [Authored] public Color BorderColor { get; set; } = Color.White;

    /// <summary>Only the border is drawn.</summary>
    [Authored] public bool IsHollow { get; set; }

    /// <summary>How far the glow reaches; 0 for none.</summary>
    [Authored] public float Glow { get; set; }

    [Authored] public Color GlowColor { get; set; } = Color.White.WithAlpha(0.5f);

    /// <summary>Gives the rectangle the sprite's own size.</summary>
    public void SetNativeSize()
    {
        if (Sprite.Alive()) Rect.Size = Sprite.Size;
    }

    Vector2? IMeasured.Measure(float width) => Kind == ImageKind.Simple && Sprite.Alive() ? Sprite.Size : null;

    public override void OnDestroy()
    {
        _body.Forget();
        _glow.Forget();
    }

    protected override void Paint(Painter painter, Vector2 size)
    {
        if (size.X <= 0 || size.Y <= 0 || (Fill != FillKind.Whole && FillAmount <= 0)) return;
        var canvas = painter.Canvas;
        var area = new SKRect(0, 0, size.X, size.Y);
        var reach = Glow * 2;
        if (canvas.QuickReject(SKRect.Inflate(area, reach, reach))) return;

        if (Glow > 0)
            _glow.Paint(painter, new GlowLook(Icon, Radius, Rounded, Glow, GlowColor), size, reach, Color.A, this,
                static (image, painter, size) => image.PaintGlow(painter, size));
        var isPart = Fill != FillKind.Whole && FillAmount < 1;
        if (isPart)
        {
            canvas.Save();
            _fillClip.Apply(canvas, area, Fill, FillAmount);
        }

        var isCheap = !HasSprite && Icon == null && Gradient == null && Border <= 0;
        if (isCheap || painter.IsOnCard) PaintBody(painter, size);
        else _body.Paint(painter, LookOfBody(), size, 1, 1, this, static (image, painter, size) => image.PaintBody(painter, size));
        if (isPart) canvas.Restore();
    }

    private void PaintBody(Painter painter, Vector2 size)
    {
        var area = new SKRect(0, 0, size.X, size.Y);
        if (!IsHollow) PaintInside(painter, area, size);
        if (Border > 0) PaintBorder(painter, area);
    }

    private void PaintInside(Painter painter, SKRect area, Vector2 size)
    {
        if (!string.IsNullOrEmpty(Icon)) PaintIcon(painter.Canvas, Icon, size, FillPaint(painter, new Vector2(Icons.Box)));
        else if (Sprite.Alive()) PaintSprite(painter, Sprite, area);
        // A sprite that was destroyed leaves nothing, rather than a plain patch.
        else if (!HasSprite) PaintShape(painter.Canvas, area, FillPaint(painter, size));
    }

    private void PaintGlow(Painter painter, Vector2 size)
    {
        var isIcon = !string.IsNullOrEmpty(Icon);
        // The blur grows with the canvas, and an icon's is scaled up from its own box.
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Glow * 0.7f * (isIcon ? Icons.Box / Math.Min(size.X, size.Y) : 1));
        var paint = painter.Fill(GlowColor);
        paint.MaskFilter = blur;
        if (isIcon) PaintIcon(painter.Canvas, Icon!, size, paint);
        else PaintShape(painter.Canvas, new SKRect(0, 0, size.X, size.Y), paint);
    }

    /// <summary>From now on draws another icon wherever a template or the code names the first one.</summary>
    public static void ReplaceIcon(string name, string other) => Icons.Replace(name, other);

    private float CornerRadius(Vector2 size) => Math.Min(Radius, Math.Min(size.X, size.Y) / 2);

    private SKPaint FillPaint(Painter painter, Vector2 size)
    {
        var paint = painter.Fill(Color);
        _gradient.Apply(paint, size);
        return paint;
    }

    private static void PaintIcon(SKCanvas canvas, string icon, Vector2 size, SKPaint paint)
    {
        var side = Math.Min(size.X, size.Y);
        canvas.Save();
        canvas.Translate((size.X - side) / 2, (size.Y - side) / 2);
        canvas.Scale(side / Icons.Box);
        canvas.DrawPath(Icons.Get(icon), paint);
        canvas.Restore();
    }

    private void PaintSprite(Painter painter, Sprite sprite, SKRect area)
    {
        var canvas = painter.Canvas;
        var own = new SKSize(sprite.Size.X, sprite.Size.Y);
        if (Fit == ImageFit.Inside) area = Aligned(area.AspectFit(own), area);
        var paint = painter.Fill(Color);
        _tint.Apply(paint, Color);
        var isCut = Radius > 0 || Fit == ImageFit.Cover;
        if (isCut)
        {
            canvas.Save();
            if (Radius > 0) canvas.ClipRoundRect(Shape(area, CornerRadius(new Vector2(area.Width, area.Height))), antialias: true);
            else canvas.ClipRect(area);
        }

        SpritePaint.Draw(canvas, sprite, Fit == ImageFit.Cover ? Aligned(area.AspectFill(own), area) : area, Kind, paint);
        if (isCut) canvas.Restore();
    }

    private SKRect Aligned(SKRect picture, SKRect area) => SKRect.Create(
        area.Left + (area.Width - picture.Width) * FitAlign.X,
        area.Top + (area.Height - picture.Height) * (1 - FitAlign.Y),
        picture.Width,
        picture.Height);

    private void PaintShape(SKCanvas canvas, SKRect area, SKPaint paint)
    {
        if (Radius <= 0) canvas.DrawRect(area, paint);
        else canvas.DrawRoundRect(Shape(area, CornerRadius(new Vector2(area.Width, area.Height))), paint);
    }

    private void PaintBorder(Painter painter, SKRect area)
    {
        // The rim lies inside the rectangle.
        area.Inflate(-Border / 2, -Border / 2);
        var paint = painter.Fill(BorderColor);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = Border;
        var radius = Math.Max(0, CornerRadius(new Vector2(area.Width, area.Height) + new Vector2(Border)) - Border / 2);
        painter.Canvas.DrawRoundRect(Shape(area, radius), paint);
    }

    private SKRoundRect Shape(SKRect area, float radius)
    {
        _shape ??= new SKRoundRect();
        if (Rounded == Corners.All)
        {
            _shape.SetRect(area, radius, radius);
            return _shape;
        }

        _shape.SetNinePatch(area, 0, 0, 0, 0);
        Span<SKPoint> radii = stackalloc SKPoint[4];
        for (var i = 0; i < 4; i++) radii[i] = ((int)Rounded & (1 << i)) != 0 ? new SKPoint(radius, radius) : default;
        _shape.SetRectRadii(area, radii);
        return _shape;
    }

    private BodyLook LookOfBody() => new(
        Sprite.Alive() ? Sprite : null, Sprite.Alive() ? Sprite.Texture.Image : null, Kind, Fit, Icon, Color, Gradient, GradientAngle,
        Radius, Rounded, Border, BorderColor, IsHollow, FitAlign, GradientAtCorners);

    /// <param name="Pixels">A texture can get another picture.</param>
    private readonly record struct BodyLook(
        Sprite? Sprite, SKImage? Pixels, ImageKind Kind, ImageFit Fit, string? Icon, Color Color, Color[]? Gradient, float Angle,
        float Radius, Corners Rounded, float Border, Color BorderColor, bool IsHollow, Vector2 FitAlign, bool AtCorners);

    private readonly record struct GlowLook(string? Icon, float Radius, Corners Rounded, float Glow, Color Color);
}
