namespace Starlume;

/// <summary>The content service's files on this machine, by song, slot and content.</summary>
public class CacheSongService
{
    private readonly Dictionary<(string Song, string Slot, string Content), string> paths = [];

    /// <summary>Full path of a file, or "" when it is not on the machine.</summary>
    public string GetLocalPath(string songId, string slotId, string contentId) => paths.GetValueOrDefault((songId, slotId, contentId), "");

    public void SetLocalPath(string songId, string slotId, string contentId, string path) => paths[(songId, slotId, contentId)] = path;
}
