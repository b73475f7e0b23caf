using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>The parts of a sprite's edges that keep their size when it is stretched, in points.</summary>
public readonly record struct Border(float Left, float Bottom, float Right, float Top)
{
    public bool IsEmpty => this == default;
}

/// <summary>
/// A part of a texture that can be shown. Its size counts in points: one point is one unit of a canvas and a hundredth of
/// a unit of the board. Pictures drawn for sharper screens ("star@2x.png") have more than one pixel to a point.
/// </summary>
public sealed class Sprite : IDestroyable
{
    public const float PointsPerUnit = 100;

    private readonly bool _isWhole;
    private Texture? _cut;
    private bool _isDestroyed;

    /// <param name="rect">In pixels from the picture's top left; the whole picture when left out.</param>
    /// <param name="pivot">The point placed at the node's position, as a fraction from the bottom left; the centre by default.</param>
    public Sprite(Texture texture, SKRectI? rect = null, Vector2? pivot = null, float density = 1, Border border = default)
    {
        Texture = texture;
        var whole = new SKRectI(0, 0, texture.Width, texture.Height);
        Rect = rect == null ? whole : SKRectI.Intersect(whole, rect.Value);
        _isWhole = Rect == whole;
        Pivot = pivot ?? new Vector2(0.5f);
        Density = density;
        Border = border;
        Name = texture.Name;
    }

    public string Name { get; set; }
    public Texture Texture { get; }
    public SKRectI Rect { get; }
    public Vector2 Pivot { get; }

    /// <summary>Pixels to a point.</summary>
    public float Density { get; }

    public Border Border { get; }

    /// <summary>In points: the natural size on a canvas.</summary>
    public Vector2 Size => new Vector2(Rect.Width, Rect.Height) / Density;

    /// <summary>In units of the board.</summary>
    public Vector2 WorldSize => Size / PointsPerUnit;

    public bool IsDestroyed => _isDestroyed || Texture.IsDestroyed;

    /// <summary>The largest square from the middle of a picture, for covers and avatars.</summary>
    public static Sprite Square(Texture texture)
    {
        var side = Math.Min(texture.Width, texture.Height);
        return new Sprite(texture, SKRectI.Create(texture.Width / 2 - side / 2, texture.Height / 2 - side / 2, side, side));
    }

    /// <summary>Destroys only the sprite; its texture may be used by others.</summary>
    public void Destroy()
    {
        _isDestroyed = true;
        _cut?.Destroy();
    }

    /// <summary>The sprite's part of the mipmap of the given level.</summary>
    internal SKImage Image(int level)
    {
        if (_isWhole) return Texture.Shrunk(level);
        _cut ??= Texture.From(Texture.Image.Subset(Rect), Name);
        return _cut.Shrunk(level);
    }
}
