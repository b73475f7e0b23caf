using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>Brings what one player sent into a range that every other player's game can read.</summary>
internal static class BoardValues
{
    public const int PageSize = 100;

    /// <summary>0 when the member is missing, negative or no number.</summary>
    public static double Amount(this JsonObject? record, string key) =>
        record?[key] is JsonValue value && value.TryGetValue(out double number) && double.IsFinite(number) ? Math.Max(0, number) : 0;

    public static int Whole(this JsonObject? record, string key, int most = int.MaxValue) => (int)Math.Min(most, record.Amount(key));

    public static bool Flag(this JsonObject record, string key) =>
        record[key] is JsonValue value && value.TryGetValue(out bool isOn) && isOn;

    /// <summary>Two letters in lower case, or empty.</summary>
    public static string Country(this JsonObject? record, string key) =>
        record.Text(key) is { Length: 2 } code && code.All(char.IsAsciiLetter) ? code.ToLowerInvariant() : "";
}
