using System.Globalization;
using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Starlume.Engine;

/// <summary>The machine's description for reports. Where the system tells nothing, the architecture stands in.</summary>
public static partial class Device
{
    private const string BiosKey = @"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\BIOS";
    private const string ProcessorKey = @"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0";

    public static string Name => Environment.MachineName;
    public static string OperatingSystem => RuntimeInformation.OSDescription;
    public static int ProcessorCount => Environment.ProcessorCount;

    public static string Model => field ??= Registered(BiosKey, "SystemProductName")
        ?? SystemLine("/sys/devices/virtual/dmi/id/product_name", "") ?? $"Desktop {RuntimeInformation.OSArchitecture}";

    public static string Processor => field ??= Registered(ProcessorKey, "ProcessorNameString")
        ?? SystemLine("/proc/cpuinfo", "model name") ?? RuntimeInformation.OSArchitecture.ToString();

    /// <summary>0 where it is not known.</summary>
    public static int ProcessorMegahertz =>
        double.TryParse(Registered(ProcessorKey, "~MHz") ?? SystemLine("/proc/cpuinfo", "cpu MHz"), CultureInfo.InvariantCulture,
            out var rate) ? (int)rate : 0;

    private static string? Registered(string key, string name) =>
        System.OperatingSystem.IsWindows() ? Registry.GetValue(key, name, null)?.ToString()?.Trim() : null;

    /// <summary>The value of the first line of a system file that starts with a label; null if there is none.</summary>
    private static string? SystemLine(string file, string label)
    {
        try
        {
            var line = File.Exists(file) ? File.ReadLines(file).FirstOrDefault(line => line.StartsWith(label, StringComparison.Ordinal))
                : null;
            return line?[label.Length..].Trim('\t', ' ', ':') is { Length: > 0 } value ? value : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
