using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// The last few backdrops in the window's own pixels, for drawing without a graphics card. Enlarging one takes the processor longer
/// than a frame lasts, so it is done once, on another thread; showing or fading it is then a plain copy.
/// </summary>
internal static class BackdropPictures
{
    /// <summary>Two that fade into each other, and one over them; more only while one frame shows more.</summary>
    private const int Kept = 3;

    /// <summary>A backdrop that is fading in is left out up to this opacity, rather than holding up the frame until it is ready.</summary>
    private const float Faint = 0.3f;

    /// <summary>The most recently shown one is last.</summary>
    private static readonly List<Picture> Pictures = [];
    private static readonly SKSamplingOptions Exact = new(SKFilterMode.Nearest);

    // The frame that is being drawn, and the one drawn before it
    private static int _frame;
    private static int _previousFrame;

    /// <summary>Fills all that can be seen with a sprite that lies in an area of the canvas, which must not be rotated.</summary>
    public static void Draw(Painter painter, Sprite sprite, SKRect area, Color color, SKBlendMode blend)
    {
        var canvas = painter.Canvas;
        var window = canvas.DeviceClipBounds;
        if (window.IsEmpty) return;
        var matrix = canvas.TotalMatrix;
        var first = matrix.MapPoint(area.Left, area.Top) - window.Location;
        var last = matrix.MapPoint(area.Right, area.Bottom) - window.Location;
        var picture = Find(new Look(sprite, color.WithAlpha(1), window.Size, blend == SKBlendMode.Plus),
            new Vector4(first.X, first.Y, last.X, last.Y));
        if (!picture.Image.IsCompleted && color.A <= Faint) return;
        var paint = painter.Fill(Color.White.WithAlpha(color.A));
        paint.IsAntialias = false;
        paint.BlendMode = picture.Look.IsAdded ? SKBlendMode.SrcOver : blend;
        canvas.Save();
        canvas.SetMatrix(SKMatrix.CreateTranslation(window.Left, window.Top));
        if (picture.Look.IsAdded)
        {
            // Drawn as an image, light that exceeds white would wrap around.
            paint.Shader = picture.Shader;
            canvas.DrawRect(SKRect.Create(window.Size), paint);
            paint.Shader = null;
        }
        else
        {
            canvas.DrawImage(picture.Wait(), 0, 0, Exact, paint);
        }

        canvas.Restore();
    }

    /// <summary>Frees the backdrops that the last picture did not show.</summary>
    public static void DropHidden()
    {
        while (Pictures.Count > 0 && Pictures[0].ShownIn < Clock.Frame - 1)
        {
            Pictures[0].Free();
            Pictures.RemoveAt(0);
        }
    }

    private static Picture Find(Look look, Vector4 corners)
    {
        // The corners tremble by fractions of a pixel as the view climbs.
        var index = Pictures.Count - 1;
        while (index >= 0 && (Pictures[index].Look != look || Vector4.Distance(Pictures[index].Corners, corners) > 2)) index--;
        var picture = index >= 0 ? Pictures[index] : new Picture(look, corners);
        if (index >= 0) Pictures.RemoveAt(index);
        Pictures.Add(picture);
        picture.ShownIn = Clock.Frame;
        if (_frame != Clock.Frame)
        {
            _previousFrame = _frame;
            _frame = Clock.Frame;
        }

        // What the previous frame showed is likely to come later in this one.
        if (Pictures.Count <= Kept || Pictures[0].ShownIn >= _previousFrame) return picture;
        Pictures[0].Free();
        Pictures.RemoveAt(0);
        return picture;
    }

    private readonly record struct Look(Sprite Sprite, Color Tint, SKSizeI Size, bool IsAdded);

    private sealed class Picture
    {
        private SKShader? _shader;

        /// <param name="corners">Where the sprite's top left and bottom right corners lie, in pixels.</param>
        public Picture(Look look, Vector4 corners)
        {
            Look = look;
            Corners = corners;
            var scale = new Vector2(corners.Z - corners.X, corners.W - corners.Y);
            var image = look.Sprite.Image(
                Texture.LevelFor(Math.Min(look.Sprite.Rect.Width / Math.Abs(scale.X), look.Sprite.Rect.Height / Math.Abs(scale.Y))));
            var place = SKMatrix.CreateScaleTranslation(scale.X / image.Width, scale.Y / image.Height, corners.X, corners.Y);
            // The shader keeps the pixels alive, should the sprite be destroyed meanwhile.
            var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), place);
            Image = Background.Run(() => Bake(look, shader));
        }

        public Look Look { get; }
        public Vector4 Corners { get; }
        public Task<SKImage> Image { get; }
        public int ShownIn { get; set; }

        public SKImage Wait() => Image.GetAwaiter().GetResult();

        public SKShader Shader => _shader ??= Wait().ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Exact);

        public void Free()
        {
            _shader?.Dispose();
            Image.ContinueWith(static baked => baked.Result.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        }

        private static SKImage Bake(Look look, SKShader shader)
        {
            using (shader)
            {
                using var pixels = new SKBitmap(new SKImageInfo(look.Size.Width, look.Size.Height));
                using var canvas = new SKCanvas(pixels);
                using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.Src };
                new Tint().Apply(paint, look.Tint);
                canvas.DrawPaint(paint);
                if (look.IsAdded) ClearAlpha(pixels.GetPixelSpan());
                pixels.SetImmutable();
                return SKImage.FromBitmap(pixels);
            }
        }

        /// <summary>
        /// Premultiplied colours without alpha hide nothing, so the ordinary blend adds them. The library does that ten times as fast
        /// as its own additive blend.
        /// </summary>
        private static void ClearAlpha(Span<byte> pixels)
        {
            for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 0;
        }
    }
}
