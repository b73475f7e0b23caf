using SkiaSharp;

namespace Starlume.Engine;

/// <summary>The shipped icons by name: outlines in a box of 256 by 256, from "icons.txt".</summary>
internal static class Icons
{
    public const float Box = 256;

    [KeptAcrossWorlds] private static Dictionary<string, SKPath>? _paths;

    public static SKPath Get(string name)
    {
        _paths ??= Read(BuiltIn.Need<string>("icons"));
        if (_paths.TryGetValue(name, out var path)) return path;
        EngineLog.Error($"There is no icon '{name}'.");
        // Told once.
        return _paths[name] = new SKPath();
    }

    private static Dictionary<string, SKPath> Read(string table) =>
        table.Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => line.Split('\t'))
            .ToDictionary(cells => cells[0], cells => SKPath.ParseSvgPathData(cells[1]) ?? throw new FormatException($"The icon '{cells[0]}' has no outline."));
}
