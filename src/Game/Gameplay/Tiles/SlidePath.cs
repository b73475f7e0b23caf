using System.Numerics;

namespace Starlume;

/// <summary>
/// The way of a slide through the lanes, from its lower end upwards. Points count from the middle of lane 0 at the tile's
/// lower edge.
/// </summary>
internal sealed class SlidePath
{
    private readonly List<Vector2> points = [];

    public IReadOnlyList<Vector2> Points => points;

    /// <summary>The lane at the upper end.</summary>
    public int EndLane { get; private set; }

    /// <summary>Lays the path of a note that begins in a lane, which need not be that of the chart.</summary>
    /// <param name="width">Of the band, in lanes. A band wider than a lane keeps its left edge.</param>
    public void Lay(NoteData note, int lane, GamePlayCore game, float width)
    {
        var left = Math.Max(0, (width - 1) * game.tileSizeX / 2);
        points.Clear();
        points.Add(new Vector2(left + lane * game.tileSizeX, 0));
        EndLane = lane;
        var seconds = 0f;
        var isPair = TilePlacer.IsDual(note);
        for (var i = 0; i < (note.segmentLane?.Count ?? 0); i++)
        {
            var before = EndLane;
            EndLane = isPair ? InHalf(note, lane, i) : Shifted(note, lane, i);
            seconds += note.segmentDurationScaled![i];
            var x = left + EndLane * game.tileSizeX;
            // A piece shorter than a tile goes only half the way; one that stays in its lane bends left, where there is room.
            if (note.segmentMidi![i] < MidiGeneratorNew.tickPerTile)
                x = Math.Max(left, x + game.tileSizeX / 2 * (EndLane < before ? 1 : -1));
            points.Add(new Vector2(x, game.DistanceInto(note, seconds)));
        }

        if (points.Count == 1) points.Add(points[0] with { Y = game.DistanceInto(note, note.durationScaleApplied) });
    }

    public void Stretch(float factor)
    {
        for (var i = 0; i < points.Count; i++) points[i] *= new Vector2(1, factor);
    }

    /// <summary>Where the path is at a height.</summary>
    public float XAt(float y)
    {
        for (var i = 1; i < points.Count; i++)
        {
            var (from, to) = (points[i - 1], points[i]);
            if (y > to.Y) continue;
            return to.Y <= from.Y ? to.X : from.X + (to.X - from.X) * Math.Clamp((y - from.Y) / (to.Y - from.Y), 0, 1);
        }

        return points[^1].X;
    }

    /// <summary>
    /// The chart's way, moved to the lane; what would leave the board goes to the other side, or to the edge if that has no room
    /// either.
    /// </summary>
    private static int Shifted(NoteData note, int lane, int segment)
    {
        const int last = GamePlayCore.MAX_LANE - 1;
        var step = note.segmentLane![segment] - note.laneIndex;
        return lane + step is >= 0 and <= last ? lane + step
            : lane - step is >= 0 and <= last ? lane - step : Math.Clamp(lane + step, 0, last);
    }

    /// <summary>The two slides of a pair keep to their halves of the board.</summary>
    private static int InHalf(NoteData note, int lane, int segment) =>
        note.segmentLane![segment] == note.laneIndex ? lane : LaneChooser.Neighbour(lane);
}
