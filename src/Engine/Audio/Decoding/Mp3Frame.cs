using System.Buffers.Binary;
using NLayer;

namespace Starlume.Engine;

/// <summary>
/// A frame as the library's decoder reads it. The audio data of a frame may begin in the frames before it; here they are put
/// together, so that each frame is decoded by itself and its samples have a known place.
/// </summary>
internal sealed class Mp3Frame(byte[] file, List<int> frames) : IMpegFrame
{
    private const int HeaderSize = 4;

    /// <summary>The longest frame with all that it may borrow, and some bytes to read across the end.</summary>
    private readonly byte[] _bytes = new byte[2048];

    private int _header;
    private int _length;
    private int _bitsRead;

    /// <summary>Version 2.5 only adds sample rates to version 2.</summary>
    public MpegVersion Version => IsVersion1(_header) ? MpegVersion.Version1 : MpegVersion.Version2;

    public MpegLayer Layer => MpegLayer.LayerIII;

    public MpegChannelMode ChannelMode => (MpegChannelMode)(file[_header + 3] >> 6);

    public int ChannelModeExtension => file[_header + 3] >> 4 & 3;

    public int SampleRate => Mp3Frames.FrequencyAt(file, _header);

    public int SampleRateIndex => file[_header + 2] >> 2 & 3;

    public int SampleCount => Mp3Frames.SamplesAt(file, _header);

    public int FrameLength => HeaderSize + _length;

    public int BitRateIndex => file[_header + 2] >> 4;

    public int BitRate => Mp3Frames.KilobitsAt(file, _header) * 1000;

    public bool IsCopyrighted => (file[_header + 3] & 8) != 0;

    /// <summary>The checksum is left out.</summary>
    public bool HasCrc => false;

    public bool IsCorrupted => false;

    /// <summary>Goes to a frame; false if some of its audio data are missing.</summary>
    public bool Load(int index)
    {
        _header = frames[index];
        if (Mp3Frames.SizeAt(file, _header) == 0) return false;
        var (side, audio, end) = Parts(index);
        if (end > file.Length) return false;
        var borrowed = IsVersion1(_header) ? BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(side)) >> 7 : file[side];
        file.AsSpan(side, audio - side).CopyTo(_bytes);
        // It no longer borrows anything.
        _bytes[0] = 0;
        if (IsVersion1(_header)) _bytes[1] &= 0x7F;
        var at = audio - side + borrowed;
        file.AsSpan(audio, end - audio).CopyTo(_bytes.AsSpan(at));
        _length = at + end - audio;
        while (borrowed > 0)
        {
            if (--index < 0 || Mp3Frames.HoleAfter(file, frames, index) > 0) return false;
            (_, audio, end) = Parts(index);
            var count = Math.Min(borrowed, end - audio);
            at -= count;
            borrowed -= count;
            file.AsSpan(end - count, count).CopyTo(_bytes.AsSpan(at));
        }

        return true;
    }

    public void Reset() => _bitsRead = 0;

    public int ReadBits(int bitCount)
    {
        var bits = BinaryPrimitives.ReadUInt64BigEndian(_bytes.AsSpan(_bitsRead >> 3)) << (_bitsRead & 7);
        _bitsRead += bitCount;
        return (int)(bits >> 64 - bitCount);
    }

    private bool IsVersion1(int at) => (file[at + 1] >> 3 & 3) == 3;

    /// <summary>Where the frame's side information and its own audio data begin, and where it ends.</summary>
    private (int Side, int Audio, int End) Parts(int index)
    {
        var at = frames[index];
        var isMono = file[at + 3] >> 6 == 3;
        var side = at + HeaderSize + ((file[at + 1] & 1) == 0 ? 2 : 0);
        return (side, side + (IsVersion1(at) ? isMono ? 17 : 32 : isMono ? 9 : 17), at + Mp3Frames.SizeAt(file, at));
    }
}
