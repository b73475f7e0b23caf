using Starlume.Engine;

namespace Starlume;

/// <summary>Makes the particles of its node more opaque, quicker or larger as the music gets louder.</summary>
public sealed class AudioReact : Component
{
    private const float SpeedSmoothing = 5;

    public bool AlphaReact = true;
    public bool SpeedReact = true;
    public bool ScaleReact;

    /// <summary>Gains for each unit of power.</summary>
    public float AlphaBoost = 2;
    public float SpeedBoost = 100;
    public float ScaleBoost = 2;

    /// <summary>The range of the particles' sizes in silence.</summary>
    public float pMinScale = 0.1f;
    public float pMaxScale = 4;

    /// <summary>Particles beyond its end use it again from the start.</summary>
    private readonly float[] _baseSizes = new float[100];
    private Particles? _system;
    private float _baseAlpha;
    private float _baseSpeed;
    private float _addedSpeed;

    public override void OnStart()
    {
        _system = Get<Particles>();
        if (!_system.Alive()) return;
        _baseAlpha = _system.Colors is [var first, ..] ? first.A : 1;
        _baseSpeed = _system.SimulationSpeed;
        for (var i = 0; i < _baseSizes.Length; i++) _baseSizes[i] = Rand.Range(pMinScale, pMaxScale);
    }

    public void UpdatePower(float power)
    {
        if (!_system.Alive()) return;
        var alpha = MathF.Round(255 * Math.Clamp(_baseAlpha + AlphaBoost * power, 0, 1)) / 255;
        var particles = _system.Live;
        for (var i = 0; i < particles.Length; i++)
        {
            if (AlphaReact) particles[i].Color = particles[i].Color.WithAlpha(alpha);
            if (ScaleReact) particles[i].Size = ScaleBoost * power + _baseSizes[i % _baseSizes.Length];
        }

        if (!SpeedReact) return;
        _addedSpeed += (SpeedBoost * power - _addedSpeed) / SpeedSmoothing;
        _system.SimulationSpeed = _baseSpeed + _addedSpeed;
    }
}
