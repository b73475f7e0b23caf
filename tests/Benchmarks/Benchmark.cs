using System.Diagnostics;

namespace Starlume.Benchmarks;

/// <summary>Something that must stay within a limit, measured again and again.</summary>
/// <param name="Value">Does it once and tells the value.</param>
public sealed record Benchmark(string Name, double Limit, string Unit, Func<double> Value)
{
    /// <summary>Something that must be done within some milliseconds.</summary>
    public Benchmark(string name, double milliseconds, Action run) : this(name, milliseconds, "ms", () => Time(run)) { }

    /// <summary>The limit is the least that the value may be.</summary>
    public bool IsLeast { get; init; }

    private static double Time(Action run)
    {
        var start = Stopwatch.GetTimestamp();
        run();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}

/// <summary>The benchmarks of one part of the game; the program finds every class that implements it.</summary>
public interface IBenchmarks
{
    IEnumerable<Benchmark> All { get; }
}
