/*
 * Keeps weak references from Add, so an object that nothing else holds may be collected; Get moves
 * what it finds to the end of _recent and drops the oldest beyond size.
 */
namespace Starlume;

/// <summary>Holds objects weakly by key, and the last <see cref="size"/> that were found again also strongly.</summary>
public sealed class R2_Cache(string? id, int size)
{
    private readonly List<object> _recent = [];
    private readonly Dictionary<string, WeakReference> _entries = [];

    public string? id { get; } = id;
    public int size { get; } = size;

    public object? this[string key] => Get<object>(key);

    public void Add(string key, object value) => _entries[key] = new WeakReference(value);

    public T? Get<T>(string? key) where T : class
    {
        if (string.IsNullOrEmpty(key))
        {
            LogV2.LogWarning("key should not be null or empty");
            return null;
        }

        if (_entries.GetValueOrDefault(key)?.Target is not { } value)
        {
            _entries.Remove(key);
            return null;
        }

        // With size 2, finding a, b, a, c leaves a and c: the second a moves behind b, so b is
        // dropped.
        _recent.Remove(value);
        _recent.Add(value);
        if (_recent.Count > size) _recent.RemoveAt(0);
        return value as T;
    }
}
