using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>What the actions of this run did, kept in memory for testers.</summary>
public static class ActionSystemLogs
{
    private static StringBuilder? _text;
    private static string? _cached;

    public static void Log(string entry)
    {
        _text ??= new StringBuilder();
        _text.Append($"\n\n{Clock.Now}:   {entry}");
        _cached = null;
    }

    public static string CurrentLogs() => _cached ??= _text?.ToString() ?? "";
}
