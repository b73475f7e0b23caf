namespace Starlume;

/// <summary>The tabs of the older song list, by which the song table can be asked too.</summary>
public enum SongListTabType
{
    NORMAL = 0,
    PREMIUM = 1,
    FARIVOTE = 2,
    SONGS = 3,
    EVENT = 4,
    CHART = 6,
}
