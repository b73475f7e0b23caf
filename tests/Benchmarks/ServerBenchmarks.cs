/*
 * Measures a server while one address loads it heavily, in three set-ups with a server process
 * each. Crowd puts 500 players into battles, starts an endless load and times single requests
 * beside it; FillWithSilence opens idle connections before a friend logs in; WriteForAMinute sends
 * large writes and leaves files and memory to be read. Each set-up is lazy, so it is built in the
 * first measurement that needs it, and rows with the same set-up share it. Repeat produces the
 * load for the first and the last of them.
 */
using System.Diagnostics;
using System.Net.Http.Json;
using System.Net.Sockets;
using System.Text.Json;
using System.Text.Json.Nodes;
using Starlume.Services.Tests;

namespace Starlume.Benchmarks;

/// <summary>What everybody else notices of one client that takes all it can get.</summary>
public sealed class ServerBenchmarks : IBenchmarks
{
    private const string Attacker = "127.0.0.1";
    private const int Connections = 64;
    private const string Passphrase = "four lanes of light";

    private const string Card = """{"typeScene":"normalResultScore","songName":"Ode to Joy","rawDataUser":[{}]}""";

    public IEnumerable<Benchmark> All
    {
        get
        {
            var crowd = new Lazy<Crowd>(() => Task.Run(Crowd.Gather).Result);
            const string busy = "Server, 500 in battles, one client takes all it can: ";
            yield return new Benchmark(busy + "an answer", 200, "ms", () => Task.Run(crowd.Value.TimeBattle).Result);
            yield return new Benchmark(busy + "a save", 200, "ms", () => Task.Run(crowd.Value.TimeSave).Result);

            var silent = new Lazy<LoadServer>(() => Task.Run(FillWithSilence).Result);
            var friends = 0;
            // The number grows with each login, so every measured friend is a new player with
            // another token.
            yield return new Benchmark("Server, one address has 2,000 silent connections: a friend joins", 200, () =>
                Task.Run(() => LoadPlayer.LogIn(silent.Value.Address, friends++)).Wait());

            var full = new Lazy<LoadServer>(() => Task.Run(WriteForAMinute).Result);
            yield return new Benchmark("Server, a client writes for a minute: its files", 200, "MB", () => full.Value.MegabytesOfFiles);
            yield return new Benchmark("Server, a client writes for a minute: its memory", 500, "MB", () => full.Value.MostMegabytes);
        }
    }

    private static async Task<LoadServer> FillWithSilence()
    {
        var server = await LoadServer.Start();
        for (var i = 0; i < 2000; i++) Silent.Add(await ServerRoute.Connect(server.Address, Attacker));
        return server;
    }

    /// <summary>
    /// A static list keeps the sockets reachable; otherwise the garbage collector could close them
    /// and free their places on the server.
    /// </summary>
    private static List<Socket> Silent { get; } = [];

    private static async Task<LoadServer> WriteForAMinute()
    {
        var server = await LoadServer.Start();
        var songs = Enumerable.Range(1, 5000).ToDictionary(id => $"{id}",
            _ => new { star = 6, crown = 3, score = int.MaxValue, scoreMult = int.MaxValue });
        var record = new string('a', 1_000_000);
        // The minute starts here. Repeat looks at the token only between requests, so those under
        // way are still finished.
        using var end = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        // The four kinds of request are a save of 1.8 million characters under a new id, a new
        // playlist of a million, a friend with 5,000 songs, and a feedback of 4,000. New ids make
        // the data grow instead of replacing earlier data.
        await Repeat(server, end.Token, (device, turn) => (turn % 4) switch
        {
            0 => Save(device, $"somebody {Guid.NewGuid()}", new { text = record + record[..800_000] }),
            1 => device.PutAsync($"storage/playlists/{Guid.NewGuid()}.json", new StringContent(record)),
            2 => Befriend(device),
            _ => device.PostAsync("spin-off-post-user-feedback",
                new FormUrlEncodedContent([new("game_id", "game"), new("feedback", record[..4000])])),
        });
        return server;

        async Task<HttpResponseMessage> Befriend(HttpClient device)
        {
            // The id that the server returns is needed for the save and for the query, so a
            // refused registration ends the turn here.
            var answer = await Register(device);
            if (!answer.IsSuccessStatusCode) return answer;
            var id = (await answer.Content.ReadFromJsonAsync<JsonObject>())!["user_id"];
            await Save(device, $"{id}", songs);
            return await device.PostAsJsonAsync("backend/functions/QueryLevelRankFriendsInParse", new { friends_id = new[] { id } });
        }
    }

    /// <summary>Over all connections at once, each time as another device.</summary>
    private static Task Repeat(LoadServer server, CancellationToken end, Func<HttpClient, int, Task<HttpResponseMessage>> request) =>
        Task.WhenAll(Enumerable.Range(0, Connections).Select(async connection =>
        {
            // Connections start at different turns, so that the kinds of request are mixed at any
            // moment: connection 5 starts with 5 % 4 = 1, a playlist.
            for (var turn = connection; !end.IsCancellationRequested; turn++)
            {
                try
                {
                    // A new client for each turn brings a new token and a new connection from the
                    // same address.
                    using var device = server.NewDevice(Attacker);
                    using var answer = await request(device, turn);
                }
                catch (HttpRequestException)
                {
                    // The server may hang up.
                }
            }
        }));

    private static Task<HttpResponseMessage> Register(HttpClient device) => device.PostAsync(
        "social/register", new FormUrlEncodedContent([new("name", Guid.NewGuid().ToString("N")[..20]), new("passphrase", Passphrase)]));

    /// <summary>
    /// The user data is JSON inside JSON: it is serialized to a string first, and that string
    /// becomes a field of the outer object.
    /// </summary>
    private static Task<HttpResponseMessage> Save(HttpClient device, string id, object songs, string function = "Login") =>
        device.PostAsync(
        "backend/functions/" + function, new StringContent(JsonSerializer.Serialize(new
        {
            user_data_raw = JsonSerializer.Serialize(new { facebook_id = id, device_id = id, new_song_data = songs }),
        })));

    private sealed class Crowd(LoadPlayer[] players, HttpClient friend)
    {
        private int _turn;

        public static async Task<Crowd> Gather()
        {
            var server = await LoadServer.Start();
            var players = await LoadPlayer.PlayTogether(server.Address, 500);
            var friend = server.NewDevice("127.0.0.2");
            (await Save(friend, "friend", new { })).EnsureSuccessStatusCode();
            // Not awaited and without an end, so the load goes on beside the measurements until
            // the program exits. Even turns register an account and odd ones share a result.
            _ = Repeat(server, CancellationToken.None, (device, turn) => turn % 2 == 0
                ? Register(device)
                : device.PostAsync("share/shareResult", new FormUrlEncodedContent([new("data", Card)])));
            return new(players, friend);
        }

        public async Task<double> TimeBattle()
        {
            // A pause between measurements, taken before the clock starts and therefore not
            // counted.
            await Task.Delay(10);
            // Steps of 7 through 500 players reach all of them before one repeats, since the two
            // numbers have no common divisor: 7, 14, up to 497, then 4.
            return await players[_turn = (_turn + 7) % players.Length].TimeAnswer();
        }

        /// <summary>
        /// The friend has an address of its own, apart from the load. A refused save throws, so
        /// that a quick refusal cannot pass as a good time.
        /// </summary>
        public async Task<double> TimeSave()
        {
            await Task.Delay(10);
            var start = Stopwatch.GetTimestamp();
            (await Save(friend, "friend", new { }, "UpdateUserData")).EnsureSuccessStatusCode();
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}
