using System.Text;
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

    /// <summary>
    /// Throws a JsonException with the position. Of two members with the same name the last one wins. A member or list entry
    /// whose text is not valid Unicode is left out.
    /// </summary>
    public static JsonNode? Parse(string text)
    {
        using var document = JsonDocument.Parse(Encoding.UTF8.GetBytes(text), Options);
        return IsValid(document.RootElement) ? Copy(document.RootElement) : throw new JsonException("The text is not valid Unicode.");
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

    private static bool IsValid(JsonElement element) => element.ValueKind != JsonValueKind.String || CanDecode(element.GetString);

    /// <summary>The parser accepts an escaped lone surrogate and throws only when the text is asked for.</summary>
    private static bool CanDecode(Func<string?> decode)
    {
        try
        {
            decode();
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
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
                foreach (var member in element.EnumerateObject())
                    if (CanDecode(() => member.Name) && IsValid(member.Value)) members[member.Name] = Copy(member.Value);
                return members;
            case JsonValueKind.Array:
                var items = new JsonArray();
                foreach (var item in element.EnumerateArray().Where(IsValid)) items.Add(Copy(item));
                return items;
            default:
                return JsonValue.Create(element.Clone());
        }
    }
}
