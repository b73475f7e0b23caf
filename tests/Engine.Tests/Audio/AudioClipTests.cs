/*
 * Checks AudioClip from both sides: copying samples out of a clip, and decoding wav, ogg and mp3
 * bytes. Sound files must give samples at exact places, while damaged or random bytes must give
 * either a clip of sensible size or an AudioFormatException. Read loads the recordings, Repeat
 * strings an mp3 together into a longer one, and Signals measures the results. The random
 * generators have fixed seeds, so each run meets the same damage.
 */
using System.Buffers.Binary;

namespace Starlume.Engine.Tests;

public class AudioClipTests
{
    [Fact]
    public void Samples_are_copied_from_any_place()
    {
        // Six values in two channels make three samples, which last one second at 3 Hz.
        var clip = new AudioClip("pair", [0.125f, 0.25f, 0.375f, 0.5f, 0.625f, 0.75f], 2, 3);
        Assert.Equal((3, 2, 3, 1f), (clip.Samples, clip.Channels, clip.Frequency, clip.Length));
        var target = new float[6];
        // The offset counts samples per channel: 1 skips two values, four are copied, and the rest
        // of the target stays 0.
        Assert.Equal(4, clip.GetSamples(target, 1));
        Assert.Equal([0.375f, 0.5f, 0.625f, 0.75f, 0, 0], target);
    }

    /// <summary>The files hold half a second: a quarter of silence, a click, and a tone of 440 Hz.</summary>
    [Theory]
    [InlineData("tone.wav")]
    [InlineData("tone.ogg")]
    [InlineData("tone.mp3")]
    public void Every_format_has_its_samples_where_the_maker_put_them(string file)
    {
        var clip = AudioClip.Decode(Read(file), file);
        Assert.Equal((22050, 1, 44100), (clip.Samples, clip.Channels, clip.Frequency));
        var samples = Signals.Samples(clip);
        // A quarter of a second at 44100 Hz is sample 11025. The match is exact, so any padding
        // left in by a decoder would fail here.
        Assert.Equal(11025, Signals.Strikes(samples, 0.35f)[0]);
        // Measuring starts behind the click. Power reckons in Studio.Rate, so the pitch is scaled
        // from 44100 to 48000, which makes 440 Hz about 479. The expected amplitude is about
        // 0.275.
        Assert.Equal(9000 / 32768.0, Signals.Power(samples.AsSpan(12000), 440 * 48000 / 44100.0), 0.015);
    }

    [Theory]
    [InlineData("tone.wav")]
    [InlineData("tone.ogg")]
    [InlineData("tone.mp3")]
    public void A_damaged_file_gives_what_is_left_or_one_kind_of_exception(string file)
    {
        var whole = Read(file);
        var random = new Random(1);
        for (var i = 0; i < 300; i++)
        {
            var damaged = whole[..random.Next(whole.Length)];
            // Every round cuts the file short, perhaps to nothing, and every second one also
            // overwrites up to 199 bytes. The range operator copies the array, so the whole file
            // stays intact for the next round.
            if (i % 2 == 0)
                for (var hits = random.Next(1, 200); hits > 0 && damaged.Length > 0; hits--)
                    damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            try
            {
                // The intact file has 22050 samples. The upper bound catches a damaged length that
                // blows up the clip, and any other kind of exception fails the test.
                Assert.InRange(AudioClip.Decode(damaged, file).Samples, 1, 200_000);
            }
            catch (AudioFormatException)
            {
            }
        }
    }

