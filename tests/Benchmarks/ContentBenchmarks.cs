using Starlume.Engine;

namespace Starlume.Benchmarks;

/// <summary>What players download.</summary>
public sealed class ContentBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            yield return new Benchmark("All songs, charts and pictures that ship", 100, "MB", static () =>
                new DirectoryInfo(Files.ContentFolder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length) / 1e6);
        }
    }
}
