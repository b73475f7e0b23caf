using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>Which files of the content service are on this machine: the file of each song and slot, or of a chosen content of the slot.</summary>
public class CacheSongService
{
    private const string CACHE_FILE_NAME = "SongIdSlotIdLocalName.maping";

    private readonly Dictionary<string, Dictionary<string, string>> songs = Load();

    /// <summary>Changed since the last write.</summary>
    private bool shouldSave;

    /// <summary>Name of a file in the data folder, or "" when it is not on the machine.</summary>
    public string GetLocalFileNameBySongIdAndSlotId(string songId, string slotId, string contentId) =>
        songs.GetValueOrDefault(songId)?.GetValueOrDefault(contentId.Length > 0 ? contentId : slotId) ?? "";

    public void UpdateSongIdSlotIdLocalName(string songId, string slotId, string localName, string contentId)
    {
        if (!songs.TryGetValue(songId, out var files))
            songs[songId] = files = [];
        files[slotId] = localName;
        if (contentId.Length > 0)
            files[contentId] = localName;
        shouldSave = true;
    }

    /// <summary>Writes the map when it has changed; after a refused write the next call tries again.</summary>
    public void SaveData()
    {
        if (shouldSave)
            shouldSave = FileUtilities.SaveFile(Encoding.UTF8.GetBytes(JsonMapper.General.Write(songs)), CACHE_FILE_NAME) is null;
    }

    /// <summary>Forgets the written map. What is in use stays until the next start.</summary>
    public void ClearMappingCache() => FileUtilities.DeleteFile(CACHE_FILE_NAME);

    private static Dictionary<string, Dictionary<string, string>> Load()
    {
        if (FileUtilities.LoadFile(CACHE_FILE_NAME) is not { } bytes)
            return [];
        if (JsonMapper.General.TryRead<Dictionary<string, Dictionary<string, string>>>(Encoding.UTF8.GetString(bytes), out var read, out var mistake))
            return read;
        LogV2.LogWarning("Load SongIdLocalPathMap got problem " + mistake);
        return [];
    }
}
