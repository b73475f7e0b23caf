using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The format, tempo and samples of a clip, and the search for its peaks. Made for one analysis and then dropped.</summary>
public sealed partial class AudioInfo
{
    /// <summary>The magnitude that counts as the first sound.</summary>
    public const float MIN_BEAT_LEVEL = 0.05f;

    public const int MAX_BPM_TO_GEN = 200;
    public const int MIN_BPM_TO_GEN = 80;

    private SoundLevels? _levels;
    private BeatGrid? _beats;

    public string Name = "";
    public string FilePath = "";

    public AudioInfo() { }

    /// <summary>Analyses the clip at once, on the calling thread.</summary>
    public AudioInfo(string path, AudioClip clip) => Fill(path, clip);

    /// <summary>The tempo, folded into the range that plays well.</summary>
    public int BPM { get; private set; }

    /// <summary>Seconds.</summary>
    public float Duration { get; private set; }

    public int Frequency { get; private set; }
    public int Channels { get; private set; }

    /// <summary>Samples per channel.</summary>
    public int Samples { get; private set; }

    public int SamplesEachChannel => Samples;
    public float SamplesPerSecond => Frequency;
    public float BPS => BPM / 60f;
    public float DurationBeat => 60f / BPM;

    /// <summary>Samples per channel in half a beat.</summary>
    public int StepSamples => (int)(DurationBeat * 0.5f * SamplesPerSecond);

    /// <summary>Seconds to the first regular window.</summary>
    public float TimeAppearFirstBPM { get; private set; }

    /// <summary>Seconds to the first sound.</summary>
    public float TimeAppearFirstBeat { get; private set; }

    /// <summary>One array a channel. Built on first use, since it doubles the memory and the peak search does without.</summary>
    public List<float[]> ChannelsData => field ??= [.. Enumerable.Range(0, Channels).Select(Channel)];

    /// <summary>All samples, interleaved by channel.</summary>
    public float[] Data { get; private set; } = [];

    public static int FoldTempo(int bpm) => bpm > MAX_BPM_TO_GEN ? bpm / 2 : bpm < MIN_BPM_TO_GEN ? bpm * 2 : bpm;

    /// <summary>Analyses the clip on a worker thread. <see cref="Data"/> stays empty when that fails.</summary>
    public IEnumerator Create(string path, AudioClip clip)
    {
        var work = Background.Run(() => Fill(path, clip));
        while (!work.IsCompleted) yield return null;
        if (work.Exception != null) LogV2.LogWarning(work.Exception.GetBaseException());
    }

    public override string ToString() =>
        $"Channels: {Channels}, Samples: {Samples}, Frequency: {Frequency}, Duration: {Duration}, BPM: {BPM}, FilePath: {FilePath}";

    private void Fill(string path, AudioClip clip)
    {
        Name = Path.GetFileName(path);
        FilePath = path;
        Samples = clip.Samples;
        Channels = clip.Channels;
        Frequency = clip.Frequency;
        Duration = clip.Length;
        _levels = new SoundLevels(clip);
        _beats = new BeatGrid(_levels);
        BPM = FoldTempo(_beats.Tempo);
        var data = new float[Samples * Channels];
        clip.GetSamples(data);
        Data = data;
    }

    private float[] Channel(int channel)
    {
        var values = new float[SamplesEachChannel];
        for (var i = 0; i < values.Length; i++) values[i] = Data[i * Channels + channel];
        return values;
    }
}
