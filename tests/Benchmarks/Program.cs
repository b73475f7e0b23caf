using System.Diagnostics;
using System.Globalization;
using Starlume.Benchmarks;
using Starlume.Engine;

// Prints everything that has a limit: dotnet run -c Release --project tests/Benchmarks [words of a name]
Statics.Remember(typeof(World).Assembly, typeof(Zelltone.Tindra.REradiv).Assembly, typeof(Music.QVN.QVNSDK).Assembly, typeof(Starlume.ConfigManager).Assembly);
// The log of what runs would stand between the rows.
Console.SetError(TextWriter.Null);
NativeHeap.ReturnLargeBlocks();
var wanted = string.Join(' ', args);
var groups = typeof(IBenchmarks).Assembly.GetTypes()
    .Where(type => type.IsClass && type.IsAssignableTo(typeof(IBenchmarks)))
    .Select(type => (IBenchmarks)Activator.CreateInstance(type)!);

Console.WriteLine($"| {"what",-64} | {"median",9} | {"99 %",9} | {"limit",9} |       |      |");
Console.WriteLine($"|{new string('-', 66)}|{new string('-', 10)}:|{new string('-', 10)}:|{new string('-', 10)}:|-------|------|");
foreach (var benchmark in groups.SelectMany(group => group.All).Where(benchmark => benchmark.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)))
{
    Measure(benchmark, seconds: 1);
    var values = Measure(benchmark, seconds: 3);
    var (median, high) = (values[values.Count / 2], values[(int)(values.Count * 0.99)]);
    var verdict = high <= benchmark.Limit ? "OK" : "OVER";
    Console.WriteLine($"| {benchmark.Name,-64} | {median,9:0.###} | {high,9:0.###} | {benchmark.Limit,9:0.###} | {benchmark.Unit,-5} | {verdict,-4} |");
}

if (File.Exists("/proc/loadavg") && double.TryParse(File.ReadAllText("/proc/loadavg").Split(' ')[0], CultureInfo.InvariantCulture, out var load) && load > Environment.ProcessorCount)
    Console.WriteLine($"The machine has {load:0} programs at work for {Environment.ProcessorCount} processors: times are longer than the game's own.");

static List<double> Measure(Benchmark benchmark, double seconds)
{
    var values = new List<double>();
    var all = Stopwatch.StartNew();
    do values.Add(benchmark.Value());
    while (all.Elapsed.TotalSeconds < seconds);
    values.Sort();
    return values;
}
