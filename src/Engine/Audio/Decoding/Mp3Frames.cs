namespace Starlume.Engine;

/// <summary>The offsets of an mp3 file's frames (MPEG audio, layer III), each of which holds the same number of samples.</summary>
internal sealed class Mp3Frames
{
    /// <summary>
    /// This many consecutive frames, or fewer up to the file's end, distinguish audio from bytes that only look like a frame.
    /// </summary>
    private const int InARow = 3;

    private const int SmallestFrame = 24;

    private static readonly int[] Rates = [44100, 48000, 32000];
    private static readonly int[] Kilobits1 = [0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320, 0];
    private static readonly int[] Kilobits2 = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160, 0];

    public Mp3Frames(ReadOnlySpan<byte> file)
    {
        var at = SizeOfTag(file);
        while (at + 4 <= file.Length)
        {
            var size = SizeAt(file, at);
            if (size > 0 && (IsInARow || IsMusic(file, at)))
            {
                Places.Add(at);
                at += size;
                IsInARow = true;
            }
            else
            {
                at++;
                IsInARow = false;
            }
        }
    }

    public List<int> Places { get; } = [];

    private bool IsInARow { get; set; }

    /// <summary>Samples per channel in the frame that starts here.</summary>
    public static int SamplesAt(ReadOnlySpan<byte> file, int at) => (file[at + 1] >> 3 & 3) == 3 ? 1152 : 576;

    /// <summary>How long the frame that starts here plays.</summary>
    public static double SecondsAt(ReadOnlySpan<byte> file, int at) => (double)SamplesAt(file, at) / FrequencyAt(file, at);

    public static int FrequencyAt(ReadOnlySpan<byte> file, int at) =>
        Rates[file[at + 2] >> 2 & 3] >> (file[at + 1] >> 3 & 3) switch { 3 => 0, 2 => 1, _ => 2 };

    public static int KilobitsAt(ReadOnlySpan<byte> file, int at) =>
        ((file[at + 1] >> 3 & 3) == 3 ? Kilobits1 : Kilobits2)[file[at + 2] >> 4];

    /// <summary>How many bytes between a frame and the next are none: damage, or a tag. Fewer than a frame has do not count.</summary>
    public static int HoleAfter(ReadOnlySpan<byte> file, List<int> frames, int index)
    {
        var hole = index + 1 < frames.Count ? frames[index + 1] - frames[index] - SizeAt(file, frames[index]) : 0;
        return hole < SmallestFrame ? 0 : hole;
    }

    /// <summary>
    /// Adds the frames that damage destroyed, in the holes between the others, so that the music behind them keeps its time.
    /// <see cref="SizeAt"/> is 0 at their places.
    /// </summary>
    /// <param name="missing">How many frames the file once had beside these. Some may have been cut off at its end.</param>
    public static List<int> WithLost(byte[] file, List<int> frames, int missing)
    {
        var holes = frames.Select((_, i) => (long)HoleAfter(file, frames, i)).ToArray();
        var room = holes.Sum();
        if (room == 0 || missing <= 0) return frames;
        var fitting = room * frames.Count / Math.Max(1, frames[^1] - frames[0] - room);
        missing = (int)Math.Min(Math.Min(missing, frames.Count), 2 * fitting + 1);
        var all = new List<int>();
        var passed = 0L;
        for (var i = 0; i < frames.Count; i++)
        {
            all.Add(frames[i]);
            passed += holes[i];
            while (all.Count - i - 1 < missing * passed / room) all.Add(frames[i] + SizeAt(file, frames[i]));
        }

        return all;
    }

    private static bool IsMusic(ReadOnlySpan<byte> file, int at)
    {
        for (var i = 0; i < InARow && at < file.Length; i++)
        {
            var size = SizeAt(file, at);
            if (size == 0) return false;
            at += size;
        }

        return true;
    }

    /// <summary>Bytes of the frame that starts here; 0 when none does.</summary>
    public static int SizeAt(ReadOnlySpan<byte> file, int at)
    {
        if (at + 4 > file.Length || file[at] != 0xFF || (file[at + 1] & 0xE6) != 0xE2) return 0;
        var version = file[at + 1] >> 3 & 3; // 3: MPEG 1, 2: MPEG 2, 0: MPEG 2.5
        var rate = file[at + 2] >> 2 & 3;
        var kilobits = KilobitsAt(file, at);
        if (version == 1 || rate == 3 || kilobits == 0) return 0;
        return (version == 3 ? 144000 : 72000) * kilobits / FrequencyAt(file, at) + (file[at + 2] >> 1 & 1);
    }

    /// <summary>A leading ID3 tag; it may hold a picture with anything in it.</summary>
    private static int SizeOfTag(ReadOnlySpan<byte> file) =>
        file.Length > 10 && file.StartsWith("ID3"u8) ? 10 + (file[6] << 21 | file[7] << 14 | file[8] << 7 | file[9]) : 0;
}
