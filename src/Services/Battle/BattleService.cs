/*
 * Runs each connection from handshake to end and carries requests between it and the hall. Serve
 * reads one message after another and hands it to Take, which answers protocol packets itself and
 * passes player requests on to the hall. Beside this loop a timer sends pings and counts them in
 * silentPings, which the loop sets back. The loop ends on a null message, a spent request
 * allowance or a false from Take.
 */
using System.Text;
using System.Text.Json.Nodes;
using Starlume.SocketIo;

namespace Starlume.Services;

/// <summary>
/// The battle server: socket.io over WebSockets at "/socket.io/". Players send "request" events and receive "message" events.
/// </summary>
internal sealed class BattleService(BattleHall hall, TimeProvider time)
{
    /// <summary>
    /// Any incoming message resets the count. With a tick every 10 s, the third in silence cuts the
    /// connection, 20 to 30 s after the last message.
    /// </summary>
    private const int MostSilentPings = 2;
    private const int LongestMessage = 16 * 1024;
    private const int LongestQueue = 256 * 1024;

    private static readonly TimeSpan PingInterval = TimeSpan.FromSeconds(10);
    /// <summary>
    /// Only told to the client; the server itself goes by MostSilentPings.
    /// </summary>
    private static readonly TimeSpan PingTimeout = TimeSpan.FromSeconds(15);
    /// <summary>
    /// Shared by all connections of the service and kept per caller; pongs use it up too.
    /// </summary>
    private readonly Limiter<Caller> _requests = new(time, atOnce: 600, perSecond: 30);

    private static readonly byte[] Ping = [(byte)EnginePacket.Ping];
    private static readonly byte[] Pong = [(byte)EnginePacket.Pong];

    public static void Map(Server server)
    {
        var hall = new BattleHall(server);
        var service = new BattleService(hall, server.Options.Time);
        server.Routes.MapGet("/socket.io", service.Serve);
        server.Stopping.Register(hall.Close);
    }

    private async Task Serve(HttpContext context)
    {
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }

        using var socket = new TextSocket(await context.WebSockets.AcceptWebSocketAsync(), LongestMessage, LongestQueue);
        var player = new BattlePlayer(Caller.Of(context), Limits.AddressOf(context), socket, time.Elapsed());
        var sending = socket.RunSending();
        // Sent before the player enters the hall, so that nothing from there can precede the
        // handshake.
        socket.Send(Handshake(player));
        hall.Enter(player);
        var silentPings = 0;
        await using var pings = time.CreateTimer(_ => KeepAlive(), null, PingInterval, PingInterval);
        try
        {
            while (await socket.Receive() is { } message)
            {
                Volatile.Write(ref silentPings, 0);
                if (!_requests.Take(player.Caller) || !Take(message, player, socket)) break;
            }
        }
        finally
        {
            // The player leaves first, so the hall stops counting on this connection; the sending
            // is awaited before the socket is disposed.
            hall.Leave(player);
            socket.Close();
            await sending;
        }

        void KeepAlive()
        {
            if (Interlocked.Increment(ref silentPings) > MostSilentPings) socket.Cut();
            else socket.Send(Ping);
        }
    }

    private static byte[] Handshake(BattlePlayer player)
    {
        var options = new JsonObject
        {
            ["sid"] = player.Sid,
            ["upgrades"] = new JsonArray(),
            ["pingInterval"] = (int)PingInterval.TotalMilliseconds,
            ["pingTimeout"] = (int)PingTimeout.TotalMilliseconds,
            ["maxPayload"] = LongestMessage,
        };
        return Encoding.UTF8.GetBytes(EnginePacket.Open + options.ToJsonString());
    }

    /// <summary>Returns false when the connection is to end.</summary>
    private bool Take(string message, BattlePlayer player, TextSocket socket)
    {
        switch (message)
        {
            case [EnginePacket.Pong, ..]:
                return true;
            case [EnginePacket.Ping, ..]:
                socket.Send(Pong);
                return true;
            // A packet that does not parse falls through to the default and ends the connection,
            // as an empty message does.
            case [EnginePacket.Message, ..] when SocketPacket.Parse(message.AsSpan(1)) is { } packet:
                // The hall handles a request even without an id, which only decides whether the
                // answer is sent. Events of other names are ignored.
                if (packet.Type == SocketPacketType.Connect)
                    socket.Send(new SocketPacket(SocketPacketType.Connect, new JsonObject { ["sid"] = player.Sid }).ToBytes());
                else if (packet is { EventName: "request", Argument: JsonObject request }
                    && hall.Handle(player, request) is { } answer && packet.Id is { } id)
                    socket.Send(SocketPacket.Ack(id, answer).ToBytes());
                return packet.Type != SocketPacketType.Disconnect;
            default:
                return false;
        }
    }
}
