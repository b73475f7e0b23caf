using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>What an entry of a song list is; decides which row shows it.</summary>
public enum ItemSongType
{
    SONG = 0,
    LOCAL_SONG_PACK = 12,
    LOCAL_SONG = 13,
}

/// <summary>Base of everything that can stand in a song list: songs, packs, offers, headings.</summary>
public class DataItemSongList
{
    [JsonIgnore] public ItemSongType typeData;
}
