using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Charts;

/// <summary>
/// Writes the chart of the older play engine: all five difficulties in one track, each in a band of pitches of its own. The engine
/// draws the lanes itself and knows only taps and holds.
/// </summary>
public static class LevelsFile
{
    public const string Extension = ".levels";

    /// <summary>A longer note is held.</summary>
    private const int TapLength = 80;

    private const int Velocity = 80;

    /// <summary>The lowest pitch of each difficulty, the least seconds between two notes, and whether there are pairs.</summary>
    private static readonly (int Pitch, double Gap, bool HasPairs)[] Levels = [(60, 0.9, false), (72, 0.6, false), (84, 0.42, false),
        (96, 0.3, true), (120, 0.2, true)];

    public static byte[] Write(Chart chart)
    {
        var file = new MidiWriter(Ticks.PerQuarter);
        file.AddHead("head", (0x51, MidiWriter.Number((int)Math.Round(60e6 / chart.Score.Tempo), 3)));
        file.AddNotes("levels", Levels.SelectMany(level => Notes(chart, level.Pitch, level.Gap, level.HasPairs)));
        return file.ToArray();
    }

    private static IEnumerable<(int Tick, int Length, int Pitch, int Velocity)> Notes(Chart chart, int pitch, double gap, bool hasPairs)
    {
        var end = double.MinValue;
        foreach (var tile in chart.Tiles.Where(tile => tile.Kind != TileKind.Companion))
        {
            if (chart.Seconds(tile.Tick) - end < gap)
                continue;
            var isHeld = tile.Kind is TileKind.Hold or TileKind.Slide;
            var length = isHeld ? tile.Length : TapLength;
            end = chart.Seconds(tile.Tick + length);
            yield return (tile.Tick, length, pitch, Velocity);
            if (hasPairs && tile.Pair)
                yield return (tile.Tick, length, pitch + 2, Velocity);
        }
    }
}
