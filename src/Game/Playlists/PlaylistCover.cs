using Starlume.Engine;

namespace Starlume;

/// <summary>Finds the picture of a playlist, as an address for a <see cref="PictureView"/>.</summary>
public static class PlaylistCover
{
    private const string ShippedCovers = Deployment.ContentHost + "SongCover/";

    public static string AddressOf(Playlist playlist) => AddressOf(string.IsNullOrWhiteSpace(playlist.IconUrl)
        ? ConfigManager.Instance.configPlaylistIcons?.RowAt(playlist.IconIndex)?.iconUrl ?? ""
        : playlist.IconUrl);

    /// <summary>A picture that the game ships is not downloaded.</summary>
    public static string AddressOf(string url)
    {
        var shipped = "covers/" + Path.GetFileNameWithoutExtension(url);
        return url.StartsWith(ShippedCovers, StringComparison.Ordinal) && BuiltIn.Has(shipped) ? shipped : url;
    }
}
