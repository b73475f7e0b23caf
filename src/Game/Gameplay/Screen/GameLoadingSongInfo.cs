using Starlume.Engine;

namespace Starlume;

/// <summary>Shows which song is being loaded: title, artist and cover.</summary>
public sealed class GameLoadingSongInfo : SongInfoView
{
    public MoveTextBox lbSongTitle = null!;
    public MoveTextBox lbAuthor = null!;
    public SongCover cover = null!;

    /// <summary>Frame of the cover, shown once the song is known.</summary>
    public Node coverBanner = null!;

    public override void UpdateSongData(ConfigSongDataItem song)
    {
        lbSongTitle.text = song.songName;
        lbAuthor.text = song.singerName;
        coverBanner.Active = true;
        cover.Fill(song);
    }
}
