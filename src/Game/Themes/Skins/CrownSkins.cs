/*
 * Adds a blinking crown to a long tile, visible from the start of its hit effect to the end.
 * DoHitEffect restarts the blink and shows both sprites, OnFrame fades them while the tile is
 * held, and ShowHold fits them to the fill.
 */
using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone;

/// <summary>A held tile whose fill wears a crown that blinks.</summary>
/// <param name="crownLift">Distance of the crown above the fill.</param>
public abstract class CrownedLongTile(float crownLift) : TileLongDefault
{
    private const float FadeSeconds = 0.5f;
    private const float DimAlpha = 0.3f;

    /// <summary>Lies over the whole fill.</summary>
    public SpriteRenderer crownBlink = null!;
    public SpriteRenderer crownCenter = null!;

    private float _heldSeconds;

    public bool isHold => IsHeld;

    public override void OnEnable()
    {
        base.OnEnable();
        ShowCrowns(false);
    }

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        // ShowHold copies the fill's size, so the horizontal scale has to match too for both to be
        // equally wide.
        crownBlink.Node.Scale = crownBlink.Node.Scale with { X = spriteEffect.Node.Scale.X };
        ShowCrowns(false);
    }

    public override void OnFrame()
    {
        base.OnFrame();
        if (!isHold) return;
        _heldSeconds += Clock.Delta;
        // A triangle wave that repeats every second: at 0 s dimness is 0 and alpha 1, at 0.25 s
        // they are 0.5 and 0.65, at 0.5 s 1 and 0.3.
        var dimness = 1 - Math.Abs(_heldSeconds / FadeSeconds % 2 - 1);
        crownBlink.Alpha = 1 - (1 - DimAlpha) * dimness;
        crownCenter.Alpha = crownBlink.Alpha;
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        base.DoHitEffect(worldPosition);
        _heldSeconds = 0;
        ShowCrowns(true);
    }

    protected override void EndHitEffect()
    {
        base.EndHitEffect();
        ShowCrowns(false);
    }

    protected override void ShowHold(float height)
    {
        base.ShowHold(height);
        // A negative height counts as 0, which keeps the crown from sinking below its lift.
        crownBlink.Size = spriteEffect.Size with { Y = Math.Max(0, height) };
        crownCenter.Node.Y = crownBlink.Size.Y + crownLift;
    }

    private void ShowCrowns(bool isShown)
    {
        crownBlink.Node.Active = isShown;
        crownCenter.Node.Active = isShown;
    }
}

public sealed class TileLongBoy() : CrownedLongTile(crownLift: 0.16f);

public sealed class TileLongOST() : CrownedLongTile(crownLift: 0);
