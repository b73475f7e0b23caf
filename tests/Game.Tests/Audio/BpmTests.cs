/*
 * Checks the tempo analysis with drum strikes made from noise, with the openings of real pieces,
 * and with input that has no beat. Samples go into an AudioClip and BpmAnalyzer gives the tempo;
 * for real music, FoldTempo then brings it into the usual range.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Audio;

public class BpmTests
{
    private const int Frequency = 22050;

    [Theory]
    [InlineData(96)]
    [InlineData(128)]
    [InlineData(165)]
    public void The_tempo_is_that_of_the_loudest_strikes(int bpm)
    {
        var samples = new float[Frequency * 40];
        // The fixed seed gives the same noise in each run.
        var noise = new Random(1);
        for (var beat = 0; beat < 40 * bpm / 60; beat++)
        {
            // A strong strike on the beat, a weak one after it.
            foreach (var (offset, volume) in new[] { (0.0, 0.8), (0.5, 0.2) })
            {
                // At 96 beats a minute, beat 1 begins at sample 13,781 and the weak strike before
                // it at 6,890.
                var start = (int)((beat + offset) * 60 / bpm * Frequency);
                for (var i = 0; i < 2000 && start + i < samples.Length; i++)
                    samples[start + i] = (float)(volume * Math.Exp(-i / 400.0) * (noise.NextDouble() * 2 - 1));
            }
        }
        Assert.Equal(bpm, BpmAnalyzer.AnalyzeBpm(new AudioClip("strikes", samples, 1, Frequency)));
    }

    /// <summary>Three beats must not be taken for two or for four. Later the songs become faster.</summary>
    [Theory]
    [InlineData("1_minuet_in_g", 132, 22)]
    [InlineData("1_greensleeves", 93, 23)]
    [InlineData("1_shchedryk", 156, 28)]
    [InlineData("1_swan_lake", 88, 44)]
    public void Real_music_has_the_tempo_of_its_score(string song, int bpm, int seconds)
    {
        var whole = AudioClip.Decode(BuiltIn.Need<byte[]>($"local_song/{song}.ogg"));
        // Samples of all channels lie in one array, so the length is multiplied by their number.
        var samples = new float[seconds * whole.Frequency * whole.Channels];
        whole.GetSamples(samples);
        Assert.Equal(bpm, AudioInfo.FoldTempo(BpmAnalyzer.AnalyzeBpm(new AudioClip(song, samples, whole.Channels, whole.Frequency))));
    }

    [Fact]
    public void A_file_that_is_no_sound_has_no_beat()
    {
        using var game = new Headless();
        var path = FileUtilities.SaveFile("<html>"u8.ToArray(), "page.mp3")!;
        Assert.Null(SP.GetBeatInfo(path));
        // The name still ends in .mp3, but the content decides: silence gets the tempo 120 and its
        // length of 3 seconds.
        File.WriteAllBytes(path, Wave.Silence(3));
        Assert.Equal(new SP.BeatInfo(120, 3, 0), SP.GetBeatInfo(path));
        Assert.Equal(-1, BpmAnalyzer.AnalyzeBpm(null));
    }
}
