using System.Globalization;
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// The songs that can be played in battles. A host only names one by its id; what the room is told comes from the tables, so
/// that no player can send the others to an address of their own.
/// </summary>
internal sealed class BattleSongs
{
    // What the game assumes for songs of these tables
    private const double FirstSpeed = 1;
    private const double SpeedIncrease = 0.25;

    private readonly Dictionary<long, JsonObject> _songs = [];
    private readonly long[] _battleSongs;

    public BattleSongs(string contentFolder)
    {
        Read("Resources/KPop_Songlist_Main_420_newBG.txt");
        _battleSongs = Read("Resources/GameCachedData/BM_custommatch_NEW_songdata.txt");

        long[] Read(string table)
        {
            var path = Path.Combine(contentFolder, table);
            if (!File.Exists(path)) return [];
            var rows = File.ReadLines(path).Where(line => line.Length > 0).Select(line => line.Split('\t')).ToList();
            var songs = rows.Skip(1).Select(row => Describe(rows[0], row)).ToList();
            foreach (var song in songs) _songs[(int)song["songId"]!] = song;
            return [.. songs.Select(song => (long)(int)song["songId"]!)];
        }
    }

    public JsonObject? Find(long id) => _songs.GetValueOrDefault(id)?.DeepClone().AsObject();

    /// <summary>Null when the server has no songs.</summary>
    public JsonObject? Random() => _battleSongs.Length > 0 ? Find(System.Random.Shared.GetItems(_battleSongs, 1)[0]) : null;

    private static JsonObject Describe(string[] header, string[] row)
    {
        return new()
        {
            ["songId"] = (int)Number("id"),
            ["qvnId"] = Text("qvnID"),
            ["songName"] = Text("songName"),
            ["author"] = Text("singerName"),
            ["midFile"] = Text("urlNoteData"),
            ["mp3File"] = Text("urlAudioFile"),
            ["previewFile"] = Text("urlPreview"),
            ["forceUseS3"] = (int)Number("forceLinkS3"),
            ["speedBegin"] = FirstSpeed,
            ["speedIncreaseAfterOneLoop"] = SpeedIncrease,
            ["songTrackClip"] = Text("str_SongClip"),
            ["songTrackSpeed"] = Text("str_SongSpeed"),
            ["beginDistanceBySecond"] = Number("beginDistanceBySecond"),
            ["actionPhase"] = Text("ActionPhase"),
            ["isChangePitch"] = (int)Number("isChangePitch"),
            ["musicMidi"] = Text("musicaliztionMidi"),
            ["noteVal"] = Number("noteTimeUnit"),
        };

        string Text(string column) => row.ElementAtOrDefault(Array.IndexOf(header, column)) ?? "";

        double Number(string column) => double.TryParse(Text(column), CultureInfo.InvariantCulture, out var number) ? number : 0;
    }
}
