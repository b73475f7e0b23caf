using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Makes a sprite faint below a height.</summary>
public sealed class AlphaGradient : Component
{
    public const string ALPHA_VAL = "_Alpha";
    public const string PERCENT_VAL = "_Percentage";

    private Material? _material;

    public SpriteRenderer? spriteRenderer;

    public void SetupMaterial()
    {
        if (_material != null) return;
        _material = new Material("Custom/AlphaGradient");
        _material.SetFloat(ALPHA_VAL, 0.2f);
        (spriteRenderer ??= Get<SpriteRenderer>())?.Material = _material;
    }

    /// <summary>The opacity of the faint part.</summary>
    public void SetAlpha(float alpha) => _material?.SetFloat(ALPHA_VAL, alpha);

    /// <summary>The height of the faint part, from 0 to 1.</summary>
    public void SetPercentage(float percentage) => _material?.SetFloat(PERCENT_VAL, percentage);
}

/// <summary>Fills a sprite that has the material "Custom/SpriteFill" clockwise; all that share the material follow.</summary>
public sealed class SpriteFill : Component
{
    public SpriteRenderer? spriteRenderer;

    public float fill { get; private set; }

    public void SetFill(float value)
    {
        if ((spriteRenderer ??= Get<SpriteRenderer>()).IfAlive()?.Material is not { } material) return;
        fill = value;
        material.SetFloat("_Fill", value);
    }
}

/// <summary>Scrolls the picture of its node's particles, and that of their trail. Speeds are picture sizes a second.</summary>
public sealed class PSMeshTextureOffset : Component
{
    public float mainTexSpeedX;
    public float mainTexSpeedY;
    public float trailSpeedX;
    public float trailSpeedY;

    /// <summary>A second emitter that draws the trail.</summary>
    public Particles? trail;

    private Particles? _particles;

    public override void OnStart() => _particles = Get<Particles>();

    public override void OnFrame()
    {
        _particles.IfAlive()?.TextureOffset = new Vector2(mainTexSpeedX, mainTexSpeedY) * Clock.Time;
        trail.IfAlive()?.TextureOffset = new Vector2(trailSpeedX, trailSpeedY) * Clock.Time;
    }
}

/// <summary>
/// Inverts the nearest mask above it, so that its image is drawn only outside the masked area. Nothing else may be under that mask.
/// </summary>
public sealed class CutoffMaskImage : Component
{
    public override void OnEnable()
    {
        if (Node.GetInParents<UiMask>() is not { } mask) return;
        mask.IsInverted = true;
        UntilDisabled(() => mask.IsInverted = false);
    }
}
