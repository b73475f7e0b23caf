/*
 * Checks how Activity spans are timed, finished, dropped and sent, and how far their fields travel
 * through a tree of spans. A Headless world supplies the time, and the spans that HoneycombManager
 * reports are gathered in _sent in the order of their sending. Tests build a tree with
 * CreateChild, act on one span and then look at the others.
 */
namespace Music.QVN.Tests;

public sealed class SpanTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly List<TraceData> _sent = [];

    /// <summary>
    /// The field initialisers run before this body, so the headless world already exists when the
    /// clock is replaced and the SDK instance is fetched.
    /// </summary>
    public SpanTests()
    {
        // Wall time starts at the Unix epoch and moves only with Clock.RealTime, which lets the
        // tests expect exact start times.
        Clock.WallClock = static () => DateTime.UnixEpoch.AddSeconds(Clock.RealTime);
        QVNSDK.Instance.HoneycombManager.Sent += _sent.Add;
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_error_finishes_the_children_first_and_is_located_on_the_root()
    {
        // The offset of 1500 ms moves the start to 1.5 s after the epoch, for the children as
        // well. The duration stays at the 2000 ms of the frame below.
        var root = new Activity("root", 1500);
        root.CreateChild("first").Trace.errorMessage = "earlier";
        root.CreateChild("second");
        World.Frame(2);
        root.FinishSpan("broken");
        // Finishing again sends nothing more: the list below holds three spans.
        root.FinishSpan();

        // Children are sent before their parent. "first" keeps the message it already had, and
        // "second" takes over the root's.
        Assert.Equal([("first", "earlier"), ("second", "broken"), ("root", "broken")],
            _sent.Select(span => (span.name, span.errorMessage)));
        Assert.All(_sent, span => Assert.Equal((true, 2000, DateTime.UnixEpoch.AddSeconds(1.5), 0),
            (span.error, span.duration_ms, span.startTime, span.device_ts)));
        // The trace begins with file, class and method of the caller, so renaming any of these
        // here breaks the check.
        Assert.StartsWith("SpanTests.cs:SpanTests:An_error", root.Trace.errorStackTrace);
        Assert.Equal("", _sent[0].errorStackTrace);
        // The key ends in a space inside its quotes, and this check holds it to that spelling.
        Assert.Contains("\"error.message \":\"broken\"", JsonMapper.General.Write(root.Trace));
    }

    [Fact]
    public void Killed_spans_and_children_of_finished_ones_are_never_sent()
    {
        var root = new Activity("root");
        var child = root.CreateChild("child");
        root.KillEvent();
        child.FinishSpan();
        root.CreateChild("late").FinishSpan();
        Assert.Empty(_sent);
        // An end time left at its default shows that FinishSpan did not even close the child of a
        // killed root.
        Assert.Equal(default, child.Trace.endTime);
    }

    [Fact]
    public void Each_field_spreads_as_far_as_it_should()
    {
        var root = new Activity("root").SetDownloadMethod("frames");
        var child = root.CreateChild("child");
        var sibling = root.CreateChildWithServiceName("sibling", "game");
        // The CDN name set here reaches the entire tree. The status code climbs through the
        // parents to the root, but goes neither to the sibling nor to a child created later.
        var grandchild = child.CreateChild("grandchild").SetCDNName("flex").SetStatusCode(404);
        // Sampling travels downwards: the grandchild, and "late" created after this call, are
        // sampled, while root and sibling are not.
        child.PresamplingWithValue(1);
        Activity[] all = [root, child, sibling, grandchild, grandchild.CreateChild("late")];

        Assert.All(all, span => Assert.Equal((root.TraceId, "flex", "frames"),
            (span.TraceId, span.Trace.download_cdn_name, span.Trace.download_method)));
        Assert.Equal(["404", "404", "", "404", ""], all.Select(span => span.Trace.status_code));
        Assert.Equal([false, true, false, true, true], all.Select(span => span.Trace.samplingStatus));
        Assert.Equal((child.Trace.span_id, "game"), (grandchild.Trace.parent_id, sibling.Trace.service_name));
        Assert.Matches("^[0-9a-f]{32} [0-9a-f]{16}$", $"{root.TraceId} {root.Trace.span_id}");

        root.SetRootSampling(false, 7).SetDeltaTime(10);
        // A second call replaces deltaTimestamp, which stays 10, but moves the start again: 10 +
        // 10 gives the 20 ms expected below.
        root.SetDeltaTime(10);
        Assert.All(all, span => Assert.Equal((7, 10, 20),
            (span.Trace.samplingValue, span.Trace.deltaTimestamp, span.Trace.startTime.Millisecond)));
    }

    /// <summary>
    /// Rate 0 samples nothing and rate 1 everything. Rate 10 should take about 100 of the 1000 ids,
    /// with 30 allowed either way.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 1000, 1000)]
    [InlineData(10, 70, 130)]
    public void One_trace_in_n_is_sampled(int rate, int least, int most) =>
        Assert.InRange(Enumerable.Range(0, 1000).Count(id => Activity.PreSampling(rate, $"{id:x32}")), least, most);
}
