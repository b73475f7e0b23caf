/*
 * Times how charts become levels. Two charts are written as text by LongChart and HardestChart,
 * once each and outside the timing, and Read turns them into notes. The third case generates a
 * level from a shipped analysis instead. Errors are thrown in all three, so a refused chart stops
 * the run and is not timed as a quick success.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Charts;

namespace Starlume.Benchmarks;

public sealed class ChartBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            var tenMinutes = LongChart();
            yield return new Benchmark("A chart of ten minutes with 10,000 notes is ready", 100, () => Read(tenMinutes));
            var hardest = HardestChart();
            yield return new Benchmark("The hardest chart that is not refused", 1000, () => Read(hardest));
            // Set up after the two chart benchmarks have been handed out, and disposed when the
            // enumeration moves past the last one.
            using var host = new Headless();
            var analysis = BuiltIn.Need<byte[]>("local_song/1_drunken_sailor.zelbp4");
            GlobalService.Instance.CurrentSongPlay = new ConfigSongDataItem();
            yield return new Benchmark("A level is generated from a song's analysis", 16.7, () => new MidiGeneratorNew(new ChartFeatures())
                .GenerateScoreVane(analysis, "0;0;0", "1;1;1", onError: error => throw new InvalidOperationException(error)));
        }
    }

    private static void Read(byte[] chart) => new MidiGeneratorNew(ChartReading.Everything).GenerateNotes(
        chart,
        new ConfigSongDataItem { str_SongClip = "0;200;400", str_SongSpeed = "1;1;1" },
        onError: error => throw new InvalidOperationException(error));

    /// <summary>Taps, holds, slides, pairs and companions at 120 beats a minute.</summary>
    private static byte[] LongChart()
    {
        // Note 5 becomes 99@285+120*80. Starts lie 57 apart, so a length of 300 reaches over the
        // next five starts, while 30 ends before the next.
        var notes = Enumerable.Range(0, 10_000).Select(
            i => $"{96 + i * 7 % 4}@{i * 57}+{(i % 10) switch { 0 => 300, 5 => 120, _ => 30 }}*{(i % 25 == 0 ? 110 : 80)}");
        var companions = Enumerable.Range(0, 100).Select(i => $"{84 + i % 4}@{i * 5000}+2000");
        return new ChartWriter("""{"noteTimeUnit":60}""").Notes("main", string.Join(' ', notes)).Notes("support",
            string.Join(' ', companions)).ToArray();
    }

    /// <summary>Every companion covers every note.</summary>
    private static byte[] HardestChart()
    {
        // The last companion starts at 9,989, before the first note at 10,000, and the first one
        // lasts until 30,000, after the last note has ended at 19,990.
        var companions = Enumerable.Range(0, 9_990).Select(i => $"{84 + i % 4}@{i}+30000");
        var notes = Enumerable.Range(0, 9_990).Select(i => $"{96 + i % 4}@{10_000 + i}+1");
        return new ChartWriter("""{"noteTimeUnit":90000}""").Notes("main", string.Join(' ', companions.Concat(notes))).ToArray();
    }
}
