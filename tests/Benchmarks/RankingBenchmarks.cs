/*
 * Measures how long a server with 100,000 ranked players needs to return the top of a board and
 * the rank of its last player. StartServer runs the server inside this process, fills its store
 * and returns a client for it, and Ask sends one request and unpacks the rows. The rows entered
 * there and the check in All belong together: the check relies on player0 being last.
 */
using System.Net.Http.Json;
using System.Text.Json.Nodes;
using Starlume.Engine;
using Starlume.Services;

namespace Starlume.Benchmarks;

/// <summary>The player boards of a crowded server, asked over loopback as the Ranks tab asks.</summary>
public sealed class RankingBenchmarks : IBenchmarks
{
    private const int Players = 100_000;
    private const string Board = "leaderboard:com.ovn.popshimmer:global:highest:star_crown";

    public IEnumerable<Benchmark> All
    {
        get
        {
            // The server is filled when the first value is measured, and later values use the same
            // one.
            var client = new Lazy<HttpClient>(StartServer);
            yield return new Benchmark("Leaderboard of 100,000 players: the top 100 and the last player's rank", 20, () =>
            {
                var (top, own) = (Ask(client.Value, ""), Ask(client.Value, "&firebaseId=player0"));
                if (top.Count != 100 || (int)own[0]!["rank"]! != Players) throw new InvalidOperationException("The board is wrong");
            });
        }
    }

    private static JsonArray Ask(HttpClient client, string query) =>
        Task.Run(() => client.GetFromJsonAsync<JsonObject>($"ranking/spin-off/leaderboards?key={Board}{query}")).Result!["body"]!.AsArray();

    private static HttpClient StartServer()
    {
        var data = Directory.CreateTempSubdirectory("starlume-ranking-");
        var server =
            Task.Run(() => Server.Start(new ServerOptions(data.FullName, Files.ContentFolder) { LimitFactor = int.MaxValue })).Result;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            // The store has to be closed before the folder that holds its data is deleted.
            server.Store.Dispose();
            data.Delete(recursive: true);
        };
        // One transaction for all rows: a commit for each would make the filling far slower.
        server.Store.Transaction(() =>
        {
            for (var i = 0; i < Players; i++)
            {
                // Only player0 has 0 stars, which puts it in last place. The others get 1 to 300,
                // evenly mixed: player 1 has 7919 % 300 + 1 = 120 and player 2 has 239. The
                // largest product, about 792 million, still fits an int.
                var (id, stars) = ("player" + i, i == 0 ? 0 : 1 + i * 7919 % 300);
                server.Store.Execute($"INSERT INTO board_users VALUES ({id}, {id}, 'avatar_1', 'de', {id})");
                server.Boards.Submit(Board, id, stars * 10000, new JsonObject { ["star"] = stars });
            }

            return true;
        });
        var client = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri($"http://{server.EndPoint}/") };
        client.DefaultRequestHeaders.Add(Caller.TokenHeader, new string('a', 64));
        client.DefaultRequestHeaders.Host = ServerOptions.Hosts[1];
        return client;
    }
}
