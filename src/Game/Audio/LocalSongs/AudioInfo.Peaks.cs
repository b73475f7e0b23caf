namespace Starlume;

/// <summary>
/// Cuts the samples into windows of half a beat and merges those at whose start the level falls. Indexes count interleaved values.
/// </summary>
public sealed partial class AudioInfo
{
    private const int RiseSegment = 30;
    private const int RiseSegments = 3000;
    private const float Rise = 0.15f;

    /// <summary>Values by which the windows start before the first rise.</summary>
    private const int LeadValues = 600;

    public List<PeakSampleInfo> GeneratePeaks(float[] samples, int channels, bool findFirstBeat) =>
        GetPerfectPeakNote(samples, channels, findFirstBeat, 0);

    /// <summary>One window for each note, in time order.</summary>
    public List<PeakSampleInfo> GetPerfectPeakNote(float[] samples, int channels, bool findFirstBeat, float minLevel)
    {
        var notes = new List<PeakSampleInfo>();
        foreach (var window in GetSampleEvent(samples, channels, findFirstBeat))
        {
            if (notes.Count > 0 && CanCombinePeaks(samples, window, minLevel)) notes[^1].CombinePeak(window);
            else notes.Add(window);
        }

        return notes;
    }

    /// <summary>The windows before merging; silent ones are left out.</summary>
    public List<PeakSampleInfo> GetSampleEvent(float[] samples, int channels, bool findFirstBeat)
    {
        var secondsPerSample = 1.0 / (SamplesPerSecond * channels);
        var firstSound = GetFirstWave(samples, MIN_BEAT_LEVEL);
        var start = findFirstBeat ? Math.Max(0, GetFirstBPM(samples, RiseSegment, RiseSegments) - LeadValues) : firstSound;
        TimeAppearFirstBPM = (float)(start * secondsPerSample);
        TimeAppearFirstBeat = (float)(firstSound * secondsPerSample);
        var windows = new List<PeakSampleInfo>();
        if (start - firstSound >= StepSamples) AddPeak(samples, firstSound, start, secondsPerSample, windows);
        var last = samples.Length - 1;
        var stride = Math.Max(1, StepSamples * channels);
        for (; start <= last; start += stride) AddPeak(samples, start, Math.Min(start + stride, last), secondsPerSample, windows);
        return windows;
    }

    /// <summary>The first index whose magnitude reaches the level; 0 when none does.</summary>
    public static int GetFirstWave(float[] samples, float level) => Math.Max(0, Array.FindIndex(samples, value => Math.Abs(value) >= level));

    /// <summary>The index at which the level first rises sharply, soon after the first sound; else that of the first sound.</summary>
    public static int GetFirstBPM(float[] samples, int segmentLength, int segmentCount)
    {
        if (samples.Length == 0) return 0;
        var first = GetFirstWave(samples, MIN_BEAT_LEVEL);
        var previous = samples[first];
        for (int i = 0, at = first; i < segmentCount && segmentLength > 0 && at < samples.Length; i++, at += segmentLength)
        {
            var level = Levels(samples, at, at + segmentLength).Mean;
            if (level - previous > Rise) return at;
            previous = level;
        }

        return first;
    }

    /// <summary>Appends a window and returns it, unless it is empty or silent.</summary>
    public static PeakSampleInfo? AddPeak(float[] samples, int begin, int end, double secondsPerSample, List<PeakSampleInfo> windows)
    {
        var (mean, rms) = Levels(samples, begin, end);
        if (mean <= 0) return null;
        windows.Add(new PeakSampleInfo
        {
            begin = SampleAt(samples, begin, secondsPerSample),
            end = SampleAt(samples, end, secondsPerSample),
            avgPeak = mean,
            volume = rms,
        });
        return windows[^1];
    }

    /// <summary>Whether the window only continues the note before it: the level falls at its start, or is too low.</summary>
    public bool CanCombinePeaks(float[] samples, PeakSampleInfo window, float minLevel)
    {
        var half = StepSamples / 2;
        var from = window.begin.index;
        if (from - half < 0) return true;
        var after = GetAvgValueBuffer(samples, from, from + half, 0);
        return after < minLevel || GetAvgValueBuffer(samples, from - half, from, 0) > after;
    }

    /// <summary>The mean of the magnitudes that reach the minimum; 0 for a range that is not strictly inside the samples.</summary>
    public static float GetAvgValueBuffer(float[] samples, int from, int to, float minMagnitude) =>
        from < 0 || to >= samples.Length ? 0 : Levels(samples, from, to, minMagnitude).Mean;

    private static (float Mean, float Rms) Levels(float[] samples, int from, int to, float minMagnitude = 0)
    {
        double sum = 0, squares = 0;
        var count = 0;
        for (var i = Math.Max(0, from); i < to && i < samples.Length; i++)
        {
            var magnitude = Math.Abs(samples[i]);
            if (magnitude < minMagnitude) continue;
            sum += magnitude;
            squares += magnitude * magnitude;
            count++;
        }

        return count == 0 ? (0, 0) : ((float)(sum / count), (float)Math.Sqrt(squares / count));
    }

    private static SampleInfo SampleAt(float[] samples, int index, double secondsPerSample) =>
        new() { index = index, timeAppear = index * secondsPerSample, waveValue = samples.ElementAtOrDefault(index) };

    /// <summary>One value of the interleaved samples.</summary>
    public class SampleInfo
    {
        public int index;
        public double timeAppear;
        public double waveValue;
    }

    /// <summary>A window of samples; after merging, a note.</summary>
    public class PeakSampleInfo
    {
        public SampleInfo begin = new();

        /// <summary>Exclusive.</summary>
        public SampleInfo end = new();

        public SampleInfo? min;

        /// <summary>The loudest sample, after <see cref="Calculate"/>.</summary>
        public SampleInfo? max;

        /// <summary>Mean magnitude.</summary>
        public float avgPeak;

        public float avgRange;

        /// <summary>Root mean square.</summary>
        public float volume;

        public bool hasChanceDual;

        public double GetDuration() => end.timeAppear - begin.timeAppear;

        /// <summary>Extends this window to the end of a later one.</summary>
        public void CombinePeak(PeakSampleInfo other)
        {
            end = other.end;
            min = other.min;
            max = other.max;
            avgPeak = other.avgPeak;
            avgRange = other.avgRange;
        }

        public void Calculate(float[] samples, float secondsPerSample)
        {
            min = new SampleInfo();
            max = new SampleInfo();
            for (var i = Math.Max(0, begin.index); i < end.index && i < samples.Length; i++)
                if (Math.Abs(samples[i]) > Math.Abs(max.waveValue)) max = SampleAt(samples, i, secondsPerSample);
            if (Levels(samples, begin.index, end.index) is { Mean: > 0 } levels) (avgPeak, volume) = levels;
        }

        public override string ToString() =>
            $"begin: {begin.index} - end: {end.index} - avg peak: {avgPeak}max: {max?.waveValue}  index : {max?.index}";
    }
}
