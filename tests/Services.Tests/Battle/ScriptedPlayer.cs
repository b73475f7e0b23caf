using System.Net;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Starlume.SocketIo;

namespace Starlume.Services.Tests;

/// <summary>
/// A battle player without a game, on a device of its own. It does what a test tells it, in real time:
/// <code>
/// using var host = await ScriptedPlayer.LogIn(server.EndPoint, "Ann");
/// using var guest = await ScriptedPlayer.LogIn(server.EndPoint, "Ben");
/// await host.CreateRoom();
/// await guest.JoinRoom(host.RoomId);
/// host.StartGame();
/// await ScriptedPlayer.Play(host, guest);          // both load the song and are ready
/// host.Score(120);
/// guest.Die(80);
/// var result = await guest.Expect(BattleMessage.Finished);
/// guest.Break();                                   // the connection is lost without a word
/// </code>
/// Tests of the game block on the tasks (".Wait()"); the game under test needs no frames for what it has already sent.
/// </summary>
public sealed class ScriptedPlayer : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(20);

    private readonly List<JsonObject> _messages = [];
    private readonly SocketClient _client;
    private readonly string _token;
    private readonly HttpMessageInvoker _route;
    private WebSocket? _socket;
    private int _read;
    private volatile bool _isOver;

    private ScriptedPlayer(IPEndPoint server, string name, string? token, string from)
    {
        Name = name;
        _token = token ?? RandomNumberGenerator.GetHexString(64);
        _route = new HttpMessageInvoker(ServerRoute.To(server, from));
        _client = new SocketClient(
            new SocketClientOptions(new Uri($"ws://{ServerRoute.Host}/socket.io/?EIO=4&transport=websocket")) { Open = Open });
        _client.On("message", message => _messages.Add(message!.AsObject()));
        _client.On("close", _ => IsClosed = true);
        _client.Connect();
        _ = Task.Run(Run);
    }

    public string Name { get; }

    /// <summary>The server's id of this player; empty before the login.</summary>
    public string Sid { get; private set; } = "";

    public string RoomId { get; private set; } = "";

    /// <summary>The server or the network ended the connection.</summary>
    public bool IsClosed { get; private set; }

    /// <summary>A new connection that has not logged in.</summary>
    public static async Task<ScriptedPlayer> Connect(IPEndPoint server, string name = "Ann", string? token = null,
        string from = "127.0.0.1")
    {
        var player = new ScriptedPlayer(server, name, token, from);
        await player.Until(() => player._client.IsConnected, "The connection").ConfigureAwait(false);
        return player;
    }

    /// <param name="id">Of an account; without one the player is a guest.</param>
    public static async Task<ScriptedPlayer> LogIn(IPEndPoint server, string name = "Ann", string? id = null, string? token = null,
        string from = "127.0.0.1")
    {
        var player = await Connect(server, name, token, from).ConfigureAwait(false);
        var answer = await player.Ask(BattleRequest.Login, player.Record(id)).ConfigureAwait(false);
        if ((int)answer["result_code"]! != 1) throw new InvalidOperationException($"{name} could not log in: {answer.ToJsonString()}");
        player.Sid = (string)answer["sid"]!;
        return player;
    }

    /// <summary>All of them load the song and get ready; returns when the game runs.</summary>
    public static async Task Play(params ScriptedPlayer[] players)
    {
        foreach (var player in players) await player.Expect(BattleMessage.GameStarts).ConfigureAwait(false);
        foreach (var player in players) player.Send(BattleRequest.Ready);
        foreach (var player in players) await player.Expect(BattleMessage.AllReady).ConfigureAwait(false);
    }

    /// <summary>What the player sends to log in.</summary>
    public JsonObject Record(string? id = null) => new()
    {
        ["type"] = (int)BattleRequest.Login,
        ["user_id"] = id ?? "UserId_" + RandomNumberGenerator.GetInt32(int.MaxValue),
        ["user_name"] = Name,
        ["elo"] = 1000,
        ["version"] = 1,
        ["maxReport"] = 3,
    };

    public async Task<BattleResult> CreateRoom(string password = "") =>
        await Enter(BattleRequest.CreateRoom, new() { ["room_name"] = Name + "'s room", ["password"] = password }).ConfigureAwait(false);

    public async Task<BattleResult> JoinRoom(string id, string password = "") =>
        await Enter(BattleRequest.JoinRoom, new() { ["unique_id"] = id, ["password"] = password }).ConfigureAwait(false);

    public void QuickMatch() => Send(BattleRequest.QuickMatch);

    public void StartGame() => Send(BattleRequest.StartGame);

    public void Score(int score) => Send(BattleRequest.Score, score);

    public void Die(int score) => Send(BattleRequest.Death, score);

    public Task<JsonObject> LeaveRoom() => Ask(BattleRequest.LeaveRoom, new JsonObject { ["unique_id"] = RoomId });

    /// <summary>The connection is lost without a word, as when a cable is pulled.</summary>
    public void Break()
    {
        _isOver = true;
        _socket?.Abort();
    }

    public void Dispose()
    {
        _isOver = true;
        lock (_client) _client.Dispose();
        _route.Dispose();
    }

    public void Send(BattleRequest type, JsonNode? data = null)
    {
        lock (_client) _client.Emit("request", Request(type, data));
    }

    /// <summary>Sends the text as it stands, whatever it does to the protocol.</summary>
    public Task SendRaw(string text) =>
        _socket!.SendAsync(System.Text.Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, CancellationToken.None);

    public async Task<JsonObject> Ask(BattleRequest type, JsonNode? data = null)
    {
        JsonObject? answer = null;
        lock (_client) _client.Emit("request", Request(type, data), answers => answer = answers![0]!.AsObject());
        await Until(() => answer != null, $"The answer to {type}").ConfigureAwait(false);
        return answer!;
    }

    /// <summary>Waits for the next message of that kind and skips those before it.</summary>
    public async Task<JsonObject> Expect(BattleMessage type)
    {
        JsonObject? found = null;
        await Until(
            () =>
            {
                while (found == null && _read < _messages.Count)
                    if ((int)_messages[_read++]["type"]! == (int)type) found = _messages[_read - 1];
                return found != null;
            },
            $"The message {type}").ConfigureAwait(false);
        return found!;
    }

    /// <summary>How many messages of that kind have come at all.</summary>
    public int Count(BattleMessage type)
    {
        lock (_client) return _messages.Count(message => (int)message["type"]! == (int)type);
    }

    /// <summary>The newest message of that kind; empty when there is none.</summary>
    public JsonObject Last(BattleMessage type)
    {
        lock (_client) return _messages.FindLast(message => (int)message["type"]! == (int)type) ?? [];
    }

    /// <summary>Whether the other one is in the room, as the server told it last.</summary>
    public bool Sees(ScriptedPlayer other)
    {
        const int left = 3;
        lock (_client)
        {
            var players = _messages.FindLast(message => message.ContainsKey("list_player_view"))?["list_player_view"]!.AsArray() ?? [];
            return players.Any(seat => (string)seat!["sid"]! == other.Sid && (int)seat["status"]! != left);
        }
    }

    public async Task Until(Func<bool> condition, string what)
    {
        for (var end = DateTime.UtcNow + Patience; ; await Task.Delay(2).ConfigureAwait(false))
        {
            lock (_client)
            {
                if (condition()) return;
                if (DateTime.UtcNow > end || (IsClosed && _isOver))
                    throw new TimeoutException(
                        $"{what} did not reach {Name}. Messages: {string.Join(", ", _messages.Select(message => (BattleMessage)(int)message["type"]!))}");
            }
        }
    }

    private static JsonObject Request(BattleRequest type, JsonNode? data)
    {
        var request = new JsonObject { ["type"] = (int)type };
        if (data != null) request["data"] = data;
        return request;
    }

    private async Task<BattleResult> Enter(BattleRequest type, JsonObject data)
    {
        var answer = await Ask(type, data).ConfigureAwait(false);
        if ((string?)answer["unique_id"] is { } id) RoomId = id;
        return (BattleResult)(int)answer["result_code"]!;
    }

    private async Task<WebSocket> Open(Uri url, CancellationToken cancel)
    {
        var socket = new ClientWebSocket();
        socket.Options.SetRequestHeader("X-Device-Token", _token);
        await socket.ConnectAsync(url, _route, cancel).ConfigureAwait(false);
        return _socket = socket;
    }

    private async Task Run()
    {
        for (; !_isOver; await Task.Delay(2).ConfigureAwait(false))
        {
            lock (_client) _client.Update();
        }
    }
}
