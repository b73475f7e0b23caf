using Starlume.Engine;

namespace Starlume.Benchmarks;

/// <summary>What players download.</summary>
public sealed class ContentBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            // The bundles count once, packed: the game never reads their sources.
            yield return new Benchmark("All songs, charts and pictures that ship", 100, "MB", static () =>
                MegabytesIn(Files.ContentFolder) - MegabytesIn(Path.Combine(Files.ContentFolder, "Bundles")));
        }
    }

    private static double MegabytesIn(string folder) =>
        new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length) / 1e6;
}
