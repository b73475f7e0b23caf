using NLayer;

namespace Starlume.Engine;

/// <summary>
/// Decodes mp3 files, without the padding that encoder and decoder add. A song is decoded in
/// parallel chunks, so that it is ready in a fraction of a second.
/// </summary>
internal static class Mp3Decoder
{
    private const int FramesPerPart = 400;

    /// <summary>A frame's sound reaches into the next ones; a part also decodes this many before it and drops their samples.</summary>
    private const int LeadFrames = 2;

    private const int MostSamples = 1152 * 2;

    public static AudioClip Decode(byte[] file, string name)
    {
        var frames = new Mp3Frames(file).Places;
        if (frames.Count == 0) throw new AudioFormatException("no known format");
        var isDescribed = Mp3Gap.Find(file.AsSpan(frames[0], Math.Min(512, file.Length - frames[0])), out var gap);
        if (isDescribed) frames.RemoveAt(0);
        if (frames.Count == 0) throw new AudioFormatException("no music");

        // Joined recordings may go on with another number of channels; they are heard in mono.
        var isMixed = frames.Count(at => IsMono(at) != IsMono(frames[0])) > FramesPerPart / 10;
        var (channels, frequency) = (isMixed || IsMono(frames[0]) ? 1 : 2, Mp3Frames.FrequencyAt(file, frames[0]));
        // The library gives wrong samples at this rate.
        if (frequency == 8000) throw new AudioFormatException("mp3 files of 8 kHz cannot be played");
        var frameSize = Mp3Frames.SamplesAt(file, frames[0]);
        frames = Mp3Frames.WithLost(file, frames, gap.Frames - frames.Count);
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
            var decoder = new MpegFrameDecoder { StereoMode = isMixed ? StereoMode.DownmixToMono : StereoMode.Both };
            var frame = new Mp3Frame(file, frames);
            var sound = new float[MostSamples];
            var part = new short[frameSize * channels];
            var isPrepared = false;
            for (var i = Math.Max(0, first - LeadFrames); i < last; i++)
            {
                if (!TryDecode(i))
                {
                    // A lost frame stays silent in its place.
                    decoder.Reset();
                    if (i >= first) Interlocked.Increment(ref lost);
                }
                else if (i >= first)
                {
                    Pcm.FromFloats(sound.AsSpan(0, part.Length), part);
                    Place(part, (i * frameSize - start) * channels, samples.Span);
                }
            }

            bool TryDecode(int index)
            {
                try
                {
                    if (!frame.Load(index)) return false;
                    if (!isPrepared)
                    {
                        // The first frame only makes the tables.
                        decoder.DecodeFrame(frame, sound, 0);
                        Mp3Windows.Correct(decoder);
                        decoder.Reset();
                        isPrepared = true;
                    }

                    return decoder.DecodeFrame(frame, sound, 0) == part.Length;
                }
                catch (Exception exception) when (exception is not OutOfMemoryException)
                {
                    return false;
                }
            }
        }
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
