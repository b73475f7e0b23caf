/*
 * Pipes raw 16-bit samples into an oggenc process to write a file, and decodes one back into a
 * Stereo of the same rate and two channels. Write fails when the encoder reports an error, and
 * Read refuses another format instead of converting it.
 */
using System.Diagnostics;
using NVorbis;

namespace Starlume.SongMaker.Sound;

/// <summary>Writes Ogg Vorbis through oggenc (Debian package vorbis-tools) and reads it as the game does.</summary>
public static class OggFile
{
    public static void Write(Stereo sound, string path, double quality, string title, string artist)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Raw input has no header, so these numbers must match what Samples produces. The fixed
        // serial number keeps the output repeatable.
        string[] arguments = ["-Q", "-r", "-B", "16", "-C", "2", "-R", $"{Stereo.Rate}", "-q", $"{quality}", "-s", "1", "-t", title, "-a",
            artist, "-o", path, "-"];
        using var encoder = Process.Start(new ProcessStartInfo("oggenc", arguments) { RedirectStandardInput = true })!;
        // Closing the stream tells oggenc that the input has ended; without that, the wait below
        // would not return.
        using (var input = encoder.StandardInput.BaseStream)
            input.Write(Samples(sound));
        encoder.WaitForExit();
        if (encoder.ExitCode != 0)
            throw new IOException($"oggenc could not write {path}");
    }

    public static Stereo Read(string path)
    {
        using var reader = new VorbisReader(path);
        if (reader.SampleRate != Stereo.Rate || reader.Channels != 2)
            throw new InvalidDataException($"{path}: {reader.SampleRate} Hz, {reader.Channels} channels");
        var sound = new Stereo((int)reader.TotalSamples);
        var buffer = new float[8192];
        // ReadSamples counts single floats, so half of that is the number of stereo samples, at
        // most 4096 a round.
        for (int at = 0, count; (count = reader.ReadSamples(buffer, 0, buffer.Length) / 2) > 0; at += count)
        {
            for (var i = 0; i < count && at + i < sound.Length; i++)
                (sound.Left[at + i], sound.Right[at + i]) = (buffer[2 * i], buffer[2 * i + 1]);
        }
        return sound;
    }

    /// <summary>16-bit samples, rounded with a little noise that hides the steps in quiet places.</summary>
    private static byte[] Samples(Stereo sound)
    {
        // The fixed seed gives the same noise, and so the same bytes, for the same sound.
        var random = new Random(1);
        var bytes = new byte[sound.Length * 4];
        for (var i = 0; i < sound.Length; i++)
        {
            BitConverter.TryWriteBytes(bytes.AsSpan(4 * i), Round(sound.Left[i]));
            BitConverter.TryWriteBytes(bytes.AsSpan(4 * i + 2), Round(sound.Right[i]));
        }
        return bytes;

        short Round(float value) =>
            (short)Math.Clamp(Math.Round(value * 32767 + random.NextDouble() - random.NextDouble()), short.MinValue, short.MaxValue);
    }
}
