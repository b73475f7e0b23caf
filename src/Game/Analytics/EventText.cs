using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;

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
    public static string Json(IDictionary data)
    {
        var json = new StringBuilder("{", capacity: 512);
        foreach (DictionaryEntry entry in data)
        {
            if (json.Length > 1) json.Append(',');
            AppendQuoted(json, (string)entry.Key);
            json.Append(':');
            if (entry.Value is bool flag) json.Append(flag ? "true" : "false");
            else if (IsJsonLiteral(entry.Value)) json.Append(Of(entry.Value));
            else AppendQuoted(json, Of(entry.Value));
        }

        return json.Append('}').ToString();
    }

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

    private static bool IsJsonLiteral(object? value) => value switch
    {
        null or int or long => true,
        float number => float.IsFinite(number),
        double number => double.IsFinite(number),
        _ => false,
    };

    private static object? ValueOf(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Null => null,
        JsonValueKind.String => element.GetString(),
        JsonValueKind.True or JsonValueKind.False => element.GetBoolean(),
        JsonValueKind.Number => element.TryGetInt64(out var whole) ? whole : (object)element.GetDouble(),
        _ => element.Clone(),
    };

    private static void AppendQuoted(StringBuilder json, string text)
    {
        json.Append('"');
        foreach (var letter in text)
        {
            if (letter is '"' or '\\') json.Append('\\').Append(letter);
            else if (letter < ' ') json.Append("\\u").Append(((int)letter).ToString("x4", CultureInfo.InvariantCulture));
            else json.Append(letter);
        }

        json.Append('"');
    }
}
