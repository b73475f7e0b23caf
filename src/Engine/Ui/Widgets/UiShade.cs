using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>Darkens everything but one node, which alone can still be touched: for tutorials.</summary>
public sealed class UiShade : UiGraphic
{
    private readonly SKRoundRect _hole = new();

    public UiShade()
    {
        Color = Color.Black.WithAlpha(0.7f);
        TakesTouches = IsBackdrop = true;
    }

    /// <summary>What stays bright, also on another canvas; none for a plain shade.</summary>
    [Authored] public Node? Target { get; set; }

    /// <summary>Room left around it.</summary>
    [Authored] public float Margin { get; set; } = 8;

    /// <summary>The corner radius of the hole; if negative, that of the target's image.</summary>
    [Authored] public float Radius { get; set; } = -1;

    /// <summary>Where the target's image has a sprite, the hole has that sprite's outline. It costs a layer.</summary>
    [Authored] public bool FollowsSprite { get; set; }

    public override bool Contains(Vector2 world) => base.Contains(world) && !(Target?.Rect is { } target && target.Contains(world));

    protected override void Paint(Painter painter, Vector2 size)
    {
        var canvas = painter.Canvas;
        if (!Target.Alive() || Target.Rect is not { } target)
        {
            canvas.DrawRect(0, 0, size.X, size.Y, painter.Fill(Color));
            return;
        }

        var corner = InPicture(target.Min);
        var across = InPicture(new Vector2(target.Max.X, target.Min.Y)) - corner;
        var up = InPicture(new Vector2(target.Min.X, target.Max.Y)) - corner;
        var center = corner + (across + up) / 2;
        var area = SKRect.Inflate(new SKRect(center.X, center.Y, center.X, center.Y), across.Length() / 2 + Margin,
            up.Length() / 2 + Margin);
        var image = Target.Get<UiImage>();
        var radius = Radius >= 0 ? Radius : Math.Min((image?.Radius ?? 0) + Margin, Math.Min(area.Width, area.Height) / 2);
        _hole.SetRect(area, radius, radius);
        var turn = MathF.Atan2(across.Y, across.X);
        if (FollowsSprite && image.Alive() && image.Sprite.IfAlive() is { } sprite)
        {
            canvas.SaveLayer();
            canvas.DrawRect(0, 0, size.X, size.Y, painter.Fill(Color));
            canvas.RotateRadians(turn, center.X, center.Y);
            canvas.ClipRoundRect(_hole, antialias: true);
            var eraser = painter.Fill(Color.White);
            eraser.BlendMode = SKBlendMode.DstOut;
            var own = new SKSize(sprite.Size.X, sprite.Size.Y);
            SpritePaint.Draw(canvas, sprite, image.Fit == ImageFit.Inside ? area.AspectFit(own) : area, image.Kind, eraser);
            canvas.Restore();
            return;
        }

        canvas.RotateRadians(turn, center.X, center.Y);
        canvas.ClipRoundRect(_hole, SKClipOperation.Difference, antialias: true);
        canvas.RotateRadians(-turn, center.X, center.Y);
        canvas.DrawRect(0, 0, size.X, size.Y, painter.Fill(Color));

        // The picture's origin is its top left, which lies outside the rectangle where the window is larger.
        Vector2 InPicture(Vector2 onTarget)
        {
            var fromMiddle = Node.ToLocal(Target.ToWorld(onTarget)) - (Rect.Min + Rect.Max) / 2;
            return size / 2 + new Vector2(fromMiddle.X, -fromMiddle.Y);
        }
    }
}
