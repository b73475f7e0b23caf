namespace Starlume;

/// <summary>Stub of the view of one playlist: it closes at once.</summary>
public static class PlaylistViewController
{
    public static void Create(string playlistId, string sourceView, Action<bool?>? onClosed) => onClosed?.Invoke(null);
}
