using System.Text.Json;
using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker.Charts;

/// <summary>
/// Writes a chart the way the game reads it: the tiles on the track "main", companion holds on "support", a mark for
/// every tile on "motif_main" so that the game keeps our lanes, mood changes on "relation", and a JSON header.
/// </summary>
public static class ChartFile
{
    private const int MainLanes = 96;
    private const int SupportLanes = 84;
    private const int PlainVelocity = 80;
    private const int PairVelocity = 110;
    private const int BigVelocity = 127;

    /// <summary>Notes of one slide overlap by this many ticks; that is how the game knows them.</summary>
    private const int SlideOverlap = 8;

    /// <summary>A big tile is a very short loud note that its taps follow at once.</summary>
    private const int BigMark = 4;

    private static readonly int[] MoodVelocities = [20, 60, 85, 110, 126];

    public static byte[] Write(Chart chart)
    {
        var file = new MidiWriter(Ticks.PerQuarter);
        var header = new Dictionary<string, object>
        {
            ["str_SongClip"] = Starts(chart.Score),
            ["str_SongSpeed"] = Speeds(chart.Score),
            ["beginDistanceBySecond"] = BeginDistance(chart.Score),
            ["noteTimeUnit"] = NoteTimeUnit(chart.Score),
        };
        file.AddHead("head", (0x51, MidiWriter.Number((int)Math.Round(60e6 / chart.Score.Tempo), 3)),
            (1, JsonSerializer.SerializeToUtf8Bytes(header)));
        var tiles = chart.Tiles.Where(tile => tile.Kind != TileKind.Companion).ToList();
        file.AddNotes("main", tiles.SelectMany(Notes));
        var companions = chart.Tiles.Where(tile => tile.Kind == TileKind.Companion).ToList();
        if (companions.Count > 0)
            file.AddNotes("support", companions.Select(tile => (tile.Tick, tile.Length, SupportLanes + tile.Lane, PlainVelocity)));
        file.AddNotes("motif_main", chart.Tiles.Select(tile => tile.Tick).Distinct().Select(tick => (tick, BigMark, 60, PlainVelocity)));
        file.AddNotes("relation",
            chart.Score.Parts.Select(
                part => (Math.Max(chart.Score.Place(part.Start), tiles[0].Tick + 1), BigMark, 0, MoodVelocities[part.Mood])));
        return file.ToArray();
    }

    /// <summary>The start of each phase in seconds by the written tempo, as the song table and the header have it.</summary>
    public static string Starts(Score score) => string.Join(';', score.Phases.Select(phase => phase.Start));

    public static string Speeds(Score score) => string.Join(';', score.Phases.Select(phase => phase.Speed));

    /// <summary>Milliseconds of one tile; a hair less than the exact value, since the game rounds up to whole ticks.</summary>
    public static double NoteTimeUnit(Score score) => Math.Round(score.WrittenSeconds(score.Tile) * 1000 - 0.02, 2);

    /// <summary>The scroll speed at which a tile passes in its own time: the game scrolls four tiles a second at 1900.</summary>
    public static double BeginDistance(Score score) => Math.Round(1900 / (4 * score.WrittenSeconds(score.Tile)), 1);

    private static IEnumerable<(int Tick, int Length, int Pitch, int Velocity)> Notes(Tile tile)
    {
        var velocity = tile.Pair ? PairVelocity : PlainVelocity;
        switch (tile.Kind)
        {
            case TileKind.Slide:
                var starts = tile.Path!.Select(step => (step.Tick, step.Lane)).Prepend((tile.Tick, tile.Lane)).ToList();
                for (var i = 0; i < starts.Count; i++)
                {
                    var end = i + 1 < starts.Count ? starts[i + 1].Tick + SlideOverlap : tile.End;
                    yield return (starts[i].Tick, end - starts[i].Tick, MainLanes + starts[i].Lane, velocity);
                }
                break;
            case TileKind.Big:
                yield return (tile.Tick, BigMark, MainLanes + tile.Lane, BigVelocity);
                foreach (var step in tile.Path!)
                {
                    var start = Math.Max(step.Tick, tile.Tick + BigMark);
                    yield return (start, Ticks.PerStep / 3, MainLanes + tile.Lane, PlainVelocity);
                }
                break;
            default:
                yield return (tile.Tick, tile.Length, MainLanes + tile.Lane, velocity);
                break;
        }
    }
}
