/*
 * Short tiles and a start tile that play a particle burst. A short tile hands the camera's node to
 * TapVFX in Setup, fades and bursts in DoHitEffect, and swaps the burst when a fever message
 * arrives. The Freshwell tiles also hang their burst under the camera, so they place it at the
 * tile again just when it is needed.
 */
using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone;

/// <summary>
/// A short tile that bursts when it is hit, and differently while <see cref="MessageBusType.ChangeVFXFever"/> asks for it.
/// </summary>
/// <param name="hitAlpha">What remains of the tile.</param>
public abstract class SkinnedShortTile(float hitAlpha) : TileShort
{
    public ObjectEffectTile TapVFX = null!;
    public Particles? particleNormal;
    public Particles? particleFever;

    /// <summary>
    /// Half a tile width above the node, read at the moment of the hit because the tile moves.
    /// </summary>
    protected Vector2 BurstPlace => Node.WorldPosition + new Vector2(0, tileSizeX / 2);

    public override void OnCreate()
    {
        base.OnCreate();
        this.Listen(MessageBusType.ChangeVFXFever, OnChangeVFXHitTile, Until.Destroyed);
    }

    /// <summary>The bursts may have moved to the camera.</summary>
    public override void OnDestroy()
    {
        base.OnDestroy();
        // A burst under the camera is not destroyed along with the tile, and one that is already
        // gone is skipped.
        particleNormal.IfAlive()?.Node.Destroy();
        particleFever.IfAlive()?.Node.Destroy();
    }

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        TapVFX.Setup(CurrentCamera.Node);
    }

    public void OnChangeVFXHitTile(Message message)
    {
        // Data of 1 picks the fever burst and 0 the normal one; with other data, or a burst that
        // is not set, the current one stays.
        var burst = message.data switch { 1 => particleFever, 0 => particleNormal, _ => null };
        if (burst.Alive()) TapVFX.particle = burst;
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        base.DoHitEffect(worldPosition);
        sprite.Alpha = hitAlpha;
        feverSprite.IfAlive()?.Alpha = hitAlpha;
        TapVFX.Hit(BurstPlace);
    }
}

public sealed class TileShortBoy() : SkinnedShortTile(hitAlpha: 0);

/// <summary>Announces its hits with their lane.</summary>
public sealed class TileShortBrasswing() : SkinnedShortTile(hitAlpha: 0)
{
    public int laneIdx => lane;

    public override void Hit(Vector2 worldPosition)
    {
        // Read before the base call, which can set isHit, so that a further hit on a tile already
        // hit is not announced again.
        var wasHit = isHit;
        base.Hit(worldPosition);
        if (isHit && !wasHit) MessageBus.Annouce(new Message(MessageBusType.HitTile, laneIdx));
    }
}

/// <summary>Its burst stays in the view while the tile moves on.</summary>
public sealed class TileShortFreshwell() : SkinnedShortTile(hitAlpha: 0.5f)
{
    public Node? transParticle { get; private set; }

    public override void Setup(in TilePlace place)
    {
        base.Setup(place);
        transParticle = TapVFX.particle?.Node;
        // Under the camera the burst no longer moves with the tile; DoHitEffect brings it to the
        // place of the hit.
        if (CurrentCamera.Alive()) transParticle.IfAlive()?.SetParent(CurrentCamera.Node, keepWorldPlace: true);
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        base.DoHitEffect(worldPosition);
        transParticle.IfAlive()?.WorldPosition = BurstPlace;
    }
}

/// <summary>A start tile that bursts when the game begins.</summary>
public sealed class TileStartFreshwell : TileStart
{
    public Particles partStart = null!;

    public Node transParticle => partStart.Node;

    public override void ShowAtLane(int laneIndex)
    {
        base.ShowAtLane(laneIndex);
        transParticle.SetParent(Game.cam.Node, keepWorldPlace: true);
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        // ShowAtLane moved the burst out of this tile's node, so it needs its own removal.
        partStart.IfAlive()?.Node.Destroy();
    }

    protected override void OnGameStart(int loop)
    {
        base.OnGameStart(loop);
        // The burst has stayed with the camera since ShowAtLane, so it is set half a tile height
        // above the node before it plays.
        transParticle.WorldPosition = Node.WorldPosition + new Vector2(0, Game.tileSizeY / 2);
        partStart.Play();
    }
}
