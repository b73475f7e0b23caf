using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Charts;

public enum TileKind
{
    Tap,
    Hold,
    Slide,
    Big,

    /// <summary>A hold at the edge of the board while the other thumb plays on.</summary>
    Companion,
}

/// <summary>A tile of a chart. Ticks count from the start of the sound file.</summary>
/// <param name="Path">The lanes in which a slide's further notes lie, each with its tick; the taps of a big tile.</param>
public sealed record Tile(TileKind Kind, int Tick, int Length, int Pitch, bool Pair = false, IReadOnlyList<Step>? Path = null)
{
    public int Lane { get; set; }
    public int End => Tick + Length;

    /// <summary>The lane in which the finger ends.</summary>
    public int LastLane => Kind == TileKind.Slide ? Path![^1].Lane : Lane;

    /// <summary>Whether the tile covers a lane: pairs lie two lanes apart, a big tile covers lanes 1 and 2.</summary>
    public bool Covers(int lane) => Kind switch
    {
        TileKind.Big => lane is 1 or 2,
        TileKind.Slide => lane == Lane || Path!.Any(step => step.Lane == lane) || Pair && lane == (Lane + 2) % 4,
        _ => lane == Lane || Pair && lane == (Lane + 2) % 4,
    };
}

/// <summary>A further note within a slide or big tile.</summary>
public sealed record Step(int Tick, int Pitch)
{
    public int Lane { get; set; }
}

/// <summary>A finished chart: a song's tiles in order.</summary>
public sealed record Chart(Score Score, IReadOnlyList<Tile> Tiles)
{
    /// <summary>When a tick is heard, in seconds of the sound file.</summary>
    public double Seconds(int tick) => Score.Seconds(tick);
}
