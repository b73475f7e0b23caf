using System.Collections.Concurrent;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Brings songs' covers to the cards that show them. Pictures are read on another thread, the newest wish first, and wishes
/// of cards that have moved on are dropped, so that a list can be flung through without a pause. The last ones stay in memory.
/// </summary>
public sealed class SongCovers : MonoSingleton<SongCovers>
{
    /// <summary>Covers kept: several screens full.</summary>
    private const int Kept = 48;

    /// <summary>Pixels a side: a card's cover on a sharp display.</summary>
    private const int CardPixels = 160;

    private readonly Dictionary<string, Sprite> _ready = [];
    private readonly LinkedList<string> _used = [];
    private readonly ConcurrentStack<(string Path, SongCover Card)> _wishes = new();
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
    public Sprite? Find(string path)
    {
        if (!_ready.TryGetValue(path, out var cover)) return null;
        _used.Remove(path);
        _used.AddFirst(path);
        return cover;
    }

    /// <summary>Reads the cover and hands it to the card, unless that shows another song by then.</summary>
    public void Ask(string path, SongCover card)
    {
        _wishes.Push((path, card));
        if (Interlocked.Exchange(ref _isReading, 1) == 0) Task.Run(Read);
    }

    private void Read()
    {
        do
        {
            while (_wishes.TryPop(out var wish))
            {
                var (path, card) = wish;
                if (card.Wanted != path || BuiltIn.FileOf(path) is not { } file) continue;
                if (Texture.Decode(File.ReadAllBytes(file), path, CardPixels) is { } texture) MainQueue.Post(() => Keep(path, texture, card));
            }

            Volatile.Write(ref _isReading, 0);
        }
        while (!_wishes.IsEmpty && Interlocked.Exchange(ref _isReading, 1) == 0);
    }

    private void Keep(string path, Texture texture, SongCover card)
    {
        if (IsDestroyed || Find(path) is not null)
        {
            texture.Destroy();
        }
        else
        {
            _ready[path] = new Sprite(texture);
            _used.AddFirst(path);
            ForgetOldest();
        }

        if (card.Alive() && card.Wanted == path && Find(path) is { } cover) card.Show(cover);
    }

    private void ForgetOldest()
    {
        if (_used.Count <= Kept) return;
        // The card that still shows it asks again when it is next filled.
        _ready.Remove(_used.Last!.Value, out var oldest);
        _used.RemoveLast();
        oldest!.Texture.Destroy();
    }
}
