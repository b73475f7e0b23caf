using System.Buffers.Binary;
using System.Globalization;

namespace Starlume.Services;

/// <summary>One row of the song table, with the files that exist for it.</summary>
internal sealed class CatalogueSong
{
    private const string IdColumn = "qvnID";

    public CatalogueSong(string[] header, string[] row, FileMap files)
    {
        // The game reads the values by position and refuses a key that comes twice, so unnamed columns get a name.
        for (var i = 0; i < header.Length; i++)
            Columns.Add(header[i].Length > 0 ? header[i] : $"column_{i}", row.ElementAtOrDefault(i) ?? "");
        Number = int.Parse(this["id"], CultureInfo.InvariantCulture);
        if (this[IdColumn].Length == 0) Columns[IdColumn] = $"song-{Number}";
        // A game that learns of the song from here gets its files from here too.
        Columns["forceLinkS3"] = "0";
        Rank = int.TryParse(this["popularPos"], CultureInfo.InvariantCulture, out var rank) && rank > 0 ? rank : int.MaxValue;
        ArtistId = Names.Slug(ArtistName);

        var audio = PathOf("urlAudioFile");
        AddFile("audio", audio);
        AddFile("chart", PathOf("urlNoteData"));
        AddFile("preview", PathOf("urlPreview"), audio);
        AddFile("cover", PathOf("coverUrl"), $"content/SongCover/{Path.GetFileNameWithoutExtension(audio)}.jpg");
        if (files.Find(audio) is { } file) (Seconds, BitRate) = MeasureOgg(file);

        void AddFile(string kind, params string[] candidates)
        {
            if (Array.Find(candidates, path => files.Find(path) != null) is { } found) Files[kind] = found;
        }
    }

    /// <summary>All cells, in the table's order.</summary>
    public OrderedDictionary<string, string> Columns { get; } = [];

    /// <summary>Paths below the media base URL, by kind of file.</summary>
    public Dictionary<string, string> Files { get; } = [];

    /// <summary>The content id: the table's own, or else "song-" and <see cref="Number"/>.</summary>
    public string Id => this[IdColumn];
    public int Number { get; }

    /// <summary>Part of the ids of the song's files, so that clients fetch a new version instead of using their copy.</summary>
    public string Version => $"v{this["versionAudioFile"]}.{this["versionNoteData"]}";
    public string Name => this["songName"];
    public string ArtistName => this["singerName"];
    public string ArtistId { get; }
    public string[] Genres => this["genre"].Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>1 is the most popular song.</summary>
    public int Rank { get; }
    public int Speed => float.TryParse(this["beginDistanceBySecond"], CultureInfo.InvariantCulture, out var speed) ? (int)speed : 0;
    public int Seconds { get; }

    /// <summary>Kilobits a second.</summary>
    public int BitRate { get; }

    public string this[string column] => Columns.GetValueOrDefault(column, "");

    /// <summary>Reads the sample rate from the first page and the number of samples from the last. Other formats give zeros.</summary>
    private static (int Seconds, int BitRate) MeasureOgg(string path)
    {
        const int rateOffset = 40;
        const int positionOffset = 6;
        const int longestPage = 65_307;
        using var file = File.OpenHandle(path);
        var size = RandomAccess.GetLength(file);
        var head = new byte[rateOffset + sizeof(int)].AsSpan();
        var tail = new byte[Math.Min(size, longestPage)].AsSpan();
        RandomAccess.Read(file, head, 0);
        RandomAccess.Read(file, tail, size - tail.Length);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(head[rateOffset..]);
        var lastPage = tail.LastIndexOf("OggS"u8);
        if (!head.StartsWith("OggS"u8) || rate <= 0 || lastPage < 0) return default;
        var seconds = (int)(BinaryPrimitives.ReadInt64LittleEndian(tail[(lastPage + positionOffset)..]) / rate);
        return (seconds, (int)(size * 8 / 1000 / Math.Max(seconds, 1)));
    }

    private string PathOf(string column) =>
        Uri.TryCreate(this[column], UriKind.Absolute, out var url) ? url.AbsolutePath.TrimStart('/') : "";
}
