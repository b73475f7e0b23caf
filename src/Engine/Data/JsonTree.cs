using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.Engine;

/// <summary>
/// JSON of unknown shape as a tree of <see cref="JsonNode"/>. Objects keep their members in source order and can be merged.
/// <see cref="JsonMapper"/> turns a tree into text, and a tree or a part of it into a record.
/// </summary>
public static class JsonTree
{
    private static readonly JsonDocumentOptions Options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Throws a JsonException with the position. Of two members with the same name the last one wins.</summary>
    public static JsonNode? Parse(string text)
    {
        using var document = JsonDocument.Parse(text, Options);
        return Copy(document.RootElement);
    }

    public static JsonObject ParseObject(string text) => Parse(text) as JsonObject ?? throw new JsonException("An object is expected.");

    /// <summary>
    /// Lays the changes over the target: objects are merged member by member, everything else is replaced as a whole, lists
    /// too. A null changes nothing.
    /// </summary>
    public static void Merge(this JsonObject target, JsonObject changes)
    {
        foreach (var (name, change) in changes)
        {
            if (change is JsonObject deeper && target[name] is JsonObject inner) inner.Merge(deeper);
            else if (change != null || !target.ContainsKey(name)) target[name] = change?.DeepClone();
        }
    }

    private static JsonNode? Copy(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Null:
                return null;
            case JsonValueKind.Object:
                var members = new JsonObject();
                foreach (var member in element.EnumerateObject()) members[member.Name] = Copy(member.Value);
                return members;
            case JsonValueKind.Array:
                var items = new JsonArray();
                foreach (var item in element.EnumerateArray()) items.Add(Copy(item));
                return items;
            default:
                return JsonValue.Create(element.Clone());
        }
    }
}
