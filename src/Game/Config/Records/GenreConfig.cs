namespace Starlume;

/// <summary>The genres that the game shows, and the table of their songs.</summary>
public sealed class GenreConfig
{
    public string genre_song_url = Deployment.ContentHost + "ConfigGenenal/Starlume_SongData_genre.txt";
    public List<GenreConfigInfo> genreInfos = [];
}

public sealed class GenreConfigInfo
{
    public string genre = "";
    public string coverPath = "";
    public string iconPath = "";
    public string iconrectPath = "";
    public string songCover = "";
    public string order = "1000";
    public string name = "";
    public string? playlistId;
}
