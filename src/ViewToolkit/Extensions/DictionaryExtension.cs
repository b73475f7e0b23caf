using System.Diagnostics.CodeAnalysis;

namespace Zelltone.Tindra;

/// <summary>Dictionary lookup with a fallback.</summary>
public static class DictionaryExtension
{
    // Declared on the class: on an interface, calls would be ambiguous with the framework's extension of the same name.
    [return: NotNullIfNotNull(nameof(defaultValue))]
    public static TValue? GetValueOrDefault<TKey, TValue>(this Dictionary<TKey, TValue> map, TKey key, TValue? defaultValue = default)
        where TKey : notnull => map.TryGetValue(key, out var value) ? value : defaultValue;
}
