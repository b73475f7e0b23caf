namespace Starlume;

/// <summary>
/// Cuts the samples into windows of half a beat and merges those at whose start no tone begins. Indexes count interleaved values.
/// </summary>
public sealed partial class AudioInfo
{
    private const int RiseSegment = 30;
    private const int RiseSegments = 3000;
    private const float Rise = 0.15f;

    /// <summary>Values by which the windows start before the first rise.</summary>
    private const int LeadValues = 600;

    /// <summary>-60 dB: what an encoder leaves of silence.</summary>
    private const float Silence = 0.001f;

    /// <summary>The magnitude from which on there are notes: less than <see cref="MIN_BEAT_LEVEL"/>, since many songs fade in.</summary>
    private const float Audible = 0.02f;

    /// <summary>In beats, between the starts of two notes where one of them need not lie on a half beat.</summary>
    private const float LeastDistance = 0.3f;

    /// <summary>In beats.</summary>
    private const int LongestNote = 4;

    /// <summary>The share of the usual attack from which on a note begins.</summary>
    private const float LeastAttack = 0.45f;

    /// <summary>How much louder an octave must become for a note where the player would wait for long. Held chords stay below.</summary>
    private const float LeastSound = 0.4f;

    /// <summary>Windows to either side that tell what is usual.</summary>
    private const int Neighbours = 24;

    public List<PeakSampleInfo> GeneratePeaks(float[] samples, int channels, bool findFirstBeat) =>
        GetPerfectPeakNote(samples, channels, findFirstBeat, 0);

    /// <summary>One window for each note, in time order.</summary>
    public List<PeakSampleInfo> GetPerfectPeakNote(float[] samples, int channels, bool findFirstBeat, float minLevel)
    {
        var windows = GetSampleEvent(samples, channels, findFirstBeat);
        var starts = Enumerable.Range(0, windows.Count).Where(i => !CanCombinePeaks(samples, windows[i], minLevel)).ToList();
        for (var i = 0; i <= starts.Count; i++)
        {
            var (from, to) = (i == 0 ? 0 : starts[i - 1] + 1, i == starts.Count ? windows.Count : starts[i]);
            // After the last note nobody waits for another one, unless the music goes on for long.
            var longest = i < starts.Count ? LongestNote : 2 * LongestNote;
            if (from == to || windows[to - 1].end.beat - windows[Math.Max(0, from - 1)].begin.beat <= longest) continue;
            // What is left of the rest before the new note, and then after it, may still be long.
            if (BeginAtSound(windows, from, to) is >= 0 and var start) starts.Insert(i--, start);
        }

        for (var i = 0; i < starts.Count; i++)
        {
            var end = i + 1 < starts.Count ? starts[i + 1] : windows.Count;
            var note = windows[starts[i]];
            // Silence ends a note, since its windows are missing. A sound that takes long to die away is not held to its end.
            for (var at = starts[i] + 1; at < end && windows[at].begin.index == note.end.index
                && windows[at].end.beat - note.begin.beat <= LongestNote; at++) note.CombinePeak(windows[at]);
        }
        return starts.ConvertAll(start => windows[start]);
    }

    /// <summary>
    /// Where the tune rests for long, the strongest of the other sounds takes its place, even between two half beats. Returns the index of
    /// its window, which then begins with it, or -1 where nothing begins.
    /// </summary>
    private static int BeginAtSound(List<PeakSampleInfo> windows, int from, int to)
    {
        var earliest = from == 0 ? 0 : windows[from - 1].begin.beat + LeastDistance;
        var latest = to == windows.Count ? float.MaxValue : windows[to].begin.beat - LeastDistance;
        var window = windows.GetRange(from, to - from)
            .Where(window => window.newSound >= LeastSound && window.soundBegin.beat >= earliest && window.soundBegin.beat <= latest)
            .MaxBy(window => window.newSound);
        if (window == null) return -1;
        var at = windows.IndexOf(window, from);
        if (at > 0 && windows[at - 1].end.index == window.begin.index) windows[at - 1].end = window.soundBegin;
        window.begin = window.soundBegin;
        return at;
    }

