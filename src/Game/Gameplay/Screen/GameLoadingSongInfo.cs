using Starlume.Engine;

namespace Starlume;

/// <summary>Shows which song is being loaded: title, artist and cover.</summary>
public sealed class GameLoadingSongInfo : Component
{
    public UiText lbSongTitle = null!;
    public UiText lbAuthor = null!;
    public UiImage cover = null!;

    /// <summary>Frame of the cover, shown with it.</summary>
    public Node coverBanner = null!;

    public void UpdateSongData(ConfigSongDataItem song)
    {
        (lbSongTitle.Text, lbAuthor.Text) = (song.songName, song.singerName);
        cover.Sprite = BuiltIn.Load<Sprite>("covers/" + Path.GetFileNameWithoutExtension(song.urlNoteData));
        coverBanner.Active = cover.Sprite != null;
    }
}
