using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>What a tile earns that was held to its end: a point for each short tile that would fit into it.</summary>
public sealed class BonusScoreInLongTile : Component
{
    private const int Most = 99;

    /// <summary>How far above the tile the number stands.</summary>
    public float distantWithTop = 0.5f;
    public BoardDigits digits = null!;

    /// <summary>Shows the bonus above the tile's end and returns it; a tile no longer than a short one earns nothing.</summary>
    public int AddAndShowScore(TileBase tile)
    {
        var bonus = BonusOf(tile.ContentSize.Y, tile.tileSizeY);
        if (bonus == 0) return 0;
        Node.Position = new Vector2(tile.GetPosXofTail(), tile.ContentSize.Y + distantWithTop);
        digits.Show(bonus);
        return bonus;
    }

    public static int BonusOf(float length, float shortTile) =>
        length <= shortTile ? 0 : Math.Min((int)MathF.Ceiling(length / shortTile), Most);

    public void ResetMe() => digits.Hide();
}