    /// <summary>The windows before merging; silent ones are left out.</summary>
    /// <param name="findFirstBeat">The windows follow the beat. Otherwise all are equally long, from the first sound on.</param>
    public List<PeakSampleInfo> GetSampleEvent(float[] samples, int channels, bool findFirstBeat)
    {
        var secondsPerSample = 1.0 / (SamplesPerSecond * channels);
        var firstSound = GetFirstWave(samples, MIN_BEAT_LEVEL);
        var earliest = GetFirstWave(samples, Audible) - StepSamples * channels / 2;
        var borders = findFirstBeat && _beats is { HalfBeats.Count: > 0 } beats
            ? beats.HalfBeats.ConvertAll(step => (int)(step * _levels!.Step) * channels).FindAll(border => border >= earliest)
            : Regular(findFirstBeat ? Math.Max(0, GetFirstBPM(samples, RiseSegment, RiseSegments) - LeadValues) : firstSound);
        TimeAppearFirstBPM = (float)(borders.FirstOrDefault() * secondsPerSample);
        TimeAppearFirstBeat = (float)(firstSound * secondsPerSample);
        var windows = new List<PeakSampleInfo>();
        for (var i = 0; i + 1 < borders.Count; i++)
        {
            var end = Math.Min(borders[i + 1], samples.Length - 1);
            if (AddPeak(samples, Math.Max(0, borders[i]), end, secondsPerSample, windows) is { } window)
                (window.begin.beat, window.end.beat) = (i / 2f, (i + 1) / 2f);
        }
        windows.RemoveAll(window => window.volume < Silence);
        Weigh(windows, channels);
        FindSounds(samples, windows, channels);
        return windows;

        List<int> Regular(int start)
        {
            var stride = Math.Max(1, StepSamples * channels);
            return [.. Enumerable.Range(0, (samples.Length - start) / stride + 2).Select(i => start + i * stride)];
        }
    }

    /// <summary>The first index whose magnitude reaches the level; 0 when none does.</summary>
    public static int GetFirstWave(float[] samples, float level) =>
        Math.Max(0, Array.FindIndex(samples, value => Math.Abs(value) >= level));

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

    /// <summary>Whether the window only continues the note before it: no tone begins at its start, or it is too quiet.</summary>
    public bool CanCombinePeaks(float[] samples, PeakSampleInfo window, float minLevel) => window.attack < LeastAttack
        || GetAvgValueBuffer(samples, window.begin.index, window.begin.index + StepSamples / 2, 0) < minLevel;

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

    /// <summary>Compares the attacks with those of the whole sound and with those nearby, so that quiet parts have notes too.</summary>
    private void Weigh(List<PeakSampleInfo> windows, int channels)
    {
        if (_levels == null || windows.Count == 0) return;
        var attacks = windows.ConvertAll(window => _levels.NewTones(window.begin.index / channels / _levels.Step));
        var usual = Usual(attacks);
        for (var i = 0; i < windows.Count; i++)
        {
            var from = Math.Max(0, i - Neighbours);
            var nearby = Usual(attacks.GetRange(from, Math.Min(attacks.Count, i + Neighbours + 1) - from));
            windows[i].attack = attacks[i] / MathF.Sqrt(usual * nearby + 1e-12f);
        }

        static float Usual(List<float> values) => values.Order().ElementAt(values.Count * 4 / 5);
    }

    /// <summary>Finds the strongest new sound in the quarter beats before and after each window's start.</summary>
    private void FindSounds(float[] samples, List<PeakSampleInfo> windows, int channels)
    {
        if (_levels == null) return;
        var valuesPerStep = _levels.Step * channels;
        foreach (var window in windows)
        {
            var (start, length) = (window.begin.index / valuesPerStep, (window.end.index - window.begin.index) / valuesPerStep);
            var strongest = start;
            for (var step = start - length / 2; step < start + length / 2; step++)
            {
                var sound = _levels.NewSounds(step);
                if (sound > window.newSound) (window.newSound, strongest) = (sound, step);
            }
            window.soundBegin = SampleAt(samples, Math.Max(0, strongest) * valuesPerStep, 1.0 / (SamplesPerSecond * channels));
            window.soundBegin.beat = window.begin.beat + (strongest - start) / (2f * Math.Max(1, length));
        }
    }

    private static SampleInfo SampleAt(float[] samples, int index, double secondsPerSample) =>
        new() { index = index, timeAppear = index * secondsPerSample, waveValue = samples.ElementAtOrDefault(index) };

    /// <summary>One value of the interleaved samples.</summary>
    public class SampleInfo
    {
        public int index;
        public double timeAppear;
        public double waveValue;

        /// <summary>Beats since the first window.</summary>
        public float beat;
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

        /// <summary>How strongly a tone begins at its start; 1 is usual for this place of the sound.</summary>
        public float attack;

        /// <summary>How much louder an octave becomes near its start, as the logarithm of a share.</summary>
        public float newSound;

        /// <summary>Where that is.</summary>
        public SampleInfo soundBegin = new();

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
