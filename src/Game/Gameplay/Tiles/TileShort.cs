using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The plain tile: one press plays its note and finishes it.</summary>
public class TileShort : TileBase
{
    /// <summary>What remains of a tile that was hit.</summary>
    private const float HitAlpha = 0.2f;

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        sprite.Size = place.Size;
        sprite.Alpha = 1;
        if (!feverSprite.Alive()) return;
        feverSprite.Size = place.Size;
        feverSprite.Alpha = 1;
    }

    public override void Hit(Vector2 worldPosition)
    {
        if (isHit) return;
        base.Hit(worldPosition);
        if (isHit) Complete();
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        sprite.Alpha = HitAlpha;
        if (feverSprite.Alive()) feverSprite.Alpha = HitAlpha;
    }
}
