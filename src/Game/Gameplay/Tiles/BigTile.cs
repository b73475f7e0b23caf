using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Two lanes wide and taken by several taps, each of them judged. A fill and a number tell how many are still wanted.</summary>
public sealed class BigTile : TileBase
{
    private const float PlayedAlpha = 0.3f;

    /// <summary>Against a short tile.</summary>
    internal const float Height = 1.5f;

    /// <summary>Whoever taps a big tile does not stop at the very last tap: for this many seconds others do no harm.</summary>
    private const float Grace = 0.4f;

    public SpriteRenderer fillSprite = null!;
    public BoardDigits textTapCount = null!;
    public Particles? particle;

    private int tapTime;
    private float lastTap;

    /// <summary>A tap beside the tile: true when it belongs to those on it, since the player is still at it.</summary>
    public bool ForgivesTap()
    {
        if (!isHit || Clock.Time - lastTap >= Grace) return false;
        lastTap = Clock.Time;
        return true;
    }

    public override void Setup(in TilePlace place)
    {
        var size = new Vector2(place.Size.X * 2, place.Size.Y * Height);
        var shift = new Vector2(place.Size.X, place.Size.Y - size.Y) / 2;
        base.Setup(place with { Size = size, Position = place.Position + shift });
        sprite.Size = size;
        if (feverSprite.Alive()) feverSprite.Size = size;
        textTapCount.Node.Position = new Vector2(0, size.Y / 2);
        tapTime = 0;
        ShowTaps();
    }

    /// <summary>It reaches as far beyond the tile as that of a short one.</summary>
    public override void SetBoxSize(Vector2 size, float offsetY)
    {
        var taller = tileSizeY - tileSizeY / Height;
        base.SetBoxSize(new Vector2(tileSizeX, size.Y + taller), offsetY + taller / 2);
    }

    /// <summary>Every press counts, not only the first; above a finished tile they do nothing.</summary>
    public override void OnHit(Press press)
    {
        if (!isHit || tapTime < noteData.numberOfTap || press.World.Y <= GetYTop()) Hit(press.World);
        else lastTap = Clock.Time;
    }

    public override void Hit(Vector2 worldPosition)
    {
        var taps = tapTime;
        base.Hit(worldPosition);
        if (tapTime > taps) Complete();
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        tapTime++;
        lastTap = Clock.Time;
        ShowTaps();
        particle?.Play();
    }

    /// <summary>While it wants more taps it yields to tiles that wait, but not to those that were hit.</summary>
    protected override void LetPressesThrough()
    {
        if (tapTime + 1 >= noteData.numberOfTap) base.LetPressesThrough();
        else hit_box.Order = 0;
    }

    private void ShowTaps()
    {
        var wanted = Math.Max(noteData.numberOfTap, 1);
        var done = Math.Min(tapTime, wanted);
        sprite.Alpha = done < wanted ? 1 : PlayedAlpha;
        if (feverSprite.Alive()) feverSprite.Alpha = sprite.Alpha;
        fillSprite.Alpha = done > 0 ? sprite.Alpha : 0;
        fillSprite.Size = new Vector2(tileSizeX, tileSizeY * done / wanted);
        textTapCount.Show(wanted - done);
    }
}
