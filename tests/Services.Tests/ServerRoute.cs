using System.Net;
using System.Net.Sockets;

namespace Starlume.Services.Tests;

/// <summary>
/// Leads the fixed names of the game to a server on loopback. All of 127.0.0.0/8 is this machine, so a test can come from many
/// addresses.
/// </summary>
public static class ServerRoute
{
    public const string Host = "shared.starlume.example";

    public static SocketsHttpHandler To(IPEndPoint server, string from = "127.0.0.1") => new()
    {
        UseProxy = false,
        ConnectCallback = async (_, cancel) => new NetworkStream(await Connect(server, from, cancel), ownsSocket: true),
    };

    public static async Task<Socket> Connect(IPEndPoint server, string from = "127.0.0.1", CancellationToken cancel = default)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Parse(from), 0));
            await socket.ConnectAsync(server, cancel).ConfigureAwait(false);
            return socket;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
