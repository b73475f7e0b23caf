using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.SocketIo;

/// <summary>
/// A socket.io client over a WebSocket. It receives on threads of its own; handlers and acknowledgements run in
/// <see cref="Update"/>, in the order of their arrival. All members belong to the thread that calls that.
/// Besides the server's events it raises "open", "error" and "close".
/// </summary>
public sealed class SocketClient(SocketClientOptions options) : IDisposable
{
    private static readonly TimeSpan ConnectLimit = TimeSpan.FromSeconds(20);
    private static readonly byte[] Pong = [(byte)EnginePacket.Pong];

    private readonly Dictionary<string, List<Action<JsonNode?>>> _handlers = [];
    private readonly Dictionary<int, (Action<JsonNode?> Handler, long Sent)> _acks = [];
    private readonly ConcurrentQueue<SocketPacket> _arrived = new();
    private readonly CancellationTokenSource _end = new();
    private int _lastId;
    private bool _isStarted;

    // Written by the receiving thread
    private volatile TextSocket? _socket;
    private long _lastSign;
    private TimeSpan _longestSilence = options.PingInterval + options.PingTimeout;

    public bool IsConnected { get; private set; }

    /// <summary>Acknowledgements that have not come yet.</summary>
    public int Pending => _acks.Count;

    public void On(string name, Action<JsonNode?> handler)
    {
        if (!_handlers.TryGetValue(name, out var list)) _handlers[name] = list = [];
        list.Add(handler);
    }

    public void Off(string name, Action<JsonNode?> handler)
    {
        if (_handlers.TryGetValue(name, out var list)) list.Remove(handler);
    }

    /// <summary>Starts to connect. A client connects once; make a new one to reconnect.</summary>
    public void Connect()
    {
        if (_isStarted || _end.IsCancellationRequested) return;
        _isStarted = true;
        Task.Run(Run);
    }

    /// <summary>Sends what is queued and ends the connection. Nothing is raised afterwards.</summary>
    public void Close()
    {
        IsConnected = false;
        _handlers.Clear();
        _acks.Clear();
        _end.Cancel();
    }

    public void Dispose() => Close();

    /// <summary>Drops the event while there is no connection.</summary>
    /// <param name="acknowledged">Receives the server's list of answers; it never runs if they do not come in time.</param>
    public void Emit(string name, JsonNode? argument, Action<JsonNode?>? acknowledged = null)
    {
        if (!IsConnected) return;
        int? id = null;
        if (acknowledged != null)
        {
            id = ++_lastId;
            _acks[_lastId] = (acknowledged, options.Time.GetTimestamp());
        }

        _socket!.Send(SocketPacket.Event(name, argument, id).ToBytes());
    }

    /// <summary>Runs the handlers of what has arrived.</summary>
    public void Update()
    {
        while (!_end.IsCancellationRequested && _arrived.TryDequeue(out var packet)) Handle(packet);
        if (_acks.Count == 0) return;
        foreach (var (id, ack) in _acks)
            if (options.Time.GetElapsedTime(ack.Sent) > options.AckExpiration) _acks.Remove(id);
    }

    private void Handle(SocketPacket packet)
    {
        switch (packet.Type)
        {
            case SocketPacketType.Connect:
                IsConnected = true;
                Raise("open", null);
                break;
            case SocketPacketType.Event:
                Raise(packet.EventName!, packet.Argument);
                break;
            case SocketPacketType.Ack:
                if (_acks.Remove(packet.Id!.Value, out var ack)) ack.Handler(packet.Data);
                break;
            case SocketPacketType.ConnectError:
                Raise("error", packet.Data);
                break;
            case SocketPacketType.Disconnect:
                IsConnected = false;
                _acks.Clear();
                Raise("close", null);
                break;
        }
    }

    private void Raise(string name, JsonNode? data)
    {
        if (!_handlers.TryGetValue(name, out var handlers)) return;
        foreach (var handler in handlers.ToArray()) handler(data);
    }

    private async Task Run()
    {
        try
        {
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(_end.Token);
            limit.CancelAfter(ConnectLimit);
            using var socket = new TextSocket(await options.Open(options.Url, limit.Token).ConfigureAwait(false), options.LongestMessage,
                longestQueue: 1 << 20);
            _lastSign = options.Time.GetTimestamp();
            _socket = socket;
            await using var end = _end.Token.Register(socket.Close);
            using var watch = options.Time.CreateTimer(_ => CutIfSilent(socket), null, options.CheckInterval, options.CheckInterval);
            var sending = socket.RunSending();
            while (await socket.Receive().ConfigureAwait(false) is { } message)
            {
                Volatile.Write(ref _lastSign, options.Time.GetTimestamp());
                if (!Take(message, socket)) break;
            }

            socket.Close();
            await sending.ConfigureAwait(false);
        }
        catch (Exception exception)
        {
            _arrived.Enqueue(new(SocketPacketType.ConnectError, exception.Message));
        }

        _arrived.Enqueue(new(SocketPacketType.Disconnect));
    }

    private void CutIfSilent(TextSocket socket)
    {
        if (options.Time.GetElapsedTime(Volatile.Read(ref _lastSign)) > _longestSilence) socket.Cut();
    }

    /// <summary>Returns false when the server has ended the connection.</summary>
    private bool Take(string message, TextSocket socket)
    {
        switch (message)
        {
            case [EnginePacket.Open, ..]:
                ReadHandshake(message.AsSpan(1));
                socket.Send(new SocketPacket(SocketPacketType.Connect).ToBytes());
                return true;
            case [EnginePacket.Ping, ..]:
                socket.Send(Pong);
                return true;
            case [EnginePacket.Message, ..] when SocketPacket.Parse(message.AsSpan(1)) is { } packet:
                if (packet.Type == SocketPacketType.Disconnect) return false;
                _arrived.Enqueue(packet);
                return packet.Type != SocketPacketType.ConnectError;
            default:
                return message is not [EnginePacket.Close, ..];
        }
    }

    /// <summary>The server says how often it pings; it gives up no later than it says itself.</summary>
    private void ReadHandshake(ReadOnlySpan<char> text)
    {
        if (JsonNode.Parse(text.ToString()) is not JsonObject handshake) throw new JsonException("The handshake is no object.");
        var interval = Milliseconds("pingInterval") ?? options.PingInterval;
        var timeout = Milliseconds("pingTimeout") ?? options.PingTimeout;
        _longestSilence = interval + (timeout < options.PingTimeout ? timeout : options.PingTimeout);

        TimeSpan? Milliseconds(string key) =>
            handshake[key] is JsonValue value && value.TryGetValue(out double number) && number is > 0 and < 1e9
            ? TimeSpan.FromMilliseconds(number) : null;
    }
}
