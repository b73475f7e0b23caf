/*
 * Answers questions about promoted albums from the remote config; the checks other than
 * HasShownAlbum, which is constantly false, go through GetAlbumConfig and count an unlisted album
 * as false.
 */
namespace Starlume;

/// <summary>Stub of the album promotion: it knows the remote list, but not the A/B tests.</summary>
public static class PromoteAlbumHelper
{
    public static bool IsActiveDespacitoAlbum => GetAlbumConfig("46") is { enable: true };
    public static bool IsActiveGlintmouseAlbum => GetAlbumConfig("45") is { enable: true };

    /// <summary>
    /// Null while the remote config is absent, or when its list has no such album.
    /// </summary>
    public static PromoteAlbumConfig? GetAlbumConfig(string albumId) =>
        ConfigManager.Instance.configsFrb?.defaultConfig.promoteAlbumConfigList.Find(album => album.albumId == albumId);

    public static bool HasShownAlbum(string albumId) => false;
    public static bool CheckSongStart(string albumId, int songStart) => GetAlbumConfig(albumId)?.songStart.Contains(songStart) == true;
    public static bool CheckLevel(string albumId, int level) => GetAlbumConfig(albumId)?.level.Contains(level) == true;
}