    [Fact]
    public void A_damaged_spot_costs_an_mp3_only_itself()
    {
        var song = Repeat("tone.mp3", 20);
        var whole = Signals.Samples(AudioClip.Decode(song, "song.mp3"));
        var random = new Random(1);
        for (var i = 0; i < 40; i++)
        {
            var damaged = song.ToArray();
            // The noise keeps 2000 bytes away from the start, so the first frame with its frame
            // count survives.
            random.NextBytes(damaged.AsSpan(random.Next(2000, song.Length - 2000), 1500));
            var rest = Signals.Samples(AudioClip.Decode(damaged, "song.mp3"));
            Assert.Equal(whole.Length, rest.Length);
            // DefaultIfEmpty supplies a 0 when nothing changed, so that the first and last places
            // below exist.
            var changed = Enumerable.Range(0, whole.Length).Where(at => whole[at] != rest[at]).DefaultIfEmpty().ToArray();
            // An mp3 frame holds 1152 samples, so the audible damage may span ten frames, or 11520
            // samples.
            Assert.InRange(changed[^1] - changed[0], 0, 10 * 1152);
        }
    }

    [Fact]
    public void Random_bytes_are_refused()
    {
        var random = new Random(1);
        // Pure noise comes first, then noise behind the opening bytes of each format, which gets
        // it past a mere look at the signature.
        byte[][] starts = [[], "RIFF....WAVE"u8.ToArray(), "OggS"u8.ToArray(), "ID3"u8.ToArray(), [0xFF, 0xFB]];
        foreach (var start in starts)
        {
            var bytes = new byte[100_000];
            random.NextBytes(bytes);
            start.CopyTo(bytes, 0);
            var error = Assert.Throws<AudioFormatException>(() => AudioClip.Decode(bytes, "noise"));
            Assert.Contains("noise", error.Message);
        }

        Assert.Throws<AudioFormatException>(() => AudioClip.Decode([]));
    }

    [Fact]
    public void A_false_length_in_an_ogg_comment_is_refused_before_it_is_allocated()
    {
        var file = Read("tone.ogg");
        // Seven bytes of packet type and name are followed by a little-endian length of four
        // bytes. Offset 10 is its highest byte, so the length becomes at least 0x70000000, nearly
        // 1.9 billion.
        file[file.AsSpan().IndexOf("\u0003vorbis"u8) + 10] = 0x70;
        Assert.Contains("comment header is damaged", Assert.Throws<AudioFormatException>(() => AudioClip.Decode(file, "tone")).Message);
    }

    [Fact]
    public void A_long_mp3_is_decoded_without_a_seam()
    {
        // A tone sounds where the decoder's fourth part begins.
        var samples = Signals.Samples(AudioClip.Decode(Repeat("tone.mp3", 60), "song.mp3"));
        // One copy of the tone takes 22 frames, or 25344 samples. From the second copy on, each
        // sample must equal the one a period later; the first copy is left out because no sound
        // precedes it.
        const int period = 22 * 1152;
        Assert.Equal(samples[period..^period], samples[(2 * period)..]);
    }

    [Fact]
    public void Noise_that_starts_suddenly_keeps_its_volume_at_a_variable_bit_rate()
    {
        // Half a second with four short bursts of white noise.
        var samples = Signals.Samples(AudioClip.Decode(Read("bursts.mp3"), "bursts"));
        // The loudness is taken over the entire clip, pauses between the bursts included.
        Assert.Equal(0.066, Signals.Loudness(samples), 0.003);
    }

    /// <summary>An mp3 that holds another several times, without the tag in front.</summary>
    private static byte[] Repeat(string file, int times)
    {
        // Dropping everything before the first 0xFF makes each copy begin at a frame, so the
        // copies join without a gap.
        var song = Enumerable.Repeat(Read(file).SkipWhile(static value => value != 0xFF), times).SelectMany(static part => part).ToArray();
        // The first frame tells how many there are behind it.
        var count = song.AsSpan(song.AsSpan().IndexOf("Info"u8) + 8);
        // The count lies behind the word "Info" and four bytes of flags, and leaves out its own
        // frame. Each copy adds that frame too: with 21 counted and 20 copies, (21 + 1) * 20 - 1 =
        // 439. Without this the decoder would be told the length of one copy.
        BinaryPrimitives.WriteInt32BigEndian(count, (BinaryPrimitives.ReadInt32BigEndian(count) + 1) * times - 1);
        return song;
    }

    private static byte[] Read(string file) => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Audio", "Files", file));
}
