using System.Net.WebSockets;
using System.Text;

namespace Starlume.Engine;

/// <summary>
/// A long-lived WebSocket that carries text messages. Call it from the main thread; its events are raised there, in order.
/// Connecting and sending count as <see cref="Background"/> work, waiting for messages does not. Its owner disposes of it.
/// </summary>
public sealed class SocketConnection(string url) : IDisposable
{
    /// <summary>A peer that sends a longer message, in bytes, is cut off.</summary>
    public const int LongestMessage = 4 << 20;

    private static readonly TimeSpan ConnectLimit = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(5);

    private readonly CancellationTokenSource _cancel = new();
    private readonly int _world = Statics.Generation;
    private Task<WebSocket?>? _socket;
    private Task _lastSend = Task.CompletedTask;
    private TaskCompletionSource? _answer;
    private bool _isEnded;

    /// <summary>Connects in place of the network: tests and local stand-ins put their handler here.</summary>
    public static Func<Uri, IReadOnlyDictionary<string, string>, CancellationToken, Task<WebSocket>> Transport { get; set; } = Connect;

    public event Action? Opened;
    public event Action<string>? Received;

    /// <summary>The connection failed or the peer ended it: the error, or null for an orderly close. Not raised by <see cref="Dispose"/>.</summary>
    public event Action<string?>? Closed;

    public string Url => url;

    /// <summary>Sent with the handshake.</summary>
    public Dictionary<string, string> Headers { get; } = [];

    public bool IsOpen { get; private set; }

    /// <summary>Starts to connect. A connection is opened once; make a new one to reconnect.</summary>
    public SocketConnection Open()
    {
        if (!_isEnded) _socket ??= Background.Run(Start);
        return this;
    }

    /// <summary>Queues a message, also while connecting. Returns false, and drops it, before <see cref="Open"/> and after the end.</summary>
    public bool Send(string message)
    {
        if (_socket == null || _isEnded) return false;
        Enqueue(socket => socket.SendAsync(Encoding.UTF8.GetBytes(message), WebSocketMessageType.Text, endOfMessage: true, _cancel.Token));
        return true;
    }

    /// <summary>
    /// Counts as background work until the next message arrives, for a few seconds at most. Call it before a request or a
    /// handshake, so that a test, whose seconds pass in no time, waits for the peer.
    /// </summary>
    public void ExpectAnswer()
    {
        var answer = new TaskCompletionSource();
        if (_isEnded || Interlocked.CompareExchange(ref _answer, answer, null) != null) return;
        Background.Run(async () =>
        {
            await answer.Task.WaitAsync(AnswerLimit).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            return Interlocked.CompareExchange(ref _answer, null, answer);
        });
    }

    /// <summary>Sends what is queued, then closes. No event is raised afterwards.</summary>
    public void Dispose()
    {
        if (_isEnded) return;
        _isEnded = true;
        IsOpen = false;
        Answered();
        if (_socket is not { IsCompleted: true })
        {
            _cancel.Cancel();
            return;
        }

        Enqueue(socket => socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, _cancel.Token));
        _cancel.CancelAfter(AnswerLimit);
    }

    private static async Task<WebSocket> Connect(Uri address, IReadOnlyDictionary<string, string> headers, CancellationToken cancel)
    {
        var socket = new ClientWebSocket();
        foreach (var (name, value) in headers) socket.Options.SetRequestHeader(name, value);
        await socket.ConnectAsync(address, Network.Client, cancel);
        return socket;
    }

    private async Task<WebSocket?> Start()
    {
        try
        {
            if (Device.IsForcedOffline) throw new WebSocketException("No connection");
            var socket = await Transport(new Uri(url), Headers, _cancel.Token).WaitAsync(ConnectLimit, _cancel.Token);
            Post(() =>
            {
                IsOpen = true;
                Opened?.Invoke();
            });
            _ = Receive(socket);
            return socket;
        }
        catch (Exception exception)
        {
            End(exception.Message);
            return null;
        }
    }

    private async Task Receive(WebSocket socket)
    {
        var buffer = new byte[16384];
        var message = new MemoryStream();
        try
        {
            while (await socket.ReceiveAsync(buffer.AsMemory(), _cancel.Token) is { MessageType: not WebSocketMessageType.Close } part)
            {
                message.Write(buffer, 0, part.Count);
                if (message.Length > LongestMessage) throw new WebSocketException("The message is too long");
                if (!part.EndOfMessage) continue;
                var text = Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length);
                message.SetLength(0);
                var answer = Interlocked.Exchange(ref _answer, null);
                Post(() => Received?.Invoke(text));
                answer?.TrySetResult();
            }

            End(null);
            if (socket.State == WebSocketState.CloseReceived) await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, _cancel.Token);
        }
        catch (Exception exception)
        {
            End(exception.Message);
        }
        finally
        {
            socket.Dispose();
        }
    }

    /// <summary>A socket takes one send at a time, so each waits for the one before.</summary>
    private void Enqueue(Func<WebSocket, Task> send)
    {
        var before = _lastSend;
        _lastSend = Background.Run(async () =>
        {
            await before;
            try
            {
                if (await _socket! is { } socket) await send(socket);
            }
            catch (Exception exception)
            {
                End(exception.Message);
            }

            return true;
        });
    }

    private void End(string? error)
    {
        Post(() =>
        {
            _isEnded = true;
            IsOpen = false;
            Answered();
            _cancel.CancelAfter(AnswerLimit);
            Closed?.Invoke(error);
        });
        Answered();
    }

    private void Answered() => Interlocked.Exchange(ref _answer, null)?.TrySetResult();

    private void Post(Action raise) => MainQueue.Post(() =>
    {
        if (!_isEnded && _world == Statics.Generation) raise();
    });
}
