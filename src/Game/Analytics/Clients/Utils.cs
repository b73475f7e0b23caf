using System.Globalization;
using System.Net;
using System.Text;
using Starlume.Engine;

namespace ZelAnalytics;

/// <summary>How our analytics server wants its values: compact JSON in ASCII, form-encoded.</summary>
public static class Utils
{
    public static readonly DateTime EPOCH_TIME = DateTime.UnixEpoch;

    /// <summary>In seconds since 1970 UTC.</summary>
    public static double GetCurrentTime() => (Clock.UtcNow - EPOCH_TIME).TotalSeconds;

    public static string EscapeURL(string? text) => WebUtility.UrlEncode(text) ?? "";

    /// <summary>JSON has no form for a value that is not finite, so that becomes null.</summary>
    public static string JSONSerializeDouble(double value) =>
        double.IsFinite(value) ? value.ToString(CultureInfo.InvariantCulture) : "null";

    public static string JSONSerializeString(string? text)
    {
        if (text == null) return "null";
        var json = new StringBuilder("\"");
        foreach (var unit in text)
        {
            if ("\b\t\n\f\r\"\\".IndexOf(unit) is >= 0 and var escape) json.Append('\\').Append("btnfr\"\\"[escape]);
            else if (unit is >= ' ' and <= '~') json.Append(unit);
            else json.Append(CultureInfo.InvariantCulture, $"\\u{(int)unit:x4}");
        }

        return json.Append('"').ToString();
    }

    /// <summary>The values are JSON already; a member whose value is null is left out.</summary>
    public static string JSONObject(params IEnumerable<(string Name, string? Json)> members) =>
        "{"
            + string.Join(',',
                members.Where(member => member.Json != null).Select(member => $"{JSONSerializeString(member.Name)}:{member.Json}")) + "}";

    public static string JSONArray(IEnumerable<string> values) => "[" + string.Join(',', values) + "]";

    public static string JSONSerializeTexts(IEnumerable<KeyValuePair<string, string?>> map) =>
        JSONObject(map.Select(entry => (entry.Key, (string?)JSONSerializeString(entry.Value ?? ""))));

    /// <summary>The client's files are not worth a failure.</summary>
    internal static void IgnoreFileErrors(Action work)
    {
        try
        {
            work();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Info($"ZelAnalytics: {exception.Message}");
        }
    }
}
