using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// Triangles with a colour at each corner, and a sprite's picture on them if there is one. The arrays may be written anew
/// every frame: set the count and fill the spans.
/// </summary>
public sealed class MeshRenderer : BoardVisual
{
    private SKPoint[] _corners = [];
    private SKPoint[] _texture = [];
    private uint[] _colors = [];
    private ushort[] _triangles = [];
    private int _cornerCount;
    private int _triangleCount;
    private SKShader? _shader;
    private SKImage? _shaderImage;

    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>Clears the mesh and sets its size; the vertices are white and at 0, 0 until they are set.</summary>
    public void Resize(int corners, int triangles)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(corners, ushort.MaxValue);
        if (corners > _corners.Length)
        {
            // A mesh that grows from frame to frame must not allocate each time.
            var room = corners * 2;
            _corners = new SKPoint[room];
            _texture = new SKPoint[room];
            _colors = new uint[room];
        }

        if (triangles * 3 > _triangles.Length) _triangles = new ushort[triangles * 6];
        _cornerCount = corners;
        _triangleCount = triangles;
        _corners.AsSpan(0, corners).Clear();
        _texture.AsSpan(0, corners).Clear();
        _colors.AsSpan(0, corners).Fill(uint.MaxValue);
        _triangles.AsSpan(0, triangles * 3).Clear();
    }

    /// <param name="at">In the node's own space.</param>
    /// <param name="texture">Texture coordinate in the sprite, 0 to 1 from its lower left to its upper right.</param>
    public void SetCorner(int index, Vector2 at, Vector2 texture, Color color)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, _cornerCount);
        _corners[index] = new SKPoint(at.X, at.Y);
        _texture[index] = new SKPoint(texture.X, texture.Y);
        _colors[index] = color.ToPixel();
    }

    public void SetTriangle(int index, int a, int b, int c)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, _triangleCount);
        _triangles[index * 3] = (ushort)a;
        _triangles[index * 3 + 1] = (ushort)b;
        _triangles[index * 3 + 2] = (ushort)c;
    }

    public override void OnDestroy() => _shader?.Dispose();

    protected internal override Bounds LocalBounds
    {
        get
        {
            if (_cornerCount == 0) return default;
            var first = new Vector2(_corners[0].X, _corners[0].Y);
            var bounds = new Bounds(first, first);
            for (var i = 1; i < _cornerCount; i++)
            {
                var corner = new Vector2(_corners[i].X, _corners[i].Y);
                bounds = new Bounds(Vector2.Min(bounds.Min, corner), Vector2.Max(bounds.Max, corner));
            }

            return bounds;
        }
    }

    protected override void Draw(Painter painter, SKBlendMode blend)
    {
        // A sprite that was destroyed leaves nothing, rather than a plain patch.
        if (_triangleCount == 0 || Sprite is { IsDestroyed: true }) return;
        var paint = painter.Fill(Color);
        paint.BlendMode = blend;
        if (Sprite.Alive()) paint.Shader = Shader(Sprite, painter.Canvas.TotalMatrix);

        NativeDrawing.DrawTriangles(
            painter.Canvas,
            _corners.AsSpan(0, _cornerCount),
            _texture.AsSpan(0, _cornerCount),
            _colors.AsSpan(0, _cornerCount),
            _triangles.AsSpan(0, _triangleCount * 3),
            paint);
    }

    /// <summary>The picture with its places from 0 to 1, the origin at the lower left.</summary>
    private SKShader Shader(Sprite sprite, in SKMatrix matrix)
    {
        var pixelsPerUnit = MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
        var image = sprite.Image(Texture.LevelFor(sprite.Density * Sprite.PointsPerUnit / Math.Max(pixelsPerUnit, 0.001f)));
        if (_shader != null && _shaderImage == image) return _shader;
        _shader?.Dispose();
        _shaderImage = image;
        var toUnit = new SKMatrix(1f / image.Width, 0, 0, 0, -1f / image.Height, 1, 0, 0, 1);
        return _shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), toUnit);
    }
}
