using System.Net.WebSockets;

namespace Starlume.SocketIo;

/// <summary>Where and how a <see cref="SocketClient"/> connects.</summary>
public sealed record SocketClientOptions(Uri Url)
{
    /// <summary>Connects the WebSocket, with whatever headers and routes the program needs.</summary>
    public Func<Uri, CancellationToken, Task<WebSocket>> Open { get; init; } = static async (url, cancel) =>
    {
        var socket = new ClientWebSocket();
        await socket.ConnectAsync(url, cancel).ConfigureAwait(false);
        return socket;
    };

    /// <summary>How often the server pings, unless its handshake says otherwise.</summary>
    public TimeSpan PingInterval { get; init; } = TimeSpan.FromSeconds(25);

    /// <summary>A server that is later with its ping than this is taken for lost.</summary>
    public TimeSpan PingTimeout { get; init; } = TimeSpan.FromSeconds(60);

    /// <summary>How often the client looks whether the server is silent.</summary>
    public TimeSpan CheckInterval { get; init; } = TimeSpan.FromSeconds(5);

    /// <summary>An unanswered request is forgotten after this time.</summary>
    public TimeSpan AckExpiration { get; init; } = TimeSpan.FromMinutes(30);

    /// <summary>In bytes; a server that sends more is cut off.</summary>
    public int LongestMessage { get; init; } = 1 << 20;

    public TimeProvider Time { get; init; } = TimeProvider.System;
}
