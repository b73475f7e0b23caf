using Starlume.Engine;

namespace Starlume;

/// <summary>A song's cover. What lies below the image shows until the picture has faded in.</summary>
public sealed class SongCover : PictureView
{
    /// <summary>The song whose cover has to come from the content service.</summary>
    private ConfigSongDataItem? _wanted;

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
        _wanted = QVNHelper.UseKWR && song.coverUrl.Length == 0 && song.qvnID.Length > 0 && address == GenreCover(song) ? song : null;
        if (_wanted != null && TryShowServiceCover(song)) return;
        if (address == Address) return;
        Show(address, () =>
        {
            if (!IsDestroyed && Address == address && !Picture.Alive()) Show(GenreCover(song));
        });
    }

    /// <summary>Shows the content service's cover if it is in memory; otherwise asks for it, once for all who wait.</summary>
    private bool TryShowServiceCover(ConfigSongDataItem song)
    {
        var key = "service-cover:" + song.qvnID;
        if (ImageFactory.Contains(key))
        {
            Show(key);
            return true;
        }

        var isAsked = ImageFactory.IsLoadingQvnCover(key);
        ImageFactory.AddToLoadingQvn(key);
        ImageFactory.AddLoadingCallback(key, () =>
        {
            if (!IsDestroyed && _wanted == song && ImageFactory.Contains(key)) Show(key);
        });
        if (isAsked) return false;
        // The service's client answers from the device if it has the file.
        QVNHelper.Instance.DownloadSongImage(song.qvnID, null, _ => ImageFactory.RemoveLoadingQvn(key), null, file =>
        {
            if (Texture.Decode(file.bytes, key).IfAlive() is { } texture) ImageFactory.TryGetSprite(key, texture);
            ImageFactory.RemoveLoadingQvn(key);
        });
        return Address == key;
    }

    private static string GenreCover(ConfigSongDataItem song)
    {
        var genre = "covers/genre_" + song.genre.ToLowerInvariant();
        return BuiltIn.Has(genre) ? genre : "covers/playlist_own";
    }
}
