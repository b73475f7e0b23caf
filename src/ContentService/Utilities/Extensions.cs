using System.Globalization;
using System.Net.Http.Headers;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Builds query strings and reads response headers.</summary>
public static class QVNExtensionMethods
{
    /// <summary>Appends the pair as it is, without escaping. A pair with an empty key or value is skipped.</summary>
    public static string AddQuery(this string url, string? queryKey, string? queryValue) =>
        string.IsNullOrEmpty(queryKey) || string.IsNullOrEmpty(queryValue)
            ? url
            : $"{url}{(url.Contains('?') ? '&' : '?')}{queryKey}={queryValue}";

    /// <summary>The header's first value, or an empty string.</summary>
    public static string GetHeader(this HttpResponseHeaders headers, string key) =>
        headers.NonValidated.TryGetValues(key, out var values) ? values.FirstOrDefault("") : "";

    public static string Get_StringValue(this HttpResponseHeaders headers, string key) => headers.GetHeader(key);

    public static int Get_IntValue(this HttpResponseHeaders headers, string key) =>
        int.TryParse(headers.GetHeader(key), CultureInfo.InvariantCulture, out var value) ? value : 0;

    public static bool Get_BoolValue(this HttpResponseHeaders headers, string key) =>
        bool.TryParse(headers.GetHeader(key), out var value) && value;
}

/// <summary>Markup for log lines.</summary>
public static class StringExtension
{
    public static string ToColor(this string text, Color color) => $"<color=#{uint.RotateLeft(color.ToPixel(), 8):X8}>{text}</color>";
}

/// <summary>Turns records into event parameters.</summary>
public static class DictionaryExtension
{
    /// <summary>The record's JSON as a map, in the order of its fields.</summary>
    public static Dictionary<string, object?> ToDictionary<T>(T record) =>
        JsonMapper.General.Read<Dictionary<string, object?>>(JsonMapper.General.Write<object?>(record));
}
