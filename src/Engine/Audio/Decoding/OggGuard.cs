using System.Buffers.Binary;
using System.Runtime;
using NVorbis;

namespace Starlume.Engine;

/// <summary>Limits the memory and the time that a crafted Ogg file can make the decoding library spend.</summary>
internal static class OggGuard
{
    private const int PageHeader = 27;
    private const int FullSegment = 255;

    /// <summary>A block takes a millisecond or so.</summary>
    private static readonly TimeSpan BlockLimit = TimeSpan.FromSeconds(10);

    /// <summary>The library allocates what the lengths in the comment header claim, so they must fit into the header.</summary>
    public static void CheckComments(ReadOnlySpan<byte> file)
    {
        ReadOnlySpan<byte> rest = SecondPacket(file);
        if (!rest.StartsWith("\u0003vorbis"u8)) throw new AudioFormatException("it has no comment header");
        rest = rest[7..];
        SkipText(ref rest);
        for (var comments = TakeLength(ref rest); comments > 0; comments--) SkipText(ref rest);
    }

    /// <summary>Reads a block of samples. Some damaged packets send the library into an endless loop, which only an abort ends.</summary>
    public static int Read(VorbisReader reader, float[] block, int offset, int count)
    {
        using var limit = new CancellationTokenSource(BlockLimit);
        var read = 0;
        try
        {
#pragma warning disable SYSLIB0046 // The aborted code touches only the reader and the block, and both are thrown away.
            ControlledExecution.Run(() => read = reader.ReadSamples(block, offset, count), limit.Token);
#pragma warning restore SYSLIB0046
        }
        catch (OperationCanceledException)
        {
            throw new TimeoutException("decoding does not end");
        }

        return read;
    }

    private static void SkipText(ref ReadOnlySpan<byte> rest)
    {
        var length = TakeLength(ref rest);
        rest = rest[length..];
    }

    private static int TakeLength(ref ReadOnlySpan<byte> rest)
    {
        if (!BinaryPrimitives.TryReadUInt32LittleEndian(rest, out var length) || length > rest.Length - 4)
            throw new AudioFormatException("its comment header is damaged");
        rest = rest[4..];
        return (int)length;
    }

    /// <summary>A page lists the sizes of its segments; a segment that is not full ends a packet.</summary>
    private static byte[] SecondPacket(ReadOnlySpan<byte> file)
    {
        var packet = new List<byte>();
        var ended = 0;
        while (file.Length >= PageHeader && file.StartsWith("OggS"u8))
        {
            var sizes = file.Slice(PageHeader, file[PageHeader - 1]);
            file = file[(PageHeader + sizes.Length)..];
            foreach (var size in sizes)
            {
                if (ended == 1) packet.AddRange(file[..size]);
                file = file[size..];
                if (size < FullSegment && ++ended == 2) return [.. packet];
            }
        }

        return [];
    }
}
