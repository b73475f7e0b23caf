namespace Starlume;

/// <summary>Receives the id of a shared playlist from a link. Nothing fetches that playlist yet.</summary>
public static class SharedPlaylistLink
{
    /// <summary>Unchecked text from outside.</summary>
    public static string? PendingId { get; private set; }

    public static void Open(string playlistId) => PendingId = playlistId;
}
