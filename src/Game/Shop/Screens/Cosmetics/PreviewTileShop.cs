using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Plays a tap and a hold over and over, so that the cosmetic shop shows what a tile set does when it is hit.</summary>
public sealed class PreviewTileShop : Component
{
    private const float ChildScale = 1.05f;

    public List<ObjectEffectTile> shortEffects = [];
    public List<ObjectEffectTile> longEffects = [];

    /// <summary>The long tile's fill, and what rides on its upper edge.</summary>
    public SpriteRenderer? spriteEffect;
    public List<Node> followEffects = [];
    public List<Node> needCorrectScale = [];

    /// <summary>A grandchild that undoes the scaling, so that what is below it fits the lanes of every background.</summary>
    public Node? board;

    // Seconds: before and after the tap, after the hold, and of the hold.
    public float beforeHit1 = 0.5f;
    public float afterHit1 = 0.75f;
    public float afterHit2 = 1;
    public float tweening = 0.5f;

    /// <summary>Of the whole fill.</summary>
    public float height = 5;
    public bool isLoop = true;

    // The parts that take their pictures from a tile set.
    public List<SpriteRenderer> shortTiles = [];
    public SpriteRenderer? longTile, longRing, longLine;
    public List<Particles> sparks = [];

    private Routine? _simulate;
    private Vector2[]? _authoredScales;

    public override void OnEnable()
    {
        Resize();
        Play();
    }

    public override void OnDisable() => StopRoutine(_simulate);

    public void Play()
    {
        if (!IsWorking) return;
        StopRoutine(_simulate);
        _simulate = StartRoutine(IEPlay());
    }

    public void Resize()
    {
        var scale = MathF.Round(UGUI_Shop.backgroundScale) + 5;
        Node.Scale = new Vector2(scale);
        _authoredScales ??= [.. needCorrectScale.Select(static node => node.Scale)];
        for (var i = 0; i < needCorrectScale.Count; i++) needCorrectScale[i].Scale = _authoredScales[i] * scale / 100;
        foreach (var child in Node.Children) child.Scale = new Vector2(ChildScale);
        board.IfAlive()?.Scale = new Vector2(1 / (scale * ChildScale));
    }

    /// <summary>Takes the pictures of a tile set.</summary>
    public void Dress(TileSet set)
    {
        if (set.tiles.OfType<TileShort>().FirstOrDefault() is { } tap)
        {
            foreach (var tile in shortTiles) tile.Sprite = tap.sprite.Sprite;
            var burst = (tap as SkinnedShortTile)?.particleNormal;
            foreach (var particles in sparks)
            {
                particles.Node.Active = burst.Alive();
                if (!burst.Alive()) continue;
                particles.Sprite = burst.Sprite;
                particles.SheetColumns = burst.SheetColumns;
                particles.StartFrame = burst.StartFrame;
            }
        }

        if (set.tiles.OfType<TileLongDefault>().FirstOrDefault() is not { } hold) return;
        longTile.IfAlive()?.Sprite = hold.sprite.Sprite;
        longRing.IfAlive()?.Sprite = hold.spriteCircle.Sprite;
        longLine.IfAlive()?.Sprite = hold.spriteLine.IfAlive()?.Sprite;
        spriteEffect.IfAlive()?.Sprite = hold.s1;
    }

    public void SetupShort() => shortEffects.ForEach(effect => effect.Setup(Node));
    public void HitShort() => shortEffects.ForEach(effect => effect.Hit(Node.WorldPosition));
    public void HitLong() => longEffects.ForEach(effect => effect.Hit(Node.WorldPosition));

    public void SetupLong()
    {
        longEffects.ForEach(effect => effect.Setup(Node));
        UpdateLongTile(0);
    }

    public void UpdateLongTile(float filled)
    {
        if (spriteEffect.Alive()) spriteEffect.Size = spriteEffect.Size with { Y = filled };
        foreach (var effect in followEffects) effect.Position = new Vector2(0, filled);
    }

    public IEnumerator IEPlay()
    {
        SetupShort();
        SetupLong();
        do
        {
            yield return Wait.Seconds(beforeHit1);
            HitShort();
            yield return Wait.Seconds(afterHit1);
            SetupShort();
            yield return null;
            HitLong();
            yield return null;
            yield return IEUpdate();
            yield return Wait.Seconds(afterHit2);
            SetupLong();
        }
        while (isLoop);
    }

    public IEnumerator IEUpdate()
    {
        for (var time = 0f; time < tweening;)
        {
            time += (float)Clock.Delta;
            UpdateLongTile(height * Math.Clamp(time / tweening, 0, 1));
            yield return null;
        }
    }
}
