using Starlume.Engine;

namespace Starlume;

/// <summary>Base of every row of a song list: songs, packs, offers, headings.</summary>
public abstract class ItemInSongList : Component
{
    /// <summary>The row's height.</summary>
    public float _size => Node.Rect!.Height;
}
