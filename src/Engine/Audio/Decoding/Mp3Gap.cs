using System.Buffers.Binary;

namespace Starlume.Engine;

/// <summary>
/// The silence around an mp3's music, in samples per channel, as encoders note it in the first frame: three bytes,
/// 12 bits each, 21 bytes behind the encoder's name. That frame holds no music itself.
/// </summary>
/// <param name="Frames">How many frames the encoder wrote behind the first one; 0 if it does not say.</param>
internal readonly record struct Mp3Gap(int Before, int After, int Frames = 0)
{
    /// <summary>What every decoder of the format adds in front.</summary>
    private const int DecoderDelay = 529;

    /// <summary>True for a first frame that only describes the file; the gap is known when an encoder signed it.</summary>
    public static bool Find(ReadOnlySpan<byte> frame, out Mp3Gap gap)
    {
        gap = new Mp3Gap(-DecoderDelay, DecoderDelay); // unknown: everything is kept
        var header = Math.Max(frame.IndexOf("Xing"u8), frame.IndexOf("Info"u8));
        if (header < 0 || header + 8 > frame.Length) return false;
        // Fields that a flag announces: frame count, byte count, table of contents, quality.
        var flags = frame[header + 7];
        if ((flags & 1) != 0 && header + 12 <= frame.Length)
            gap = gap with { Frames = BinaryPrimitives.ReadInt32BigEndian(frame[(header + 8)..]) };
        var encoder = header + 8 + ((flags & 1) != 0 ? 4 : 0) + ((flags & 2) != 0 ? 4 : 0) + ((flags & 4) != 0 ? 100 : 0)
            + ((flags & 8) != 0 ? 4 : 0);
        if (encoder + 24 > frame.Length || frame[encoder] == 0) return true;
        var bits = frame.Slice(encoder + 21, 3);
        gap = gap with { Before = bits[0] << 4 | bits[1] >> 4, After = (bits[1] & 15) << 8 | bits[2] };
        return true;
    }

    /// <summary>First sample and length of the music among this many decoded samples.</summary>
    public (int Start, int Length) Trim(int decoded)
    {
        var start = Math.Min(Before + DecoderDelay, decoded);
        return (start, Math.Clamp(decoded - Before - After, 0, decoded - start));
    }
}
