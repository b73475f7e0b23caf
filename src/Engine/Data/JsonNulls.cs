using System.Collections;
using System.Reflection;
using System.Text.Json.Nodes;

namespace Starlume.Engine;

/// <summary>Takes the nulls out of freshly read lists, arrays and maps whose entries are not declared as nullable.</summary>
internal static class JsonNulls
{
    /// <summary>
    /// Returns the cleaned value. A null text in a list becomes "", since such lists are often read by position; other nulls are
    /// removed. Without a declaration, as at the top of a document, only entries of unknown type may be null.
    /// </summary>
    public static object Drop(object value, NullabilityInfo? declared)
    {
        if (value is not (IList or IDictionary)) return value;
        var type = value.GetType();
        var entryType = type.GetElementType() ?? type.GenericTypeArguments.LastOrDefault();
        if (entryType == null || entryType.IsValueType || entryType == typeof(object) || entryType == typeof(JsonNode)) return value;
        var entry = declared?.ElementType ?? declared?.GenericTypeArguments.LastOrDefault();
        var keepsNull = entry is { ReadState: NullabilityState.Nullable };

        if (value is IDictionary map)
        {
            foreach (var key in map.Keys.Cast<object>().ToList())
            {
                if (map[key] is { } item) map[key] = Drop(item, entry);
                else if (!keepsNull) map.Remove(key);
            }

            return map;
        }

        var list = value is Array array ? new ArrayList(array) : (IList)value;
        for (var i = list.Count - 1; i >= 0; i--)
        {
            if (list[i] is { } item) list[i] = Drop(item, entry);
            else if (keepsNull) continue;
            else if (entryType == typeof(string)) list[i] = "";
            else list.RemoveAt(i);
        }

        return value is Array ? ((ArrayList)list).ToArray(entryType) : value;
    }
}
