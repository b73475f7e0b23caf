/*
 * Goes through the tiles once for fingers, lanes and pauses, then checks the phases, the end of
 * the sound and the song's length. Tiles must be in order of their ticks with lanes already
 * chosen, as ChartMaker.Make leaves them, since each is compared with those before it. Check is an
 * iterator: nothing runs until its messages are enumerated.
 */
namespace Starlume.SongMaker.Charts;

/// <summary>What a chart must keep to, so that two thumbs can play it, also in the fastest endless loop.</summary>
public static class ChartRules
{
    private const double FastestLoop = 1.5;
    private const double SameLane = 0.12;

    /// <summary>Names every place that breaks a rule; empty when the chart is good.</summary>
    public static IEnumerable<string> Check(Chart chart, double audioSeconds)
    {
        var tiles = chart.Tiles;
        string At(Tile tile) => $"{chart.Seconds(tile.Tick):0.00} s ({tile.Kind}, lane {tile.Lane})";

        for (var i = 0; i < tiles.Count; i++)
        {
            var tile = tiles[i];
            var earlier = tiles.Take(i).TakeLast(12).ToList();
            // A tile still held at this tick takes one finger and a pair two, so a pair during a
            // hold makes 3.
            var fingers = earlier.Where(other => other.End > tile.Tick || other.Tick == tile.Tick).Append(tile).Sum(
                other => other.Pair ? 2 : 1);
            if (fingers > 2)
                yield return $"{At(tile)}: {fingers} fingers at once";
            for (var lane = 0; lane < 4; lane++)
            {
                if (!tile.Covers(lane) || earlier.LastOrDefault(other => other.Covers(lane)) is not { } before)
                    continue;
                // Starts 0.15 s apart shrink to 0.1 s in the fastest loop and are reported; 0.21 s
                // becomes 0.14 s and passes.
                if (chart.Seconds(tile.Tick - before.Tick) / FastestLoop < SameLane)
                    yield return $"{At(tile)}: follows too soon on lane {lane}";
                // Even a tap half a tile long keeps its lane for a whole tile's height.
                if (tile.Tick < Math.Max(before.End, before.Tick + chart.Score.Tile))
                    yield return $"{At(tile)}: touches the tile before it on lane {lane}";
            }
            if (i > 0 && chart.Seconds(tile.Tick - tiles[i - 1].End) > 8)
                yield return $"{At(tile)}: nothing to do for more than 8 s before it";
            if (tile.Lane is < 0 or > 3)
                yield return $"{At(tile)}: no such lane";
        }

        var starts = chart.Score.Phases.Select(phase => phase.Heard).ToList();
        if (starts.Count != 3)
            yield return $"{starts.Count} phases in place of 3";
        for (var i = 0; i < starts.Count; i++)
        {
            // A tile right on a boundary counts for the later phase, and the last phase is
            // open-ended.
            var end = i + 1 < starts.Count ? starts[i + 1] : double.MaxValue;
            if (tiles.Count(tile => chart.Seconds(tile.Tick) >= starts[i] && chart.Seconds(tile.Tick) < end) < 15)
                yield return $"phase {i + 1} has fewer than 15 tiles";
        }
        // The tile that starts last need not end last, as a hold may outlast it. Max throws on an
        // empty list, so the chart needs at least one tile.
        var last = chart.Seconds(tiles.Max(tile => tile.End));
        if (audioSeconds < last || audioSeconds > last + 15)
            yield return $"the sound ends at {audioSeconds:0.0} s, the last tile at {last:0.0} s";
        if (audioSeconds is < 60 or > 150)
            yield return $"the song lasts {audioSeconds:0} s";
    }
}
