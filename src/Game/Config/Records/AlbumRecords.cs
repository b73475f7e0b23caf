/*
 * Plain data records for promoting an album or a popular song; both promotions stay off until the
 * configuration turns them on.
 */
namespace Starlume;

/// <summary>How one album (song pack) is promoted.</summary>
public sealed class PromoteAlbumConfig
{
    public bool enable;
    public string albumId = "";
    public List<int> songStart = [];
    public List<int> level = [];
    public int promoteResultPosition = 3;
    public string youtubeUrl = "";
    public string spotifyUrl = "";
    public string url = "";
}

public sealed class PromoteAlbumResult
{
    public int songId;
    /// <summary>
    /// A number here but text in PromoteAlbumConfig, so comparing the two needs a conversion.
    /// </summary>
    public int albumId;
    public int position = 1;
}

public sealed class PromotePopularSong
{
    public bool isActive;
    public string path = "textures/promotepopup_thinkingoutloud";
    public string colorText = "#39FF92FF";
    public int idSongPack = 10;
}
