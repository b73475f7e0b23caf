using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The plain tile: one press plays its note and finishes it.</summary>
public class TileShort : TileBase
{
    /// <summary>What remains of a tile that was hit.</summary>
    private const float HitAlpha = 0.2f;

    private const float MarkerRim = 4;

    /// <summary>Carries the picture of a best score that is about to be beaten; one world unit in size.</summary>
    public UiImage? avtRer;

    /// <summary>Puts a picture on the tile until the tile is used again.</summary>
    public void ShowMarker(Sprite picture, float size, bool isRound)
    {
        if (!avtRer.Alive()) return;
        avtRer.Sprite = picture;
        avtRer.Radius = isRound ? Sprite.PointsPerUnit : 0;
        avtRer.Border = isRound ? MarkerRim : 0;
        avtRer.Alpha = 1;
        avtRer.Node.Scale = new Vector2(size);
        avtRer.Node.Position = new Vector2(0, tileSizeY / 2);
        avtRer.Node.Active = true;
    }

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        avtRer.IfAlive()?.Node.Active = false;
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
        if (!isHit) return;
        avtRer.IfAlive()?.Alpha = HitAlpha;
        Complete();
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        sprite.Alpha = HitAlpha;
        if (feverSprite.Alive()) feverSprite.Alpha = HitAlpha;
    }
}
