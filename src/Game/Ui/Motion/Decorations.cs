using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A star that twinkles after random pauses: it grows, makes half a turn and shrinks away.</summary>
public sealed class starEffect : Component
{
    private const float LongestPause = 1.5f;

    private float _time;

    public float duration = 0.5f;
    public float scaleTo = 1.5f;

    public override void OnEnable()
    {
        _time = -Rand.Range(0, LongestPause);
        Node.Scale = Vector2.Zero;
    }

    public override void OnFrame()
    {
        _time += Clock.Delta;
        if (_time >= 2 * duration) _time -= 2 * duration + Rand.Range(0, LongestPause);
        var phase = duration > 0 ? Math.Clamp(_time / duration, 0, 2) : 0;
        Node.Angle = 180 * Ease.OutQuad(phase / 2);
        Node.Scale = new Vector2(scaleTo * (phase < 1 ? Ease.OutQuad(phase) : 1 - Ease.OutQuad(phase - 1)));
    }
}

/// <summary>Spins its node while it grows from nothing and shrinks back, with a rest before each pulse.</summary>
public sealed class RotateEffect : Component
{
    private float _time;
    private float _startAngle;

    /// <summary>Degrees per second.</summary>
    public float rotateSpeed = 1;

    public float scaleTo = 1;

    /// <summary>Scale per second.</summary>
    public float scaleSpeed = 1;

    /// <summary>The rest in seconds, chosen at random at each enable.</summary>
    public float delay { get; private set; }

    public override void OnEnable()
    {
        delay = Rand.Range(0, 1.5f);
        _time = 0;
        _startAngle = Node.Angle;
        Node.Scale = Vector2.Zero;
    }

    public override void OnFrame()
    {
        if (scaleSpeed <= 0 || scaleTo <= 0) return;
        var pulse = 2 * scaleTo / scaleSpeed;
        for (_time += Clock.Delta; _time >= delay + pulse; _time -= delay + pulse) _startAngle = (_startAngle + rotateSpeed * pulse) % 360;
        var moved = Math.Max(0, _time - delay);
        Node.Angle = _startAngle + rotateSpeed * moved;
        Node.Scale = new Vector2(scaleTo - Math.Abs(scaleTo - scaleSpeed * moved));
    }
}

/// <summary>Turns its node about the vertical axis like a coin, which on a flat screen changes its width.</summary>
public sealed class Rotate : Component
{
    private const float DegreesPerSecond = 100;

    private float _width;

    public float angle { get; private set; }

    public override void OnStart() => _width = Node.Scale.X;

    public override void OnFrame()
    {
        angle = (angle + DegreesPerSecond * Clock.Delta) % 360;
        Node.Scale = Node.Scale with { X = _width * MathF.Cos(float.DegreesToRadians(angle)) };
    }
}

/// <summary>A marker that follows a bar: bind the bar's change to <see cref="SetCurrentPercent"/>.</summary>
public sealed class downloadAnim : Component
{
    public UiSlider? bar;

    /// <summary>The x of the marker on an empty bar.</summary>
    public float pointStart;

    /// <summary>The x of the marker on a full bar.</summary>
    public float lengh;

    [Bindable]
    public void SetCurrentPercent()
    {
        if (bar.Alive()) Node.X = float.Lerp(pointStart, lengh, bar.Share);
    }
}
