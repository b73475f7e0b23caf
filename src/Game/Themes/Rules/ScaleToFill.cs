using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>How a background fits the view.</summary>
public enum ScaleToFillRule
{
    /// <summary>Covers the view and keeps its shape.</summary>
    Default,

    /// <summary>As wide as the view; where it is lower, it stands at the view's lower edge.</summary>
    FollowScaleX,

    /// <summary>As wide as the view, of its own height.</summary>
    FollowXFillYUp,

    /// <summary>Exactly as large as the view.</summary>
    FitXY,
}

/// <summary>Measures the pictures of a background once and then scales their parent, its own node, to the view of a camera.</summary>
public sealed class ScaleToFill : Component
{
    /// <summary>Width and height that the view is taken to be larger, in world units, so that no edge shows.</summary>
    private const float Margin = 0.1f;

    /// <summary>The pictures; the first one stands for all where one is enough.</summary>
    public SpriteRenderer[] spriteRenderers = [];
    public ScaleToFillRule scaleRule;

    private Vector2 originalScale = Vector2.One;
    private bool isMeasured;

    public event Action? OnSizeChanged;

    /// <summary>Set by the owner before <see cref="Scale"/>.</summary>
    public Camera? mainCam { get; set; }

    /// <summary>What all pictures cover together, before scaling.</summary>
    public Vector2 size { get; private set; }

    /// <summary>What the camera sees, with the margin.</summary>
    public Vector2 sizeViewPort { get; private set; }

    /// <summary>The first picture's size after the last scaling.</summary>
    public Vector2 bounds { get; private set; }

    public Vector2 GetCurrentScale() => Node.Scale;

    public override void OnCreate() => SetupDefaultSize();

    /// <summary>Measures anew, after the pictures were changed.</summary>
    public void SetupDefaultSize()
    {
        if (spriteRenderers.Length == 0)
        {
            LogV2.LogError("SetupDefaultSize() should assign some background spriterenderer to array first");
            return;
        }

        var all = spriteRenderers[0].Bounds;
        foreach (var picture in spriteRenderers)
            all = new Bounds(Vector2.Min(all.Min, picture.Bounds.Min), Vector2.Max(all.Max, picture.Bounds.Max));
        (size, originalScale, isMeasured) = (all.Size, Node.Scale, true);
    }

    public void Scale()
    {
        if (!mainCam.Alive()) return;
        if (!isMeasured) SetupDefaultSize();
        sizeViewPort = mainCam.WorldBounds.Size + new Vector2(Margin);
        if (size == Vector2.Zero) return;

        var byWidth = originalScale.X * sizeViewPort.X / size.X;
        var byHeight = originalScale.Y * sizeViewPort.Y / size.Y;
        var gap = sizeViewPort.Y - byWidth * size.Y / originalScale.Y;
        Node.Scale = scaleRule switch
        {
            ScaleToFillRule.Default => new Vector2(gap > 0 ? byHeight : byWidth),
            ScaleToFillRule.FollowXFillYUp => new Vector2(byWidth, originalScale.Y),
            ScaleToFillRule.FitXY => new Vector2(byWidth, byHeight),
            _ => new Vector2(byWidth),
        };
        if (scaleRule == ScaleToFillRule.FollowScaleX && gap > 0)
            foreach (var picture in spriteRenderers) picture.Node.Y -= gap / 2;
        OnSizeChanged?.Invoke();
        bounds = spriteRenderers[0].Bounds.Size;
    }
}

/// <summary>Lets effects grow with a background.</summary>
public sealed class ScaleEffectFlowScaleFill : Component
{
    public ScaleToFill target = null!;
    public Node[] scales = [];

    public override void OnCreate() => target.OnSizeChanged += Follow;

    private void Follow()
    {
        foreach (var effect in scales) effect.Scale *= target.Node.Scale;
    }
}
