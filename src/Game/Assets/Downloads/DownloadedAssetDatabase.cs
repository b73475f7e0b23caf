namespace Starlume;

/// <summary>The enciphered index of the copies that <see cref="AssetDownloader"/> keeps, by URL.</summary>
public sealed class DownloadedAssetDatabase
{
    public Dictionary<string, DownloadedAssetItem> assets = [];

    /// <summary>A missing or unreadable index starts empty.</summary>
    public static DownloadedAssetDatabase Load() =>
        FileUtilities.DeserializeObjectFromFile<DownloadedAssetDatabase>(GameConsts.DB_FILE,
            GameConsts.DownloadIndexKey) is { assets: not null } index
            ? index
            : new();

    public void Save() => FileUtilities.SerializeObjectToFile(this, GameConsts.DB_FILE, GameConsts.DownloadIndexKey);
}

public sealed class DownloadedAssetItem
{
    public string url = "";

    /// <summary>Full path of the copy; null when it could not be saved.</summary>
    public string? localPath;
    public int version;
    public DateTime dateCreated;
}
