using Starlume.Engine;

namespace Starlume;

/// <summary>The entries of the file browser in a recycling list.</summary>
public sealed class ListFileItem : Component
{
    public FileItem itemTemplate = null!;
    public SimpleLoopListView loopListView = null!;

    /// <summary>Space below each row.</summary>
    public float padding = 5;

    private List<FileBrowser.FileData> _files = [];

    /// <summary>A file was tapped; folders open by themselves.</summary>
    public event Action<FileItem>? OnItemClicked;

    /// <summary>A list that has only grown keeps its place, so that the player can scroll while a search adds to it.</summary>
    public void Refresh(List<FileBrowser.FileData> files)
    {
        var hasGrown = _files.Count > 0 && files.Count >= _files.Count && files[0] == _files[0];
        _files = [.. files];
        loopListView.itemHeight = itemTemplate.rectTransform.Height + padding;
        if (hasGrown) loopListView.Grow(_files.Count);
        else loopListView.Init(_files.Count, OnGetItemSongByIndex);
    }

    public void OnGetItemSongByIndex(int index, SimpleLoopListView.SItem row)
    {
        if (index >= _files.Count || row is not FileItem item) return;
        item.Init(_files[index]);
        item.OnClicked = OnFileItemClicked;
    }

    public void OnFileItemClicked(FileItem row) => OnItemClicked?.Invoke(row);
}
