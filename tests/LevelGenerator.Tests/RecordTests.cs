/*
 * Checks how the text fields of an analysis become the generator's data. Where a property of the
 * generator is the result, a GeneralT is written and opened through Fixture; moods and number
 * lists go straight to their parsers. Each parser answers bad input in its own way: it skips,
 * falls back, gives null or throws.
 */
using StagemillSchema;
using static Stagemill.Tests.Fixture;

namespace Stagemill.Tests;

public class RecordTests
{
    /// <summary>
    /// A lone genre leaves Genres null, though the meta exists. Confidence becomes a percentage,
    /// 0.5 giving 50, and "x" counts as 0. The empty entry after a last comma costs the whole meta.
    /// </summary>
    [Theory]
    [InlineData("Pop=0.9", "none")]
    [InlineData("Pop=0.9, Rock=x", "Pop 90, Rock 0")]
    [InlineData("Hip-Hop=0.5, K-Pop=0.5", "HipHop 50, Unknown 50")]
    [InlineData("Pop=0.9, Rock=0.1,", null)]
    public void Genres_are_read(string text, string? expected) =>
        Assert.Equal(expected, Open(new GeneralT { Genre = text }).SongMeta is { } meta
        ? string.Join(", ", meta.Genres?.Select(genre => $"{genre.Genre} {genre.Confidence:0}") ?? ["none"])
        : null);

    /// <summary>
    /// Unreadable parts become 0 or Neutral, but with a part missing the whole mood keeps its
    /// defaults, Calm and Sad.
    /// </summary>
    [Theory]
    [InlineData("a=0.7, v=0.2, at=Energetic, vt=SAD", 0.7f, 0.2f, ArousalEnum.Energetic, ValenceEnum.Sad)]
    [InlineData("a=x, v=1=2, at=wild, vt=", 0, 1, ArousalEnum.Neutral, ValenceEnum.Neutral)]
    [InlineData("a=0.7, v=0.2, at=energetic", 0, 0, ArousalEnum.Calm, ValenceEnum.Sad)]
    public void A_mood_is_read(string text, float arousal, float valence, ArousalEnum arousalType, ValenceEnum valenceType)
    {
        var mood = new SongMood(text);
        Assert.Equal((arousal, valence, arousalType, valenceType),
            (mood.ArousalValue, mood.ValenceValue, mood.ArousalType, mood.ValenceType));
    }

    [Fact]
    public void Drum_labels_without_a_number_are_skipped_and_one_without_a_code_spoils_the_channel()
    {
        // The empty label and HOabc are skipped, while the unknown code XX becomes Others.
        Assert.Equal([(DrumType.Bass, 0.8f), (DrumType.Snare, 0.5f), (DrumType.Others, 0.1f)],
            Drums("BD0.8|SD0.5||XX0.1|HOabc")![0].DeepCopy().Drums);
        Assert.Null(Drums("BD0.8|S"));
        Assert.Null(Drums(new string('|', 1000)));

        static DrumData[]? Drums(string labels) => Open(new GeneralT { OnsetDrum = [new() { Extra = labels }] }).DrumOnset;
    }

    [Fact]
    public void A_list_of_numbers_needs_its_closing_bracket()
    {
        // Empty entries are skipped, and the opening bracket may be missing.
        foreach (var text in new[] { "[0.1, 0.2,, 0.3]", "0.1,0.2,0.3]" })
            Assert.Equal([0.1f, 0.2f, 0.3f], StagemillUtil.SimpleArrayJSONParse(text));
        foreach (var text in new[] { "0.1, 0.2", "]1[", "[1, x]" })
            Assert.Equal("Wrong Simple JSON Format!", Assert.Throws<Exception>(() => StagemillUtil.SimpleArrayJSONParse(text)).Message);
    }

    /// <summary>
    /// The first segment spans 10,000 to 12,000 and so holds 10,500 and 11,000, which makes 2. A
    /// stored count other than 0 wins, as 9 does.
    /// </summary>
    [Theory]
    [InlineData(10_000, 2000, 0, 2)]
    [InlineData(0, 20_000, 0, 5)]
    [InlineData(0, 5000, 0, 0)]
    [InlineData(14_000, 5000, 0, 0)]
    [InlineData(10_000, 2000, 9, 9)]
    public void A_segment_without_a_count_counts_the_melody(uint time, uint duration, uint stored, int expected) =>
        Assert.Equal(expected, Open(new GeneralT
        {
            OnsetMelody = [.. new uint[] { 9500, 10_500, 11_000, 12_500, 13_000 }.Select(at => new OnsetMelodyT { Time = at })],
            NovelSegment = [new() { Time = time, Duration = duration, Onset = stored }],
        }).NovelSegmentData![0].OnSet);
}
