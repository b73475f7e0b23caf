namespace Starlume;

/// <summary>A configuration table that loaders fill without knowing its rows.</summary>
public interface IConfigDataTable
{
    int count { get; }

    string GetName();

    /// <summary>Returns the mistake, or an empty text.</summary>
    string AppendConfigFromDataForCheck(string? data);

    void BeginLoadAppend();

    void EndLoadAppend();

    void LoadFromString(string? content);

    void LoadFromAsset(string? asset);

    void LoadFromAssetPath(string? path);

    void Clear();
}
