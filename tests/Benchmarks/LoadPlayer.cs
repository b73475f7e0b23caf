/*
 * Plays the part of battle players against a running server and measures how fast it answers them.
 * LogIn opens a WebSocket, reads until the session id has come and only then starts Receive, the
 * one reader from there on. Receive answers pings, sends Ready when a room is given, and completes
 * what the other methods wait for: Playing, the answer for TimeAnswer, and the countdown that
 * TimeScore shares with the other players of a room. Each player holds one pending wait of each
 * kind, so calls of the same timing method must not overlap for one player.
 */
using System.Diagnostics;
using System.Net;
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Starlume.Services;
using Starlume.Services.Tests;
using Starlume.SocketIo;

namespace Starlume.Benchmarks;

/// <summary>A battle player who gets ready by itself and sends its score as often as the game does.</summary>
internal sealed class LoadPlayer
{
    private static readonly TimeSpan ScorePause = TimeSpan.FromSeconds(0.35);

    /// <summary>
    /// Without this option the code that awaits Playing could run inside Receive and hold up the
    /// reading of further messages.
    /// </summary>
    private readonly TaskCompletionSource _playing = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly TextSocket _socket;
    private string _sid = "";
    private int _score;
    /// <summary>
    /// Set by TimeScore and read by KeepScoring on another thread. While it is true the scoring
    /// loop goes on but sends nothing.
    /// </summary>
    private volatile bool _isTimed;
    /// <summary>
    /// Set by the TimeScore of another player in the room and cleared by this player's Receive, so
    /// that one player signals a countdown once.
    /// </summary>
    private (string Text, CountdownEvent Left)? _awaited;
    private TaskCompletionSource? _asked;

    private LoadPlayer(WebSocket socket) => _socket = new TextSocket(socket, 1 << 16, 1 << 20);

    public Task Playing => _playing.Task;

    private string Room { get; set; } = "";

    /// <summary>Returns when all of them play, in rooms of four.</summary>
    public static async Task<LoadPlayer[]> PlayTogether(IPEndPoint server, int count)
    {
        var players = new LoadPlayer[count];
        for (var i = 0; i < count; i++) players[i] = await LogIn(server, i);
        foreach (var player in players) player.Send(BattleRequest.QuickMatch);
        // All requests have to be out before the first wait: a room needs four players, so waiting
        // for one before the others had asked might not end.
        foreach (var player in players) await player.Playing;
        foreach (var player in players) _ = player.KeepScoring();
        return players;
    }

    public static async Task<LoadPlayer> LogIn(IPEndPoint server, int number)
    {
        var socket = new ClientWebSocket();
        // The number becomes 64 hexadecimal digits with leading zeros: player 10 gets 63 zeros and
        // an "a". Different numbers thus give different tokens.
        socket.Options.SetRequestHeader(Caller.TokenHeader, $"{number:x64}");
        var route = new HttpMessageInvoker(ServerRoute.To(server, LoadServer.AddressOf(number)));
        await socket.ConnectAsync(new Uri($"ws://{ServerRoute.Host}/socket.io/?EIO=4&transport=websocket"), route, CancellationToken.None);
        // A range of scores of its own, so that each score names its player.
        var player = new LoadPlayer(socket) { _score = number * 100_000 };
        _ = player._socket.RunSending();
        player._socket.Send("40"u8.ToArray());
        player.Send(BattleRequest.Login,
            new JsonObject { ["user_id"] = $"UserId_{number}", ["user_name"] = $"Player {number}", ["version"] = 1 }, id: 1);
        // "431" is a message (4) that acknowledges (3) the event sent with id 1, and the JSON
        // array starts behind these three characters. Other messages that come first are read and
        // dropped.
        while (player._sid.Length == 0)
        {
            var message = await player._socket.Receive() ?? throw new InvalidOperationException("The server hung up");
            if (message.StartsWith("431", StringComparison.Ordinal)) player._sid = (string)JsonNode.Parse(message[3..])![0]!["sid"]!;
        }

        // Started only after the loop above has ended, so that two readers never compete for one
        // socket.
        _ = player.Receive();
        return player;
    }

    public void Send(BattleRequest type, JsonNode? data = null, int? id = null) =>
        _socket.Send(SocketPacket.Event("request", new JsonObject { ["type"] = (int)type, ["data"] = data }, id).ToBytes());

    /// <summary>Milliseconds until the server has answered a request.</summary>
    public async Task<double> TimeAnswer()
    {
        var start = Stopwatch.GetTimestamp();
        // Has to stand before the request goes out, or a quick answer would complete the task of
        // an earlier call.
        _asked = new(TaskCreationOptions.RunContinuationsAsynchronously);
        Send(BattleRequest.RoomList, id: 2);
        await _asked.Task.WaitAsync(TimeSpan.FromSeconds(30));
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public async Task KeepScoring()
    {
        // A first pause of 0 to 349 ms spreads the players, who would otherwise all send at the
        // same moment.
        await Task.Delay(Random.Shared.Next((int)ScorePause.TotalMilliseconds));
        for (; ; await Task.Delay(ScorePause))
            if (!_isTimed) Send(BattleRequest.Score, Interlocked.Increment(ref _score));
    }

    public async Task<double> TimeScore(LoadPlayer[] all)
    {
        var others = all.Where(player => player != this && player.Room == Room).ToList();
        // In a full room of four the count is three. With nobody else in the room it is zero, and
        // the wait below returns at once.
        using var left = new CountdownEvent(others.Count);
        // The server may pass on a player's newest score alone.
        _isTimed = true;
        var score = Interlocked.Add(ref _score, 1000);
        // All listeners are set before the score is sent, so that none can miss it.
        foreach (var other in others) other._awaited = ($"\"score\":{score}", left);
        var start = Stopwatch.GetTimestamp();
        Send(BattleRequest.Score, score);
        // The wait blocks its thread, so it gets one from the pool while the receive loops carry
        // on.
        if (!await Task.Run(() => left.Wait(TimeSpan.FromSeconds(5)))) throw new InvalidOperationException("A score did not arrive");
        _isTimed = false;
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private async Task Receive()
    {
        while (await _socket.Receive() is { } message)
        {
            // The server pings with "2" and drops a client that does not reply with "3".
            if (message == "2") _socket.Send("3"u8.ToArray());
            else if (message.StartsWith("432", StringComparison.Ordinal)) _asked?.TrySetResult();
            else if (message.StartsWith("42[\"message\",{\"type\":4,", StringComparison.Ordinal))
            {
                Room = (string)JsonNode.Parse(message[2..])![1]!["unique_id"]!;
                Send(BattleRequest.Ready);
            }
            else if (message.StartsWith("42[\"message\",{\"type\":8", StringComparison.Ordinal)) _playing.TrySetResult();
            else if (_awaited is { } awaited && message.Contains(awaited.Text, StringComparison.Ordinal))
            {
                // Cleared before the signal: the last signal lets TimeScore return, and a next
                // call may then set a new text that a later clearing would wipe out.
                _awaited = null;
                awaited.Left.Signal();
            }
        }
    }
}
