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
