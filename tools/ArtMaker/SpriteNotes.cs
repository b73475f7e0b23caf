using System.Globalization;

namespace Starlume.ArtMaker;

/// <summary>What the pictures themselves cannot say, as the game reads it from "sprites.json" beside them.</summary>
static class SpriteNotes
{
    static readonly SortedDictionary<string, (float Height, float Width, bool Stands)> Notes = new(StringComparer.Ordinal);

    /// <param name="name">The picture's path.</param>
    /// <param name="height">Border above and below.</param>
    /// <param name="width">Border at the sides.</param>
    /// <param name="stands">Its pivot is the middle of its lower edge.</param>
    public static void Add(string name, float height, float width, bool stands)
    {
        lock (Notes) Notes[name] = (height, width, stands);
    }

    public static void Write()
    {
        foreach (var folder in Notes.GroupBy(note => Path.GetDirectoryName(note.Key)!))
        {
            var lines = folder.Select(entry =>
            {
                var (height, width, stands) = entry.Value;
                var parts = new List<string>();
                if (height > 0)
                    parts.Add(string.Create(CultureInfo.InvariantCulture, $"\"border\": [{width}, {height}, {width}, {height}]"));
                if (stands) parts.Add("\"pivot\": [0.5, 0]");
                return $"  \"{Path.GetFileName(entry.Key)}\": {{ {string.Join(", ", parts)} }}";
            });
            File.WriteAllText(Path.Combine(Program.Resources, folder.Key, "sprites.json"), "{\n" + string.Join(",\n", lines) + "\n}\n");
        }
    }
}
