using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>How much larger than itself a tile can be touched: mostly above it, where a finger arrives that is a little early.</summary>
internal sealed class HitBoxes
{
    /// <summary>A little more than a lane, so that no pixel between two lanes belongs to neither.</summary>
    private const float Width = 2.47f;

    /// <summary>What is drawn of a tile, as a share of its height.</summary>
    private const float Drawn = 0.8421f;

    private static readonly (Vector2 Size, float Offset) Plain = (new Vector2(Width, 7.6f), 3.2f);

    public (Vector2 Size, float Offset) Short { get; private set; } = Plain;
    public (Vector2 Size, float Offset) Long { get; private set; } = Plain;

    /// <summary>Takes the sizes from the A/B test, if the player is in it, and applies the testers' scale and offset.</summary>
    public void Read(float tileHeight)
    {
        ReadTest(tileHeight);
        Short = (Short.Size * GMTool.additionSize, Short.Offset + GMTool.yOffset);
        Long = (Long.Size * GMTool.additionSize, Long.Offset + GMTool.yOffset);
    }

    private void ReadTest(float tileHeight)
    {
        (Short, Long) = (Plain, Plain);
        var tests = AbtestController.Instance;
        if (tests.GetOptionAb(ABName.AB_HIT_BOX_TILE2) < 0) return;
        if (!JsonMapper.Plain.TryRead<ScaleHitBox>(tests.GetDataOptionAb(ABName.AB_HIT_BOX_TILE2), out var test, out var mistake))
        {
            LogV2.LogError("AB_HIT_BOX_TILE2: " + mistake);
            return;
        }

        const float usual = 1.5f;
        Short = Box(Math.Min(usual, test.max_scale_short));
        Long = Box(Math.Min(usual, test.max_scale_long));

        (Vector2, float) Box(float scale) => test.hitbox_side switch
        {
            1 => (new Vector2(Width, tileHeight * scale), tileHeight * scale / 2 * Drawn),
            2 => (new Vector2(Width, tileHeight * scale), tileHeight * usual / 2 * Drawn),
            _ => Plain,
        };
    }

    private sealed class ScaleHitBox
    {
        public float max_scale_short = 2;
        public float max_scale_long = 2.5f;
        public int hitbox_side = 0;
    }
}
