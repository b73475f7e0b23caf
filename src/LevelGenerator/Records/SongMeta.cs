namespace Stagemill;

/// <summary>What the analysis says of the song as a whole. The constructor throws on a malformed genre or mood text.</summary>
public sealed class SongMeta(
    string? scoreVaneVersion, int bpm, float duration, float onsetPerSec, int dominantSegment, float[] powerFreq, string? meta,
    string? genre, string? mood, string? instrument)
{
    public string? ScoreVANEVersion { get; } = scoreVaneVersion;
    public int BPM { get; } = bpm;

    /// <summary>Seconds.</summary>
    public float Duration { get; } = duration;
    public float OnsetPerSec { get; } = onsetPerSec;
    public int DominantSegment { get; } = dominantSegment;
    public float[] PowerFreq { get; } = powerFreq;
    public string? Meta { get; } = meta;
    public List<SongGenre>? Genres { get; } = ParseSongGenreStringToObject(genre);
    public SongMood Mood { get; } = new(mood);
    public string? Instrument { get; } = instrument;

    /// <summary>Reads "Pop=0.9, Rock=0.05"; null for a text that is no such list.</summary>
    public static List<SongGenre>? ParseSongGenreStringToObject(string? text) => text == null || !text.Contains(',') || !text.Contains('=')
        ? null
        : [.. text.Split(',').Select(Pair).Select(pair => new SongGenre(pair.Key, pair.Value))];

    internal static (string Key, string Value) Pair(string text) =>
        text.Trim().Split('=') is [var key, var value, ..] ? (key, value) : throw new FormatException($"'{text}' has no value.");
}

public enum GenreEnum { Blues, Classical, Country, Electronic, Folk, HipHop, Instrumental, Jazz, Pop, Rock, RnB, Spoken, Unknown }

/// <summary>A genre that the song may belong to.</summary>
public sealed class SongGenre(string name, string confidence)
{
    /// <summary>As files spell them, in the order of <see cref="GenreEnum"/>.</summary>
    private static readonly string[] Names =
        ["Blues", "Classical", "Country", "Electronic", "Folk", "Hip-Hop", "Instrumental", "Jazz", "Pop", "Rock", "RnB", "Spoken"];

    public GenreEnum Genre { get; } = Array.IndexOf(Names, name) is var index and >= 0 ? (GenreEnum)index : GenreEnum.Unknown;

    /// <summary>Percent.</summary>
    public float Confidence { get; } = (StagemillUtil.Number(confidence) ?? 0) * 100;
}
