using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A configuration table in memory: the records of a tab-separated text, in its order, with optional indices on their fields.
/// A derived table names itself, builds its indices in <see cref="OnDataLoaded"/> and adds its own queries.
/// </summary>
public abstract partial class GConfigDataTable<T> : IConfigDataTable, IEnumerable<T>
    where T : class, new()
{
    public readonly List<T> records = [];

    protected GConfigDataTable()
    {
        name = GetType().Name;
    }

    protected GConfigDataTable(string name)
    {
        this.name = name;
    }

    public string name { get; }

    public bool isLoaded { get; private set; }

    public bool isAppendLoading { get; private set; }

    public int count => records.Count;

    public bool isEmpty => records.Count == 0;

    public string GetName() => name;

    /// <summary>Until <see cref="EndLoadAppend"/>, loads add to the table and leave the indices alone.</summary>
    public void BeginLoadAppend() => isAppendLoading = true;

    public void EndLoadAppend()
    {
        if (!isAppendLoading)
            return;
        FinishLoad();
        isAppendLoading = false;
    }

    /// <summary>
    /// Reads a whole text. One wrong cell refuses it with an error that names line and column, and none of its rows is added.
    /// </summary>
    public void LoadFromString(string? content)
    {
        if (string.IsNullOrEmpty(content))
            throw new ArgumentException("Content is null or empty");
        if (!isAppendLoading && isLoaded)
            Clear();
        records.AddRange(RecordReader<T>.Read(content));
        if (!isAppendLoading)
            FinishLoad();
    }

    public void LoadFromAsset(string? asset) => LoadFromString(asset ?? throw new ArgumentException("Asset data is invalid"));

    /// <summary>Loads a text that the game ships, by its resource path.</summary>
    public void LoadFromAssetPath(string? path)
    {
        if (string.IsNullOrEmpty(path))
            throw new ArgumentException("Asset path is null or empty");
        LoadFromAsset(BuiltIn.Load<string>(path));
    }

    /// <summary>Adds the rows of <paramref name="data"/>. A text with a mistake is logged and adds nothing.</summary>
    public bool AppendConfigFromData(string? data)
    {
        var mistake = TryAppend(data);
        if (mistake is null)
            return true;
        LogV2.LogError($"Fail To Parse configSongData:{typeof(T).FullName} {mistake}\n{data}");
        return false;
    }

    /// <summary>Appends as <see cref="AppendConfigFromData"/> does, and returns the mistake, or nothing.</summary>
    public string AppendConfigFromDataForCheck(string? data) =>
        TryAppend(data) is { } mistake ? $"Fail To Parse configSongData:{mistake}\n" : "";

    /// <summary>Empties the table. Its indices answer with the old records until the next load.</summary>
    public void Clear()
    {
        records.Clear();
        isLoaded = false;
    }

    public IEnumerator<T> GetEnumerator() => records.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected virtual void OnDataLoaded()
    {
    }

    private void FinishLoad()
    {
        isLoaded = true;
        OnDataLoaded();
    }

    private string? TryAppend(string? data)
    {
        try
        {
            BeginLoadAppend();
            LoadFromString(data);
            EndLoadAppend();
            return null;
        }
        catch (Exception e)
        {
            return e.Message;
        }
    }
}
