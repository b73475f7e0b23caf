using System.Diagnostics;
using System.Net;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json.Nodes;
using Starlume.Services;
using Starlume.SocketIo;

namespace Starlume.Benchmarks;

/// <summary>A lone battle server with 250 running rooms of four, all of whom send their score as often as the game does.</summary>
public sealed class BattleBenchmarks : IBenchmarks
{
    private const int Players = 1000;
    private static readonly TimeSpan ScorePause = TimeSpan.FromSeconds(0.35);

    public IEnumerable<Benchmark> All
    {
        get
        {
            var battle = new Lazy<Battle>(() => Task.Run(Battle.Start).Result);
            yield return new Benchmark("Battle server, 1,000 players: a score reaches the others", 50, "ms", () => Task.Run(battle.Value.Measure).Result);
            yield return new Benchmark("Battle server, 1,000 players: its memory", 300, "MB", () => battle.Value.Megabytes);
        }
    }

    private sealed class Battle(Process server, LoadPlayer[] players)
    {
        private int _turn;

        public double Megabytes
        {
            get
            {
                server.Refresh();
                return server.WorkingSet64 / 1e6;
            }
        }

        public static async Task<Battle> Start()
        {
            var data = Directory.CreateTempSubdirectory("starlume-battle-");
            var program = Path.Combine(AppContext.BaseDirectory, "starlume-server.dll");
            var server = Process.Start(new ProcessStartInfo("dotnet", [program, "--port", "0", "--data", data.FullName]) { RedirectStandardOutput = true })!;
            AppDomain.CurrentDomain.ProcessExit += (_, _) =>
            {
                server.Kill();
                server.WaitForExit();
                data.Delete(recursive: true);
            };
            var address = IPEndPoint.Parse((await server.StandardOutput.ReadLineAsync())!.Split(' ', ';')[2]);
            var players = new LoadPlayer[Players];
            for (var i = 0; i < Players; i++) players[i] = await LoadPlayer.LogIn(address, i);
            foreach (var player in players) player.Send(BattleRequest.QuickMatch);
            foreach (var player in players) await player.Playing;
            foreach (var player in players) _ = player.KeepScoring();
            return new Battle(server, players);
        }

        /// <summary>Milliseconds from one player's score to the last of the three others who see it.</summary>
        public async Task<double> Measure()
        {
            var player = players[_turn = (_turn + 7) % Players];
            await Task.Delay(10);
            return await player.TimeScore(players);
        }
    }

    private sealed class LoadPlayer
    {
        private readonly TaskCompletionSource _playing = new(TaskCreationOptions.RunContinuationsAsynchronously);
        private readonly TextSocket _socket;
        private string _sid = "";
        private int _score;
        private volatile bool _isTimed;
        private (string Text, CountdownEvent Left)? _awaited;

        private LoadPlayer(WebSocket socket) => _socket = new TextSocket(socket, 1 << 16, 1 << 20);

        public Task Playing => _playing.Task;

        private string Room { get; set; } = "";

        public static async Task<LoadPlayer> LogIn(IPEndPoint server, int number)
        {
            var socket = new ClientWebSocket();
            socket.Options.Proxy = null;
            socket.Options.SetRequestHeader(Caller.TokenHeader, $"{number:x64}");
            await socket.ConnectAsync(new Uri($"ws://{server}/socket.io/?EIO=4&transport=websocket"), CancellationToken.None);
            // A range of scores of its own, so that each score names its player.
            var player = new LoadPlayer(socket) { _score = number * 100_000 };
            _ = player._socket.RunSending();
            player._socket.Send("40"u8.ToArray());
            player.Send(BattleRequest.Login, new JsonObject { ["user_id"] = $"UserId_{number}", ["user_name"] = $"Player {number}", ["version"] = 1 }, id: 1);
            while (player._sid.Length == 0)
            {
                var message = await player._socket.Receive() ?? throw new InvalidOperationException("The server hung up");
                if (message.StartsWith("431", StringComparison.Ordinal)) player._sid = (string)JsonNode.Parse(message[3..])![0]!["sid"]!;
            }

            _ = player.Receive();
            return player;
        }

        public void Send(BattleRequest type, JsonNode? data = null, int? id = null) =>
            _socket.Send(SocketPacket.Event("request", new JsonObject { ["type"] = (int)type, ["data"] = data }, id).ToBytes());

        public async Task KeepScoring()
        {
            await Task.Delay(Random.Shared.Next((int)ScorePause.TotalMilliseconds));
            for (; ; await Task.Delay(ScorePause))
                if (!_isTimed) Send(BattleRequest.Score, Interlocked.Increment(ref _score));
        }

        public async Task<double> TimeScore(LoadPlayer[] all)
        {
            var others = all.Where(player => player != this && player.Room == Room).ToList();
            using var left = new CountdownEvent(others.Count);
            // The server may pass on a player's newest score alone.
            _isTimed = true;
            var score = Interlocked.Add(ref _score, 1000);
            foreach (var other in others) other._awaited = ($"\"score\":{score}", left);
            var start = Stopwatch.GetTimestamp();
            Send(BattleRequest.Score, score);
            if (!await Task.Run(() => left.Wait(TimeSpan.FromSeconds(5)))) throw new InvalidOperationException("A score did not arrive");
            _isTimed = false;
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        private async Task Receive()
        {
            while (await _socket.Receive() is { } message)
            {
                if (message == "2") _socket.Send("3"u8.ToArray());
                else if (message.StartsWith("42[\"message\",{\"type\":4,", StringComparison.Ordinal))
                {
                    Room = (string)JsonNode.Parse(message[2..])![1]!["unique_id"]!;
                    Send(BattleRequest.Ready);
                }
                else if (message.StartsWith("42[\"message\",{\"type\":8", StringComparison.Ordinal)) _playing.TrySetResult();
                else if (_awaited is { } awaited && message.Contains(awaited.Text, StringComparison.Ordinal))
                {
                    _awaited = null;
                    awaited.Left.Signal();
                }
            }
        }
    }
}
