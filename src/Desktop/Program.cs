using System.Globalization;
using System.Runtime;
using Starlume.Engine;

namespace Starlume.Desktop;

/// <summary>Starts the game: window and devices first, then the world.</summary>
internal static class Program
{
    private const int WrongUse = 2;
    private const int NoDisplay = 3;

    private static int Main(string[] arguments)
    {
        if (Options.Parse(arguments, out var mistake) is not { } options)
        {
            Console.Error.WriteLine($"{mistake}{Environment.NewLine}{Options.Help}");
            return WrongUse;
        }

        // Dates and numbers in files and messages rely on it.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture =
            CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo("en-US");
        EngineLog.Written += ConsoleLog.Write;
        NativeHeap.ReturnLargeBlocks();
        MainQueue.Install();
        // No long pauses of the collector while the player taps.
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        var lostFolder = OpenData(options.Data);
        FirstUse.Prepare();

        using var window = Window.TryOpen(options, out var reason);
        if (window == null)
        {
            Console.Error.WriteLine($"Starlume needs a display: {reason}");
            return NoDisplay;
        }

        if (lostFolder != null) window.Warn($"Your progress will not be kept: {lostFolder}");
        using var sound = new SoundDevice();
        GameStart.Run();
        window.Run();
        World.Shutdown();
        return 0;
    }

    /// <summary>Where the player's folder cannot be had, a passing one takes its place, and the answer says why.</summary>
    private static string? OpenData(string? chosen)
    {
        try
        {
            Files.DataFolder = chosen ?? Files.DataFolder;
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Files.DataFolder = Directory.CreateTempSubdirectory("starlume-").FullName;
            return exception.Message;
        }
    }
}
