using NLayer;

namespace Starlume.Engine;

/// <summary>
/// Decodes mp3 files, without the padding that encoder and decoder add. A song is decoded in
/// parallel chunks, so that it is ready in a fraction of a second.
/// </summary>
internal static class Mp3Decoder
{
    private const int FramesPerPart = 400;

    /// <summary>A frame needs audio data of those before it; a part starts this many bytes of it early and drops what they gave.</summary>
    private const int LeadBytes = 2048;

    private const int LeastLeadFrames = 16;

    /// <summary>Header, checksum and side information of a frame at their longest; they are not audio data.</summary>
    private const int FrameOverhead = 38;

    public static AudioClip Decode(byte[] file, string name)
    {
        var frames = new Mp3Frames(file).Places;
        if (frames.Count == 0) throw new AudioFormatException("no known format");
        var isDescribed = Mp3Gap.Find(file.AsSpan(frames[0], Math.Min(512, file.Length - frames[0])), out var gap);
        if (isDescribed) frames.RemoveAt(0);
        if (frames.Count == 0) throw new AudioFormatException("no music");

        using var format = new MpegFile(new MemoryStream(file, frames[0], file.Length - frames[0]));
        // Joined recordings may go on with another number of channels; they are heard in mono.
        var isMixed = frames.Count(at => IsMono(at) != IsMono(frames[0])) > FramesPerPart / 10;
        var (channels, frequency) = (isMixed ? 1 : format.Channels, format.SampleRate);
        // The library gives wrong samples at this rate.
        if (frequency == 8000) throw new AudioFormatException("mp3 files of 8 kHz cannot be played");
        var frameSize = Mp3Frames.SamplesAt(file, frames[0]);
        var (start, length) = gap.Trim(frames.Count * frameSize);
        var samples = new SampleMemory(length * channels);
        // Some cores stay free for the frames and the sound.
        var cores = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount * 3 / 4) };
        var lost = 0;
        Parallel.For(0, (frames.Count + FramesPerPart - 1) / FramesPerPart, cores,
            part => DecodePart(part * FramesPerPart, Math.Min((part + 1) * FramesPerPart, frames.Count)));
        if (lost > frames.Count / 2) throw new AudioFormatException("most of it is damaged");
        return new AudioClip(name, samples, channels, frequency);

        bool IsMono(int at) => file[at + 3] >> 6 == 3;

        void DecodePart(int first, int last)
        {
            var from = frames[LeadStart(frames, first)];
            var to = last < frames.Count ? frames[last] : file.Length;
            try
            {
                using var reader = new MpegFile(new MemoryStream(file, from, to - from));
                if (isMixed) reader.StereoMode = StereoMode.DownmixToMono;
                var decoded = new SampleBuffer(reader.Length / sizeof(float)).Fill(reader.ReadSamples);
                // Behind some damage the library finds no more frames. At the song's start the first ones may give nothing.
                if (decoded.Count < (last - first - LeastLeadFrames / 2) * frameSize * channels)
                    throw new AudioFormatException("it ends early");
                // Its end has its known place; the first frames of a part may give less than their share.
                var count = Math.Min(decoded.Count, (last - first) * frameSize * channels);
                Place(decoded.Last(count), (last * frameSize - start) * channels - count, samples.Span);
            }
            catch (Exception exception) when (exception is not OutOfMemoryException)
            {
                // Only what is damaged stays silent.
                if (last - first == 1)
                {
                    Interlocked.Increment(ref lost);
                    return;
                }
                DecodePart(first, (first + last) / 2);
                DecodePart((first + last) / 2, last);
            }
        }
    }

    private static int LeadStart(List<int> frames, int first)
    {
        var start = first;
        for (var bytes = 0; start > 0 && (bytes < LeadBytes || first - start < LeastLeadFrames); start--)
            bytes += Math.Max(1, frames[start] - frames[start - 1] - FrameOverhead);
        return start;
    }

    /// <summary>Copies what of a part lies within the song.</summary>
    private static void Place(ReadOnlySpan<short> part, int at, Span<short> song)
    {
        if (at < 0)
        {
            part = part[Math.Min(-at, part.Length)..];
            at = 0;
        }

        if (at < song.Length) part[..Math.Min(part.Length, song.Length - at)].CopyTo(song[at..]);
    }
}
