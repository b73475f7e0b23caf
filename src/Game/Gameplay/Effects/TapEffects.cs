/*
 * Answers each judged tile hit with a flash, a ring, sparks and a lane beam. OnHit picks a color
 * from the precision, starts the next of a fixed set of lights and resets the age of the lane's
 * beam. From then on OnFrame does the work: it advances the ages and derives opacity and ring size
 * from them, so a hit only has to set an age to zero.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Light where a tile was hit: the tile flashes, its lane lights up, and a ring and sparks fly from it, the more the better the
/// tap was. A few of each are made once and take turns.
/// </summary>
public sealed class TapEffects : Component
{
    private const int Count = 8;

    /// <summary>Covers a hit tile and fades.</summary>
    public SpriteRenderer flash = null!;

    /// <summary>Opens around the finger.</summary>
    public SpriteRenderer ring = null!;
    public Particles sparks = null!;

    /// <summary>One for each lane, from left to right; they stand on the perfect line.</summary>
    public SpriteRenderer[] beams = [];

    public Color perfect = Color.White;
    public Color great = Color.White;
    public Color good = Color.White;

    /// <summary>Of the sparks during fever, which then are more.</summary>
    public Color fever = Color.White;

    private readonly Light[] lights = new Light[Count];
    /// <summary>
    /// Seconds since the last hit in each lane. OnFrame indexes this by beam, so beams must not
    /// have more entries than MAX_LANE.
    /// </summary>
    private readonly float[] beamAges = new float[GamePlayCore.MAX_LANE];
    private int next;

    public override void OnCreate()
    {
        // The first light uses the scene's own objects; the others use copies under the same
        // parents.
        for (var i = 0; i < Count; i++)
            lights[i] = new Light((i == 0 ? flash : Copy(flash)), i == 0 ? ring : Copy(ring), i == 0 ? sparks : Copy(sparks));
        // An age this large leaves nothing in Remaining, so beams stay dark until their first hit.
        Array.Fill(beamAges, float.MaxValue);
        NoteHitPrecisionLogic.OnTileHit_PointerDown += OnHit;
        UntilDestroyed(() => NoteHitPrecisionLogic.OnTileHit_PointerDown -= OnHit);
    }

    public override void OnFrame()
    {
        foreach (var light in lights) light.Fade(Clock.Delta);
        for (var i = 0; i < beams.Length; i++)
        {
            beamAges[i] += Clock.Delta;
            beams[i].Alpha = 0.5f * Remaining(beamAges[i], 0.3f);
        }
    }

    public void SetBeamSprite(Sprite sprite)
    {
        foreach (var beam in beams) beam.Sprite = sprite;
    }

    private static T Copy<T>(T source) where T : Component => source.Node.Copy(source.Node.Parent).Need<T>();

    private static float Remaining(float age, float life)
    {
        // Squared, so light drops fast and then trails off: at half its life a quarter is left,
        // which gives a beam 0.5 * 0.25 = 0.125 alpha.
        var rest = Math.Clamp(1 - age / life, 0, 1);
        return rest * rest;
    }

    private void OnHit(TileBase tile, Vector2 worldPosition, HitPrecision hit, bool isTooEarly)
    {
        var color = hit switch
        {
            HitPrecision.PERFECT => perfect,
            HitPrecision.GREAT => great,
            _ => good,
        };
        var middle = new Vector2(tile.MiddleX, tile.MiddleY);
        lights[next].Start(middle, new Vector2(tile.tileSizeX, tile.tileSizeY), color, hit,
            GamePlayCore.Instance.IsInFeverMode() ? fever : null);
        // Wraps after the last light, so a ninth hit takes over the first one even if it is still
        // fading.
        next = (next + 1) % Count;
        // A hit in a lane without a beam still gets its flash, ring and sparks.
        if (tile.lane < beams.Length)
        {
            beams[tile.lane].Color = color with { A = 0 };
            beams[tile.lane].Node.Y = GamePlayCore.Instance.perfectLine.Y;
            beamAges[tile.lane] = 0;
        }
    }

    private sealed class Light(SpriteRenderer flash, SpriteRenderer ring, Particles sparks)
    {
        private const float FlashSeconds = 0.22f;
        private const float RingSeconds = 0.35f;

        private float age = float.MaxValue;
        private float ringSize;

        public void Start(Vector2 middle, Vector2 size, Color color, HitPrecision hit, Color? fever)
        {
            age = 0;
            flash.Node.WorldPosition = middle - new Vector2(0, size.Y / 2);
            flash.Size = size;
            flash.Color = color;
            ring.Node.WorldPosition = sparks.Node.WorldPosition = middle;
            ring.Color = color;
            // Zero marks a hit without a ring; Fade then keeps the ring's alpha at 0.
            ringSize = hit == HitPrecision.PERFECT ? 1.7f : hit == HitPrecision.GREAT ? 1.3f : 0;
            sparks.Colors[0] = fever ?? color;
            // A perfect tap throws 14 sparks, or 22 in fever; the lowest grade throws 3, or 11.
            sparks.Emit((hit == HitPrecision.PERFECT ? 14 : hit == HitPrecision.GREAT ? 8 : 3) + (fever == null ? 0 : 8));
        }

        public void Fade(float seconds)
        {
            // Tested before the age advances, so the step that crosses the ring's life still runs
            // and writes zero alphas.
            if (age > RingSeconds) return;
            age += seconds;
            flash.Alpha = 0.85f * Remaining(age, FlashSeconds);
            ring.Alpha = ringSize > 0 ? Remaining(age, RingSeconds) : 0;
            // Grows from 40% to full size, for a perfect tap from 0.68 to 1.7, quickly at first.
            ring.Node.Scale = new Vector2(ringSize * (0.4f + 0.6f * Ease.OutQuad(Math.Min(1, age / RingSeconds))));
        }
    }
}
