namespace Starlume.Engine;

/// <summary>Keeps the sum of many voices within full scale by turning it down for a moment; what stays below passes untouched.</summary>
internal sealed class Limiter
{
    private const int Hold = Mixer.Frequency / 40;
    private const float Recovery = 1f / (Mixer.Frequency / 10);

    private float _gain = 1;
    private int _hold;

    public void Apply(Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i += 2)
        {
            var peak = Math.Max(Math.Abs(stereo[i]), Math.Abs(stereo[i + 1]));
            if (peak * _gain > 1)
            {
                _gain = 1 / peak;
                _hold = Hold;
            }
            else if (_hold > 0)
            {
                _hold--;
            }
            else if (_gain < 1)
            {
                _gain = Math.Min(Math.Min(1, _gain + Recovery), 1 / peak);
            }

            stereo[i] *= _gain;
            stereo[i + 1] *= _gain;
        }
    }
}
