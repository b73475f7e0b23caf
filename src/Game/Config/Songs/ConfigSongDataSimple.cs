namespace Starlume;

/// <summary>What the game-wide summary knows of a song: enough to name it and to find its table.</summary>
public class ConfigSongDataSimple
{
    public int ID;
    public string songName = "";
    public string singerName = "";

    /// <summary>In lower case.</summary>
    public string genre = "";
    public SongTypes songUnlockType;
    public SongConfigType songConfigType;
    public bool ignoreQVN;
    public string singerID = "";
    public string qvnId = "";

    public static explicit operator ConfigSongDataSimple(ConfigSongDataItem song) => new()
    {
        ID = song.id,
        songName = song.songName,
        singerName = song.singerName,
        genre = song.genre.ToLowerInvariant(),
        songUnlockType = song.Types_S,
        songConfigType = SongConfigType.Main,
        singerID = song.artistId,
        qvnId = song.qvnID,
    };
}
