using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Desktop;

/// <summary>Writes the log to the standard error stream, without the markup that only a log viewer shows.</summary>
internal static partial class ConsoleLog
{
    public static void Write(LogKind kind, string text, Exception? exception) => Console.Error.WriteLine($"{kind}: {Markup().Replace(text, "")}");

    [GeneratedRegex("</?(b|color)(=[^>]*)?>")]
    private static partial Regex Markup();
}
