/*
 * Times a frame of game logic without drawing it, and counts the bytes it allocates, first with
 * tiles alone and then with the coin bonus on top. The board is built from templates and given an
 * endless-seeming level, then autoplayed until it is full. All four cases step the same running
 * game, so the bonus stays on once it has been started. Checks in between throw when the board
 * does not carry the load that the names promise.
 */
using Starlume.Engine;

namespace Starlume.Benchmarks;

/// <summary>The board with 40 tiles on it, all of them hit as they come.</summary>
public sealed class GameplayBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            using var host = new Headless();
            // 100,000 notes at 0.15 seconds each last 15,000 seconds, so the song does not run out
            // while frames are measured.
            const int notes = 100_000;
            const float distance = 0.15f;
            Template.Find("Gameplay/Board").Build();
            Template.Find("Gameplay/Extras").Build();
            var game = GamePlayCore.Instance;
            Template.Find("Gameplay/Tiles").Build().Need<TileSet>().Apply(game);
            game.Setup(new Level(
                new ConfigSongDataItem { str_SongClip = "0", str_SongSpeed = "1", beginDistanceBySecond = 700 },
                new Chart([.. Enumerable.Range(0, notes).Select(Note)], [], TickPerTile: 0, BeatsPerMinute: 120),
                new AudioClip("silence", new float[(int)(notes * distance)], 1, 1)));
            game.MaxActiveTiles = 40;
            game.isAutoplay = true;
            // The boosters are set before the start of the game and are checked further down,
            // where four shields and a multiplier of 2 must be left.
            game.shield!.BoostedShields = 4;
            game.CheckShieldGameplay();
            ABTestManager.Instance.ABTestNextEvolution.isUsingMultiplier = true;
            MultiplierSystem.Instance.BoostedMultiplier = 1;
            game.StartGame();
            // Gives the board time to fill; fewer or more than 40 tiles would make the figures
            // meaningless.
            host.Run(20);
            if (game.activeTiles.Count != 40) throw new InvalidOperationException($"{game.activeTiles.Count} tiles are on the board.");
            yield return new Benchmark("A frame of game logic with 40 tiles on the board", 0.5, () => host.Step());
            yield return new Benchmark("Such a frame allocates", 0, "bytes", () =>
            {
                // Counts this thread's allocations alone; what other threads allocate in the
                // meantime is left out.
                var before = GC.GetAllocatedBytesForCurrentThread();
                host.Step();
                return GC.GetAllocatedBytesForCurrentThread() - before;
            });

            // A bonus that outlasts the measurement
            ConfigManager.Instance.configsFrb = new GameConfigFirebase { song_reward_progression = { coin_per_song = notes } };
            ConfigManager.Instance.configsFrb.defaultConfig.endLoopBonusConfig.enable = true;
            var bonus = game._endLoopBonusControl!;
            bonus.CheckAndInitBonusTiles();
            bonus.StartBonusTime();
            bonus.SetupBonusTiles(game.LaneX(0), game.top.WorldPosition.Y);
            host.Run(5);
            // Run after the bonus has begun, so it also shows that no shield was used up by then.
            if (MultiplierSystem.Instance.TotalMultiplier != 2 || game.shield.realremainShield != 4)
                throw new InvalidOperationException("The boosters are off.");
            if (bonus.activeTiles.Count == 0) throw new InvalidOperationException("No coins are on the board.");
            yield return new Benchmark("Such a frame with the coin bonus on top", 0.5, () => host.Step());
            yield return new Benchmark("Such a frame between two tapped coins allocates", 0, "bytes", () =>
            {
                // A tap costs a message and a sound.
                while (true)
                {
                    // The sum changes when a coin is tapped in the step. Such a frame is dropped
                    // and another is stepped, until one passes without a coin and its bytes are
                    // returned.
                    var (coins, before) = (EndLoopBonusControl.numCoin + Counter.coin_collected, GC.GetAllocatedBytesForCurrentThread());
                    host.Step();
                    var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
                    if (coins == EndLoopBonusControl.numCoin + Counter.coin_collected) return bytes;
                }
            });

            // Note 2 appears at 0.3 seconds with midiTimeOn 960. Both times are equal, as the
            // song's speed is 1.
            static NoteData Note(int i) =>
                new()
                {
                    timeAppear = i * distance,
                    timeAppearScaleApplied = i * distance,
                    noteOrder = i,
                    indexTrack = 1,
                    midiTimeOn = i * 480,
                };
        }
    }
}
