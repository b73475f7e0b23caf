using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// The song-file map: for each song, the file in the data folder that holds each slot and each content. A slot's name is
/// entered when its download starts, so test that the file exists; a content's only once the file is whole.
/// </summary>
public sealed class CacheSongService
{
    public const string CACHE_FILE_NAME = "SongIdSlotIdLocalName.maping";

    private readonly FileService _fileService = new();
    private readonly string _savePath = Utils.ToSavablePath(CACHE_FILE_NAME);
    private bool _shouldSave;
    private Task? _writing;

    public CacheSongService() => DictionarySongIdSlotIdLocalName = LoadFile();

    /// <summary>File names by song id, then by slot id or content id.</summary>
    public Dictionary<string, Dictionary<string, string>> DictionarySongIdSlotIdLocalName { get; }

    public void UpdateSongIdSlotIdLocalName(string songId, string slotId, string localName, string? contentId)
    {
        if (!DictionarySongIdSlotIdLocalName.TryGetValue(songId, out var files)) DictionarySongIdSlotIdLocalName.Add(songId, files = []);
        files[slotId] = localName;
        if (!string.IsNullOrEmpty(contentId)) files[contentId] = localName;
        _shouldSave = true;
    }

    /// <summary>Looks under the content id when there is one, else under the slot id. Empty when nothing is entered.</summary>
    public string GetLocalFileNameBySongIdAndSlotId(string songId, string slotId, string? contentId)
    {
        var key = string.IsNullOrEmpty(contentId) ? slotId : contentId;
        if (DictionarySongIdSlotIdLocalName.GetValueOrDefault(songId)?.GetValueOrDefault(key) is { } name) return name;
        QVNDebug.Warning($"Get local songId music files encountered an error : The song '{songId}' has no file for '{key}'");
        return "";
    }

    /// <summary>Writes the map in the background when it has changed. After a failed write the next call tries again.</summary>
    public async void SaveData()
    {
        if (!_shouldSave) return;
        _shouldSave = false;
        try
        {
            _writing = _fileService.WriteAsync(_savePath, JsonMapper.General.Write(DictionarySongIdSlotIdLocalName), isOverWrite: true);
            await _writing;
            QVNDebug.Log("Save SongIdLocalPathMap successfully");
        }
        catch (Exception exception)
        {
            _shouldSave = true;
            QVNDebug.Warning("Save file SongIdLocalPathMap got problem : " + exception.Message);
        }
    }

    /// <summary>
    /// Waits for the write in progress, because the program may be about to end. A failure is left to <see cref="SaveData"/>.
    /// </summary>
    public void FinishSaving()
    {
        if (_writing != null) Task.WaitAny(_writing);
    }

    /// <summary>Deletes the map's file. The map in memory stays, and the next save writes all of it again.</summary>
    public void ClearMappingCache()
    {
        _fileService.DeleteFile(_savePath);
        _shouldSave = true;
    }

    private Dictionary<string, Dictionary<string, string>> LoadFile()
    {
        try
        {
            if (_fileService.FileExist(_savePath))
                return JsonMapper.General.Read<Dictionary<string, Dictionary<string, string>>>(_fileService.ReadText(_savePath));
        }
        catch (Exception exception)
        {
            QVNDebug.Warning("Load SongIdLocalPathMap got problem " + exception.Message);
        }

        return [];
    }
}
