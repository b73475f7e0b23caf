using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;
using Starlume.SocketIo;

namespace Starlume.Services.Tests;

/// <summary>The socket.io client against a peer that misbehaves.</summary>
public sealed class SocketClientTests
{
    private readonly Ticks _time = new();
    private readonly List<string> _events = [];

    [Fact]
    public async Task A_silent_server_is_given_up()
    {
        using var peer = await Peer.Start();
        using var client = await Connect(peer);
        _time.Seconds += 20;
        await peer.Send("2");
        await Until(client, () => peer.Received.Contains("3"));
        _time.Seconds += 24;
        await Task.Delay(100);
        client.Update();
        Assert.Equal(["open"], _events);
        _time.Seconds += 2;
        await Until(client, () => !client.IsConnected);
        Assert.Equal(["open", "close"], _events);
    }

    [Fact]
    public async Task Answers_find_their_request_and_late_ones_nobody()
    {
        using var peer = await Peer.Start();
        using var client = await Connect(peer);
        foreach (var name in new[] { "a", "b", "c" }) client.Emit("request", name, answer => _events.Add($"{name} {answer![0]}"));
        await Until(client, () => peer.Received.Contains("423[\"request\",\"c\"]"));
        foreach (var text in new[] { "rubbish", "43x", "439[0]", "432[2]", "431[1]", "431[1]" }) await peer.Send(text);
        await Until(client, () => _events.Count == 3);
        Assert.Equal(["open", "b 2", "a 1"], _events);

        _time.Seconds += 11;
        client.Update();
        Assert.Equal(0, client.Pending);
        await peer.Send("433[3]");
        await peer.Send("42[\"message\",{\"type\":1}]");
        await Until(client, () => _events.Contains("message"));
        Assert.DoesNotContain("c 3", _events);
    }

    /// <summary>What waits for a peer that does not read takes memory, in few long messages as in many short ones.</summary>
    [Theory]
    [InlineData(400, 2)]
    [InlineData(1, 30)]
    public async Task Who_does_not_read_is_cut_off(int length, int permitted)
    {
        using var peer = await Peer.Start();
        using var socket = new TextSocket(peer.Client, longestMessage: 10, longestQueue: 1000);
        var receiving = socket.Receive();
        for (var i = 0; i < permitted; i++) socket.Send(new byte[length]);
        Assert.False(receiving.IsCompleted);
        socket.Send(new byte[length]);
        Assert.Null(await receiving.WaitAsync(TimeSpan.FromSeconds(20)));
    }

    private static async Task Until(SocketClient client, Func<bool> condition)
    {
        for (var time = Stopwatch.StartNew(); !condition(); await Task.Delay(1))
        {
            Assert.True(time.Elapsed.TotalSeconds < 20, "Nothing came.");
            client.Update();
        }
    }

    private async Task<SocketClient> Connect(Peer peer)
    {
        var client = new SocketClient(new SocketClientOptions(new Uri("ws://peer.example"))
        {
            Open = (_, _) => Task.FromResult(peer.Client),
            CheckInterval = TimeSpan.FromMilliseconds(10),
            AckExpiration = TimeSpan.FromSeconds(10),
            Time = _time,
        });
        foreach (var name in new[] { "open", "close", "message" }) client.On(name, _ => _events.Add(name));
        client.Connect();
        await peer.Send("0{\"pingInterval\":10000,\"pingTimeout\":15000}");
        await Until(client, () => peer.Received.Contains("40"));
        await peer.Send("40{\"sid\":\"x\"}");
        await Until(client, () => client.IsConnected);
        return client;
    }

    /// <summary>Seconds that pass when a test says so; timers run in real time.</summary>
    private sealed class Ticks : TimeProvider
    {
        public long Seconds;

        public override long TimestampFrequency => 1;
        public override long GetTimestamp() => Volatile.Read(ref Seconds);
    }

    private sealed class Peer(WebSocket client, WebSocket server) : IDisposable
    {
        private readonly List<string> _received = [];

        public WebSocket Client => client;

        public string[] Received
        {
            get
            {
                lock (_received) return [.. _received];
            }
        }

        public static async Task<Peer> Start()
        {
            using var listener = new TcpListener(IPAddress.Loopback, 0);
            listener.Start();
            var client = new TcpClient();
            await client.ConnectAsync((IPEndPoint)listener.LocalEndpoint);
            var server = await listener.AcceptTcpClientAsync();
            var peer = new Peer(
                WebSocket.CreateFromStream(client.GetStream(), new WebSocketCreationOptions { IsServer = false }),
                WebSocket.CreateFromStream(server.GetStream(), new WebSocketCreationOptions { IsServer = true }));
            _ = peer.Receive();
            return peer;
        }

        public Task Send(string text) =>
            server.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);

        public void Dispose()
        {
            client.Dispose();
            server.Dispose();
        }

        private async Task Receive()
        {
            var socket = new TextSocket(server, longestMessage: 1000, longestQueue: 10);
            while (await socket.Receive() is { } message)
            {
                lock (_received) _received.Add(message);
            }
        }
    }
}
