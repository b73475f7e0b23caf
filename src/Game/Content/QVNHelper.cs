namespace Starlume;

/// <summary>
/// The game's access to the content service. Until the service is built every download answers the error and no file of it
/// is on the machine, so songs come from the song server.
/// </summary>
public class QVNHelper : MonoSingleton<QVNHelper>
{
    public string CurrentLevelDataSlotId => "a1f35c00-b68c-4739-996d-5aa88ceb10d6";
    public string CurrentLevelDataContentId { get; set; } = "";
    public string CurrentBGMSlotId => "bcf4bf01-4569-4fa6-8c1e-5a0c1b143b50";
    public string CurrentBGMContentId { get; set; } = "";

    public CacheSongService GetCacheSongData { get; } = new();

    public virtual void DownloadLevelData(string songId, string contentId, Action<string> onError, Action<float> onProgress, Action<DownloadInfo> onSuccess) =>
        onError("3006");

    public virtual void DownloadMp3(string songId, string contentId, Action<string> onError, Action<float> onProgress, Action<DownloadInfo> onSuccess) =>
        onError("3006");
}
