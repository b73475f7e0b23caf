using NVorbis;

namespace Starlume.Engine;

/// <summary>Ogg Vorbis files. A song is decoded by several processors at once, since the player waits for it.</summary>
internal static class OggDecoder
{
    private const int SecondsOfASong = 20;
    private const int Parts = 4;
    private const int Block = 1 << 14;

    public static AudioClip Decode(byte[] file, string name)
    {
        OggGuard.CheckComments(file);
        using var reader = new VorbisReader(new MemoryStream(file));
        // The library gives wrong samples for more.
        if (reader.Channels > 2) throw new AudioFormatException($"it has {reader.Channels} channels; only mono and stereo can be played");
        if (reader.TotalSamples > SecondsOfASong * reader.SampleRate && DecodeParts(file, reader.TotalSamples, reader.Channels) is { } song)
            return new AudioClip(name, song, reader.Channels, reader.SampleRate);
        var samples = new SampleBuffer(reader.TotalSamples * reader.Channels)
            .Fill((block, offset, count) => OggGuard.Read(reader, block, offset, count));
        return new AudioClip(name, samples.ToArray(), reader.Channels, reader.SampleRate);
    }

    /// <summary>Null for files that cannot be seeked exactly; they can still be read from the start.</summary>
    private static SampleMemory? DecodeParts(byte[] file, long length, int channels)
    {
        // The length is only what the file claims.
        if (length * channels > Math.Min(file.Length * 100L, int.MaxValue)) return null;
        var samples = new SampleMemory((int)(length * channels));
        try
        {
            var isWhole = true;
            Parallel.For(0, Parts, part =>
            {
                using var reader = new VorbisReader(new MemoryStream(file));
                var start = length * part / Parts;
                if (part > 0) reader.SeekTo(start);
                var rest = samples.Span.Slice((int)(start * channels), (int)((length * (part + 1) / Parts - start) * channels));
                var block = new float[Block];
                while (rest.Length > 0)
                {
                    var got = OggGuard.Read(reader, block, 0, Math.Min(block.Length, rest.Length));
                    if (got <= 0) break;
                    Pcm.FromFloats(block.AsSpan(0, got), rest);
                    rest = rest[got..];
                }

                if (rest.Length > 0) isWhole = false;
            });
            return isWhole ? samples : null;
        }
        catch (AggregateException)
        {
            return null;
        }
    }
}
