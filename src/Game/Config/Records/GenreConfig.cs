using System.Globalization;

namespace Starlume;

/// <summary>The genres that the game shows, and the table of their songs.</summary>
public sealed class GenreConfig
{
    public string genre_song_url = Deployment.ContentHost + "ConfigGenenal/Starlume_SongData_genre.txt";
    public List<GenreConfigInfo> genreInfos = [];
}

/// <summary>A genre with its pictures.</summary>
public sealed class GenreConfigInfo
{
    /// <summary>Place of genres whose order is not a number.</summary>
    public const int LastOrder = 1000;

    public string genre = "";
    public string coverPath = "";
    public string iconPath = "";
    public string iconrectPath = "";
    public string songCover = "";

    /// <summary>One place for all lists, or two for two kinds: "5|1".</summary>
    public string order = "1000";
    public string name = "";
    public string? playlistId;

    /// <summary>Place in the list of that kind, 0 or 1.</summary>
    public int GetOrder(int position)
    {
        var places = order.Split('|', StringSplitOptions.RemoveEmptyEntries);
        if (position == 1 && places.Length >= 2 && int.TryParse(places[1], CultureInfo.InvariantCulture, out var second))
            return second;
        return places.Length >= 1 && int.TryParse(places[0], CultureInfo.InvariantCulture, out var first) ? first : LastOrder;
    }
}
