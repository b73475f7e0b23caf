using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Sets single coordinates, opacities and drawn sizes.</summary>
public static class ZelHelpers
{
    public static void SetLocalX(this Node node, float x) => node.X = x;
    public static void SetLocalY(this Node node, float y) => node.Y = y;
    public static void SetLocalPosition(this Node node, float x, float y) => node.Position = new Vector2(x, y);
    public static void SetX(this Node node, float x) => node.WorldPosition = node.WorldPosition with { X = x };
    public static void SetY(this Node node, float y) => node.WorldPosition = node.WorldPosition with { Y = y };
    public static void AddX(this Node node, float x) => node.WorldPosition += new Vector2(x, 0);
    public static void AddY(this Node node, float y) => node.WorldPosition += new Vector2(0, y);
    public static void SetAlpha(this Visual visual, float alpha) => visual.Alpha = alpha;

    /// <summary>Scales the sprite so that it is drawn this wide in the world.</summary>
    public static void SetSizeX(this SpriteRenderer renderer, float width)
    {
        if (renderer.Bounds.Size.X > 0) renderer.Node.Scale *= new Vector2(width / renderer.Bounds.Size.X, 1);
    }

    /// <summary>Makes the sprite this high in the world: sliced and tiled ones by their size, others by their scale.</summary>
    public static void SetSizeY(this SpriteRenderer renderer, float height)
    {
        var drawn = renderer.Bounds.Size.Y;
        if (drawn <= 0) return;
        if (renderer.Kind == ImageKind.Simple) renderer.Node.Scale *= new Vector2(1, height / drawn);
        else renderer.Size *= new Vector2(1, height / drawn);
    }

    public static void SetSize(this SpriteRenderer renderer, float width, float height)
    {
        renderer.SetSizeX(width);
        renderer.SetSizeY(height);
    }

    public static void SetSize(this SpriteRenderer renderer, Vector2 size) => renderer.SetSize(size.X, size.Y);

    public static float GetSizeY(this SpriteRenderer renderer) =>
        renderer.Kind == ImageKind.Sliced ? renderer.Size.Y * renderer.Node.Scale.Y : renderer.Bounds.Size.Y;

    /// <summary>The corners of what a camera sees.</summary>
    public static void GetViewMinMax(this Camera camera, out Vector2 min, out Vector2 max) => (min, max) = camera.WorldBounds;

    /// <summary>The list inside {"items": [...]}, or null.</summary>
    public static List<T>? FromJsonToList<T>(string json) =>
        JsonMapper.Plain.TryRead<ItemList<T>>(json, out var list, out _) ? list.items : null;

    private sealed class ItemList<T>
    {
        public List<T>? items = null;
    }
}

/// <summary>Moves one edge of a stretched rectangle against its parent's.</summary>
public static class RectTransformExtensionsOffset
{
    public static void SetLeft(this UiRect rect, float left) => rect.OffsetMin = rect.OffsetMin with { X = left };
    public static void SetRight(this UiRect rect, float right) => rect.OffsetMax = rect.OffsetMax with { X = -right };
    public static void SetTop(this UiRect rect, float top) => rect.OffsetMax = rect.OffsetMax with { Y = -top };
    public static void SetBottom(this UiRect rect, float bottom) => rect.OffsetMin = rect.OffsetMin with { Y = bottom };
}
