/*
 * Shows one browser entry in a recycled row, and on a tap either opens the folder through
 * FileBrowser.CurrentPath or passes the file's row to OnClicked.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A row of the file browser.</summary>
public sealed class FileItem : SimpleLoopListView.SItem
{
    public UiText nameText = null!;

    /// <summary>State 0 for a folder, 1 for a file.</summary>
    public UiStates state = null!;

    /// <summary>
    /// A property rather than an event: the list assigns it again whenever it fills the row, which
    /// replaces the handler instead of adding another.
    /// </summary>
    public Action<FileItem>? OnClicked { get; set; }

    public FileBrowser.FileData? Data { get; private set; }

    private bool IsFolder => Data?.fileType == FileBrowser.FileData.Type.FOLDER;

    public void Init(FileBrowser.FileData entry)
    {
        Data = entry;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (Data == null) return;
        nameText.Text = Data.name;
        state.Set(IsFolder ? 0 : 1, animated: false);
    }

    [Bindable]
    public void OnItemClicked()
    {
        if (Data == null) return;
        if (IsFolder) FileBrowser.CurrentPath = Data.path;
        else OnClicked?.Invoke(this);
    }
}
