using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Benchmarks;

/// <summary>The built program, started in a window; where there is no display, in one that only exists in memory.</summary>
public sealed class StartBenchmarks : IBenchmarks
{
    public IEnumerable<Benchmark> All
    {
        get
        {
            yield return new Benchmark("The logo after the start of the program", 1, "s", () => Start(@"logo after ([\d.]+)"));
            yield return new Benchmark("A returning player's home takes input", 6, "s", () => Start(@"screen after ([\d.]+)"));
            yield return new Benchmark("The memory that the program holds by then", 250, "MB", () => Start(@"(\d+) MB"));
            yield return new Benchmark("The idle home, drawn by the processor, of one core", 10, "%", IdleShare);
        }
    }

    /// <summary>Returns a number from the report of a second start in the same data folder.</summary>
    private static double Start(string pattern)
    {
        var data = Directory.CreateTempSubdirectory("starlume-start-").FullName;
        Run(data);
        var report = Run(data);
        Directory.Delete(data, recursive: true);
        return Regex.Match(report, pattern) is { Success: true } number
            ? double.Parse(number.Groups[1].ValueSpan, CultureInfo.InvariantCulture)
            : throw new InvalidDataException($"The program did not start: {report}");
    }

    private static string ProgramPath =>
        Path.Combine(Path.GetDirectoryName(Files.ContentFolder)!, "src", "Desktop", "bin", "Release", "net10.0", "starlume");

    /// <summary>The processor time of the whole program over five seconds, once its start is well over. Needs a display.</summary>
    private static double IdleShare()
    {
        var data = Directory.CreateTempSubdirectory("starlume-idle-").FullName;
        Run(data);
        using var process = Process.Start(new ProcessStartInfo(ProgramPath, ["--data", data, "--cpu"]))!;
        var span = TimeSpan.FromSeconds(5);
        if (process.WaitForExit(span * 3)) return double.NaN;
        var before = process.TotalProcessorTime;
        Thread.Sleep(span);
        process.Refresh();
        var used = process.TotalProcessorTime - before;
        process.Kill();
        process.WaitForExit();
        Directory.Delete(data, recursive: true);
        return 100 * used / span;
    }

    private static string Run(string data)
    {
        string[] command = [ProgramPath, "--data", data, "--frames", "1"];
        if (Environment.GetEnvironmentVariable("DISPLAY") == null && OperatingSystem.IsLinux())
            command = ["xvfb-run", "-a", "-s", "-screen 0 1280x1400x24", .. command];
        using var process = Process.Start(new ProcessStartInfo(command[0], command[1..]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        _ = process.StandardError.ReadToEndAsync();
        var report = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return report;
    }
}
