/*
 * Checks how a song file is opened, from its clear header through decryption and unpacking to the
 * loaders of each channel, and which exception each kind of bad input gives. The tests work from
 * the outside in: header, token and key, compressed payload, and finally single bytes of the
 * buffer. The fixture supplies a token with its key, and OpenPlaintext lets a test choose the
 * payload itself.
 */
using System.Text;
using StagemillSchema;
using static Stagemill.Tests.Fixture;

namespace Stagemill.Tests;

public class ContainerTests
{
    /// <summary>
    /// A container ends in 83 characters after the token. Their content does not matter to these
    /// tests, only their number.
    /// </summary>
    private static readonly string Footer = new('.', 83);

    [Fact]
    public void A_token_of_another_implementation_opens_bare_unpadded_and_in_a_container()
    {
        var contained = Open($"%made elsewhere\n{Token}{Footer}");
        Assert.Equal("made elsewhere", contained.ClearHeader);
        // The same song must come out of all three forms; the last one lacks the padding at its
        // end.
        foreach (var song in new[] { contained, Open(Token, false), Open(Token.TrimEnd('='), false) })
        {
            var (meta, vocal) = (song.SongMeta!, song.VocalOnset!.Single());
            Assert.Equal(("4.1", 128, 10.5f, 2.346f), (meta.ScoreVANEVersion, meta.BPM, meta.Duration, meta.OnsetPerSec));
            Assert.Equal((1.5f, 0.25f, 70f, 90, 61, "la"),
                (vocal.Time, vocal.Duration, vocal.Power, vocal.Confidence, vocal.Midi, vocal.Extra));
            Assert.Equal(3, song.BeatOnset!.Single().Label);
            Assert.Equal([(DrumType.Bass, 0.8f)], song.DrumOnset!.Single().Drums);
            Assert.Equal([new NovelSegmentData(1, 2, 1, 2, 3, 4, 0.5f, 0.25f)], song.NovelSegmentData!);
            Assert.Empty(song.MelodyOnset!);
        }
    }

    /// <summary>
    /// The number is how many letters follow the header. With 83 there is just enough for the
    /// footer and nothing is left for a token.
    /// </summary>
    [Theory]
    [InlineData("MThd\n", 200, "Wrong clear header Format!")]
    [InlineData("%\n", 200, "Empty clear header!")]
    [InlineData("%  \n", 200, "Empty clear header!")]
    [InlineData("%a\n", 0, "wrong clear header first and end char?")]
    [InlineData("%a\n", 83, "content is too small?")]
    public void A_bad_header_is_named(string header, int rest, string message) =>
        Assert.Equal("Stagemill:Metadata: " + message,
            Assert.Throws<MetaFormatException>(() => Open(header + new string('A', rest))).Message);

    /// <summary>
    /// The end of the stream comes before a line feed has closed the header, so the error is that
    /// of the reader and not a MetaFormatException.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("%no line feed")]
    public void A_file_that_ends_in_its_header_is_refused(string file) => Assert.Throws<EndOfStreamException>(() => Open(file));

    [Fact]
    public void Any_change_of_token_or_key_gives_the_same_error()
    {
        // Changes one character at a time, to A or, where it is an A already, to B, so that each
        // text really differs. The last four are left out, since the closing group of a Base64
        // text can hold bits that decode to nothing.
        var changed = Enumerable.Range(0, Token.Length - 4).Select(i => Token[..i] + (Token[i] == 'A' ? 'B' : 'A') + Token[(i + 1)..]);
        // Four inserted characters keep the length divisible by four, so the length alone does not
        // give them away.
        foreach (var token in changed.Concat(["", Token[..40], Token[..101], Token.Insert(20, "    "), Token.Insert(20, "!!!!")]))
            Refused(token, Key);
        // The fixture's key must not begin with A, or the last of these would be the right key.
        foreach (var key in new[] { "", Key[..24], "A" + Key[1..] }) Refused(Token, key);

        static void Refused(string token, string key) => Assert.Equal("Unable to decrypt file", Assert.Throws<NoteDecryptionException>(
            () => StagemillDecrypt.Decrypt(new MemoryStream(Encoding.ASCII.GetBytes(token)), 0, token.Length, key)).Message);
    }

    [Fact]
    public void A_payload_that_is_no_gzip_has_no_root_or_unpacks_without_end_is_refused()
    {
        // In turn: nothing, too few bytes for a root offset, an offset of 0x40000000 that points
        // far beyond its four bytes, and 17 MiB that compress to very little.
        byte[][] buffers = [[], [1, 2], [0, 0, 0, 64], new byte[17 << 20]];
        foreach (var plaintext in buffers.Select(StagemillWriter.Compress).Append("plain text"u8.ToArray()))
            Assert.Throws<NoteGeneratorException>(() => OpenPlaintext(plaintext));
    }

    [Fact]
    public void No_damaged_byte_of_the_buffer_makes_a_loader_throw_or_allocate_much()
    {
        var buffer = new GeneralT
        {
            OnsetVocal = [new() { Time = 1, Extra = "a" }],
            OnsetMelody = [new() { Time = 2 }],
            OnsetInstrument = [new() { Time = 3 }],
            OnsetDrum = [new() { Time = 4, Extra = "BD1" }],
            OnsetBeat = [new() { Time = 5 }],
            NovelSegment = [new() { Time = 6 }],
        }.SerializeToBinary();
        var unreadable = 0;
        // Starts behind the four bytes of the root offset, whose damage the test above covers.
        for (var i = 4; i < buffer.Length; i++)
        {
            // The damage is done before compressing, so the checksum of the gzip data still fits
            // and the changed byte reaches the loaders.
            var plaintext = StagemillWriter.Compress([.. buffer[..i], 0x7F, .. buffer[(i + 1)..]]);
            // Read after the payload is made, so that only the opening and loading count towards
            // the limit of 2 MiB.
            var before = GC.GetAllocatedBytesForCurrentThread();
            try
            {
                var song = OpenPlaintext(plaintext);
                object?[] parts = [song.SongMeta, song.VocalOnset, song.InstrumentsOnset, song.DrumOnset, song.BeatOnset,
                    song.NovelSegmentData];
                // A channel that cannot be read is null, while the others may still load.
                unreadable += parts.Count(part => part == null);
            }
            catch (NoteGeneratorException)
            {
                // The byte was one of the root table.
            }
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2 << 20);
        }
        // Without enough unreadable parts the loop would show only that the damage had no effect.
        Assert.True(unreadable > 50);
    }
}
