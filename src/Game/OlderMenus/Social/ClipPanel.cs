using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The part of the screen that a clipping panel shows, measured from its middle.</summary>
public readonly record struct ClipRegion(float X, float Y, float Width, float Height);

/// <summary>A panel of the oldest menu, which was laid out for a screen 1280 units high. Its parent must fill the screen.</summary>
public sealed class ClipPanel : Component
{
    private const float LaidOutHeight = 1280;
    private const float UsualAspect = 9 / 16f;

    private ClipRegion _region;

    public static float Unit => Screen.Height / LaidOutHeight;

    public ClipRegion Region
    {
        get => _region;
        set
        {
            _region = value;
            Node.MakeRect().Hang(new(0.5f), new Vector2(value.X, value.Y) * Unit, new Vector2(value.Width, value.Height) * Unit);
        }
    }

    public override void OnCreate()
    {
        Node.GetOrAdd<UiMask>();
        Region = new(0, 0, Screen.Width / Unit, LaidOutHeight);
    }

    /// <summary>Chooses height and place by the screen's shape; each pair is y and height.</summary>
    public void Fit(Vector2 for9_16, Vector2 for2_3, Vector2 for3_4)
    {
        var tallness = UsualAspect / ScreenShape.Current.Aspect;
        var place = tallness >= 0.99f ? for9_16 : tallness > 0.8f ? for2_3 : for3_4;
        Region = Region with { Y = place.X, Height = place.Y };
    }
}
