using System.Reflection;

namespace Starlume;

public abstract partial class GConfigDataTable<T>
{
    private Dictionary<string, object>? indices;

    public bool IsFieldIndexed(string fieldName) => indices?.ContainsKey(fieldName) == true;

    /// <summary>Indexes the records by one field. An empty table builds no index and keeps an older one.</summary>
    public void RebuildIndexField<TKey>(string fieldName)
        where TKey : notnull
    {
        if (isEmpty)
            return;
        var index = NewIndex<TKey>(fieldName);
        Install(fieldName, index);
        foreach (var record in records)
            index.Attach(record);
    }

    /// <summary>Indexes the records by three fields in one pass.</summary>
    public void RebuildThreeIndex<K1, K2, K3>(string field1, string field2, string field3)
        where K1 : notnull
        where K2 : notnull
        where K3 : notnull
    {
        if (isEmpty)
            return;
        var (first, second, third) = (NewIndex<K1>(field1), NewIndex<K2>(field2), NewIndex<K3>(field3));
        Install(field1, first);
        Install(field2, second);
        Install(field3, third);
        foreach (var record in records)
        {
            first.Attach(record);
            second.Attach(record);
            third.Attach(record);
        }
    }

    /// <summary>The first record with that value. A field without an index is logged and finds nothing.</summary>
    public T? FindRecordByIndex<TKey>(string fieldName, TKey value)
        where TKey : notnull =>
        FindIndex<TKey>(fieldName)?.First(value);

    /// <summary>All records with that value: the index's own list, so do not change it. A field without an index is an error.</summary>
    public List<T>? FindRecordsByIndex<TKey>(string fieldName, TKey value)
        where TKey : notnull
    {
        if (!IsFieldIndexed(fieldName))
            throw new InvalidOperationException(fieldName.Length == 0 ? "Index not found 2." : "Index not found 2" + fieldName);
        var index = indices![fieldName] as IndexField<TKey, T> ?? throw new InvalidOperationException("Index type mismatch");
        return index.All(value);
    }

    /// <summary>Takes a value out of an index; the records stay in the table.</summary>
    public void DeleteRecordByIndex<TKey>(string fieldName, TKey key)
        where TKey : notnull =>
        FindIndex<TKey>(fieldName)?.Remove(key);

    private static IndexField<TKey, T> NewIndex<TKey>(string fieldName)
        where TKey : notnull
    {
        var field = typeof(T).GetField(fieldName, BindingFlags.Public | BindingFlags.Instance)
            ?? throw new ArgumentException($"Field [{fieldName}] not found");
        return new IndexField<TKey, T>(field);
    }

    private void Install(string fieldName, object index) => (indices ??= [])[fieldName] = index;

    private IndexField<TKey, T>? FindIndex<TKey>(string fieldName)
        where TKey : notnull
    {
        if (IsFieldIndexed(fieldName))
            return indices![fieldName] as IndexField<TKey, T> ?? throw new InvalidOperationException("Index type and search key mismatch");
        LogV2.LogError(fieldName.Length == 0 ? "Index not found 1." : "Index not found 1: " + fieldName);
        return null;
    }
}
