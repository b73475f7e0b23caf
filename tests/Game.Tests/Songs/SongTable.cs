/*
 * Builds tab-separated song tables for the tests. Row makes one line, Of puts a heading above the
 * lines, and Load passes the result to the game's own parser and returns the filled table.
 * Positions count from 0, while the parser's messages count columns from 1.
 */
using System.Globalization;

namespace Starlume.Game.Tests.Songs;

/// <summary>Texts of song tables as the game reads them.</summary>
internal static class SongTable
{
    /// <summary>
    /// Valid positions are 0 to 47; any other makes Row throw.
    /// </summary>
    private const int Columns = 48;

    public static string Row(int id, params (int Position, string Value)[] cells)
    {
        var row = new string[Columns];
        row[0] = id.ToString(CultureInfo.InvariantCulture);
        row[1] = $"\"Song {id}\"";
        row[27] = "LEVEL";
        // Runs after the defaults, so a cell may replace the id, name or type; of two values for
        // one position the last stays. Cells left null are joined as empty text.
        foreach (var (position, value) in cells)
            row[position] = value;
        return string.Join('\t', row);
    }

    /// <summary>A row with every column filled, as long as the real ones.</summary>
    public static string FullRow(int id) => Row(id, (2, "A singer of songs"), (3, "1"), (4, "45"), (5, "1500"), (8, "3"), (9, "2"),
        (10, $"https://songs.example.org/charts/song_number_{id}.mid"), (11, $"https://songs.example.org/audio/song_number_{id}.ogg"),
        (19, "0;30.5;61.25"), (20, "1;1;1"), (21, "1500"), (22, "1000"), (23, id % 3 == 0 ? "HOT" : "NEW"), (24, $"{id % 7}"), (25, "0.1"),
        (26, $"{id % 100}"), (28, "DEFAULT"), (31, $"https://songs.example.org/covers/{id}.jpg"), (32, "Pop"), (38, $"{id}"),
        (40, $"content-{id}"), (42, "60"), (43, $"{id % 3}"), (45, "Kpop"), (47, "1"));

    public static string Of(IEnumerable<string> rows) => "heading\r\n" + string.Join("\r\n", rows);

    public static ConfigSongData Load(params string[] rows)
    {
        var table = new ConfigSongData();
        table.ManualParseFromString(Of(rows));
        return table;
    }
}
