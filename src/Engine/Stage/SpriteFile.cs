using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Starlume.Engine;

/// <summary>
/// Creates sprites from shipped pictures. Borders and pivots come from "sprites.json" in the same folder, by file name:
/// { "card": { "border": [24, 24, 24, 24], "pivot": [0.5, 0] } }, the border as left, bottom, right, top in points.
/// </summary>
internal static partial class SpriteFile
{
    public const string NotesFile = "sprites.json";

    private static readonly ConcurrentDictionary<string, Dictionary<string, Note>> Notes = new();

    private sealed record Note(float[]? Border, float[]? Pivot);

    public static Sprite Read(string file) => Create(Texture.FromFile(file), Notes.GetOrAdd(Path.GetDirectoryName(file)!, ReadNotes));

    /// <summary>For a picture from a bundle, with the notes file of its folder if there is one.</summary>
    public static Sprite FromBundle(Texture texture, byte[]? notes) =>
        Create(texture, notes == null ? [] : Parse(AssetDecoder.Text(notes)));

    private static Dictionary<string, Note> Parse(string json) =>
        JsonSerializer.Deserialize<Dictionary<string, Note>>(json, JsonSerializerOptions.Web) ?? [];

    private static Sprite Create(Texture texture, Dictionary<string, Note> notes)
    {
        var name = PlainName(texture.Name, out var density);
        var note = notes.GetValueOrDefault(name);
        return new Sprite(
            texture,
            pivot: note?.Pivot is [var x, var y] ? new Vector2(x, y) : null,
            density: density,
            border: note?.Border is [var left, var bottom, var right, var top] ? new Border(left, bottom, right, top) : default)
        {
            Name = name,
        };
    }

    /// <summary>The name without a suffix such as "@2x", which gives the pixels per point.</summary>
    public static string PlainName(string name, out float density)
    {
        var mark = DensityMark().Match(name);
        density = mark.Success ? int.Parse(mark.Groups[1].ValueSpan) : 1;
        return mark.Success ? name[..mark.Index] : name;
    }

    private static Dictionary<string, Note> ReadNotes(string folder)
    {
        var file = Path.Combine(folder, NotesFile);
        if (!File.Exists(file)) return [];
        try
        {
            return Parse(File.ReadAllText(file));
        }
        catch (JsonException exception)
        {
            EngineLog.Error($"{file}: {exception.Message}");
            return [];
        }
    }

    [GeneratedRegex("@([1-4])x$")]
    private static partial Regex DensityMark();
}
