using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Two lanes wide and taken by several taps, each of them judged. A fill and a number tell how many are still wanted.</summary>
public sealed class BigTile : TileBase
{
    /// <summary>Against a short tile.</summary>
    private const float Height = 1.5f;

    public SpriteRenderer fillSprite = null!;
    public BoardDigits textTapCount = null!;
    public Particles? particle;

    private int tapTime;

    public override void Setup(in TilePlace place)
    {
        var size = new Vector2(place.Size.X * 2, place.Size.Y * Height);
        base.Setup(place with { Size = size, Position = place.Position + new Vector2(place.Size.X / 2, 0) });
        sprite.Size = size;
        sprite.Alpha = 1;
        if (feverSprite != null) (feverSprite.Size, feverSprite.Alpha) = (size, 1);
        textTapCount.Node.Position = new Vector2(0, size.Y / 2);
        tapTime = 0;
        ShowTaps();
    }

    public override void SetBoxSize(Vector2 size, float offsetY) => base.SetBoxSize(new Vector2(tileSizeX, size.Y), offsetY);

    /// <summary>Every press counts, not only the first.</summary>
    public override void OnHit(Press press) => Hit(press.World);

    public override void Hit(Vector2 worldPosition)
    {
        var taps = tapTime;
        base.Hit(worldPosition);
        if (tapTime > taps) Complete();
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        tapTime++;
        ShowTaps();
        particle?.Play();
    }

    /// <summary>Only once all taps are made.</summary>
    protected override void LetPressesThrough()
    {
        if (tapTime + 1 >= noteData.numberOfTap) base.LetPressesThrough();
    }

    private void ShowTaps()
    {
        var wanted = Math.Max(noteData.numberOfTap, 1);
        var done = Math.Min(tapTime, wanted);
        fillSprite.Alpha = done > 0 ? 1 : 0;
        fillSprite.Size = new Vector2(tileSizeX, tileSizeY * done / wanted);
        textTapCount.Show(wanted - done);
    }
}
