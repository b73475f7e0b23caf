/*
 * Runs a radix-2 Fourier transform in place, in one array that each call reuses, so an instance
 * serves one call at a time. The number of bands must be a power of two, and Measure needs bands *
 * 2 samples.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>Splits a sound into evenly spaced bands from 0 Hz to half the mixer's frequency; a full-scale tone gives 1.</summary>
internal sealed class Spectrum(int bands)
{
    public int Bands => bands;

    private readonly Complex[] _values = new Complex[bands * 2];

    public void Measure(ReadOnlySpan<float> samples, Span<float> result)
    {
        var bits = BitOperations.Log2((uint)_values.Length);
        // Bit-reversed order lets the passes below work in place: of 8 values, number 1 (001) goes
        // to 4 (100).
        for (var i = 0; i < samples.Length; i++) _values[Reverse(i, bits)] = samples[i];
        for (var half = 1; half < _values.Length; half *= 2)
        {
            for (var i = 0; i < half; i++)
            {
                var turn = Complex.FromPolarCoordinates(1, -Math.PI * i / half);
                for (var at = i; at < _values.Length; at += half * 2)
                {
                    var other = _values[at + half] * turn;
                    (_values[at], _values[at + half]) = (_values[at] + other, _values[at] - other);
                }
            }
        }

        // A full-scale tone centred on a band between the outermost ones sums to half the array's
        // length, which is bands. The upper half only mirrors the lower, as the input is real.
        for (var i = 0; i < bands; i++) result[i] = (float)(_values[i].Magnitude / bands);
    }

    private static int Reverse(int value, int bits)
    {
        var result = 0;
        for (; bits > 0; bits--, value >>= 1) result = result << 1 | value & 1;
        return result;
    }
}
