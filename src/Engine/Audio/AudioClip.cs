namespace Starlume.Engine;

/// <summary>
/// A whole sound in memory, decoded from mp3, ogg or wav, or made from samples. Any number of voices
/// may play it at once; its samples never change. They are kept in 16 bits, half of what floats would take for each song.
/// </summary>
public sealed class AudioClip : IDestroyable
{
    /// <param name="samples">Interleaved by channel, from -1 to 1.</param>
    public AudioClip(string name, float[] samples, int channels, int frequency)
        : this(name, Pcm.FromFloats(samples), channels, frequency) { }

    internal AudioClip(string name, short[] samples, int channels, int frequency)
        : this(name, new SampleMemory(samples), channels, frequency) { }

    internal AudioClip(string name, SampleMemory samples, int channels, int frequency)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(channels, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(frequency, 1);
        if (samples.Length % channels != 0)
            throw new ArgumentException($"{samples.Length} values do not fill {channels} channels", nameof(samples));
        Name = name;
        Interleaved = samples;
        Channels = channels;
        Frequency = frequency;
        Samples = samples.Length / channels;
    }

    public string Name { get; set; }

    /// <summary>Length in seconds.</summary>
    public float Length => (float)((double)Samples / Frequency);

    /// <summary>Samples per channel.</summary>
    public int Samples { get; }

    public int Channels { get; }

    /// <summary>Sample rate in Hz.</summary>
    public int Frequency { get; }

    public bool IsDestroyed { get; private set; }

    /// <summary>All samples, interleaved. A reader must hold them while it reads, since the clip may be destroyed meanwhile.</summary>
    internal SampleMemory Interleaved { get; }

    /// <summary>Decodes a file's bytes; throws <see cref="AudioFormatException"/> if they are not valid audio. Thread-safe.</summary>
    public static AudioClip Decode(byte[] file, string name = "") => Decoder(file, name);

    /// <summary>How long an mp3 file plays, from its frame headers alone: a few megabytes can decode to hours.</summary>
    public static double Mp3Seconds(byte[] file) => new Mp3Frames(file).Places.Sum(at => Mp3Frames.SecondsAt(file, at));

    /// <summary>Turns a file's bytes and a name into a clip. Tests put a cache in front of it.</summary>
    public static Func<byte[], string, AudioClip> Decoder { get; set; } = AudioDecoder.Decode;

    /// <summary>A clip that shares the samples. They are freed when both clips have been destroyed.</summary>
    public AudioClip Copy(string name)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed || !Interleaved.TryHold(), this);
        return new AudioClip(name, Interleaved, Channels, Frequency);
    }

    /// <summary>Reads and decodes a file on a worker thread, so that no frame waits for it.</summary>
    public static Task<AudioClip> LoadAsync(string path) =>
        Background.Run(() => Decode(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path)));

    /// <summary>Frees the samples; voices that play the clip fall silent.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        Interleaved.Destroy();
    }

    /// <summary>Copies interleaved samples from an offset in samples per channel; returns the number of values copied.</summary>
    public int GetSamples(Span<float> target, int from = 0)
    {
        if (IsDestroyed || !Interleaved.TryHold()) return 0;
        from = Math.Clamp(from * Channels, 0, Interleaved.Length);
        var count = Math.Min(target.Length, Interleaved.Length - from);
        Pcm.ToFloats(Interleaved.Span.Slice(from, count), target);
        Interleaved.Release();
        return count;
    }
}
