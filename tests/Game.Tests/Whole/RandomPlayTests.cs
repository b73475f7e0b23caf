using Starlume.Engine;

namespace Starlume.Game.Tests.Whole;

/// <summary>A player without sense or aim neither breaks the game nor gets lost in it, whatever its services do.</summary>
public sealed class RandomPlayTests
{
    /// <summary>How many frames each case runs; a hundred thousand take some minutes.</summary>
    private const string LengthVariable = "STARLUME_RANDOM_FRAMES";

    /// <summary>Added to the seeds, for other players.</summary>
    private const string SeedVariable = "STARLUME_RANDOM_SEED";

    private const int VisitFrames = 2000;

    /// <summary>
    /// Fewer visits say nothing about memory: what was opened first fills caches, and the menus' music takes up to forty megabytes.
    /// </summary>
    private const int LeastVisits = 20;

    private const double MayGrow = 10;

    [Theory]
    [InlineData(1, ServiceFault.None)]
    [InlineData(2, ServiceFault.Stopped)]
    [InlineData(3, ServiceFault.Slow)]
    public void Any_input_leaves_a_way_home_and_no_trace(int seed, ServiceFault fault)
    {
        var frames = Number(LengthVariable, otherwise: VisitFrames);
        seed += Number(SeedVariable, otherwise: 0);
        var random = new Random(seed);
        using var game = LocalServices.StartGame(fault);
        game.Expect("Bundle error");
        var player = new RandomPlayer(game, seed);
        var megabytes = new List<double>();
        while (player.Frames < frames)
        {
            for (var end = player.Frames + VisitFrames; player.Frames < end;)
            {
                player.Act();
                Check(game.Host.Errors.Count == 0, string.Join(Environment.NewLine, game.Host.Errors));
                // A confirmed quit is a restart; so is a game that was killed.
                if (!World.QuitRequested && random.Next(400) > 0) continue;
                // The start has tests of its own; with silent services it takes long.
                LocalServices.Fault = ServiceFault.None;
                game.Restart(kill: !World.QuitRequested);
                LocalServices.Fault = fault;
            }

            Check(player.GoHome(), "The player is lost.");
            Check(PlayerDataService.Instance.GetCoin() >= 0 && PlayerDataService.Instance.GetRuby() >= 0, "A balance is negative.");
            lock (game.Host.Log) game.Host.Log.Clear();
            megabytes.Add(GC.GetTotalMemory(forceFullCollection: true) / 1e6);
        }

        var third = megabytes.Count / 3;
        var isSteady = megabytes.Count < LeastVisits || megabytes[(2 * third)..].Min() < megabytes[third..(2 * third)].Min() + MayGrow;
        Check(isSteady, $"Memory grows: {string.Join(" ", megabytes.Select(size => $"{size:0}"))} MB.");

        void Check(bool isRight, string problem) =>
            Assert.True(isRight, $"Seed {seed}, {player.Frames} frames: {problem}{Environment.NewLine}{player.Story}");
    }

    private static int Number(string variable, int otherwise) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), out var number) ? number : otherwise;
}
