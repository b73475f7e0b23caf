/*
 * Walks the chunks of a wav file from front to back and turns the first data chunk into the 16-bit
 * samples of a clip. Decode keeps the values of the format chunk in locals until then, so the
 * format must come first: without it, channels is still 0 and the file is refused. ReadSamples
 * then converts by the declared kind and width.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Starlume.Engine;

/// <summary>Uncompressed wav files: integers of 8 to 32 bits and 32-bit floats. A truncated file yields the samples that it has.</summary>
internal static class WavDecoder
{
    private const int Whole = 1, Float = 3, Extensible = 0xFFFE;

    public static AudioClip Decode(ReadOnlySpan<byte> file, string name)
    {
        if (file.Length < 12 || !file[8..12].SequenceEqual("WAVE"u8))
            throw new AudioFormatException("no WAVE header");
        int kind = 0, channels = 0, frequency = 0, bits = 0;
        for (var at = 12; at + 8 <= file.Length;)
        {
            var id = file.Slice(at, 4);
            // Cut to the bytes left, which the loop condition keeps from being negative; a claimed
            // size beyond the end thus still gives a valid slice.
            var size = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]), (uint)(file.Length - at - 8));
            var chunk = file.Slice(at + 8, size);
            if (id.SequenceEqual("fmt "u8))
            {
                kind = BinaryPrimitives.ReadUInt16LittleEndian(chunk);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(chunk[2..]);
                frequency = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]);
                if (kind == Extensible)
                    kind = BinaryPrimitives.ReadUInt16LittleEndian(chunk[24..]);
            }
            else if (id.SequenceEqual("data"u8))
            {
                if (channels is < 1 or > 8 || frequency is < 1000 or > 768000)
                    throw new AudioFormatException($"{channels} channels at {frequency} Hz");
                return new AudioClip(name, ReadSamples(chunk, kind, bits, channels), channels, frequency);
            }

            // A chunk of odd size is followed by a padding byte: size 5 moves on by 14.
            at += 8 + size + (size & 1);
        }

        throw new AudioFormatException("no sample data");
    }

    private static short[] ReadSamples(ReadOnlySpan<byte> data, int kind, int bits, int channels)
    {
        // Must precede the division below, where fewer than 8 bits would make the width 0.
        if (!(kind == Whole && bits is 8 or 16 or 24 or 32) && !(kind == Float && bits == 32))
            throw new AudioFormatException($"wav kind {kind} with {bits} bits is not supported");
        var width = bits / 8;
        // Rounds down to whole frames: 10 bytes of 16-bit stereo give 2 frames, so 4 samples.
        var samples = new short[data.Length / (width * channels) * channels];
        if (kind == Float)
        {
            Pcm.FromFloats(MemoryMarshal.Cast<byte, float>(data)[..samples.Length], samples);
            return samples;
        }

        for (var i = 0; i < samples.Length; i++)
        {
            // The two highest bytes; one alone has no sign.
            var at = data[(i * width)..];
            // With 8 bits, 128 is silence, 0 becomes -32768 and 255 becomes 32512. With 24 bits
            // the offset is 1, which drops the lowest byte.
            samples[i] = bits == 8 ? (short)((at[0] - 128) << 8) : BinaryPrimitives.ReadInt16LittleEndian(at[(width - 2)..]);
        }

        return samples;
    }
}
