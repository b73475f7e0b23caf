using System.Globalization;
using System.Runtime.CompilerServices;

namespace Starlume;

/// <summary>
/// One song of the catalogue: ids, names, prices, where its chart and audio are, speed, cover and list position.
/// Tables, packs and screens share the same item, so a change made through one of them is seen by all.
/// </summary>
public partial class ConfigSongDataItem : DataItemSongList
{
    private string? idToString;

    /// <summary>Value of <see cref="popularPos"/> for a song without a place in the popular list.</summary>
    public const int NoPopularPosition = 6969;

    /// <summary>Catalogue id; a song without one (0 or below) is known by <see cref="qvnID"/>.</summary>
    public int id;
    public string songName = "";
    public string singerName = "";

    /// <summary>Player level that unlocks the song; 1 is free from the start, -1 is unlocked by video.</summary>
    public int levelUnlock;
    public int priceRuby;
    public int priceCoin;
    public int songLoop;
    public int totalVideoUnlock;
    public float versionNoteData;
    public float versionAudioFile;
    public string urlNoteData = "";
    public string urlAudioFile = "";
    public string urlAudioFile2 = "";
    public string urlPreview = "";
    public int isCrypto;
    public int unlockWithVideo;
    public float gameSpeedBegin = 1f;
    public float gameSpeedIncrease = 0.25f;
    public int forceLinkS3;
    public string str_SongClip = "";
    public string str_SongSpeed = "";
    public float beginDistanceBySecond;
    public float addExtraDistance;

    /// <summary>List tag such as "HOT" or "NEW".</summary>
    public string typeSong = "";
    public int Category;

    /// <summary>Price reduction as a fraction of the price.</summary>
    public float offer;

    /// <summary>Artist ids, separated by commas.</summary>
    public string artistId = "";

    /// <summary>Name of the song's <see cref="SongTypes"/> member.</summary>
    public string? types_Str;
    public string ActionPhase = "DEFAULT";
    public int packid;
    public bool isChangePitch;
    public string coverUrl = "";
    public string squareCover = "";
    public string bgitemsongurl = "";
    public string bgCornerImgUrl = "";
    public string genre = "";
    public int sotdOrder;
    public int delayTime;
    public string gameMode = "";
    public string Territory = "";
    public string decade = "";
    public int popularPos = NoPopularPosition;

    /// <summary>Id in the content service.</summary>
    public string qvnID = "";

    /// <summary>Chart URL used when musicalization is on.</summary>
    public string musicaliztionMidi = "";

    /// <summary>In milliseconds; <see cref="NoteTimeUnit"/> gives seconds.</summary>
    public float noteTimeUnit;
    public float manualContentSpeed = 1f;
    public float autoContentSpeed;

    /// <summary>0 easy, 1 normal, 2 hard.</summary>
    public int difficulty;
    public string? categoryFilter;
    public float startTime;
    public float endTime;
    public int songBPM;
    public bool highlight;
    public List<string>? reco_song_ids;
    public string? reco_playlist_global_v1;

    /// <summary>1 for a song imported from the device.</summary>
    public int _isLocal;
    public float percentSpeedByDifficulty = 0.15f;
    public float nextPercentSpeedByDifficulty = 0.1f;
    /// <summary>Board speed in units a second from each moment of the song on; set by the chart.</summary>
    public List<(float time, float speed)>? speedByTempo;
    public float speedByNoteBot;
    public int indexInList;
    public bool IsSongRecommend;
    public bool IsSetFreeUnlock;
    public Difficulty difficult = Difficulty.Advanced;
    public int starsToUnlock;
    public int indexSong = 1;
    public ChartDataParseItem? chartData;
    public string appleLink = Deployment.MusicService;
    public bool isCheckInChart;
    public bool IsBlueprint;
    public int fakePackid;

    public ConfigSongDataItem()
        : this(ItemSongType.SONG)
    {
    }

    public ConfigSongDataItem(ItemSongType type)
    {
        typeData = type;
    }

    /// <summary>A song that is not in the catalogue but has its own files.</summary>
    public ConfigSongDataItem(int id, string songName, string singerName, float delay, int isLocal, string urlNoteData, string urlAudioFile,
        float beginDistance)
        : this()
    {
        this.id = id;
        this.songName = songName;
        this.singerName = singerName;
        _isLocal = isLocal;
        this.urlNoteData = urlNoteData;
        this.urlAudioFile = urlAudioFile;
        beginDistanceBySecond = beginDistance;
    }

    public string IdToString => idToString ??= id.ToString(CultureInfo.InvariantCulture);

    public bool IsLocalFile => _isLocal == 1;

    public int isLocalFile
    {
        get => _isLocal;
        set => _isLocal = value;
    }

    /// <summary>The key under which the player's records name this song.</summary>
    public string GetCorrectSongId() => id >= 1 ? IdToString : qvnID;

    public int GetIndexSong() => indexSong;

    public void SetIndexSong(int index) => indexSong = index;

    public bool IsSongChart() => chartData is not null;

    /// <summary>No song belongs to an event, a box or a daily reward, or has a time of its own; lists still ask.</summary>
    public bool IsSongEvent => false;

    public bool IsSongEventOpenWithBox => false;

    public bool IsSongDailyRewardEvent => false;

    public bool IsHaveStartEndTime => false;

    public bool IsSongApplicableForCustomMatch(object? players) => players is not null;

    /// <summary>An independent copy. What only the catalogue's own item knows stays behind.</summary>
    public ConfigSongDataItem Clone()
    {
        var copy = (ConfigSongDataItem)MemberwiseClone();
        var fresh = new ConfigSongDataItem();
        copy.typeData = fresh.typeData;
        copy.manualContentSpeed = fresh.manualContentSpeed;
        copy.autoContentSpeed = fresh.autoContentSpeed;
        copy.reco_song_ids = null;
        copy.reco_playlist_global_v1 = null;
        copy.decade = fresh.decade;
        copy.IsBlueprint = false;
        copy.fakePackid = 0;
        copy.ForgetCached();
        return copy;
    }

    /// <summary>A copy over which a chart lays its own settings.</summary>
    internal ConfigSongDataItem CopyForChart() => (ConfigSongDataItem)MemberwiseClone();

    /// <summary>Songs are the same when their catalogue ids say so, or, where one has none, their content ids.</summary>
    public override bool Equals(object? obj) =>
        obj is ConfigSongDataItem other && (id > 0 && other.id > 0 ? id == other.id : qvnID == other.qvnID);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    private void ForgetCached()
    {
        idToString = null;
        types_S = null;
        songTrackClip = songTrackSpeed = songTrackClipScaled = null;
        IsAutoSongTrackClip = false;
    }
}
