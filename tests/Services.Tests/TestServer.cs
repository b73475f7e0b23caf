using System.Security.Cryptography;

namespace Starlume.Services.Tests;

/// <summary>A real server on loopback with an empty data folder and a clock that the test sets.</summary>
public sealed class TestServer : IAsyncDisposable
{
    public const string Passphrase = "four lanes of light";

    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("starlume-server-");
    private readonly List<HttpClient> _clients = [];

    public Server Server { get; private set; } = null!;
    public TestClock Clock { get; } = new();

    public static string ContentFolder
    {
        get
        {
            var folder = new DirectoryInfo(AppContext.BaseDirectory);
            while (!Directory.Exists(Path.Combine(folder.FullName, "content", "Server"))) folder = folder.Parent!;
            return Path.Combine(folder.FullName, "content");
        }
    }

    public static async Task<TestServer> Start(Func<ServerOptions, ServerOptions>? change = null)
    {
        var test = new TestServer();
        var options = new ServerOptions(test._data.FullName, ContentFolder) { Time = test.Clock, PassphraseRounds = 10 };
        test.Server = await Server.Start(change?.Invoke(options) ?? options);
        return test;
    }

    /// <summary>A client with a token of its own.</summary>
    public HttpClient NewDevice(string from = "127.0.0.1")
    {
        var client = new HttpClient(ServerRoute.To(Server.EndPoint, from)) { BaseAddress = new Uri($"http://{ServerRoute.Host}/") };
        client.DefaultRequestHeaders.Add(Caller.TokenHeader, RandomNumberGenerator.GetHexString(64));
        _clients.Add(client);
        return client;
    }

    /// <summary>A new device that is signed in to a new account, or to the account of that name.</summary>
    public async Task<(HttpClient Device, string Id, string Token)> SignUp(string name, string path = "register")
    {
        var device = NewDevice();
        var answer =
            await device.PostAsync("social/" + path, new FormUrlEncodedContent([new("name", name), new("passphrase", Passphrase)]));
        var session = JsonRequests.ParseObject(await answer.EnsureSuccessStatusCode().Content.ReadAsStringAsync());
        return (device, session.Text("user_id"), session.Text("access_token"));
    }

    public async ValueTask DisposeAsync()
    {
        foreach (var client in _clients) client.Dispose();
        await Server.DisposeAsync();
        _data.Delete(recursive: true);
    }

    public sealed class TestClock : TimeProvider
    {
        private TimeSpan _jumps;

        /// <summary>Time passes when a test sets it.</summary>
        public DateTimeOffset Now { get; set; } = new(2030, 5, 6, 7, 8, 9, TimeSpan.Zero);

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        public override DateTimeOffset GetUtcNow() => Now;
        public override long GetTimestamp() => (Now - _jumps).Ticks;

        /// <summary>Somebody sets the machine's clock; no time passes.</summary>
        public void Jump(TimeSpan by)
        {
            _jumps += by;
            Now += by;
        }
    }
}
