using NVorbis;

namespace Starlume.Engine;

/// <summary>Ogg Vorbis files.</summary>
internal static class OggDecoder
{
    public static AudioClip Decode(byte[] file, string name)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        var samples = new SampleBuffer(reader.TotalSamples * reader.Channels).Fill(reader.ReadSamples);
        return new AudioClip(name, samples.Last(samples.Count).ToArray(), reader.Channels, reader.SampleRate);
    }
}
