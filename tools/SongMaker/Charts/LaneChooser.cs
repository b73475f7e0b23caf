namespace Starlume.SongMaker.Charts;

/// <summary>
/// Lays tiles on the four lanes: upwards in the melody goes right, quick tiles alternate between the thumbs (lanes 0 and
/// 1 are the left one's, 2 and 3 the right one's), and no thumb has to jump while it holds. Finds the cheapest way
/// through the whole song.
/// </summary>
public static class LaneChooser
{
    private const double Forbidden = 1000;

    /// <param name="unit">Ticks of one tile's height.</param>
    /// <param name="quick">Ticks below which one thumb alone feels rushed.</param>
    public static void Choose(List<Tile> all, int unit, int quick)
    {
        var companions = all.Where(tile => tile.Kind == TileKind.Companion).ToList();
        for (var i = 0; i < companions.Count; i++)
            companions[i].Lane = i % 2 == 0 ? 0 : 3;

        var tiles = all.Where(tile => tile.Kind != TileKind.Companion).ToList();
        var costs = new double[tiles.Count, 4];
        var from = new int[tiles.Count, 4];
        for (var i = 0; i < tiles.Count; i++)
        {
            var target = Target(tiles, i);
            for (var lane = 0; lane < 4; lane++)
            {
                var own = 0.35 * Math.Abs(lane - target) + Placed(tiles[i], lane, companions, unit);
                costs[i, lane] = own;
                if (i == 0)
                    continue;
                costs[i, lane] = double.MaxValue;
                for (var last = 0; last < 4; last++)
                {
                    var cost = costs[i - 1, last] + own + Move(tiles[i - 1], last, tiles[i], lane, unit, quick);
                    if (cost < costs[i, lane])
                        (costs[i, lane], from[i, lane]) = (cost, last);
                }
            }
        }
        var chosen = Enumerable.Range(0, 4).MinBy(lane => costs[tiles.Count - 1, lane]);
        for (var i = tiles.Count - 1; i >= 0; i--)
        {
            Put(tiles[i], chosen);
            chosen = from[i, chosen];
        }
    }

    /// <summary>Where a pitch lies between the lowest and the highest of its neighbourhood, as a lane.</summary>
    private static double Target(List<Tile> tiles, int at)
    {
        var near = tiles.Skip(Math.Max(0, at - 8)).Take(17).Select(tile => tile.Pitch).ToList();
        return near.Max() == near.Min() ? 1.5 : 3.0 * (tiles[at].Pitch - near.Min()) / (near.Max() - near.Min());
    }

    private static double Placed(Tile tile, int lane, List<Tile> companions, int unit)
    {
        if (tile.Kind == TileKind.Big)
            return lane == 1 ? 0 : Forbidden;
        foreach (var companion in companions)
        {
            if (companion.Tick < tile.End + unit && tile.Tick < companion.End + unit)
            {
                var inside = tile.End > companion.Tick && tile.Tick < companion.End;
                if (inside ? lane / 2 == companion.Lane / 2 : lane == companion.Lane)
                    return Forbidden;
            }
        }
        return tile.Kind == TileKind.Slide ? Follow(tile, lane).Blocked : 0;
    }

    private static double Move(Tile before, int lastLane, Tile tile, int lane, int unit, int quickTicks)
    {
        Put(before, lastLane);
        Put(tile, lane);
        var (pitch, end) = (before.Path?[^1].Pitch ?? before.Pitch, before.LastLane);
        var quick = tile.Tick - before.Tick < quickTicks;
        var (interval, move) = (tile.Pitch - pitch, lane - end);
        var crowded = tile.Tick < Math.Max(before.End, before.Tick + unit);
        if (before.Kind == TileKind.Big && lane is 1 or 2 || crowded
            && Enumerable.Range(0, 4).Any(place => before.Covers(place) && tile.Covers(place)))
            return Forbidden;

        var cost = 0.0;
        if (interval == 0)
            cost += move == 0 ? quick ? 2.5 : 0.2 : 0.5 * Math.Abs(move);
        else if (move == 0)
            cost += quick ? 3.5 : 2.2;
        else if (Math.Sign(move) != Math.Sign(interval))
            cost += 2.4;
        else
            cost += 0.5 * Math.Abs(Math.Abs(move) - (Math.Abs(interval) <= 4 ? 1 : Math.Abs(interval) <= 9 ? 2 : 3));
        // The faster, the more one thumb dislikes two lanes in a row.
        if (quick && move != 0 && lane / 2 == end / 2)
            cost += 0.5 + 4 * (1 - (double)(tile.Tick - before.Tick) / quickTicks);
        if (before.Pair && before.Covers(lane) || tile.Pair && (lane + 2) % 4 == end)
            cost += quick ? 4 : 0.6;
        return cost;
    }

    private static void Put(Tile tile, int lane)
    {
        tile.Lane = lane;
        if (tile.Kind == TileKind.Slide)
        {
            var (lanes, _) = Follow(tile, lane);
            for (var i = 0; i < lanes.Length; i++)
                tile.Path![i].Lane = lanes[i];
        }
    }

    /// <summary>The lanes of a slide that starts in a lane, and what it costs that the edge of the board turns it back.</summary>
    private static (int[] Lanes, double Blocked) Follow(Tile slide, int lane)
    {
        var lanes = new int[slide.Path!.Count];
        var (pitch, blocked) = (slide.Pitch, 0.0);
        for (var i = 0; i < lanes.Length; i++)
        {
            var way = Math.Sign(slide.Path[i].Pitch - pitch);
            var isEdge = lane + way is < 0 or > 3;
            lanes[i] = isEdge ? lane - way : lane + way;
            blocked += isEdge ? 3 : 0;
            (lane, pitch) = (lanes[i], slide.Path[i].Pitch);
        }
        return (lanes, blocked);
    }
}
