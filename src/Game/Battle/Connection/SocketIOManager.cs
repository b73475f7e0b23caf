using System.Collections;
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Starlume;
using Starlume.Engine;
using Starlume.SocketIo;

namespace Mutiplayer;

/// <summary>
/// The game's one connection to the battle server: the login, the room that the player is in, and an event for everything
/// that the server tells. Screens use it through a <see cref="ClientHandler"/>.
/// </summary>
public sealed partial class SocketIOManager : SingletonMonoDontDestroy<SocketIOManager>
{
    /// <summary>Preference of the testers: 1 takes their second server.</summary>
    internal const string TestServerKey = "gm_battle_mode";

    /// <summary>A test, whose seconds pass in no time, waits this long for the server.</summary>
    private static readonly TimeSpan AnswerLimit = TimeSpan.FromSeconds(5);

    private TaskCompletionSource? _opening;

    public SocketClient? client { get; private set; }

    public ConfigSocketClient m_config { get; private set; } = new();

    public bool isInit { get; private set; }

    /// <summary>The room that the player is in, or null. A message may come before the answer that brings the room.</summary>
    public RoomServerData? Room { get; set; }

    /// <summary>The server's id of this connection; empty when the player is not logged in.</summary>
    public string sid { get; set; } = "";

    public MutiplayerMode mode { get; private set; }

    public bool isLogin { get; set; }

    public override void OnCreate() => TestInit();

    public override void OnFrame() => client?.Update();

    public override void OnDestroy() => Close();

    /// <summary>Takes the default settings.</summary>
    public void TestInit() => Initialize(new ConfigSocketClient());

    public void Initialize(ConfigSocketClient config)
    {
        if (isInit) return;
        if (Prefs.GetInt(TestServerKey) == 1) config.url = config.url.Replace(":6969", ":6968");
        m_config = config;
        isInit = true;
    }

    /// <summary>Connects unless there is a connection already; the kind of match is noted in any case.</summary>
    public void Connect(MutiplayerMode mode)
    {
        client ??= Create();
        this.mode = mode;
        if (client.IsConnected) return;
        Unregister();
        client.On("open", OnOpen);
        client.On("message", OnMessage);
        client.On("error", OnError);
        client.On("close", OnClose);
        client.Connect();
        _opening ??= Expect();
    }

    /// <summary>Ends the connection, and with it the login and the room.</summary>
    public void Close()
    {
        if (client == null) return;
        Unregister();
        client.Close();
        client = null;
        Opened();
        isLogin = false;
        Room = null;
        sid = "";
    }

    public bool IsConnected() => isInit && client is { IsConnected: true };

    /// <summary>Sends the record itself, without an envelope. Like all requests it is dropped while there is no connection.</summary>
    public void Emit(IBaseRequest request) => Emit(request.ToJsonObject());

    public void Emit(JsonObject payload)
    {
        if (IsConnected()) client!.Emit("request", payload);
    }

    public void Emit(JsonObject payload, Action<ResponseType, JsonObject> callback) =>
        Ask(payload, answer => callback((ResponseType)(answer.Whole("result_code") ?? 0), answer));

    public void Emit<T>(JsonObject payload, Action<T> callback) where T : IBaseResponse, new() => Ask(payload, answer =>
    {
        var response = new T();
        response.AppendJsonObject(answer);
        callback(response);
    });

    public void Emit<T>(IBaseRequest request, Action<T> callback) where T : IBaseResponse, new() =>
        Emit(new JsonObject { ["type"] = request.type, ["data"] = request.ToJsonObject() }, callback);

    /// <summary>Asks whether the network can be reached.</summary>
    public IEnumerator CheckInternetConnection(Action<bool> callback) =>
        Node.GetOrAdd<PingInternetConnected>().CheckInternetConnection(callback);

    private static async Task<WebSocket> OpenSocket(Uri url, CancellationToken cancel)
    {
        var socket = new ClientWebSocket();
        await socket.ConnectAsync(url, Network.Client, cancel);
        return socket;
    }

    /// <summary>Counts as background work until the answer comes, so that a test waits for it.</summary>
    private static TaskCompletionSource Expect()
    {
        var answer = new TaskCompletionSource();
        Background.Run(async () =>
        {
            await answer.Task.WaitAsync(AnswerLimit).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            return true;
        });
        return answer;
    }

    private SocketClient Create() => new(new SocketClientOptions(new Uri(m_config.url))
    {
        Open = OpenSocket,
        CheckInterval = TimeSpan.FromSeconds(m_config.reconnectDelay),
        AckExpiration = TimeSpan.FromSeconds(m_config.ackExpirationTime),
        PingInterval = TimeSpan.FromSeconds(m_config.pingInterval),
        PingTimeout = TimeSpan.FromSeconds(m_config.pingTimeout),
    });

    private void Ask(JsonObject payload, Action<JsonObject> answered)
    {
        if (!IsConnected()) return;
        var expected = Expect();
        client!.Emit("request", payload, answers =>
        {
            expected.TrySetResult();
            if (answers is JsonArray and [JsonObject answer, ..]) answered(answer);
        });
    }

    private void Opened()
    {
        _opening?.TrySetResult();
        _opening = null;
    }

    private void Unregister()
    {
        client!.Off("open", OnOpen);
        client.Off("message", OnMessage);
        client.Off("error", OnError);
        client.Off("close", OnClose);
    }
}
