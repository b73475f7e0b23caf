namespace Starlume;

/// <summary>Stub of the view that names a new playlist: it closes at once.</summary>
public static class CreatePlaylistViewController
{
    public static void Create(string? playlistId, bool showTooltip, string? songId, string? songName, Action<bool?>? onClosed) =>
        onClosed?.Invoke(null);
}
