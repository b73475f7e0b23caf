using System.Diagnostics;
using System.Globalization;
using Starlume.Benchmarks;
using Starlume.Engine;

// Prints everything that has a limit: dotnet run -c Release --project tests/Benchmarks [words of a name]
// Each class runs in a process of its own, so that no row pays for the memory that earlier ones hold.
const string OneClass = "--class";
var classes = typeof(IBenchmarks).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(IBenchmarks)));
if (args is [OneClass, var name, ..])
{
    Print(classes.Single(type => type.Name == name), string.Join(' ', args[2..]));
    return;
}

Console.WriteLine($"| {"what",-64} | {"median",9} | {"99 %",9} | {"limit",9} |       |      |");
Console.WriteLine($"|{new string('-', 66)}|{new string('-', 10)}:|{new string('-', 10)}:|{new string('-', 10)}:|-------|------|");
foreach (var type in classes)
{
    using var process = Process.Start(Environment.ProcessPath!, [.. Self(), OneClass, type.Name, .. args]);
    process.WaitForExit();
    if (process.ExitCode != 0) Console.WriteLine($"{type.Name} failed with code {process.ExitCode}");
}

if (File.Exists("/proc/loadavg")
    && double.TryParse(File.ReadAllText("/proc/loadavg").Split(' ')[0], CultureInfo.InvariantCulture, out var load)
    && load > Environment.ProcessorCount)
    Console.WriteLine(
        $"The machine has {load:0} programs at work for {Environment.ProcessorCount} processors: times are longer than the game's own.");

// Started by "dotnet", a program has to name its own file.
static string[] Self() =>
    Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet" ? [typeof(IBenchmarks).Assembly.Location] : [];

static void Print(Type type, string wanted)
{
    Statics.Remember(typeof(World).Assembly, typeof(Zelltone.Tindra.REradiv).Assembly, typeof(Music.QVN.QVNSDK).Assembly,
        typeof(Starlume.ConfigManager).Assembly);
    // The log of what runs would stand between the rows.
    Console.SetError(TextWriter.Null);
    NativeHeap.ReturnLargeBlocks();
    var all = ((IBenchmarks)Activator.CreateInstance(type)!).All;
    foreach (var benchmark in all.Where(benchmark => benchmark.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)))
    {
        Measure(benchmark, seconds: 1);
        var values = Measure(benchmark, seconds: 3);
        var (median, high) = (values[values.Count / 2], values[(int)(values.Count * (benchmark.IsLeast ? 0.01 : 0.99))]);
        var verdict = high == benchmark.Limit || high < benchmark.Limit != benchmark.IsLeast ? "OK" : "OVER";
        Console.WriteLine(
            $"| {benchmark.Name,-64} | {median,9:0.###} | {high,9:0.###} | {benchmark.Limit,9:0.###} | {benchmark.Unit,-5} | {verdict,-4} |");
    }
}

static List<double> Measure(Benchmark benchmark, double seconds)
{
    var values = new List<double>();
    var all = Stopwatch.StartNew();
    do values.Add(benchmark.Value());
    while (all.Elapsed.TotalSeconds < seconds);
    values.Sort();
    return values;
}
