/*
 * Looks up icon outlines in a table that is parsed when first needed and then kept. Get returns
 * the shared path itself, so a caller that wants to transform it has to copy it first, and must
 * not dispose it.
 */
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>The shipped icons by name: outlines in a box of 256 by 256, from "icons.txt".</summary>
internal static class Icons
{
    public const float Box = 256;

    [KeptAcrossWorlds] private static Dictionary<string, SKPath>? _paths;
    [KeptAcrossWorlds] private static readonly SKPath Empty = new();
    private static readonly HashSet<string> Reported = [];
    private static readonly Dictionary<string, string> Replacements = [];

    private static Dictionary<string, SKPath> Paths => _paths ??= Read(BuiltIn.Need<string>("icons"));

    /// <summary>
    /// Replacements are not considered here, only names in the table.
    /// </summary>
    public static bool Has(string name) => Paths.ContainsKey(name);

    public static void Replace(string name, string other) => Replacements[name] = other;

    public static SKPath Get(string name)
    {
        // Only one step is followed: with a replaced by b and b by c, asking for a gives b.
        name = Replacements.GetValueOrDefault(name, name);
        if (Paths.TryGetValue(name, out var path)) return path;
        // Add is true only the first time, so a missing icon that is drawn every frame is logged
        // once.
        if (Reported.Add(name)) EngineLog.Error($"There is no icon '{name}'.");
        return Empty;
    }

    /// <summary>
    /// Each line is a name, a tab and SVG path data; a repeated name or a line without a tab
    /// throws.
    /// </summary>
    private static Dictionary<string, SKPath> Read(string table) =>
        table.Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => line.Split('\t'))
            .ToDictionary(cells => cells[0],
                cells => SKPath.ParseSvgPathData(cells[1]) ?? throw new FormatException($"The icon '{cells[0]}' has no outline."));
}
