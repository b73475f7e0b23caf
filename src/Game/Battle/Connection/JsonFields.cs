using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Mutiplayer;

/// <summary>
/// Reads members of a server's JSON into the fields of a record. An absent member leaves its field as it is, and so does one
/// of another kind: a field never breaks the rest of a message.
/// </summary>
internal static class JsonFields
{
    public static void Take(this JsonObject json, string key, ref string field)
    {
        if (json[key] is not JsonValue value) return;
        if (value.TryGetValue(out string? text)) field = text;
        else if (value.GetValueKind() == JsonValueKind.Number) field = value.ToJsonString();
    }

    /// <summary>Truncated towards zero.</summary>
    public static void Take(this JsonObject json, string key, ref int field) => field = json.Whole(key) ?? field;

    public static void Take(this JsonObject json, string key, ref float field) => field = (float?)json.Number(key) ?? field;

    public static void Take(this JsonObject json, string key, ref bool field)
    {
        if (json[key] is JsonValue value && value.TryGetValue(out bool flag)) field = flag;
    }

    /// <summary>Truncated towards zero; null when there is no such number.</summary>
    public static int? Whole(this JsonObject json, string key) => json.Number(key) is { } number ? (int)number : null;

    public static string? Text(this JsonObject json, string key)
    {
        var text = "";
        json.Take(key, ref text);
        return json[key] is JsonValue ? text : null;
    }

    private static double? Number(this JsonObject json, string key) =>
        json[key] is JsonValue value && value.GetValueKind() == JsonValueKind.Number
        && double.TryParse(value.ToJsonString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;
}
