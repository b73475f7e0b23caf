using System.Globalization;
using System.Numerics;

namespace Starlume.Engine;

/// <summary>One of the pictures that <see cref="Particles"/> throws. Whoever changes its values changes what is seen.</summary>
public struct Particle
{
    public Vector2 Position;
    public Vector2 Velocity;

    /// <summary>Seconds since it was thrown, and how many it has in all.</summary>
    public float Age;
    public float Life;

    /// <summary>The picture's width, before the change over its life.</summary>
    public float Size;

    /// <summary>In degrees, counter-clockwise, and what is added in a second.</summary>
    public float Angle;
    public float Spin;

    /// <summary>Before the change over its life.</summary>
    public Color Color;

    /// <summary>The picture of the sheet that it starts with.</summary>
    public float Frame;
}

/// <summary>Many particles at one moment of the emitter's time, written "0.5:20" or "0.5:10 20".</summary>
public readonly record struct ParticleBurst(float Time, Between Count)
{
    public static ParticleBurst Parse(string text) => text.Split(':') is [var time, var count]
        ? new ParticleBurst(float.Parse(time, CultureInfo.InvariantCulture), Between.Parse(count))
        : throw new FormatException($"'{text}' is not time:count.");
}
