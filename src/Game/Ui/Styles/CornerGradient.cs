using Starlume.Engine;

namespace Starlume;

/// <summary>While enabled, blends four corner colours over its node's image.</summary>
public sealed class CornerGradient : Component
{
    private Color[] _colors = [Color.White, Color.White, Color.White, Color.White];

    /// <summary>Upper left, upper right, lower right, lower left.</summary>
    [Authored]
    public Color[] Colors
    {
        get => _colors;
        set
        {
            _colors = value;
            if (IsWorking) OnEnable();
        }
    }

    public override void OnEnable() => Apply(_colors);
    public override void OnDisable() => Apply(null);

    private void Apply(Color[]? colors)
    {
        if (Get<UiImage>() is not { } image) return;
        // A plain gradient from left to right is drawn more smoothly.
        var isPlain = colors is [var left, var right, var lowerRight, var lowerLeft] && left == lowerLeft && right == lowerRight;
        image.Gradient = isPlain ? colors![..2] : colors;
        image.GradientAtCorners = colors != null && !isPlain;
    }
}
