/*
 * Times the reading of a table of 5,000 songs, whole and one step at a time, and the search for
 * songs by id. The benchmarks come from an iterator, so the setup between two of them runs when
 * the next one is asked for. The search therefore works on its own table, which replaces the one
 * that the loads put into ConfigManager.
 */
using System.Collections;
using Starlume.Game.Tests.Songs;

namespace Starlume.Benchmarks;

public sealed class SongBenchmarks : IBenchmarks
{
    private const int Songs = 5000;

    public IEnumerable<Benchmark> All
    {
        get
        {
            var text = SongTable.Of(Enumerable.Range(1, Songs).Select(SongTable.FullRow));
            yield return new Benchmark("5,000 songs load, all processor time", 150, () =>
            {
                for (var steps = Load(text); steps.MoveNext();)
                {
                }
            });
            // Kept between calls, so each call advances the same load by one step; the call that
            // finishes it also prepares the next.
            var frames = Load(text);
            yield return new Benchmark("5,000 songs load, one frame of it", 4, () =>
            {
                if (!frames.MoveNext())
                    frames = Load(text);
            });
            ConfigManager.Instance.configSongData = SongTable.Load([.. Enumerable.Range(1, Songs).Select(SongTable.FullRow)]);
            var id = 0;
            yield return new Benchmark("A song of 5,000 is found by its id, 1,000 times", 1, () =>
            {
                // id counts on across calls: 4,999 gives song 5,000, and 5,000 gives song 1 again.
                for (var i = 0; i < 1000; i++)
                    ConfigManager.Instance.configSongData.GetSongDataItemById(id++ % Songs + 1);
            });
        }
    }

    /// <summary>Reads the list as the start of the game does, and installs it in the frame after the last row.</summary>
    private static IEnumerator Load(string text)
    {
        var table = new ConfigSongData();
        for (var steps = table.ManualParseDataSequence(text, null); steps.MoveNext();)
            yield return null;
        ConfigManager.Instance.configSongData = table;
    }
}
