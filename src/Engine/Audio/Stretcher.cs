using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// Time-stretches a clip without changing its pitch. It plays segments of the clip unchanged and skips or repeats a little
/// between them, where the waveforms match best. An onset is always played whole and at its exact time:
/// the seam lies just before it.
/// </summary>
internal sealed class Stretcher
{
    // All in frames.
    private const int LongFade = 768, ShortFade = 288; // length of a seam, the short one before a strike
    private const int Lead = ShortFade + 48;           // a seam begins so long before a strike
    private const int Hold = 240;                      // and no other follows for so long after it
    private const int LongSearch = 720;                // how far from its place a seam may look for a better fit
    private const int ShortSearch = 48;                // the same before a strike
    private const int Shortest = 1200, Longest = 4800; // between seams
    private const int Skip = 1200;                     // what a seam should leave out or repeat

    private readonly OnsetFinder _onsets = new();
    private readonly float[] _faded = new float[LongFade * 2];
    private readonly float[] _stereo = new float[(LongFade + 2 * LongSearch) * 2];
    private readonly float[] _before = new float[LongFade];
    private readonly float[] _after = new float[LongFade + 2 * LongSearch];
    private double _read;
    private int _untilSeam, _fade, _fadeAt;
    private float _likeness;

    public void Reset(AudioClip clip, double position, double end, Pace pace)
    {
        _onsets.Reset(clip, position);
        _read = position;
        _fade = _fadeAt = 0;
        Hear(clip, position, end, pace);
        _untilSeam = Plan(position, pace, 0);
    }

    /// <param name="position">Where the first frame belongs in the clip.</param>
    public void Read(AudioClip clip, double position, double end, Pace pace, Span<float> stereo)
    {
        while (stereo.Length > 0)
        {
            if (_untilSeam <= 0) StartSeam(clip, position, end, pace);
            var count = Math.Min(stereo.Length / 2, _fadeAt < _fade ? Math.Min(_fade - _fadeAt, _untilSeam) : _untilSeam);
            var part = stereo[..(count * 2)];
            ClipReader.Read(clip, _read, pace.Pitch, end, part);
            if (_fadeAt < _fade) FadeIn(part);
            _read += count * pace.Pitch;
            _untilSeam -= count;
            position += count * pace.Time;
            stereo = stereo[part.Length..];
        }
    }

    /// <summary>Finds all onsets that may matter until the next seam.</summary>
    private void Hear(AudioClip clip, double position, double end, Pace pace) =>
        _onsets.Hear(clip, position + (Longest + Shortest + 2 * Lead) * Math.Max(pace.Time, pace.Pitch), end);

    /// <summary>
    /// Chooses how many frames to play before the next seam: about the usual length, or so that an onset follows the seam.
    /// </summary>
    private int Plan(double position, Pace pace, int earliest)
    {
        var usual = Math.Max(earliest, (int)Math.Clamp(Skip / Math.Abs(pace.Time / pace.Pitch - 1), Shortest, Longest));
        var strike = (_onsets.Next(position + (earliest + Lead) * pace.Time) - position) / pace.Time;
        return strike - Lead < usual + Shortest ? (int)(strike - Lead) : usual;
    }

    private void StartSeam(AudioClip clip, double position, double end, Pace pace)
    {
        ClipReader.Read(clip, _read, pace.Pitch, end, _faded);
        Hear(clip, position, end, pace);
        var strike = _onsets.Next(position + (Lead - 1) * pace.Time);
        var untilStrike = (strike - position) / pace.Time;
        double target;
        int search;
        if (untilStrike < Lead + Shortest)
        {
            _untilSeam = Plan(position, pace, (int)untilStrike + Hold);
            target = strike - untilStrike * pace.Pitch;
            (_fade, search) = (ShortFade, ShortSearch);
        }
        else
        {
            _untilSeam = Plan(position, pace, Shortest);
            (_fade, search) = (LongFade, LongSearch);
            target = position + (pace.Time - pace.Pitch) * _untilSeam / 2;
            // Neither the next strike too early nor the last one again.
            target = Math.Min(target, strike - (_untilSeam + Lead + search) * pace.Pitch);
            target = Math.Max(target, _onsets.Last(_read) + (search + Hold / 2) * pace.Pitch);
        }

        _read = target + (FindFit(clip, target - search * pace.Pitch, end, pace.Pitch, search * 2) - search) * pace.Pitch;
        _fadeAt = 0;
    }

    /// <summary>How many frames after the start the clip continues best what is fading out.</summary>
    private int FindFit(AudioClip clip, double start, double end, double step, int range)
    {
        var stereo = _stereo.AsSpan(0, (_fade + range) * 2);
        ClipReader.Read(clip, start, step, end, stereo);
        for (var i = 0; i < _fade; i++) _before[i] = _faded[i * 2] + _faded[i * 2 + 1];
        for (var i = 0; i < _fade + range; i++) _after[i] = stereo[i * 2] + stereo[i * 2 + 1];

        // Every fourth place first, then all around the best of them.
        var own = Product(_before.AsSpan(0, _fade), _before.AsSpan(0, _fade)) + 1e-6f;
        var rough = FindBest(own, 0, range, 4, range / 2);
        return FindBest(own, Math.Max(0, rough - 3), Math.Min(range, rough + 3), 1, range / 2);
    }

    private int FindBest(float own, int first, int last, int step, int middle)
    {
        var highest = float.MinValue;
        var best = middle;
        for (var i = first; i <= last; i += step)
        {
            var after = _after.AsSpan(i, _fade);
            var likeness = Product(_before.AsSpan(0, _fade), after) / MathF.Sqrt(own * (Product(after, after) + 1e-6f));
            // Among equals the one closest to its place.
            var score = likeness - 1e-3f * Math.Abs(i - middle) / middle;
            if (score <= highest) continue;
            (highest, best) = (score, i);
            _likeness = Math.Clamp(likeness, 0, 1);
        }

        return best;
    }

    /// <summary>Cross-fades the end of the last segment into the beginning of this one, at constant loudness.</summary>
    private void FadeIn(Span<float> part)
    {
        for (var i = 0; i < part.Length; i += 2, _fadeAt++)
        {
            var rise = 0.5f - 0.5f * MathF.Cos(MathF.PI * (_fadeAt + 0.5f) / _fade);
            var fall = 1 - rise;
            var level = 1 / MathF.Sqrt(rise * rise + fall * fall + 2 * rise * fall * _likeness);
            part[i] = (part[i] * rise + _faded[_fadeAt * 2] * fall) * level;
            part[i + 1] = (part[i + 1] * rise + _faded[_fadeAt * 2 + 1] * fall) * level;
        }
    }

    private static float Product(ReadOnlySpan<float> a, ReadOnlySpan<float> b)
    {
        var sum = Vector<float>.Zero;
        for (var i = 0; i < a.Length; i += Vector<float>.Count) sum += new Vector<float>(a[i..]) * new Vector<float>(b[i..]);
        return Vector.Sum(sum);
    }
}
