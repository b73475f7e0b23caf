using StagemillSchema;

namespace Stagemill;

/// <summary>
/// The analysis of one song. The constructor opens the file; its tables become records on first use and are cached. What cannot be
/// read is null. Not thread-safe.
/// </summary>
public sealed partial class StagemillGenerator
{
    // Limits far beyond any song. Lengths in a file are not trusted, and its tables may all share one long string.
    private const int MaxOnsets = 100_000;
    private const int MaxExtraLength = 256;
    private const uint MaxMilliseconds = 2 * 60 * 60 * 1000;

    private readonly General _root;

    /// <param name="isMetaContainer">False when the bytes are a bare token, without header and footer.</param>
    /// <exception cref="EndOfStreamException">The header line does not end.</exception>
    /// <exception cref="MetaFormatException"/>
    /// <exception cref="NoteDecryptionException"/>
    /// <exception cref="NoteGeneratorException"/>
    public StagemillGenerator(byte[] bytes, bool isMetaContainer)
    {
        var (start, length) = ExtractMetaHeaderIfHas(bytes, isMetaContainer);
        _root = LoadRawData(bytes, start, length);
    }

    public SongMeta? SongMeta => field ??= GetSongMeta();
    public NovelSegmentData[]? NovelSegmentData => field ??= LoadNovelSegment();
    public DrumData[]? DrumOnset => field ??= LoadOnsetDrum();
    public NoteData[]? InstrumentsOnset => field ??= LoadOnsetInstrument();
    public NoteData[]? VocalOnset => field ??= LoadOnsetVocal();
    public NoteData[]? MelodyOnset => field ??= LoadOnsetMelody();
    public BeatData[]? BeatOnset => field ??= LoadOnsetBeat();

    public SongMeta? GetSongMeta() => OrNull(() => new SongMeta(
        _root.ScorevaneVersion, checked((int)_root.Bpm), Seconds(_root.Duration), (float)Math.Round(_root.OnsetPerSec, 3),
        _root.DominantSegment, StagemillUtil.SimpleArrayJSONParse(_root.PowerFreqDef), _root.Meta, _root.Genre, _root.Mood,
        _root.Instrument));

    public NoteData[]? LoadOnsetVocal() => Load(() => _root.OnsetVocalLength, _root.OnsetVocal, onset => new NoteData(
        Seconds(onset.Time), Seconds(onset.Duration), onset.Power, onset.Confidence, 0, onset.Midi, Text(onset.Extra), NoteChannel.Vocal));

    public NoteData[]? LoadOnsetMelody() => Load(() => _root.OnsetMelodyLength, _root.OnsetMelody, onset => new NoteData(
        Seconds(onset.Time), Seconds(onset.Duration), onset.Power, onset.Confidence, 0, onset.Midi, Text(onset.Extra), NoteChannel.Melody));

    public NoteData[]? LoadOnsetInstrument() => Load(() => _root.OnsetInstrumentLength, _root.OnsetInstrument, onset => new NoteData(
        Seconds(onset.Time), Seconds(onset.Duration), onset.Power, onset.Confidence, 0, onset.Midi, Text(onset.Extra),
        NoteChannel.Instrument));

    public DrumData[]? LoadOnsetDrum() => Load(() => _root.OnsetDrumLength, _root.OnsetDrum, onset =>
        new DrumData(Seconds(onset.Time), Seconds(onset.Duration), onset.Power, onset.Confidence, 0, Text(onset.Extra)));

    public BeatData[]? LoadOnsetBeat() => Load(() => _root.OnsetBeatLength, _root.OnsetBeat, onset =>
        new BeatData(Seconds(onset.Time), Seconds(onset.Duration), onset.Power, onset.Confidence, onset.Label));

    /// <summary>A segment without an onset count gets that of the melody.</summary>
    public NovelSegmentData[]? LoadNovelSegment()
    {
        var melody = MelodyOnset;
        return Load(() => _root.NovelSegmentLength, _root.NovelSegment, segment =>
        {
            var (time, duration) = (Seconds(segment.Time), Seconds(segment.Duration));
            var onsets = segment.Onset == 0 && melody != null
                ? GetNumerOfOnsetNotesInThisSegment(melody, time, duration)
                : checked((int)segment.Onset);
            return new NovelSegmentData(time, duration, segment.Label, segment.Power, segment.Midpower, onsets, segment.Arousal,
                segment.Valence);
        });
    }

    /// <param name="onsets">Sorted by time.</param>
    public static int GetNumerOfOnsetNotesInThisSegment(IReadOnlyList<INoteData> onsets, float time, float duration)
    {
        if (onsets.Count == 0) return 0;
        var first = NoteData.BinarySearchIndexAfterNoteTime(onsets, time);
        if (first < 0 && time <= onsets[0].Time) first = 0;
        var last = NoteData.BinarySearchIndexAfterNoteTime(onsets, time + duration);
        if (last < 0 && time + duration >= onsets[^1].Time) last = onsets.Count;
        return first < 0 || last < first ? 0 : last - first;
    }

    private static TRecord[]? Load<TTable, TRecord>(Func<int> length, Func<int, TTable?> table, Func<TTable, TRecord> convert)
        where TTable : struct => OrNull(() =>
    {
        var count = length();
        if (count is < 0 or > MaxOnsets) throw new InvalidDataException($"A vector claims {count} elements.");
        var records = new TRecord[count];
        for (var i = 0; i < count; i++) records[i] = convert(table(i)!.Value);
        return records;
    });

    private static float Seconds(uint milliseconds) =>
        milliseconds <= MaxMilliseconds ? milliseconds / 1000f : throw new InvalidDataException("A time lies beyond any song.");

    private static string Text(string? extra) =>
        extra is { Length: > MaxExtraLength } ? throw new InvalidDataException("An onset's labels are too long.") : extra ?? "";

    /// <summary>A damaged buffer makes its accessors throw all kinds of exceptions.</summary>
    private static T? OrNull<T>(Func<T> read) where T : class
    {
        try
        {
            return read();
        }
        catch (Exception)
        {
            return null;
        }
    }
}
