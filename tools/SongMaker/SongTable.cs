using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker;

/// <summary>The song list that the game ships: one row of 48 columns for each listed score.</summary>
public static class SongTable
{
    /// <summary>Raised when songs change, so that players get the new files in place of the ones kept from before.</summary>
    public const int Version = 1;

    /// <summary>Where songs would be downloaded from; the shipped ones are found by the file name alone.</summary>
    private const string Server = "http://home.starlume.example/songs/";

    private static readonly string[] Columns =
    [
        "id", "songName", "singerName", "levelUnlock", "priceRuby", "priceCoin", "songLoop", "totalVideoUnlock", "versionNoteData",
        "versionAudioFile",
        "urlNoteData", "urlAudioFile", "", "urlPreview", "isCrypto", "unlockWithVideo", "", "", "forceLinkS3", "str_SongClip",
        "str_SongSpeed", "beginDistanceBySecond", "addExtraDistance", "typeSong", "Category", "offer", "artistId", "types_Str",
        "ActionPhase", "packid",
        "isChangePitch", "coverUrl", "genre", "sotdOrder", "", "", "bgitemsongurl", "", "popularPos", "squareCover",
        "qvnID", "musicaliztionMidi", "noteTimeUnit", "difficulty", "autoContentSpeed", "categoryFilter", "", "manualContentSpeed",
    ];

    private static readonly string[] Unlocks = ["LEVEL", "UNLOCK_BY_VIDEO", "RUBY", "COIN", "PACK", "VIP"];

    public static string ChartFile(Score score) => $"{score.Name}.mid";

    public static string AudioFile(Score score) => $"{score.Name}.ogg";

    /// <summary>
    /// The order of the home's list, in which "Next" goes on: what opens first comes first, and of those the easy songs. Children's
    /// songs stand at the end.
    /// </summary>
    public static IEnumerable<Score> InOrder(IEnumerable<Score> songs) => songs
        .OrderBy(DerivedTables.IsForChildren)
        .ThenBy(song => Array.IndexOf(Unlocks, song.Fact("unlock").Split(' ')[0]))
        .ThenBy(song => int.Parse(song.Fact("unlock").Split(' ')[1]))
        .ThenBy(song => song.Fact("difficulty"))
        .ThenBy(DerivedTables.Id);

    /// <summary>A list of some of the songs.</summary>
    /// <param name="unlock">Takes the place of each song's own "unlock" line.</param>
    public static string Write(IReadOnlyList<Score> all, IEnumerable<Score> listed, string? unlock = null) => string.Concat(listed
        .Select((score, index) => Cells(all, score, index + 1, unlock))
        .Select(row => Columns.Select(column => row.GetValueOrDefault(column, "")))
        .Prepend(Columns)
        .Select(cells => string.Join('\t', cells) + "\n"));

    /// <param name="day">Day after the first start on which the song is the song of the day.</param>
    public static Dictionary<string, string> Cells(IReadOnlyList<Score> all, Score score, int day, string? unlockedBy)
    {
        // "unlock LEVEL 3", "unlock COIN 300", "unlock RUBY 20" or "unlock UNLOCK_BY_VIDEO 1".
        var unlock = (unlockedBy ?? score.Fact("unlock")).Split(' ');
        var price = unlock[1];
        return new()
        {
            ["id"] = score.Fact("id"),
            ["songName"] = score.Fact("title"),
            ["singerName"] = score.Artist,
            ["levelUnlock"] = unlock[0] == "LEVEL" ? price : "-1",
            ["priceRuby"] = unlock[0] == "RUBY" ? price : "0",
            ["priceCoin"] = unlock[0] == "COIN" ? price : "0",
            ["totalVideoUnlock"] = unlock[0] == "UNLOCK_BY_VIDEO" ? price : "0",
            ["versionNoteData"] = $"{Version}",
            ["versionAudioFile"] = $"{Version}",
            ["urlNoteData"] = Server + ChartFile(score),
            ["urlAudioFile"] = Server + AudioFile(score),
            // The content service knows every song, but the game loads its own from the shipped files.
            ["qvnID"] = "song-" + score.Fact("id"),
            ["forceLinkS3"] = "1",
            ["str_SongClip"] = Charts.ChartFile.Starts(score),
            ["str_SongSpeed"] = Charts.ChartFile.Speeds(score),
            ["beginDistanceBySecond"] = $"{Charts.ChartFile.BeginDistance(score)}",
            ["addExtraDistance"] = "1000",
            ["typeSong"] = score.Fact("tag", ""),
            // Card backgrounds are named like the tags.
            ["bgitemsongurl"] = score.Fact("tag", "").ToLowerInvariant(),
            ["Category"] = $"{Category(score)}",
            ["artistId"] = $"{DerivedTables.ArtistId(all, score)}",
            ["types_Str"] = unlock[0],
            ["ActionPhase"] = score.Fact("theme", "DEFAULT"),
            ["genre"] = score.Fact("genre"),
            ["sotdOrder"] = $"{day}",
            ["popularPos"] = score.Fact("popular", "6969"),
            ["noteTimeUnit"] = $"{Charts.ChartFile.NoteTimeUnit(score)}",
            ["difficulty"] = score.Fact("difficulty"),
            ["categoryFilter"] = score.Fact("filter"),
            ["manualContentSpeed"] = "1",
        };
    }

    /// <summary>By the instrument that has the melody for the longest: 1 piano, 3 guitar, 2 a band of others.</summary>
    private static int Category(Score score) => score.Parts
        .SelectMany(
            part => part.Band.Layers.Where(layer => layer.Pattern == "melody").Select(layer => (layer.Instrument, part.Tune.Length)))
        .GroupBy(lead => lead.Instrument).MaxBy(leads => leads.Sum(lead => lead.Length))!.Key switch
    {
        "piano" or "epiano" or "harpsichord" or "celesta" => 1,
        "guitar" or "steel" or "overdrive" or "distortion" or "banjo" => 3,
        _ => 2,
    };
}
