using System.Diagnostics;
using Starlume.Benchmarks;
using Starlume.Engine;

// Prints how long everything takes that has a limit: dotnet run -c Release --project tests/Benchmarks [words of a name]
EngineLog.Written += static (_, _, _) => { };
var wanted = string.Join(' ', args);
var groups = typeof(IBenchmarks).Assembly.GetTypes()
    .Where(type => type.IsClass && type.IsAssignableTo(typeof(IBenchmarks)))
    .Select(type => (IBenchmarks)Activator.CreateInstance(type)!);

Console.WriteLine($"| {"what",-60} | {"median ms",9} | {"99 % ms",9} | {"limit ms",9} |      |");
Console.WriteLine($"|{new string('-', 62)}|{new string('-', 11)}|{new string('-', 11)}|{new string('-', 11)}|------|");
foreach (var benchmark in groups.SelectMany(group => group.All).Where(benchmark => benchmark.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)))
{
    Measure(benchmark, seconds: 1);
    var times = Measure(benchmark, seconds: 3);
    var (median, slow) = (times[times.Count / 2], times[(int)(times.Count * 0.99)]);
    var verdict = slow <= benchmark.LimitMilliseconds ? "OK" : "OVER";
    Console.WriteLine($"| {benchmark.Name,-60} | {median,9:0.000} | {slow,9:0.000} | {benchmark.LimitMilliseconds,9:0.###} | {verdict,-4} |");
}

static List<double> Measure(Benchmark benchmark, double seconds)
{
    var times = new List<double>();
    var all = Stopwatch.StartNew();
    do
    {
        var start = Stopwatch.GetTimestamp();
        benchmark.Run();
        times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }
    while (all.Elapsed.TotalSeconds < seconds);
    times.Sort();
    return times;
}
