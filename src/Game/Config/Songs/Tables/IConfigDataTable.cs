namespace Starlume;

/// <summary>A configuration table that loaders fill without knowing its rows.</summary>
public interface IConfigDataTable
{
    string GetName();

    void BeginLoadAppend();

    void EndLoadAppend();

    void LoadFromString(string? content);

    void LoadFromAsset(string? asset);

    void LoadFromAssetPath(string? path);

    void Clear();
}
