/*
 * Runs SocketConnection against a real WebSocket server on the loopback interface. The constructor
 * replaces the static Transport with one that dials _listener and starts Echo on the accepted end.
 * Opened, Received and Closed all write into _events, so one list shows both what happened and in
 * which order. Tests send messages, then drive the world with Until until enough events have come
 * in.
 */
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;

namespace Starlume.Engine.Tests.Data;

public sealed class SocketConnectionTests : IDisposable
{
    private readonly Headless _world = new();
    /// <summary>
    /// Port 0 lets the system choose a free port, which the transport reads back from
    /// LocalEndpoint.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// This address is never dialled, because the transport below ignores its first two arguments.
    /// </summary>
    private readonly SocketConnection _connection = new("ws://battle.example/");
    private readonly List<string> _events = [];
    /// <summary>
    /// Stays null until the transport has connected; afterwards it holds the running Echo and
    /// finally the messages that it heard.
    /// </summary>
    private Task<List<string>>? _server;

    public SocketConnectionTests()
    {
        Device.IsForcedOffline = false;
        _listener.Start();
        SocketConnection.Transport = async (_, _, cancel) =>
        {
            var client = new TcpClient();
            // Connecting finishes as soon as the listener's queue takes the client, so connecting
            // and then accepting in the same method does not lock up.
            await client.ConnectAsync((IPEndPoint)_listener.LocalEndpoint, cancel);
            // Echo is not awaited here: it has to run beside the client for as long as the
            // connection lasts.
            _server = Echo(await _listener.AcceptTcpClientAsync(cancel));
            return WebSocket.CreateFromStream(client.GetStream(), new WebSocketCreationOptions());
        };
        _connection.Opened += () => _events.Add("opened");
        _connection.Received += _events.Add;
        _connection.Closed += error => _events.Add(error == null ? "closed" : "failed");
    }

    public void Dispose()
    {
        _connection.Dispose();
        _listener.Dispose();
        _world.Dispose();
    }

    /// <summary>Answers each message in two frames, until it is told to close or to drop the line. Returns what it heard.</summary>
    private static async Task<List<string>> Echo(TcpClient client)
    {
        using var socket = WebSocket.CreateFromStream(client.GetStream(), new WebSocketCreationOptions { IsServer = true });
        var heard = new List<string>();
        var buffer = new byte[256];
        // Each receive is taken as one whole message, so test messages must fit into the 256 bytes
        // of the buffer.
        while (await socket.ReceiveAsync(buffer, default) is { MessageType: WebSocketMessageType.Text } part)
        {
            heard.Add(Encoding.UTF8.GetString(buffer, 0, part.Count));
            // "close" performs the closing handshake, while "drop" only leaves the loop, so that
            // the socket is disposed of without a close frame and the client reports a failure.
            if (heard[^1] == "close") await socket.CloseAsync(WebSocketCloseStatus.NormalClosure, null, default);
            if (heard[^1] is "close" or "drop") break;
            // The first frame carries a single byte. For "é0" that cuts the two-byte "é" in half,
            // so a client that decoded frame by frame would garble the text.
            await socket.SendAsync(new ArraySegment<byte>(buffer, 0, 1), WebSocketMessageType.Text, false, default);
            await socket.SendAsync(new ArraySegment<byte>(buffer, 1, part.Count - 1), WebSocketMessageType.Text, true, default);
        }

        return heard;
    }

    private void UntilEvents(int count) => _world.Until(() =>
    {
        if (_events.Count < count) _connection.ExpectAnswer();
        return _events.Count >= count;
    });

    [Theory]
    [InlineData("close", "closed")]
    [InlineData("drop", "failed")]
    public void Messages_arrive_whole_and_in_order_and_an_idle_connection_is_not_busy(string last, string end)
    {
        var messages = Enumerable.Range(0, 30).Select(i => $"é{i}").ToList();
        _connection.Open();
        foreach (var message in messages) _connection.Send(message);
        // The messages were sent before the connection had opened and must wait in its queue. 31
        // events are "opened" and 30 answers; "last" makes 32 and the end makes 33.
        UntilEvents(31);
        _connection.Send("last");
        UntilEvents(32);
        _world.Until(() => !Background.IsBusy);
        Assert.True(_connection.IsOpen);

        _connection.Send(last);
        UntilEvents(33);
        Assert.Equal(["opened", .. messages, "last", end], _events);
        // Send is reached only if IsOpen is already false, and must then refuse the message by
        // returning false.
        Assert.False(_connection.IsOpen || _connection.Send("late"));
    }

    [Fact]
    public void Disposing_sends_what_is_queued_and_raises_nothing_more()
    {
        _connection.Open();
        _world.Until(() => _connection.IsOpen);
        _connection.Send("goodbye");
        _connection.Dispose();
        // The transport has set _server by now, because the test waited for IsOpen before
        // disposing.
        var heard = Background.Run(() => _server!);
        _world.Until(() => heard.IsCompleted);
        // One more step gives a late "closed" or a late answer the chance to show up in _events.
        _world.Step();
        Assert.Equal(["goodbye"], heard.Result);
        Assert.Equal(["opened"], _events);
    }

    [Fact]
    public void A_connection_that_cannot_be_made_fails_once()
    {
        _listener.Stop();
        _connection.Open().Send("lost");
        // Waiting for the background work to end as well, and then stepping once more, would bring
        // a second failure to light.
        _world.Until(() => _events.Count > 0 && !Background.IsBusy);
        _world.Step();
        Assert.Equal(["failed"], _events);
    }
}
