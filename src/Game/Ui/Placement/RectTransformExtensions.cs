using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Measures, sizes and places rectangles. Points are in the parent's space.</summary>
public static class RectTransformExtensions
{
    public static float GetWidth(this UiRect rect) => rect.Width;
    public static float GetHeight(this UiRect rect) => rect.Height;
    public static Vector2 GetSize(this UiRect rect) => rect.Size;

    /// <summary>Gives the rectangle exactly this size; its anchors and its pivot point stay.</summary>
    public static void SetSizeDelta(this UiRect rect, Vector2 size) => rect.Size = size;

    public static void SetWidth(this UiRect rect, float width) => rect.Width = width;
    public static void SetHeight(this UiRect rect, float height) => rect.Height = height;
    public static void SetLocalPosition(this UiRect rect, Vector2 point) => rect.LocalPosition = point;
    public static void SetDefaultScale(this UiRect rect) => rect.Node.Scale = Vector2.One;
    public static void SetPivotAndAnchors(this UiRect rect, Vector2 point) => rect.Hang(point, rect.AnchoredPosition, rect.SizeDelta);
    public static void SetLeftBottomPosition(this UiRect rect, Vector2 point) => PlaceCorner(rect, Vector2.Zero, point);
    public static void SetLeftTopPosition(this UiRect rect, Vector2 point) => PlaceCorner(rect, Vector2.UnitY, point);
    public static void SetRightBottomPosition(this UiRect rect, Vector2 point) => PlaceCorner(rect, Vector2.UnitX, point);
    public static void SetRightTopPosition(this UiRect rect, Vector2 point) => PlaceCorner(rect, Vector2.One, point);

    private static void PlaceCorner(UiRect rect, Vector2 corner, Vector2 point) =>
        rect.LocalPosition = point + (rect.Pivot - corner) * rect.Size;
}

/// <summary>Tests a rectangle's centre against the screen. <see cref="UiVisibility.IsInView"/> also knows masks and opacity.</summary>
public static class RectTransformExtension
{
    public static Bounds screenBounds => new(Vector2.Zero, Screen.Size);

    /// <param name="screen">The whole screen when left out.</param>
    public static bool IsVisible(this UiRect rect, Bounds screen = default) => rect.IsCornersVisibleFrom(screen);

    /// <summary>True if an enabled canvas shows the rectangle and its centre lies within the bounds.</summary>
    public static bool IsCornersVisibleFrom(this UiRect rect, Bounds screen = default) =>
        rect.Node.GetInParents<UiCanvas>() is { IsWorking: true }
        && (screen == default ? screenBounds : screen).Contains(rect.Node.ScreenBounds().Center);
}
