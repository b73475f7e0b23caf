using System.Globalization;
using System.Text.Json;
using ZelAnalytics;

namespace Starlume;

/// <summary>The parameters of events as text.</summary>
public static class EventText
{
    public static string Of(object? value) => value switch
    {
        null => "null",
        IFormattable formattable => formattable.ToString(null, CultureInfo.InvariantCulture),
        _ => value.ToString() ?? "null",
    };

    /// <summary>A JSON object. Written by hand, because the serializer's first use of a type would stall a frame of play.</summary>
    public static string Json<T>(Dictionary<string, T> data) =>
        Utils.JSONObject(data.Select(static entry => (entry.Key, (string?)JsonOf(entry.Value))));

    /// <summary>Reads a JSON object into texts, numbers, flags and nulls; returns null when the text is not one.</summary>
    public static Dictionary<string, object>? ParseJson(string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            if (document.RootElement.ValueKind != JsonValueKind.Object) return null;
            var data = new Dictionary<string, object>();
            foreach (var member in document.RootElement.EnumerateObject()) data[member.Name] = ValueOf(member.Value)!;
            return data;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>Removes login, query and fragment from every address in the text: that is where tokens and signatures travel.</summary>
    public static string WithoutSecrets(string text)
    {
        const string schemeEnd = "://";
        if (!text.Contains(schemeEnd, StringComparison.Ordinal)) return text;
        var words = text.Split(' ');
        for (var i = 0; i < words.Length; i++)
        {
            var word = words[i];
            var scheme = word.IndexOf(schemeEnd, StringComparison.Ordinal);
            if (scheme < 0) continue;
            var host = scheme + schemeEnd.Length;
            var address = word[host..].Split('?')[0].Split('#')[0];
            var login = address.Split('/')[0].LastIndexOf('@');
            words[i] = word[..host] + address[(login + 1)..];
        }

        return string.Join(' ', words);
    }

    private static string JsonOf(object? value) => value switch
    {
        bool flag => flag ? "true" : "false",
        null or int or long => Of(value),
        float number when float.IsFinite(number) => Of(value),
        double number when double.IsFinite(number) => Of(value),
        _ => Utils.JSONSerializeString(Of(value)),
    };

    private static object? ValueOf(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Null => null,
        JsonValueKind.String => element.GetString(),
        JsonValueKind.True or JsonValueKind.False => element.GetBoolean(),
        JsonValueKind.Number => element.TryGetInt64(out var whole) ? whole : (object)element.GetDouble(),
        _ => element.Clone(),
    };
}
