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
        MainQueue.Install();
        // No long pauses of the collector while the player taps.
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        if (options.Data != null) Files.DataFolder = options.Data;
        FirstUse.Prepare();

        using var window = Window.TryOpen(options, out var reason);
        if (window == null)
        {
            Console.Error.WriteLine($"Starlume needs a display: {reason}");
            return NoDisplay;
        }

        using var sound = new SoundDevice();
        GameStart.Run();
        window.Run();
        World.Shutdown();
        return 0;
    }
}
