namespace Starlume;

public sealed partial class PlaylistManager
{
    /// <summary>What happened to the playlists, all of them in order, and the one that it happened to.</summary>
    public sealed record PlaylistEventArgs(List<Playlist> playlists, Playlist? lastUpdatedPlaylist, PlaylistEventArgs.EventType eventType)
    {
        public enum EventType
        {
            LOAD = 0,
            CREATE = 1,
            RENAME = 2,
            DELETE = 3,
            ADD_SONG = 4,
            REMOVE_SONG = 5,
            FAVORITE_CHANGE = 6,
            SET_SONG_PLAYED = 7,
        }
    }
}
