namespace Starlume.Benchmarks;

/// <summary>Something that must be done within a limit.</summary>
public sealed record Benchmark(string Name, double LimitMilliseconds, Action Run);

/// <summary>The benchmarks of one part of the game; the program finds every class that implements it.</summary>
public interface IBenchmarks
{
    IEnumerable<Benchmark> All { get; }
}
