/*
 * Redraws the debug lines from scratch in each late frame, from the active tiles and the last
 * recorded touch on each. Events of GamePlayCore fill and clear the recorded touches, and
 * OnLateFrame turns them and the tiles' geometry into point lists for Draw. Draw takes renderers
 * from a pool that only grows, and what a frame leaves over is disabled.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// For testers: outlines of the areas in which tiles can be touched, a line through the middle that has to meet the perfect
/// line, and a cross where a tile was hit. Slides are outlined where the configuration asks for it.
/// </summary>
public sealed class HitBoxOutlines : Component
{
    private const int Order = 20;
    private const float CrossSize = 0.3f;

    private static readonly Color Outline = new(0.4f, 1, 0.5f);
    private static readonly Color Middle = new(1, 0.8f, 0.3f);
    private static readonly Color Cross = new(1, 0.3f, 0.3f);

    private readonly List<LineRenderer> lines = [];
    /// <summary>
    /// Keyed by tile object. The entry is dropped when a tile is set up, so a tile that is set up
    /// again does not show its earlier cross.
    /// </summary>
    private readonly Dictionary<TileBase, Vector2> hits = [];
    private int used;

    public static bool IsWanted => GMTool.isShowDebugLine || IsSlideWanted;

    private static bool IsSlideWanted => ConfigManager.Instance.configsFrb.defaultConfig.tileConfig is { showLine: true };

    public override void OnCreate()
    {
        GamePlayCore.Instance.OnTileHit_PointerDown += (tile, position) => hits[tile] = position;
        GamePlayCore.Instance.OnTile_Setup += tile => hits.Remove(tile);
    }

    public override void OnLateFrame()
    {
        // Hands the whole pool back; Draw then counts up from zero and overwrites the lines of the
        // previous frame.
        used = 0;
        foreach (var tile in GamePlayCore.Instance.activeTiles)
        {
            if (tile.IsRed || !(tile is SlideTile ? IsSlideWanted : GMTool.isShowDebugLine)) continue;
            Draw(Outline, OutlineOf(tile.hit_box));
            var half = new Vector2(tile.tileSizeX / 2, 0);
            var middle = new Vector2(tile.MiddleX, tile.MiddleY);
            Draw(Middle, [middle - half, middle + half]);
            if (!hits.TryGetValue(tile, out var hit)) continue;
            // The two diagonals of the cross. A hit at (1, 2) gives (0.7, 1.7) to (1.3, 2.3), then
            // (0.7, 2.3) to (1.3, 1.7).
            Draw(Cross, [hit - new Vector2(CrossSize), hit + new Vector2(CrossSize)]);
            Draw(Cross, [hit - new Vector2(CrossSize, -CrossSize), hit + new Vector2(CrossSize, -CrossSize)]);
        }

        for (var i = used; i < lines.Count; i++) lines[i].Enabled = false;
    }

    /// <summary>
    /// A polygon's points are converted to world space; any other collider is drawn as the
    /// rectangle of its bounds, with corners in order around the edge so that the closed line does
    /// not cross itself.
    /// </summary>
    private static Vector2[] OutlineOf(BoardCollider area)
    {
        if (area is PolygonCollider polygon) return [.. polygon.Points.Select(area.Node.ToWorld)];
        var (min, max) = (area.Bounds.Min, area.Bounds.Max);
        return [min, new Vector2(max.X, min.Y), max, new Vector2(min.X, max.Y)];
    }

    private void Draw(Color color, ReadOnlySpan<Vector2> points)
    {
        if (used == lines.Count)
        {
            var added = new Node("DebugLine", Node).Add<LineRenderer>();
            (added.SortingOrder, added.Material, added.IsClosed) = (Order, new Material(BlendKind.Additive), true);
            lines.Add(added);
        }

        var line = lines[used++];
        line.Enabled = true;
        line.Color = color;
        line.SetPoints(points);
    }
}
