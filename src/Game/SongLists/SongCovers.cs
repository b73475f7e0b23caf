using System.Collections.Concurrent;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Brings songs' covers to the cards that show them. Pictures are read on another thread, the newest wish first, and wishes
/// of cards that have moved on are dropped, so that a list can be flung through without a pause. The last ones stay in memory.
/// </summary>
public sealed class SongCovers : MonoSingleton<SongCovers>
{
    /// <summary>Pixels kept: several screens full of cards.</summary>
    private const int Kept = 48 * 160 * 160;

    private readonly Dictionary<(string Path, int Pixels), Sprite> _ready = [];
    private readonly LinkedList<(string Path, int Pixels)> _used = [];
    private readonly ConcurrentStack<(string Path, SongCover Card)> _wishes = new();
    private int _pixels;
    private int _isReading;

    /// <summary>The resource path of a song's cover; songs without one of their own have that of their genre.</summary>
    public static string PathOf(ConfigSongDataItem song)
    {
        var own = "covers/" + Path.GetFileNameWithoutExtension(song.urlNoteData);
        if (BuiltIn.Has(own)) return own;
        var genre = "covers/genre_" + song.genre.ToLowerInvariant();
        return BuiltIn.Has(genre) ? genre : "covers/playlist_own";
    }

    /// <summary>The cover if it is in memory.</summary>
    public Sprite? Find(string path, int pixels)
    {
        if (!_ready.TryGetValue((path, pixels), out var cover)) return null;
        _used.Remove((path, pixels));
        _used.AddFirst((path, pixels));
        return cover;
    }

    /// <summary>Reads the cover and hands it to the card, unless that shows another song by then.</summary>
    public void Ask(string path, SongCover card)
    {
        _wishes.Push((path, card));
        if (Interlocked.Exchange(ref _isReading, 1) == 0) Background.Run(Read);
    }

    private void Read()
    {
        do
        {
            while (_wishes.TryPop(out var wish))
                if (wish.Card.Wanted == wish.Path && Decode(wish.Path, wish.Card.pixels) is { } texture) MainQueue.Post(() => Keep(wish.Path, texture, wish.Card));
            Volatile.Write(ref _isReading, 0);
        }
        while (!_wishes.IsEmpty && Interlocked.Exchange(ref _isReading, 1) == 0);
    }

    private static Texture? Decode(string path, int pixels)
    {
        try
        {
            return BuiltIn.FileOf(path) is { } file ? Texture.Decode(File.ReadAllBytes(file), path, pixels) : null;
        }
        catch (IOException exception)
        {
            EngineLog.Warning($"The cover '{path}' cannot be read: {exception.Message}");
            return null;
        }
    }

    private void Keep(string path, Texture texture, SongCover card)
    {
        var pixels = card.pixels;
        if (IsDestroyed || Find(path, pixels).Alive())
        {
            texture.Destroy();
        }
        else
        {
            _ready[(path, pixels)] = new Sprite(texture);
            _used.AddFirst((path, pixels));
            _pixels += texture.Width * texture.Height;
            ForgetOldest();
        }

        if (card.Alive() && card.Wanted == path && Find(path, pixels) is { } cover) card.Show(cover);
    }

    private void ForgetOldest()
    {
        // The one that has just come stays, however large. A card that still shows another asks again when it is next filled.
        while (_pixels > Kept && _used.Count > 1)
        {
            _ready.Remove(_used.Last!.Value, out var oldest);
            _used.RemoveLast();
            _pixels -= oldest!.Texture.Width * oldest.Texture.Height;
            oldest.Texture.Destroy();
        }
    }
}
