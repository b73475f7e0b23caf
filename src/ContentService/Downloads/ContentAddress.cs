namespace Music.QVN;

/// <summary>Where a content file is fetched from and where it is stored.</summary>
internal sealed class ContentAddress
{
    /// <exception cref="InvalidDataException">The URL does not end in a name that a content file may have.</exception>
    public ContentAddress(string contentUrl, string mediaBaseUrl)
    {
        FileName = NameOf(contentUrl);
        if (!CacheNames.IsContent(FileName)) throw new InvalidDataException($"'{FileName}' is not the name of a content file");
        Url = mediaBaseUrl + contentUrl;
        BackupUrl = QVNConstant.BACKUP_CDN_DOWNLOAD_BASE_URL is { Length: > 0 } backup ? backup + contentUrl : "";
    }

    public string FileName { get; }
    public string Url { get; }

    /// <summary>Empty when there is no backup.</summary>
    public string BackupUrl { get; }

    public string LocalPath => Utils.ToSavablePath(FileName);
    public string FileType => Utils.GetFileExtension(FileName);
    public string Cdn => Utils.GetCDNInformation(Url);

    public static string NameOf(string contentUrl) => contentUrl.Split('/')[^1];
}
