/*
 * Checks the SDK's helpers one by one: text and header parsing, JSON output, guarded callbacks,
 * file access and the single QVNSDK instance. The tests share no data, and each runs in a Headless
 * world of its own that is disposed afterwards. Most compare a row of inputs with a row of
 * results, so the two must be kept in the same order.
 */
namespace Music.QVN.Tests;

public sealed class UtilityTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The bars separate lines. Rows of 3, 2 and 4 fields still pass as comma text, but 3 followed
    /// by 5 does not. The fourth line is not looked at: its missing comma does no harm in the first
    /// case, and its comma does not help in the last. Tab is the answer when commas fail, even
    /// without a tab in the text.
    /// </summary>
    [Theory]
    [InlineData("a,b,c|1,2|x,y,z,w|no comma", SongReaderCSV.Delimiter.Comma)]
    [InlineData("a,b,c|1,2,3,4,5", SongReaderCSV.Delimiter.Tab)]
    [InlineData("a\tb|1,2", SongReaderCSV.Delimiter.Tab)]
    [InlineData("| ||a,b", SongReaderCSV.Delimiter.Tab)]
    public void The_delimiter_is_guessed_from_three_lines(string lines, SongReaderCSV.Delimiter delimiter) =>
        Assert.Equal(delimiter, Utils.GetDelimiter(lines.Split('|')));

    /// <summary>
    /// Four asterisks replace the middle whatever its length. With both counts 0 the first four
    /// letters stay. Eight letters are too few for the counts 2 and 2, so that rule applies there
    /// too; "abc" keeps one letter, and an empty text still gives four asterisks.
    /// </summary>
    [Theory]
    [InlineData("abcdefghijkl", 2, 2, "ab****kl")]
    [InlineData("abcdefghijkl", 0, 3, "****jkl")]
    [InlineData("abcdefghijkl", 0, 0, "abcd****")]
    [InlineData("abcdefgh", 2, 2, "abcd****")]
    [InlineData("abc", 0, 0, "a**")]
    [InlineData("", 1, 1, "****")]
    public void Texts_are_masked(string text, int first, int last, string masked) =>
        Assert.Equal(masked, Utils.MaskingString(text, first, last));

    [Fact]
    public void Names_and_addresses_are_taken_apart()
    {
        // qvn_id_v3 is preferred to qvn_id even when it stands later. Names are trimmed before the
        // comparison, but case matters.
        Assert.Equal(["qvn_id_v3", "qvn_id", ""],
            new[] { " qvn_id ,qvn_id_v3", "a, qvn_id", "QVN_ID" }.Select(row => Utils.FindQvnIdHeader(row.Split(','))));
        // Only what follows the last dot counts, and a name that merely starts or ends with a dot
        // has no extension.
        Assert.Equal(["mp3", "", ""], new[] { "a.b.mp3", ".hidden", "end." }.Select(Utils.GetFileExtension));
        // Scheme and host remain, without port, path or query; text that is no URL gives an empty
        // string.
        Assert.Equal(["https://a.example", "", ""], new[] { "https://a.example:8/b?c", " ", "no url" }.Select(Utils.GetCDNInformation));
        // An address that is not recognised falls back to the dev data set.
        Assert.Equal(["ms-kwr-staging", "ms-kwr-dev"],
            new[] { QVNConstant.API_BASE_URL_STAGING, "http://other/" }.Select(Utils.GetDataSet));
        // An argument of 1 gives two characters, 3 gives six, and a negative one gives an empty
        // string.
        Assert.Matches(@"^[A-Z]\d [A-Z]{2}\d\d[A-Z]{2} $", $"{Utils.RandomCode(1)} {Utils.RandomCode(3)} {Utils.RandomCode(-1)}");
        Assert.Equal("<color=#FF0000FF>a</color>", "a".ToColor(new Color(1, 0, 0)));
    }

    [Fact]
    public void Records_keep_the_order_of_their_fields()
    {
        Assert.Equal(
            ["device_ts", "event_name", "data_type"], DictionaryExtension.ToDictionary<BaseData>(new DataRequest_Download()).Keys.Take(3));
        // A null paging is written back as a filled object with empty strings. Neither the unknown
        // "other" nor ResponseCode appears in the output.
        Assert.Equal(
            """{"data":[],"paging":{"cursors":{"after":"","before":""},"next":"","previous":""},"total":0}""",
            JsonMapper.Plain.Write(JsonMapper.Plain.Read<SearchSongResponse>("""{"paging":null,"other":1,"ResponseCode":5}""")));
    }

    [Fact]
    public void A_callback_that_throws_does_not_reach_the_sdk()
    {
        _game.Expect("Your Game has an error");
        // If the exception left InvokeCallback, the test would fail on this line; it must turn up
        // in the log instead.
        Utils.InvokeCallback(_ => throw new FormatException("Mine"), 1);
        Assert.Contains(_game.Log, line => line.Contains("Mine"));
    }

    [Fact]
    public void Of_overlapping_changes_of_a_file_the_last_wins()
    {
        var files = new FileService();
        var path = Utils.ToSavablePath("list.playlist");
        // The writes are started in order with texts of 30 down to 1 letters. The last is the
        // shortest, so remains of a longer text would show.
        Task.WaitAll([.. Enumerable.Range(0, 30).Select(i => files.WriteAsync(path, new string('x', 30 - i), true))]);
        Assert.Equal("x", files.ReadText(path));

        var write = files.WriteAsync(path, "too late", true);
        // The deletion is ordered after the write and must win even if that write is still
        // running, while the write's own task still ends without an error.
        files.DeleteFile(path);
        write.Wait();
        Assert.Equal("", files.ReadText(path));
        // A missing file reads as empty text but makes the byte read fail; Wait wraps that failure
        // in an AggregateException.
        Assert.Throws<AggregateException>(() => files.ReadBytesAsync(path).Wait());
    }

    [Fact]
    public void A_second_facade_destroys_itself_and_a_fresh_world_renews_everything()
    {
        var first = QVNSDK.Instance;
        var second = new Node("Second").Add<QVNSDK>();
        _game.Step();
        Assert.False(second.Alive());
        Assert.Same(first, QVNSDK.Instance);
        Assert.Empty(Statics.Unrenewed());
    }
}
