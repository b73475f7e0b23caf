namespace Starlume.Engine;

/// <summary>
/// Finds the onsets of drums and notes slightly ahead of playback. It checks three bands, a millisecond at a time,
/// for a sudden rise in energy.
/// </summary>
internal sealed class OnsetFinder
{
    private const int Bands = 3, High = 2;
    private const int Memory = 64;      // milliseconds that a strike is compared with: low chords beat that slowly
    private const int HighMemory = 28;  // the same for the high band, so that fast notes are told apart
    private const int Apart = 20;       // two strikes are never closer, in milliseconds
    private const int Rise = 5;         // milliseconds within which it must rise
    private const float Ratio = 3.0f;   // in energy
    private const float Clearer = 6;    // times the ratio of a strike close before it
    private const float Floor = 1e-5f;  // energy of what nobody hears as a strike

    private readonly float[] _energy = new float[Bands * Memory];
    private readonly float[] _slice = new float[400];
    private readonly double[] _found = new double[64];
    private int _count;
    private long _slices;
    private double _heard;
    private float _low, _middle, _last, _clearness;

    /// <summary>Resets and starts analysing shortly before this position.</summary>
    public void Reset(AudioClip clip, double position)
    {
        Array.Clear(_energy);
        _count = 0;
        _slices = 0;
        _low = _middle = _last = 0;
        _heard = Math.Max(0, Math.Floor(position) - clip.Frequency * 2 * Memory / 1000);
    }

    /// <summary>Analyses up to a position in the clip's samples.</summary>
    public void Hear(AudioClip clip, double until, double end)
    {
        var size = Math.Clamp(clip.Frequency / 1000, 1, _slice.Length / 2);
        var slice = _slice.AsSpan(0, size * 2);
        for (; _heard < until; _heard += size)
        {
            ClipReader.Read(clip, _heard, 1, end, slice);
            Measure(slice);
            _slices++;
            if (_slices > Memory) Judge(size);
        }
    }

    /// <summary>The first onset at or after a position; a very large value if none is known.</summary>
    public double Next(double from)
    {
        for (var i = Math.Max(0, _count - _found.Length); i < _count; i++)
            if (_found[i % _found.Length] >= from) return _found[i % _found.Length];
        return double.MaxValue;
    }

    /// <summary>The last onset before a position; a very small value if none is known.</summary>
    public double Last(double before)
    {
        for (var i = _count - 1; i >= Math.Max(0, _count - _found.Length); i--)
            if (_found[i % _found.Length] < before) return _found[i % _found.Length];
        return double.MinValue;
    }

    private void Measure(ReadOnlySpan<float> slice)
    {
        float low = 0, middle = 0, high = 0;
        for (var i = 0; i < slice.Length; i += 2)
        {
            var sample = (slice[i] + slice[i + 1]) * 0.5f;
            _low += (sample - _low) * 0.025f;      // below about 200 Hz
            _middle += (sample - _middle) * 0.25f; // below about 2 kHz
            low += _low * _low;
            middle += (_middle - _low) * (_middle - _low);
            // Steep, so that low chords do not beat in it.
            var above = sample - _middle;
            high += (above - _last) * (above - _last);
            _last = above;
        }

        var at = (int)(_slices % Memory) * Bands;
        var scale = 2f / slice.Length;
        _energy[at] = low * scale;
        _energy[at + 1] = middle * scale;
        _energy[at + 2] = high * scale;
    }

    private void Judge(int size)
    {
        var back = -1;
        var clearness = 0f;
        for (var band = 0; band < Bands; band++)
        {
            var now = Energy(0, band);
            var before = 0f;
            var memory = band == High ? HighMemory : Memory;
            for (var i = Rise; i < memory; i++) before = Math.Max(before, Energy(i, band) * (1 - 0.6f * i / Memory));
            if (now < before * Ratio + Floor) continue;
            clearness = Math.Max(clearness, now / (before + Floor));
            var began = 0;
            while (began < Rise - 1 && Energy(began + 1, band) > before * 1.3f + Floor) began++;
            back = Math.Max(back, began);
        }

        if (back < 0) return;
        var place = _heard - back * size;
        if (_count > 0 && place - _found[(_count - 1) % _found.Length] < Apart * size)
        {
            // The same strike, still rising; or the real one, and that before was none.
            if (clearness < Clearer * _clearness) return;
            _count--;
        }

        _found[_count++ % _found.Length] = place;
        _clearness = clearness;
    }

    private float Energy(int slicesAgo, int band) => _energy[(int)((_slices - 1 - slicesAgo) % Memory) * Bands + band];
}
