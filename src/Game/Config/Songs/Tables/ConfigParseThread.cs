namespace Starlume;

/// <summary>Loads a table away from the main thread. The callback runs on the loading thread and must hand the table over.</summary>
public static class ConfigParseThread
{
    public static void LoadFromString<TTable, T>(string? content, Action<TTable> callback)
        where TTable : GConfigDataTable<T>, new()
        where T : class, new()
    {
        if (string.IsNullOrEmpty(content))
            return;
        new Thread(() =>
        {
            var table = new TTable();
            table.AppendConfigFromData(content);
            callback(table);
        })
        { IsBackground = true }.Start();
    }
}
