/*
 * Runs one session, from the command line to the exit code. Main passes a row of gates, the
 * arguments, the claim on the data folder and the window, and leaves early at the first that stays
 * shut. Then it joins sound, server and link to the world, and window.Run holds the thread until
 * the world quits or fails to start. The disposables end in reverse order: server, sound, window
 * and, last of all, the claim on the folder.
 */
using System.Runtime;
using System.Runtime.InteropServices;
using Starlume.Engine;

namespace Starlume.Desktop;

/// <summary>Starts the game: window and devices first, then the world.</summary>
internal static partial class Program
{
    /// <summary>
    /// Exit codes for whoever started the program. Help, a link handed over and a normal end all
    /// give 0.
    /// </summary>
    private const int WrongUse = 2;
    private const int NoDisplay = 3;
    private const int AlreadyRunning = 4;
    private const int FailedStart = 5;

    internal static int Main(string[] arguments)
    {
        // Looked for before parsing, so that a call for help wins even beside a wrong argument.
        if (arguments.Any(argument => argument is "--help" or "-h"))
        {
            UseConsole();
            Console.WriteLine(Options.Help);
            return 0;
        }

        if (Options.Parse(arguments, out var mistake) is not { } options)
        {
            UseConsole();
            Console.Error.WriteLine($"{mistake}{Environment.NewLine}{Options.Help}");
            return WrongUse;
        }

        // A run with a set number of frames prints its timings, so it needs the console as a
        // verbose one does.
        if (options.IsVerbose || options.Frames != null) UseConsole();
        ProgramCulture.Install();
        EngineLog.Written += new ConsoleLog(options.IsVerbose).Write;
        NativeHeap.ReturnLargeBlocks();
        MainQueue.Install();
        // No long pauses of the collector while the player taps.
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
        var folder = Path.GetFullPath(options.Data ?? Files.DefaultDataFolder);
        using var claim = DataFolderClaim.TryTake(folder);
        // With a link, this second start is only a messenger to the game that holds the folder.
        if (claim == null && options.Link != null)
        {
            LinkInbox.Leave(folder, options.Link);
            Console.WriteLine("Starlume is open already, and follows the link.");
            return 0;
        }

        if (claim == null)
        {
            Window.Warn($"Starlume is open already. Only one game at a time can use the data folder:\n{folder}", options);
            return AlreadyRunning;
        }

        FirstUse.Prepare();

        using var window = Window.TryOpen(options, out var reason);
        if (window == null)
        {
            Console.Error.WriteLine($"Starlume needs a display: {reason}");
            return NoDisplay;
        }

        // A claim can be held and still carry a write error; the game then goes on. The window is
        // open by now, so the message can belong to it.
        if (claim.WriteError != null) Window.Warn($"Your progress will not be kept.\n\n{claim.WriteError}", options);
        // Created after the window and so disposed before it, because the window's Dispose shuts
        // down all of SDL.
        using var sound = new SoundDevice();
        using var server = new HomeServer();
        ServiceLink.Connect(server.EndPoint, options.Server);
        window.FirstFrameShown += server.Start;
        if (options.Link != null) NotificationDeepLink.OpenLink(options.Link);
        GameStart.Run();
        window.Run();
        if (StartFailure.Message is { } failure)
        {
            // No shutdown: a half-started game must not save over the player's files.
            Window.Warn(failure, options);
            return FailedStart;
        }

        World.Shutdown();
        if (ProfileNotices.IsLossUntold)
            Window.Warn($"Some of your saved data could not be read. Damaged files were kept in:\n{folder}", options);
        // Asked after the shutdown, so that an error from the last save is told too.
        if (ProfileNotices.UntoldSaveError is { } error) Window.Warn($"Your latest progress could not be saved.\n\n{error}", options);
        return 0;
    }

    /// <summary>
    /// Windows gives a program with a window no console, not even that of the command that started it. Output that goes to a file
    /// or to another program stays there.
    /// </summary>
    private static void UseConsole()
    {
        const int ofParent = -1, output = -11, errors = -12;
        // One redirected stream is enough to leave both alone. The result is dropped: without a
        // parent console there is simply nowhere to print.
        if (OperatingSystem.IsWindows() && !IsRedirected(output) && !IsRedirected(errors)) _ = AttachConsole(ofParent);

        static bool IsRedirected(int stream)
        {
            const int file = 1, pipe = 3;
            return GetFileType(GetStdHandle(stream)) is file or pipe;
        }
    }

    [LibraryImport("kernel32.dll")]
    private static partial int AttachConsole(int process);

    [LibraryImport("kernel32.dll")]
    private static partial nint GetStdHandle(int stream);

    [LibraryImport("kernel32.dll")]
    private static partial int GetFileType(nint file);
}
