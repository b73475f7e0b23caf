/*
 * Starts the built program as a process of its own and measures it from outside. Three benchmarks
 * take a number from the report that the program prints before it ends; the fourth leaves it
 * running and reads its processor time. Each measurement makes a temporary data folder and fills
 * it with a first run, so that the measured start finds the data of an earlier one.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Benchmarks;

/// <summary>The built program, started in a window; where there is no display, in one that only exists in memory.</summary>
public sealed class StartBenchmarks : IBenchmarks
{
    private const string Screen = "1280x1400x24";

    private static bool LacksDisplay => OperatingSystem.IsLinux() && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));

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
        // This report is dropped; the run is there for the data it leaves behind.
        Run(data);
        var report = Run(data);
        Directory.Delete(data, recursive: true);
        // The first group of the pattern is the number. The invariant culture keeps the point as
        // the decimal sign whatever the machine's settings are.
        return Regex.Match(report, pattern) is { Success: true } number
            ? double.Parse(number.Groups[1].ValueSpan, CultureInfo.InvariantCulture)
            : throw new InvalidDataException($"The program did not start: {report}");
    }

    private static string ProgramPath =>
        Path.Combine(Path.GetDirectoryName(Files.ContentFolder)!, "src", "Desktop", "bin", "Release", "net10.0", "starlume");

    /// <summary>The processor time of the whole program over five seconds, once its start is well over.</summary>
    private static double IdleShare()
    {
        var data = Directory.CreateTempSubdirectory("starlume-idle-").FullName;
        Run(data);
        var start =
            new ProcessStartInfo(ProgramPath, ["--data", data, "--cpu"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        // Not xvfb-run: the measured process has to be the program itself.
        using var server = LacksDisplay
            ? Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", Screen]) { RedirectStandardOutput = true })
            : null;
        // Xvfb chooses a free display and writes its number once it is ready, so ReadLine also
        // keeps the program from starting too early.
        if (server != null) start.Environment["DISPLAY"] = ":" + server.StandardOutput.ReadLine();
        using var process = Process.Start(start)!;
        _ = process.StandardError.ReadToEndAsync();
        try
        {
            var span = TimeSpan.FromSeconds(5);
            // Waits 15 seconds (three times 5), which lets the start pass and shows that the
            // program stays open.
            if (process.WaitForExit(span * 3)) throw new InvalidDataException("The program ended by itself.");
            var before = process.TotalProcessorTime;
            Thread.Sleep(span);
            process.Refresh();
            // One second of processor time within the five gives 20; several busy cores can exceed
            // 100.
            return 100 * (process.TotalProcessorTime - before) / span;
        }
        finally
        {
            process.Kill();
            // The program has to be gone before its data folder is deleted.
            process.WaitForExit();
            server?.Kill();
            Directory.Delete(data, recursive: true);
        }
    }

    private static string Run(string data)
    {
        string[] command = [ProgramPath, "--data", data, "--frames", "1"];
        if (LacksDisplay) command = ["xvfb-run", "-a", "-s", "-screen 0 " + Screen, .. command];
        using var process =
            Process.Start(new ProcessStartInfo(command[0], command[1..]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // Standard error is drained alongside, because a program that fills an unread pipe blocks,
        // and ReadToEnd would then wait forever.
        _ = process.StandardError.ReadToEndAsync();
        var report = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return report;
    }
}
