/*
 * Feeds broken input to the chart reader and checks that it ends in a reported error or in
 * playable notes. Chart builds a sound chart, Damage alters a few bytes of a copy, and CanBePlayed
 * holds the rules that a surviving song must meet. Random numbers come from fixed seeds, so a
 * failing mutation number can be reproduced. Pure noise and wrongly keyed ciphers are covered as
 * well.
 */
using System.Security.Cryptography;

namespace Starlume.Game.Tests.Charts;

public class DamagedChartTests
{
    private const int Mutations = 100_000;

    [Theory]
    [InlineData("a main track")]
    [InlineData("no main track")]
    public void A_damaged_chart_ends_in_an_error_or_in_a_song_that_can_be_played(string kind)
    {
        var chart = Chart(kind);
        Assert.Null(ChartReading.Of(chart).Error);
        var random = new Random(1);
        var played = 0;
        for (var i = 0; i < Mutations / 2; i++)
        {
            var damaged = Damage(chart, random);
            var song = ChartReading.Song250();
            // Measured on this thread around one reading, so that a damaged length field which
            // makes the reader reserve a huge buffer shows up as a failure.
            var memory = GC.GetAllocatedBytesForCurrentThread();
            ChartReading reading;
            try
            {
                reading = ChartReading.Of(damaged, song: song);
            }
            catch (System.Text.Json.JsonException)
            {
                // A header that is not JSON any more; the loader reports it.
                continue;
            }
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - memory, 0, 100_000_000);
            // Exactly one of Error and Notes must be set; both or neither fails.
            Assert.True(reading.Error != null != (reading.Notes != null), $"Mutation {i}: {reading.Error}");
            if (reading.Notes == null) continue;
            played++;
            Assert.True(CanBePlayed(reading), $"Mutation {i}: {reading.Tiles}");
        }
        // With 50,000 mutations per kind, between 1,000 and 49,000 must be playable. This guards
        // the test itself: if nearly all were refused or nearly all accepted, the checks above
        // would prove little.
        Assert.InRange(played, Mutations / 100, Mutations / 2 - Mutations / 100);
    }

    [Fact]
    public void Noise_is_no_chart()
    {
        var random = new Random(2);
        for (var i = 0; i < 1000; i++)
        {
            var noise = new byte[random.Next(1, 5000)];
            random.NextBytes(noise);
            Assert.NotNull(ChartReading.Of(noise).Error);
            // The first 14 bytes are the whole file header chunk, so the noise begins at the
            // earliest behind a valid header, and often inside a track.
            Assert.NotNull(ChartReading.Of([.. Chart("a main track")[..random.Next(14, 200)], .. noise]).Error);
        }
    }

    [Fact]
    public void Enciphered_charts_open_with_the_right_pass_phrase_only()
    {
        var chart = Chart("a main track");
        var password = SHA256.HashData("one"u8);
        // The second text is cut to a multiple of 16 bytes, where the padding adds a whole block
        // instead of filling the last one.
        foreach (var plain in new[] { chart, chart[..(chart.Length / 16 * 16)] })
        {
            var enciphered = Cipher.Encipher(plain, "one");

            Assert.Equal(plain, CryptoHelper.AES_Decrypt(enciphered, password));
            Assert.Throws<CryptographicException>(() => CryptoHelper.AES_Decrypt(enciphered, SHA256.HashData("ona"u8)));
            Assert.Throws<CryptographicException>(() => CryptoHelper.AES_Decrypt(enciphered[..^1], password));
        }
    }

    private static byte[] Chart(string kind)
    {
        var hasMain = kind == "a main track";
        return new ChartWriter(hasMain ? ChartWriter.Header : """{"str_SongClip":"0;2;4","beginDistanceBySecond":96}""")
            .Notes(hasMain ? "main" : "piano",
                "96@0+100 97@480+490 98@960+490 99@1440+100*110 96@1920+60*127 96@1980+60 96@2040+60 97@2880+100 98@4000+100")
            .Notes("support", "85@2800+1000").Notes("motif_main", "60@0+10").Notes("relation", "1@1000+10*60")
            .ToArray();
    }

    /// <summary>A few bytes changed, lost, doubled or moved.</summary>
    private static byte[] Damage(byte[] chart, Random random)
    {
        var bytes = chart.ToList();
        // One to three changes. The list cannot run empty, as the charts are far longer than three
        // bytes.
        for (var count = random.Next(1, 4); count > 0; count--)
        {
            var at = random.Next(bytes.Count);
            switch (random.Next(6))
            {
                case 0: bytes.RemoveAt(at); break;
                case 1: bytes.Insert(at, (byte)random.Next(256)); break;
                case 2: bytes[at] ^= (byte)(1 << random.Next(8)); break;
                case 3: (bytes[at], bytes[^1]) = (bytes[^1], bytes[at]); break;
                // Takes 4 and 5, so overwriting a byte is twice as likely as any other change.
                default: bytes[at] = (byte)random.Next(256); break;
            }
        }
        return [.. bytes];
    }

    private static bool CanBePlayed(ChartReading reading)
    {
        var notes = reading.Notes!;
        // The last note must carry twice the number of clips as its event, which is 6 for three
        // clips. The four numbers below are checked by their sum, because one NaN or infinity
        // makes the whole sum non-finite.
        return notes.Count > 0 && notes[0].noteEvent > 0 && notes[^1].noteEvent == 2 * reading.Song.SongTrackClip.Count
            && notes.Zip(notes.Skip(1)).All(pair => pair.First.timeAppear <= pair.Second.timeAppear)
            && notes.TrueForAll(note => note.laneIndex is >= 0 and <= 3 && note.timeAppear >= 0
                && float.IsFinite(note.timeAppear + note.timeAppearScaleApplied + note.duration + note.durationScaleApplied))
            && (reading.Chart!.TempoSpeeds ?? []).TrueForAll(entry => entry.speed > 0 && float.IsFinite(entry.speed))
            && reading.Chart.TickPerTile is >= 1 and < float.PositiveInfinity;
    }
}
