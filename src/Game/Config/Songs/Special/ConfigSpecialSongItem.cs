/*
 * Holds one row of the table of country songs and turns it into the common song item that the rest
 * of the game works with. ConfigSpecialSong first asks SongIsContry whether a row counts for the
 * player's country, then takes the song from GetSongItem, which builds it once and keeps it.
 */
namespace Starlume;

/// <summary>A song that is offered in some countries only.</summary>
public class ConfigSpecialSongItem
{
    /// <summary>Value of <see cref="country"/> for a song that is offered everywhere.</summary>
    private const string Everywhere = "all";

    [Column(0)] public int index;
    [Column(1)] public int id;
    [Column(2)] public string name = "";
    [Column(3)] public string author = "";
    [Column(4)] public string type = "";
    /// <summary>
    /// Not carried over into the song item, and neither is country.
    /// </summary>
    [Column(5)] public int value;
    /// <summary>
    /// Matched as case-sensitive text: "US,VN" offers the song for the code "VN" but not for "vn".
    /// Only exactly "all" means everywhere, and an empty cell offers it nowhere.
    /// </summary>
    [Column(6)] public string country = "";
    [Column(7)] public int isLocal;
    [Column(8)] public int versionMidi;
    [Column(9)] public int versionMP3;
    [Column(10)] public string midiURL = "";
    /// <summary>
    /// Fills both audio addresses of the song item.
    /// </summary>
    [Column(11)] public string mp3URL = "";
    [Column(12)] public string previewURL = "";
    [Column(13)] public int isCrypto;
    [Column(14)] public float speedIncreaseLoop;
    [Column(15)] public string songTrackClip = "";
    [Column(16)] public string songTrackSpeed = "";
    [Column(17)] public int beginDistanceBySecond;
    [Column(18)] public int startDistance;
    [Column(19)] public int category;
    [Column(20)] public string actionPhase = "";
    [Column(21)] public bool isChangePitch;
    [Column(22)] public string coverURL = "";
    [Column(23)] public string qvnID = "";

    /// <summary>
    /// Built at the first GetSongItem call, so later changes to the columns do not reach it.
    /// </summary>
    private ConfigSongDataItem? songItemModel;

    /// <summary>The row as a song; always the same item.</summary>
    public ConfigSongDataItem GetSongItem() => songItemModel ??= new()
    {
        indexInList = index,
        id = id,
        songName = name,
        singerName = author,
        types_Str = type,
        _isLocal = isLocal,
        versionNoteData = versionMidi,
        versionAudioFile = versionMP3,
        urlNoteData = midiURL,
        urlAudioFile = mp3URL,
        urlAudioFile2 = mp3URL,
        urlPreview = previewURL,
        isCrypto = isCrypto,
        gameSpeedIncrease = speedIncreaseLoop,
        str_SongClip = songTrackClip,
        str_SongSpeed = songTrackSpeed,
        beginDistanceBySecond = beginDistanceBySecond,
        addExtraDistance = startDistance,
        Category = category,
        ActionPhase = actionPhase,
        isChangePitch = isChangePitch,
        coverUrl = coverURL,
        qvnID = qvnID,
    };

    /// <summary>The song is offered in that country.</summary>
    public bool SongIsContry(string code) => country.Length > 0 && (country == Everywhere || country.Contains(code));
}
