/*
 * Turns an emitter's live particles into one atlas call. Draw brings the canvas into the
 * particles' space, picks a mipmap level, and has Arrange fill three parallel arrays with a
 * transform, a source rectangle and a colour per particle. The arrays outlive the call and may be
 * longer than needed, so only the first _count entries, refilled each time, are handed over.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>How particles are shown: all of an emitter in one call.</summary>
public sealed partial class Particles
{
    // Shared by all emitters: they are drawn one after the other, and the canvas copies what it is given.
    private static SKRotationScaleMatrix[] _places = [];
    private static SKRect[] _cuts = [];
    private static uint[] _pixels = [];

    /// <summary>Scrolls the picture within every particle, in picture sizes; it wraps around. Any offset costs a copy each frame.</summary>
    public Vector2 TextureOffset { get; set; }

    /// <summary>
    /// Particles simulated in the world already lie there, so their LocalBounds are passed on as
    /// they are.
    /// </summary>
    public override Bounds Bounds => FollowsNode ? base.Bounds : LocalBounds;

    /// <summary>The bounds of the live particles: in the node's space if they follow it, otherwise in the world.</summary>
    protected internal override Bounds LocalBounds
    {
        get
        {
            if (_count == 0) return default;
            Vector2 min = new(float.MaxValue), max = new(float.MinValue);
            var largest = 0f;
            foreach (ref readonly var particle in Live)
            {
                min = Vector2.Min(min, particle.Position);
                max = Vector2.Max(max, particle.Position);
                largest = Math.Max(largest, particle.Size);
            }

            // A turned picture reaches further than half its width; so does one that grows over its life.
            return new Bounds(min - new Vector2(largest), max + new Vector2(largest));
        }
    }

    protected override void Draw(Painter painter, SKBlendMode blend)
    {
        if (_count == 0 || !Sprite.Alive()) return;
        if (!FollowsNode)
        {
            // The canvas arrives in the node's space; the inverse undoes that for world positions.
            // Without an inverse, as at zero scale, it returns before Enter, so Enter and Leave
            // stay paired.
            if (!Matrix3x2.Invert(Node.WorldMatrix, out var toWorld)) return;
            painter.Enter(toWorld);
        }

        var canvas = painter.Canvas;
        canvas.Save();
        // Pictures grow downwards.
        canvas.Scale(1, -1);
        var image = Sprite.Image(LevelOf(canvas.TotalMatrix, Sprite));
        using var scrolled = TextureOffset == Vector2.Zero ? null : Scrolled(image);
        Arrange(image, Sprite.Pivot - Shift);
        // Tints come from _pixels, so white adds only the inherited opacity. Fill resets the
        // paint, hence the blend mode afterwards.
        var paint = painter.Fill(Color.White);
        paint.BlendMode = blend;
        NativeDrawing.DrawAtlas(canvas, scrolled ?? image, _places.AsSpan(0, _count), _cuts.AsSpan(0, _count), _pixels.AsSpan(0, _count),
            paint);
        canvas.Restore();
        if (!FollowsNode) painter.Leave();
    }

    private SKImage Scrolled(SKImage image)
    {
        // An X offset of 1.25 on an image 64 pixels wide leaves 0.25 and moves it 16 pixels left;
        // the repeating shader fills the gap.
        var shift = SKMatrix.CreateTranslation(-(TextureOffset.X % 1) * image.Width, TextureOffset.Y % 1 * image.Height);
        using var surface = SKSurface.Create(new SKImageInfo(image.Width, image.Height));
        using var shader = image.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear),
            shift);
        using var paint = new SKPaint { Shader = shader };
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }

    private int LevelOf(in SKMatrix matrix, Sprite sprite)
    {
        var largest = 0f;
        foreach (ref readonly var particle in Live) largest = Math.Max(largest, particle.Size);
        // The determinant's root is pixels per unit at any rotation. A 512 pixel sheet of 4
        // columns, with a largest size of 0.5 at 100 pixels per unit, gives 128 / 50 = 2.56.
        var pixels = largest * MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
        return Texture.LevelFor(sprite.Rect.Width / SheetColumns / Math.Max(pixels, 0.001f));
    }

    private void Arrange(SKImage image, Vector2 pivot)
    {
        if (_places.Length < _count)
        {
            var room = Math.Max(_particles.Length, 256);
            _places = new SKRotationScaleMatrix[room];
            _cuts = new SKRect[room];
            _pixels = new uint[room];
        }

        var width = (float)image.Width / SheetColumns;
        var height = (float)image.Height / SheetRows;
        var frames = SheetColumns * SheetRows;
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var share = particle.Age / particle.Life;
            // On a sheet of 4 by 2, start frame 6 and one round give 6 + 0.5 * 8 = 10 at half
            // life, which wraps to 2: third column, upper row.
            var frame = (int)(particle.Frame + share * SheetRounds * frames) % frames;
            _cuts[i] = SKRect.Create(frame % SheetColumns * width, frame / SheetColumns * height, width, height);

            var scale = particle.Size * (SizeOverLife?.At(share) ?? 1) / width;
            var angle = FacesFlight ? MathF.Atan2(particle.Velocity.Y, particle.Velocity.X) : particle.Angle * (MathF.PI / 180);
            var (sin, cos) = MathF.SinCos(-angle);
            sin *= scale;
            cos *= scale;
            // The pivot counts from the bottom left, pixels from the top left. Subtracting the
            // turned, scaled pivot puts that point on the particle.
            float x = width * pivot.X, y = height * (1 - pivot.Y);
            _places[i] = new SKRotationScaleMatrix(cos, sin, particle.Position.X - cos * x + sin * y,
                -particle.Position.Y - sin * x - cos * y);
            var color = particle.Color * Color;
            _pixels[i] = (ColorOverLife == null ? color : color * ColorOverLife.At(share)).ToPixel();
        }
    }
}
