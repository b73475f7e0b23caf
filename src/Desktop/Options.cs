using System.Globalization;
using System.Net;
using Starlume.Services;

namespace Starlume.Desktop;

/// <summary>The options of the command line.</summary>
/// <param name="Size">Of the window; otherwise it fits the display.</param>
/// <param name="Data">Folder of the player's files.</param>
/// <param name="Frames">Quits this many frames after the first screen could be read, and tells when that was.</param>
/// <param name="Screenshot">File for a picture of the last frame.</param>
/// <param name="WithoutGpu">Draws on the processor, as where there is no graphics driver.</param>
internal sealed record Options(
    (int Width, int Height)? Size = null, string? Data = null, int? Frames = null, string? Screenshot = null, bool WithoutGpu = false)
{
    /// <summary>Prints the whole log, not only what went wrong.</summary>
    public bool IsVerbose { get; init; }

    /// <summary>The server that friends share; otherwise the game's own answers for everything.</summary>
    public DnsEndPoint? Server { get; init; }

    /// <summary>A link to follow once the game has started.</summary>
    public string? Link { get; init; }

    public const string Help = """
        Usage: starlume [options]
          --data FOLDER          folder of the saved game and the settings (also the variable STARLUME_DATA)
          --server HOST[:PORT]   the server for everything that friends share
          --link URL             follow a link, such as a shared playlist or starlume://open?PlaySong=103
          --size 720x1280        size of the window
          --cpu                  draw without the graphics card
          --frames N             quit N frames after the first screen, and show no message boxes
          --screenshot FILE.png  with --frames: save the last frame
          --verbose              print the whole log, not only what went wrong
          --help                 show this text
        """;

    public static Options? Parse(string[] arguments, out string mistake)
    {
        var options = new Options();
        mistake = "";
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            if (name is "--cpu" or "--verbose")
            {
                options = name == "--cpu" ? options with { WithoutGpu = true } : options with { IsVerbose = true };
                continue;
            }

            var value = i + 1 < arguments.Length ? arguments[++i] : "";
            var read = name switch
            {
                "--size" when value.Split('x') is [var width, var height] && Number(width) is { } w
                    && Number(height) is { } h => options with { Size = (w, h) },
                "--data" when value.Length > 0 => options with { Data = value },
                "--server" when Address(value) is { } server => options with { Server = server },
                "--link" when value.Length > 0 => options with { Link = value },
                "--frames" when Number(value) is { } frames => options with { Frames = frames },
                "--screenshot" when value.Length > 0 => options with { Screenshot = value },
                _ => null,
            };
            if (read == null)
            {
                mistake = $"'{name} {value}'".Replace(" '", "'") + " is not understood.";
                return null;
            }

            options = read;
        }

        return options;
    }

    private static DnsEndPoint? Address(string text) =>
        Uri.TryCreate("tcp://" + text, UriKind.Absolute, out var uri) && uri is { IdnHost.Length: > 0, PathAndQuery: "/", UserInfo: "" }
            ? new DnsEndPoint(uri.IdnHost, uri.Port > 0 ? uri.Port : ServerOptions.DefaultPort)
            : null;

    private static int? Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number is > 0 and < 100_000 ? number : null;
}
