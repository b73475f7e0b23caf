namespace Starlume;

public static class ListExtensions
{
    /// <summary>The element at an index, or the default with a warning.</summary>
    public static T TryGetValue<T>(this IList<T> list, int index, T defaultValue)
    {
        if (index >= 0 && index < list.Count) return list[index];
        LogV2.LogWarning(index < 0
            ? $"try get value error, index invalid {index}"
            : $"try get value error, index out of range index {index} list count: {list.Count}");
        return defaultValue;
    }
}

/// <summary>A map by two keys.</summary>
public sealed class MultiKeyDictionary<T1, T2, T3> : Dictionary<T1, Dictionary<T2, T3>>
    where T1 : notnull
    where T2 : notnull
{
    /// <summary>The inner map of a key, made on first use.</summary>
    public new Dictionary<T2, T3> this[T1 key]
    {
        get
        {
            if (!TryGetValue(key, out var inner)) Add(key, inner = []);
            return inner;
        }
    }

    public bool ContainsKey(T1 key1, T2 key2) => TryGetValue(key1, out var inner) && inner.ContainsKey(key2);
}
