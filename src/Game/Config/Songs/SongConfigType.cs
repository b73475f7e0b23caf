namespace Starlume;

/// <summary>Which song list a table holds.</summary>
public enum SongConfigType
{
    Main = 0,
    Genre = 1,
    Package = 2,
    Special = 3,
    Online = 4,
    Amazon = 5,
    SongShard = 6,
    QVN = 7,
    None = 8,
}
