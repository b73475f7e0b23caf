using System.Globalization;
using System.Numerics;

namespace Starlume.Engine;

/// <summary>One particle of <see cref="Particles"/>. Its values may be changed.</summary>
public struct Particle
{
    public Vector2 Position;
    public Vector2 Velocity;

    /// <summary>Its age and its lifetime, in seconds.</summary>
    public float Age;
    public float Life;

    /// <summary>The picture's width, before the change over its life.</summary>
    public float Size;

    /// <summary>Angle in degrees, counter-clockwise, and angular speed per second.</summary>
    public float Angle;
    public float Spin;

    /// <summary>Before the change over its life.</summary>
    public Color Color;

    /// <summary>The picture of the sheet that it starts with.</summary>
    public float Frame;
}

/// <summary>A burst of particles at one moment of the emitter's time, written "0.5:20" or "0.5:10 20".</summary>
public readonly record struct ParticleBurst(float Time, Between Count)
{
    public static ParticleBurst Parse(string text) => text.Split(':') is [var time, var count]
        ? new ParticleBurst(float.Parse(time, CultureInfo.InvariantCulture), Between.Parse(count))
        : throw new FormatException($"'{text}' is not time:count.");
}
