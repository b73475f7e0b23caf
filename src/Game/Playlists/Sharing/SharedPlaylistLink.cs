namespace Starlume;

/// <summary>Makes the link of a shared playlist, and keeps the id of a received one until the home screen can show it.</summary>
public static class SharedPlaylistLink
{
    /// <summary>Unchecked text from outside.</summary>
    public static string? PendingId { get; private set; }

    public static string Of(Playlist playlist) => Deployment.PlaylistLink + playlist.Id;

    public static void Open(string playlistId) => PendingId = playlistId;

    public static string? Take()
    {
        var id = PendingId;
        PendingId = null;
        return id;
    }
}
