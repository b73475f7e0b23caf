namespace Starlume.Engine;

/// <summary>The offsets of an mp3 file's frames (MPEG audio, layer III), each of which holds the same number of samples.</summary>
internal sealed class Mp3Frames
{
    /// <summary>
    /// This many consecutive frames, or fewer up to the file's end, distinguish audio from bytes that only look like a frame.
    /// </summary>
    private const int InARow = 3;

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
    public static double SecondsAt(ReadOnlySpan<byte> file, int at) =>
        (double)SamplesAt(file, at) / FrequencyOf(file[at + 1] >> 3 & 3, file[at + 2] >> 2 & 3);

    private static int FrequencyOf(int version, int rate) => Rates[rate] >> (version == 3 ? 0 : version == 2 ? 1 : 2);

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
    private static int SizeAt(ReadOnlySpan<byte> file, int at)
    {
        if (at + 4 > file.Length || file[at] != 0xFF || (file[at + 1] & 0xE6) != 0xE2) return 0;
        var version = file[at + 1] >> 3 & 3; // 3: MPEG 1, 2: MPEG 2, 0: MPEG 2.5
        var rate = file[at + 2] >> 2 & 3;
        var kilobits = (version == 3 ? Kilobits1 : Kilobits2)[file[at + 2] >> 4];
        if (version == 1 || rate == 3 || kilobits == 0) return 0;
        var frequency = FrequencyOf(version, rate);
        return (version == 3 ? 144000 : 72000) * kilobits / frequency + (file[at + 2] >> 1 & 1);
    }

    /// <summary>A leading ID3 tag; it may hold a picture with anything in it.</summary>
    private static int SizeOfTag(ReadOnlySpan<byte> file) =>
        file.Length > 10 && file.StartsWith("ID3"u8) ? 10 + (file[6] << 21 | file[7] << 14 | file[8] << 7 | file[9]) : 0;
}
