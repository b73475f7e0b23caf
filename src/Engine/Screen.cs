using System.Numerics;

namespace Starlume.Engine;

/// <summary>The coordinate system that screen, canvas and touches share. Only the renderer knows the window's pixels.</summary>
public static class Screen
{
    public const float Width = 588;
    public const float Height = 1045;
    public static readonly Vector2 Size = new(Width, Height);

    /// <summary>Dots per inch of a phone of this size, for rules that depend on the physical screen size.</summary>
    public const float Dpi = 240;
}
