using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Game.Tests.Analytics;

/// <summary>The client of our own analytics server, against a listener on loopback.</summary>
public sealed class OwnClientTests : IDisposable
{
    private const string Key = "0123456789abcdef01234567";

    private readonly Headless _host = new(framesPerSecond: 10);
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentQueue<string> _requests = [];
    private int _failures;

    public OwnClientTests()
    {
        _listener.Start();
        _ = Task.Run(Serve);
    }

    private static string QueueFile => Path.Combine(Files.DataFolder, "ZelAnalytics_Queue.dat");

    public void Dispose()
    {
        _host.Dispose();
        _listener.Dispose();
    }

    [Fact]
    public void A_session_is_reported_when_the_next_one_begins()
    {
        Start();
        _host.Run(0.5);
        World.SetPaused(true);
        World.SetPaused(false);
        _host.Run(5);
        Assert.Empty(_requests);
        _host.Restart();
        Start();
        var session = Regex.Match(Next(),
            """^/i\?session=\{"_start":(\d+),"_end":(\d+)\}&sdk_version=1.0&metrics=\{"_device":"Android",.*"_density":"HDPI","_res""");
        Assert.InRange(long.Parse(session.Groups[2].Value) - long.Parse(session.Groups[1].Value), 5, 6);
    }

    [Fact]
    public void Records_have_the_form_that_the_server_reads()
    {
        var log = EventLog.Listen();
        var client = Start();
        client.LoggingEnabled = true;
        ZelAnalyticsManager.SendProfile(new UserProfile("Zoë \"&\\", new() { ["level"] = "3" }));
        Assert.DoesNotContain(Key, File.ReadAllText(QueueFile));
        Assert.Equal("""/i?user_details={"name":"Zo\u00eb \"&\\","level":"3"}""", Next());

        ZelAnalyticsManager.RecordUser(new() { ["a"] = 1, ["b"] = 2L, ["c"] = new List<object?> { 0.1f, true, null } }, ["a"],
            new() { ["s"] = "t" });
        Assert.Equal("""/i?record={"data":{"a":1,"b":"2","c":[0.1,true,null]},"segmentation":{"s":"t"},"increasingFields":["a"]}""",
            Next());

        client.EventSendThreshold = 2;
        ZelAnalyticsManager.Emit("x", 2);
        ZelAnalyticsManager.Emit("y", 1, new Dictionary<string, string> { ["k"] = "v" });
        Assert.Equal("""/i?events=[{"key":"x","count":2,"sum":0},{"key":"y","count":1,"segmentation":{"k":"v"}}]""",
            Regex.Replace(Next(), ""","timestamp":\d+""", ""));

        client.Attribute("spring");
        Assert.Equal("/at/spring", Next());
        Assert.Contains(log.Lines, line => line.Contains("Request started"));
        Assert.DoesNotContain(log.Lines, line => line.Contains(Key) || line.Contains("Zo\\u"));

        ZelAnalyticsManager.Emit("late", 1);
        _host.Run(31);
        Assert.Equal((1, 0), (client.ConnectionQueue.Count, _requests.Count));
    }

    [Theory]
    [InlineData(5)]
    [InlineData(100)]
    public void A_request_is_tried_six_times(int failures)
    {
        _failures = failures;
        var client = Start();
        client.Attribute("a");
        _host.Until(() => client.ConnectionQueue.Count == 0, seconds: 200);
        Assert.Equal(6, _requests.Count);
        Assert.False(File.Exists(QueueFile));
    }

    [Fact]
    public void The_stored_queue_comes_back_newest_first_up_to_its_capacity()
    {
        var stored = new ZelAnalytics.Queue(4, useStorage: true);
        for (var i = 1; i <= 5; i++) stored.Enqueue($"at/{i}");
        File.AppendAllText(QueueFile, "torn li");
        var loaded = new ZelAnalytics.Queue(3, useStorage: true);
        Assert.Equal((3, "at/4"), (loaded.Count, loaded.Peek()));
        loaded.Dequeue();
        Assert.Equal(2, File.ReadAllLines(QueueFile).Length);
    }

    [Fact]
    public void The_advertising_id_becomes_the_user_id_at_the_next_start()
    {
        Prefs.SetString("device_id", "abc123");
        Advertising.Id = "ab-12";
        UserProfile.InitModule();
        UserProfile.StartModule();
        UserProfile.Instance.IDFV = "nohyphen1";
        Assert.Equal("ADR-abc123", UserProfile.UserId);
        Assert.Equal(["gaid", "android_id"], UserProfile.CollectAllUserIds().Keys);
        _host.Restart();
        UserProfile.InitModule();
        Assert.Equal("GAID-ab-12", UserProfile.UserId);

        GDKFileUtils.Save(nameof(UserProfile), "{broken");
        _host.Restart();
        UserProfile.InitModule();
        Assert.Equal("ADR-abc123", UserProfile.UserId);
    }

    [Fact]
    public void The_sampling_file_is_read_back()
    {
        TrivialDataService.Instance.Data.EventSampling["a"] = 2;
        TrivialDataService.Instance.Save();
        Assert.Equal("""{"_eventSampling":{"a":2},"EventSampling":{"a":2}}""", File.ReadAllText(Path.Combine(Files.DataFolder, "trivial")));
        _host.Restart();
        Assert.Equal(2, TrivialDataService.Instance.Data.EventSampling["a"]);
    }

    private ZelAnalyticsManager Start()
    {
        Device.IsForcedOffline = false;
        Clock.WallClock = () => new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddSeconds(Clock.RealTime);
        var client = ZelAnalyticsManager.Instance;
        client.Set($"http://{_listener.LocalEndpoint}", Key, 60, 10, 1024, 5);
        _host.Step();
        return client;
    }

    /// <summary>The next request, decoded and without its common part, once the client has its answer.</summary>
    private string Next()
    {
        _host.Until(() => !_requests.IsEmpty && ZelAnalyticsManager.Instance.ConnectionQueue.Count == 0);
        _requests.TryDequeue(out var request);
        return WebUtility.UrlDecode(Regex.Replace(request!, $@"app_key={Key}&device_id={Device.Id}&timestamp=\d+&", ""));
    }

    private async Task Serve()
    {
        while (true)
        {
            using var client = await _listener.AcceptTcpClientAsync();
            using var reader = new StreamReader(client.GetStream());
            _requests.Enqueue((await reader.ReadLineAsync())!.Split(' ')[1]);
            while (await reader.ReadLineAsync() is { Length: > 0 }) { }
            var status = _failures-- > 0 ? 500 : 200;
            await client.GetStream().WriteAsync(
                Encoding.ASCII.GetBytes($"HTTP/1.1 {status} X\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"));
        }
    }
}
