/*
 * Builds silent audio in memory, so that tests need no sound files.
 */
namespace Starlume.Game.Tests.Audio;

/// <summary>Makes wave files of 8000 one-byte samples a second.</summary>
internal static class Wave
{
    public static byte[] Silence(int seconds)
    {
        var length = seconds * 8000;
        // The RIFF size leaves out its first eight bytes: 44 - 8 = 36, plus the samples. Unsigned
        // 8-bit silence is 128, not 0.
        return [.. "RIFF"u8, .. BitConverter.GetBytes(36 + length), .. "WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0,
            .. BitConverter.GetBytes(8000), .. BitConverter.GetBytes(8000), 1, 0, 8, 0, .. "data"u8, .. BitConverter.GetBytes(length),
            .. Enumerable.Repeat((byte)128, length)];
    }
}
