using System.Text.Json.Serialization;

namespace Starlume;

public sealed partial class LocalSongPack
{
    /// <summary>The imported songs, newest first.</summary>
    public class LocalSongPackData : DataItemSongList
    {
        [JsonIgnore] public bool isExpanded;
        [JsonIgnore] public int index;
        public List<LocalSongItem> songDataItems = [];

        public LocalSongPackData() => typeData = ItemSongType.LOCAL_SONG_PACK;
    }

    /// <summary>One imported song. Its URL, "file://" and the unescaped path, is its identity.</summary>
    public class LocalSongItem : DataItemSongList
    {
        public int id;

        /// <summary>Position in the pack, from 1.</summary>
        [JsonIgnore] public int index;

        public string songName = "";
        public string urlNoteData = "";
        public string urlAudioFile = "";
        public string songTrackClip = "";

        public LocalSongItem() => typeData = ItemSongType.LOCAL_SONG;

        /// <summary>The song in the form that the rest of the game plays and previews.</summary>
        public ConfigSongDataItem ConfigSongDataItem => field ??= new(ItemSongType.LOCAL_SONG)
        {
            id = id,
            urlAudioFile = urlAudioFile,
            urlPreview = urlAudioFile,
            songName = songName,
            types_Str = nameof(SongTypes.AUTO_GENERATED),
            str_SongSpeed = "1;1;1",
            gameSpeedBegin = 1,
            gameSpeedIncrease = 0.25f,
            beginDistanceBySecond = 1900,
            addExtraDistance = 1000,
            Category = 1,
            str_SongClip = "0;0;0",
            ActionPhase = "DEFAULT",
            indexInList = index,
        };
    }
}
