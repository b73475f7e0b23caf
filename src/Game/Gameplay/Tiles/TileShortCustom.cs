using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A short tile of a theme that shows its hits in its own way.</summary>
public class TileShortCustom : TileShort
{
    private const float FadedAlpha = 0.25f;

    public List<ObjectEffectTile> effectObjects = [];

    /// <summary>Always as large as the tile.</summary>
    public SpriteRenderer[] resizeWithMainSprite = [];

    /// <summary>The tile itself stays to be seen after a hit, faded.</summary>
    public bool isSetalphaTile;

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        foreach (var effect in effectObjects) effect.Setup(CurrentCamera.Node);
        foreach (var other in resizeWithMainSprite) other.Size = place.Size;
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        foreach (var effect in effectObjects) effect.Hit(Node.WorldPosition + new Vector2(0, tileSizeX / 2));
        if (isSetalphaTile) (sprite.Enabled, sprite.Alpha) = (true, FadedAlpha);
    }
}

/// <summary>Something of a tile that looks different once the tile is hit: a picture, particles or a whole node.</summary>
[AuthoredRecord]
public sealed class ObjectEffectTile
{
    // One of the three
    public SpriteRenderer? spriteRenderer;
    public Particles? particle;
    public Node? gameObject;

    /// <summary>Shown before the hit, and after it.</summary>
    public bool defaultState = true;
    public bool hitState;

    /// <summary>Moves with the view instead of the tile.</summary>
    public bool isChildOfCamera;
    public bool shouldSetPositionWhenHit;

    /// <summary>Opacity of the picture after the hit, if it changes.</summary>
    public bool changeAlpha;
    public float alpha;

    private Node? Target => spriteRenderer?.Node ?? particle?.Node ?? gameObject;

    public void Setup(Node camera)
    {
        Show(defaultState);
        if (changeAlpha && spriteRenderer.Alive()) spriteRenderer.Alpha = 1;
        if (isChildOfCamera && Target is { } target) target.SetParent(camera, keepWorldPlace: true);
    }

    public void Hit(Vector2 position)
    {
        Show(hitState);
        if (changeAlpha && spriteRenderer.Alive()) spriteRenderer.Alpha = alpha;
        if (shouldSetPositionWhenHit && Target is { } target) target.WorldPosition = position;
        particle?.Play();
    }

    private void Show(bool isShown)
    {
        if (spriteRenderer.Alive()) spriteRenderer.Enabled = isShown;
        else if (particle.Alive()) particle.Stop();
        else if (gameObject.Alive()) gameObject.Active = isShown;
    }
}
