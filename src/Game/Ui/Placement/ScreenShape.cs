using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen that the fitting components adapt to. The window always shows the whole 9:16 view, so this is that view and its
/// safe area, unless a host with another screen sets it.
/// </summary>
public sealed record ScreenShape(Vector2 Size, Bounds SafeArea, float Dpi)
{
    public const float ReferenceAspect = 9f / 16;

    public static ScreenShape Current { get => field ?? new(Screen.Size, Screen.SafeArea, Screen.Dpi); set; }

    public float Aspect => Size.X / Size.Y;

    /// <summary>1 at 9:16, less on a wider screen, more on a taller one.</summary>
    public float Tallness => ReferenceAspect / Aspect;

    public bool IsWider => Tallness < 0.99f;
    public bool IsTaller => Tallness > 1.01f;

    public bool Matches(float aspect) => aspect / Aspect is >= 0.99f and <= 1.01f;
}

public enum ScaleScreenType { FullHD, Ipad, Promax }

/// <summary>Sorts the screen into one of three kinds, once per run.</summary>
public sealed class DetectScreenSize : MonoSingleton<DetectScreenSize>
{
    public ScaleScreenType scaleScreenType { get; private set; }

    public static float DeviceDiagonalSizeInInches() => ScreenShape.Current.Size.Length() / ScreenShape.Current.Dpi;

    public ScaleScreenType GetScreenType() => scaleScreenType;

    public override void OnCreate()
    {
        var aspect = ScreenShape.Current.Aspect;
        scaleScreenType = (Math.Max(aspect, 1 / aspect), DeviceDiagonalSizeInInches()) switch
        {
            ( >= 1.7f and <= 1.8f, _) => ScaleScreenType.FullHD,
            ( >= 2, >= 6) => ScaleScreenType.Promax,
            ( < 2, > 6.5f) => ScaleScreenType.Ipad,
            _ => ScaleScreenType.FullHD,
        };
    }
}
