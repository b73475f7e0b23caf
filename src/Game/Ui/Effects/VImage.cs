using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Fits the sprite of its node's simple image into the rectangle without distortion, aligned by two factors.</summary>
public sealed class VImage : Component
{
    private UiImage? _image;

    public enum FillType { Strecth, Fill, Fit }

    public FillType fillType;

    /// <summary>0 is the left, 1 the right.</summary>
    public float alignX = 0.5f;

    /// <summary>0 is the bottom, 1 the top.</summary>
    public float alignY = 0.5f;

    public override void OnEnable() => Apply(fillType);
    public override void OnLateFrame() => Apply(fillType);
    public override void OnDisable() => Apply(FillType.Strecth);

    private void Apply(FillType type)
    {
        if ((_image ??= Get<UiImage>()) is not { } image) return;
        if (image.Kind != ImageKind.Simple || image.Fill != FillKind.Whole) type = FillType.Strecth;
        image.Fit = type switch { FillType.Fill => ImageFit.Cover, FillType.Fit => ImageFit.Inside, _ => ImageFit.Stretch };
        image.FitAlign = new Vector2(alignX, alignY);
    }
}
