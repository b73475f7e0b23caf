/*
 * Tests the parser that turns tab-separated text into objects by matching column names to public
 * fields, both at once with Parse and row by row with LazyParse.
 */
using Starlume.Engine;
using Zelltone.Tindra;

namespace Starlume.Game.Tests.Foundation;

public sealed class TsvParserTests : IDisposable
{
    private readonly Headless _host = new();

    public sealed class Row
    {
        public string AdId = "unset";
        public int count = -1;
        public bool isOn;
        public float[] speeds = [];
        public List<string> tags = [];
        public double unsupported;
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Columns_fill_fields_by_name_and_bad_cells_keep_the_default()
    {
        // Names match without regard to case, spaces and underscores. In the first row -3 counts
        // as true, and both "," and ";" separate numbers. In the second, "4.2", "true" and "1,,2"
        // do not parse, so three fields keep their defaults.
        const string text = "ad_id \t\tCOUNT\tother\tunsupported\tIs On\tspeeds\ttags\r\n"
            + " a \tx\t 42 \t\t1\t-3\t1.5,2;3e1\ta, b\r\n"
            + "\tx\t4.2\t\t1\ttrue\t1,,2\t\textra";
        Assert.Equal(
            ["a 42 True 1.5|2|30 a| b 0", " -1 False   0"],
            TSVParser.Parse<Row>(text).Select(row =>
                $"{row.AdId} {row.count} {row.isOn} {string.Join('|', row.speeds)} {string.Join('|', row.tags)} {row.unsupported}"));
        // Counted before LazyParse, whose row 0 is the header line itself and would add a failure
        // for "COUNT".
        Assert.Equal(3, _host.Log.Count(line => line.Contains("can not parse TSV")));

        var lazy = TSVParser.LazyParse<Row>(text);
        Assert.Equal(("ad_id", 42), (lazy.getAt(0).AdId, lazy.getAt(1).count));
        Assert.Single(_host.Log, line => line.Contains("`other` is not declared"));
        Assert.Single(_host.Log, line => line.Contains("is not supported"));
    }

    [Fact]
    public void A_short_line_fails_the_whole_table()
    {
        Assert.Empty(TSVParser.Parse<Row>(""));
        Assert.Single(TSVParser.Parse<Row>("a\t1", ["adid", "count"]));
        // The line break at the end leaves an empty last line, which is too short for two columns.
        Assert.Throws<ArgumentOutOfRangeException>(() => TSVParser.Parse<Row>("adid\tcount\na\t1\n"));
    }
}
