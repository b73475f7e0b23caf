/*
 * Main parses the arguments, starts the server, opens its store and waits for SIGINT or SIGTERM.
 * When the arguments end in "--reset" and a name, it sets a new passphrase for that account
 * instead of waiting, and exits. The exit code is 0 after a normal stop or a reset, 1 when a file,
 * socket or database error ends the run, and 2 for arguments that Parse rejects or a reset that
 * finds no single account.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;

namespace Starlume.Services;

/// <summary>Runs the server on its own, for friends who share it with "--server HOST".</summary>
internal static class Program
{
    private const string Help = "starlume-server [--listen ADDRESS] [--port 6969] [--data FOLDER] [--content FOLDER] [--reset ACCOUNT]";
    private const int CannotStart = 1;
    private const int WrongUse = 2;

    private static async Task<int> Main(string[] arguments)
    {
        // It may run beside the server, and so takes another port.
        var reset = arguments is [.., "--reset", var name] ? name : null;
        // The port goes last because later options win: "--port 7000 --reset ann" is parsed as
        // "--port 7000 --port 0", which takes a free port.
        if (Parse(reset == null ? arguments : [.. arguments[..^2], "--port", "0"]) is not { } options)
        {
            Console.Error.WriteLine(Help);
            return WrongUse;
        }

        var stopped = new TaskCompletionSource();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        // Names the step under way, so that the one catch below can tell a failed start from an
        // unusable data folder.
        var problem = "The server cannot start";
        try
        {
            await using var server = await Server.Start(options);
            problem = $"The folder {options.DataFolder} cannot be used";
            server.Store.Open();
            if (reset != null)
            {
                var passphrase = server.Accounts.Reset(reset);
                Console.WriteLine(passphrase == null
                    ? $"There is no account {reset}, or two players share that name: then give the other name of this one."
                    : $"{reset} is signed out everywhere. The new passphrase: {passphrase}");
                return passphrase == null ? WrongUse : 0;
            }

            Console.WriteLine($"Listening on {server.EndPoint}; data in {options.DataFolder}. Ctrl+C stops.");
            await stopped.Task;
            return 0;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or SocketException or SqliteException)
        {
            Console.Error.WriteLine($"{problem}: {exception.Message}");
            return CannotStart;
        }

        void Stop(PosixSignalContext signal)
        {
            // Without this the runtime would end the process at once; now Main runs on and
            // disposes the server. A second signal finds the task completed, which TrySetResult
            // tolerates.
            signal.Cancel = true;
            stopped.TrySetResult();
        }
    }

    private static ServerOptions? Parse(string[] arguments)
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        ServerOptions? options = new(Path.Combine(home, "StarlumeServer"), FindContent())
        {
            Port = ServerOptions.DefaultPort,
            LogError = Console.Error.WriteLine,
        };
        // An option without its value leaves a last chunk of one element, which matches no pattern
        // and gives null, as do unknown names and ports above 65535.
        foreach (var pair in arguments.Chunk(2))
        {
            options = pair switch
            {
                ["--listen", var text] when IPAddress.TryParse(text, out var address) => options with { Address = address },
                ["--port", var text] when ushort.TryParse(text, out var port) => options with { Port = port },
                ["--data", { Length: > 0 } folder] => options with { DataFolder = folder },
                ["--content", { Length: > 0 } folder] => options with { ContentFolder = folder },
                _ => null,
            };
            if (options == null) return null;
        }

        return options;
    }

    /// <summary>Beside the program or in the source tree above it. The shared services also work without it.</summary>
    private static string FindContent()
    {
        // Walks up to the root of the drive and takes the nearest "content" that has a "Server"
        // folder, passing over others of that name. From "/src/app/bin" it looks in "bin", "app",
        // "src" and "/".
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "Server"))) return content;
        }

        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
