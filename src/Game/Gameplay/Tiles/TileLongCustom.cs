using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A held tile of a theme, whose own particles follow the finger.</summary>
public class TileLongCustom : TileLong
{
    public Particles? effectTouch;

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        base.DoHitEffect(worldPosition);
        effectTouch?.Play();
    }

    protected override void EndHitEffect()
    {
        base.EndHitEffect();
        effectTouch?.Stop();
    }

    protected override void ShowHold(float height)
    {
        base.ShowHold(height);
        if (effectTouch.Alive()) effectTouch.Node.Position = new Vector2(0, height);
    }
}

/// <summary>The same with anything in place of the particles: a node that is there while the tile is held.</summary>
public sealed class TileLongIndependenceDay : TileLongCustom
{
    public Node effectTouch1 = null!;

    protected override void EndHitEffect()
    {
        base.EndHitEffect();
        effectTouch1.Active = false;
    }

    protected override void ShowHold(float height)
    {
        base.ShowHold(height);
        effectTouch1.Active = height > 0;
        effectTouch1.Position = new Vector2(0, height);
    }
}
