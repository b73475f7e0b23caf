using System.Numerics;

namespace Starlume.Engine;

/// <summary>The coordinate system that screen, canvas and touches share. Only the renderer knows the window's pixels.</summary>
public static class Screen
{
    public const float Width = 588;
    public const float Height = 1045;
    public static readonly Vector2 Size = new(Width, Height);

    /// <summary>The window's own size, for reports.</summary>
    public static Vector2 Pixels { get; set; } = Size;

    /// <summary>Dots per inch of a phone of this size, for rules that depend on the physical screen size.</summary>
    public const float Dpi = 240;

    /// <summary>The part of the screen that no notch or system bar covers. In a window that is all of it.</summary>
    public static Bounds SafeArea { get; set; } = new(Vector2.Zero, Size);

    /// <summary>The display's pictures a second, as the window last found it.</summary>
    public static float RefreshRate { get; set; } = 60;

    /// <summary>The most frames a second that the window draws; 0 or less follows the display.</summary>
    public static int FrameRateLimit { get; set; }

    /// <summary>The screen needs no exact timing: while its picture stands still and no input comes, frames may be rare.</summary>
    public static bool MayRest { get; set; }

    /// <summary>
    /// The least time between two frames. At the display's own rate it is a little less than a refresh, so that the wait never
    /// makes a frame miss its turn.
    /// </summary>
    public static double ShortestFrameSeconds =>
        FrameRateLimit > 0 && FrameRateLimit < RefreshRate - 1 ? 1.0 / FrameRateLimit : 0.9 / RefreshRate;
}
