using System.Collections;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>A list that is authored as data. Copies of the component that holds it share it.</summary>
public class SOList;

/// <inheritdoc/>
public class SOList<T> : SOList, IList<T>, IList
{
    public List<T> list = [];

    public int Count => list.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => list[index];
        set => list[index] = value;
    }

    public int IndexOf(T item) => list.IndexOf(item);
    public void Insert(int index, T item) => list.Insert(index, item);
    public void RemoveAt(int index) => list.RemoveAt(index);
    public void Add(T item) => list.Add(item);
    public void Clear() => list.Clear();
    public bool Contains(T item) => list.Contains(item);
    public void CopyTo(T[] array, int arrayIndex) => list.CopyTo(array, arrayIndex);
    public bool Remove(T item) => list.Remove(item);
    public IEnumerator<T> GetEnumerator() => list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    object? IList.this[int index]
    {
        get => list[index];
        set => list[index] = (T)value!;
    }

    // The untyped list is for access by index only.
    bool IList.IsFixedSize => throw new NotImplementedException();
    bool ICollection.IsSynchronized => throw new NotImplementedException();
    object ICollection.SyncRoot => throw new NotImplementedException();
    int IList.Add(object? value) => throw new NotImplementedException();
    bool IList.Contains(object? value) => throw new NotImplementedException();
    int IList.IndexOf(object? value) => throw new NotImplementedException();
    void IList.Insert(int index, object? value) => throw new NotImplementedException();
    void IList.Remove(object? value) => throw new NotImplementedException();
    void ICollection.CopyTo(Array array, int index) => throw new NotImplementedException();
}

/// <summary>Templates for a <see cref="MountPrefab"/>; a slot may be empty.</summary>
public sealed class PrefabSOList : SOList<Template?>;

/// <summary>An authored list of sprites.</summary>
public sealed class SpriteSOList : SOList<Sprite>;

/// <summary>An authored list of texts.</summary>
public sealed class StringSOList : SOList<string>;
