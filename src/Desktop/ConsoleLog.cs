using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Desktop;

/// <summary>Writes the log to the standard error stream, without the markup that only a log viewer shows.</summary>
/// <param name="isVerbose">Also writes what a healthy run logs: information, and the game's tagged warnings ("offline", "new
/// player").</param>
internal sealed partial class ConsoleLog(bool isVerbose)
{
    public void Write(LogKind kind, string text, Exception? exception)
    {
        var isRoutine = kind == LogKind.Info || (kind == LogKind.Warning && text.StartsWith("<b><color", StringComparison.Ordinal));
        if (isVerbose || !isRoutine) Console.Error.WriteLine($"{kind}: {Markup().Replace(text, "")}");
    }

    [GeneratedRegex("</?(b|color)(=[^>]*)?>")]
    private static partial Regex Markup();
}
