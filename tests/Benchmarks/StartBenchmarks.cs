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
            yield return new Benchmark("The first screen after the start of the program", 1, "s", () => Start("s"));
            yield return new Benchmark("The memory that the program holds by then", 250, "MB", () => Start("MB"));
        }
    }

    private static double Start(string unit)
    {
        var root = Path.GetDirectoryName(Files.ContentFolder)!;
        var program = Path.Combine(root, "src", "Desktop", "bin", "Release", "net10.0", "starlume");
        var data = Directory.CreateTempSubdirectory("starlume-start-").FullName;
        string[] command = [program, "--data", data, "--frames", "1"];
        if (Environment.GetEnvironmentVariable("DISPLAY") == null && OperatingSystem.IsLinux())
            command = ["xvfb-run", "-a", "-s", "-screen 0 1280x1400x24", .. command];
        using var process = Process.Start(new ProcessStartInfo(command[0], command[1..]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        _ = process.StandardError.ReadToEndAsync();
        var report = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Directory.Delete(data, recursive: true);
        var number = Number(unit).Match(report);
        return number.Success ? double.Parse(number.Groups[1].ValueSpan, CultureInfo.InvariantCulture) : throw new InvalidDataException($"The program did not start: {report}");
    }

    private static Regex Number(string unit) => new($@"([\d.]+) {unit}\b");
}
