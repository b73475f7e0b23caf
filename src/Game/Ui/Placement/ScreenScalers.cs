using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Scales nodes by the kind of screen.</summary>
public sealed class ScaleForIPad : Component
{
    public List<Node> listScaleObjects = [];

    public override void OnEnable()
    {
        var factor = DetectScreenSize.instance.GetScreenType() switch
        {
            ScaleScreenType.FullHD => 1.27f,
            ScaleScreenType.Ipad => 1.7f,
            ScaleScreenType.Promax => 1.05f,
            _ => 1,
        };
        foreach (var node in listScaleObjects) node.IfAlive()?.Scale = new Vector2(factor);
    }
}

/// <summary>Takes the scale that is named after the screen's aspect ratio.</summary>
public sealed class ScaleObjectByScreen : Component
{
    public Vector2 vec_9_16 = Vector2.One;
    public Vector2 vec_9_18 = Vector2.One;
    public Vector2 vec_3_4 = Vector2.One;
    public Vector2 vec_2_3 = Vector2.One;
    public Vector2 vec_9_19 = Vector2.One;

    /// <summary>When false, only <see cref="vec_9_18"/> is used, on screens of 9:16 and taller.</summary>
    public bool useFullScale;

    public override void OnStart()
    {
        var screen = ScreenShape.Current;
        (float Aspect, Vector2 Scale)[] scales =
            [(9f / 16, vec_9_16), (9f / 18, vec_9_18), (3f / 4, vec_3_4), (2f / 3, vec_2_3), (9f / 19, vec_9_19)];
        if (useFullScale) Node.Scale = scales.FirstOrDefault(entry => screen.Matches(entry.Aspect), scales[0]).Scale;
        else if (screen.Aspect <= ScreenShape.ReferenceAspect) Node.Scale = vec_9_18;
    }
}

/// <summary>Takes one scale on screens wider than 9:16 and another on taller ones.</summary>
public sealed class ScaleObjectRatio : Component
{
    public Vector2 scale3_4 = Vector2.One;
    public Vector2 scale9_19 = Vector2.One;

    public override void OnCreate()
    {
        if (ScreenShape.Current.IsWider) Node.Scale = scale3_4;
        else if (ScreenShape.Current.IsTaller) Node.Scale = scale9_19;
    }
}

/// <summary>Works out how much smaller things must be drawn when the canvas is not of the normal width.</summary>
public sealed class ScaleRectByRatio : Component
{
    public const float NORMAL_WIDTH = 588;

    public Vector2 scaleV { get; private set; } = Vector2.One;

    public Vector2 GetScaleVector() => scaleV;

    public override void OnCreate()
    {
        var width = Node.GetInParents<UiCanvas>()?.Node.Rect?.Width ?? Screen.Width;
        scaleV = new Vector2(Math.Min(width, NORMAL_WIDTH) / Math.Max(width, NORMAL_WIDTH));
    }
}

/// <summary>Moves its node down on screens wider than 9:16.</summary>
public sealed class MoveYByScreenRatio : Component
{
    public override void OnCreate()
    {
        if (ScreenShape.Current.IsWider) Node.Y -= 100 / ScreenShape.Current.Tallness;
    }
}

/// <summary>Keeps a background that was drawn for 9:16 at the same height of the view, whatever the screen's shape.</summary>
public sealed class ScaleBGByScreenRatio : Component
{
    /// <summary>The background's width, and its place on a 9:16 screen.</summary>
    public int width = 10927;
    public Vector2 origin = new(0, 2527);

    public override void OnEnable()
    {
        var (referenceHeight, height) = (width / ScreenShape.ReferenceAspect, width / ScreenShape.Current.Aspect);
        Node.Position = origin with { Y = origin.Y + (referenceHeight - height) / 2 };
    }
}

/// <summary>Makes a mask as much higher as the screen is taller than 9:16, about its centre.</summary>
public sealed class AutoScaleNUIPanel : Component
{
    public UiMask? panel;

    public override void OnCreate()
    {
        if ((panel ??= Get<UiMask>())?.Node.Rect is not { } rect) return;
        var growth = rect.Height * (ScreenShape.Current.Tallness - 1);
        rect.Height += growth;
        rect.Node.Y += growth * (rect.Pivot.Y - 0.5f);
    }
}

/// <summary>Scales a button's effect for tablets, tall phones and all other screens.</summary>
public sealed class EffectButton : Component
{
    public override void OnEnable() => Node.Scale = ScreenShape.Current switch
    {
        { Aspect: > 0.74f } or { Size: { X: >= 1501, Y: > 2000 } } => new Vector2(0.51f, 0.48f),
        { Aspect: <= 0.55f, Size: { X: >= 828, Y: >= 1792 } } => new Vector2(0.33f, 0.40f),
        _ => new Vector2(0.39f, 0.43f),
    };
}
