using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Starlume.SocketIo;

/// <summary>A WebSocket that carries whole text messages. Sending never waits: the messages are queued.</summary>
/// <param name="longestMessage">A peer that sends more bytes in one message is cut off.</param>
/// <param name="longestQueue">A peer that leaves more bytes unread is cut off.</param>
public sealed class TextSocket(WebSocket socket, int longestMessage, int longestQueue) : IDisposable
{
    private static readonly UTF8Encoding StrictUtf8 = new(false, throwOnInvalidBytes: true);
    private static readonly TimeSpan CloseLimit = TimeSpan.FromSeconds(2);

    /// <summary>What a queued message takes besides its bytes; pongs are short.</summary>
    private const int MessageOverhead = 32;

    private readonly Channel<byte[]> _queue = Channel.CreateUnbounded<byte[]>(new UnboundedChannelOptions { SingleReader = true });
    private readonly CancellationTokenSource _cut = new();
    private int _queued;
    private volatile bool _isClosing;

    /// <summary>Sends what is queued until <see cref="Close"/> or an error; run it beside the reading.</summary>
    public async Task RunSending()
    {
        try
        {
            await foreach (var message in _queue.Reader.ReadAllAsync(_cut.Token).ConfigureAwait(false))
            {
                await socket.SendAsync(message, WebSocketMessageType.Text, true, _cut.Token).ConfigureAwait(false);
                Interlocked.Add(ref _queued, -message.Length - MessageOverhead);
            }

            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, _cut.Token).ConfigureAwait(false);
        }
        catch (Exception exception) when (exception is WebSocketException or OperationCanceledException or IOException
            or ObjectDisposedException)
        {
            Cut();
        }
    }

    public void Send(byte[] message)
    {
        if (_isClosing || _cut.IsCancellationRequested) return;
        if (Interlocked.Add(ref _queued, message.Length + MessageOverhead) > longestQueue) Cut();
        else _queue.Writer.TryWrite(message);
    }

    /// <summary>The next message; null once the connection has ended, for whatever reason.</summary>
    public async Task<string?> Receive()
    {
        // No buffer is held while a peer is silent.
        var message = Array.Empty<byte>();
        try
        {
            var first = await socket.ReceiveAsync(Memory<byte>.Empty, _cut.Token).ConfigureAwait(false);
            if (first.MessageType != WebSocketMessageType.Text) return null;
            if (first.EndOfMessage) return "";
            message = ArrayPool<byte>.Shared.Rent(512);
            for (var length = 0; ;)
            {
                if (length == message.Length) Grow(ref message, length);
                var part = await socket.ReceiveAsync(message.AsMemory(length), _cut.Token).ConfigureAwait(false);
                if (part.MessageType != WebSocketMessageType.Text) return null;
                length += part.Count;
                if (length > longestMessage) return null;
                if (part.EndOfMessage) return StrictUtf8.GetString(message, 0, length);
            }
        }
        catch (Exception exception) when (exception is WebSocketException or OperationCanceledException or IOException
            or ObjectDisposedException or DecoderFallbackException)
        {
            return null;
        }
        finally
        {
            if (message.Length > 0) ArrayPool<byte>.Shared.Return(message);
        }
    }

    /// <summary>Ends the connection after what is queued has been sent, or after two seconds.</summary>
    public void Close()
    {
        // Another call would only put off the end.
        if (_isClosing) return;
        _isClosing = true;
        _queue.Writer.TryComplete();
        _cut.CancelAfter(CloseLimit);
    }

    /// <summary>Ends the connection at once.</summary>
    public void Cut() => _cut.Cancel();

    public void Dispose()
    {
        _cut.Cancel();
        socket.Dispose();
    }

    private static void Grow(ref byte[] buffer, int length)
    {
        var larger = ArrayPool<byte>.Shared.Rent(length * 2);
        buffer.AsSpan(0, length).CopyTo(larger);
        ArrayPool<byte>.Shared.Return(buffer);
        buffer = larger;
    }
}
