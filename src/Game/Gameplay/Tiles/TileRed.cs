using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A tile that is better left alone: it may go by, a press breaks it, and a press beside it loses the game. During fever it is
/// not there.
/// </summary>
public class TileShortRed : TileBase
{
    private const float BrokenAlpha = 0.2f;

    /// <summary>Flies up when the tile breaks.</summary>
    public Particles? particle;

    private bool isFeverMode;

    public override bool IsRed => true;
    public override bool IsTouchable => !isFeverMode;

    public override bool IsTouchableAreaOutOfScreen(float bottomY) => false;

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        ContentSize = new Vector2(place.Size.X, LengthOf(place));
        sprite.Size = ContentSize;
        sprite.Alpha = 1;
    }

    public override void Hit(Vector2 worldPosition)
    {
        if (GamePlayCore.Instance.isEnded) return;
        isHit = true;
        isShieldHit = false;
        LetPressesThrough();
        DoHitEffect(worldPosition);
        OnTileHit_PointerDown(this, worldPosition);
        Haptics.Play(HapticType.MediumImpact);
        AudioEffectManager.Instance.PlayBreakNote();
        Complete();
    }

    protected virtual float LengthOf(in TilePlace place) => place.Size.Y;

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        sprite.Alpha = BrokenAlpha;
        particle?.Play();
    }

    protected override void ShowFever(bool isOn)
    {
        isFeverMode = isOn;
        sprite.Enabled = hit_box.Enabled = !isOn;
    }
}

/// <summary>The same for a held note.</summary>
public sealed class TileLongRed : TileShortRed
{
    /// <summary>All of the tile breaks, wherever it is pressed.</summary>
    public override void SetBoxSize(Vector2 size, float offsetY) => base.SetBoxSize(size with { Y = ContentSize.Y }, ContentSize.Y / 2);

    public override void SetNewLength(float length)
    {
        ContentSize = ContentSize with { Y = length };
        sprite.Size = ContentSize;
        if (hit_box is BoxCollider box) SetBoxSize(box.Size, 0);
    }

    protected override float LengthOf(in TilePlace place) => Math.Max(place.Length, place.Size.Y);
}
