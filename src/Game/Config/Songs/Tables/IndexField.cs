using System.Reflection;

namespace Starlume;

/// <summary>Finds the records of a table by the value of one field. Records that share a value are all kept, in table order.</summary>
internal sealed class IndexField<TKey, T>(FieldInfo field)
    where TKey : notnull
    where T : class
{
    /// <summary>Holds a record, or the list of records once a value has several; most values have one.</summary>
    private readonly Dictionary<TKey, object> entries = [];

    public void Attach(T record)
    {
        var key = (TKey)field.GetValue(record)!;
        if (!entries.TryGetValue(key, out var entry))
            entries[key] = record;
        else if (entry is List<T> records)
            records.Add(record);
        else
            entries[key] = new List<T> { (T)entry, record };
    }

    public T? First(TKey key) => entries.GetValueOrDefault(key) switch
    {
        List<T> records => records[0],
        var record => (T?)record,
    };

    public List<T>? All(TKey key) => entries.GetValueOrDefault(key) switch
    {
        null => null,
        List<T> records => records,
        var record => [(T)record],
    };

    public void Remove(TKey key) => entries.Remove(key);
}
