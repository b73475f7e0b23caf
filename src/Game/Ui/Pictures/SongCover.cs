using Starlume.Engine;

namespace Starlume;

/// <summary>A song's cover. What lies below the image shows until the picture has faded in.</summary>
public sealed class SongCover : PictureView
{
    public SongCover()
    {
        pixels = 160;
        fadeSeconds = 0.15f;
    }

    /// <summary>The song's own shipped cover, else its cover on the web, else that of its genre.</summary>
    public static string AddressOf(ConfigSongDataItem song)
    {
        var own = "covers/" + Path.GetFileNameWithoutExtension(song.urlNoteData);
        if (BuiltIn.Has(own)) return own;
        return song.coverUrl.StartsWith("http", StringComparison.Ordinal) ? song.coverUrl : GenreCover(song);
    }

    public void Fill(ConfigSongDataItem song)
    {
        var address = AddressOf(song);
        if (address == Address) return;
        Show(address, () =>
        {
            if (!IsDestroyed && Address == address && !Picture.Alive()) Show(GenreCover(song));
        });
    }

    private static string GenreCover(ConfigSongDataItem song)
    {
        var genre = "covers/genre_" + song.genre.ToLowerInvariant();
        return BuiltIn.Has(genre) ? genre : "covers/playlist_own";
    }
}
