/*
 * Reads JSON objects into ordered dictionaries and turns those into the parameter list for the
 * analytics. The two steps are separate so that a caller can add the members of further objects
 * between them, as LogService.Log does. Read keeps nulls and empty texts, and From sorts them out
 * at the end, so the limits apply to the merged event.
 */
using System.Text.Json;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Turns an event's JSON into typed parameters. Exceeded limits are logged; only texts that are too long are dropped.</summary>
internal static class EventParameters
{
    private const int MaxNameLength = 40;
    private const int MaxTextLength = 100;
    private const int MaxCount = 25;

    public static void CheckEventName(string name) => QVNDebug.ErrorIf(
        name.Length > MaxNameLength,
        $"FirebaseAnalytics the length of event name must be <= {MaxNameLength}. Event name: {name}, length: {name.Length}");

    /// <summary>The members in their order. Each value is a long, a double, a string or null.</summary>
    /// <exception cref="JsonException">The text is not JSON.</exception>
    public static OrderedDictionary<string, object?> Read(string json)
    {
        // The new dictionary is filled at once, so the values are taken out before the document is
        // disposed. A repeated member name makes the constructor throw an ArgumentException, and a
        // root that is not an object an InvalidOperationException.
        using var document = JsonDocument.Parse(json);
        return new(document.RootElement.EnumerateObject().Select(member => KeyValuePair.Create(member.Name, ValueOf(member.Value))));
    }

    public static List<KeyValuePair<string, object>> From(OrderedDictionary<string, object?> values)
    {
        var parameters = new List<KeyValuePair<string, object>>();
        foreach (var (key, value) in values)
        {
            if (key.Length == 0 || value == null)
            {
                EngineLog.Error(key.Length == 0 ? "Event param is empty" : "Event value is null");
                continue;
            }

            // A name of 41 characters is logged, but its parameter goes on to the checks below.
            if (key.Length > MaxNameLength)
                QVNDebug.Error(
                    $"FirebaseAnalytics the length of parameter name must be <= {MaxNameLength}. Param: {key}, length: {key.Length}");
            // A text of 100 characters passes and one of 101 is left out. An empty text is left
            // out too, without a log line.
            if (value is string { Length: > MaxTextLength } text)
            {
                QVNDebug.Warning(
                    $"FirebaseAnalytics The length of value must be <= {MaxTextLength}. Key: {key}, value: {text}, length of value: {text.Length}");
            }
            else if (value is not "")
            {
                parameters.Add(new(key, value));
            }
        }

        // The listing and the check of the count run only in debuggable mode. The count never
        // changes the result: 26 parameters are still returned.
        if (!QVNDebug.IsDebuggable) return parameters;
        var listing = string.Concat(parameters.Select(parameter => $"    {parameter.Key} = {parameter.Value},\n"));
        QVNDebug.Log($"FirebaseAnalytics params count: {parameters.Count}, params: {{\n{listing}}}");
        QVNDebug.WarningIf(parameters.Count > MaxCount,
            $"FirebaseAnalytics parameter count must be <= {MaxCount}, count: {parameters.Count}");
        return parameters;
    }

    // Booleans read "True" and "False", arrays as their JSON.
    private static object? ValueOf(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Null => null,
        JsonValueKind.Number when value.TryGetInt64(out var whole) => whole,
        JsonValueKind.Number => value.GetDouble(),
        _ => value.ToString(),
    };
}
