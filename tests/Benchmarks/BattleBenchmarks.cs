namespace Starlume.Benchmarks;

/// <summary>A lone battle server with 250 running rooms of four, all of whom send their score as often as the game does.</summary>
public sealed class BattleBenchmarks : IBenchmarks
{
    private const int Players = 1000;

    private int _turn;

    public IEnumerable<Benchmark> All
    {
        get
        {
            var server = new Lazy<LoadServer>(() => Task.Run(LoadServer.Start).Result);
            var players = new Lazy<LoadPlayer[]>(() => Task.Run(() => LoadPlayer.PlayTogether(server.Value.Address, Players)).Result);
            yield return new Benchmark("Battle server, 1,000 players: a score reaches the others", 50, "ms",
                () => Task.Run(() => Measure(players.Value)).Result);
            yield return new Benchmark("Battle server, 1,000 players: its memory", 300, "MB",
                () => players.Value.Length > 0 ? server.Value.Megabytes : 0);
        }
    }

    /// <summary>Milliseconds from one player's score to the last of the three others who see it.</summary>
    private async Task<double> Measure(LoadPlayer[] players)
    {
        var player = players[_turn = (_turn + 7) % Players];
        await Task.Delay(10);
        return await player.TimeScore(players);
    }
}
