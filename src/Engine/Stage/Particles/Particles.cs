using System.Numerics;

namespace Starlume.Engine;

/// <summary>Where new particles appear: around the node, on an area or on its rim.</summary>
public enum ParticleShape { Point, Disc, Ring, Box }

/// <summary>
/// A particle emitter: sparks, dust, snow, confetti. All values are in world units, seconds and degrees; inside a
/// canvas they are the canvas's units.
/// </summary>
public sealed partial class Particles : BoardVisual
{
    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>Particles per second while it emits.</summary>
    [Authored] public float Rate { get; set; } = 10;

    [Authored] public ParticleBurst[] Bursts { get; set; } = [];

    /// <summary>Seconds that it emits; a looping one then starts again.</summary>
    [Authored] public float Duration { get; set; } = 5;

    [Authored] public bool IsLooping { get; set; } = true;
    [Authored] public bool PlaysOnEnable { get; set; } = true;

    /// <summary>A looping one starts as if it had been playing for a whole round.</summary>
    [Authored] public bool IsPrewarmed { get; set; }

    [Authored] public int MaxCount { get; set; } = 1000;
    [Authored] public float SimulationSpeed { get; set; } = 1;

    /// <summary>Particles move with the node; otherwise they are simulated in world space.</summary>
    [Authored] public bool FollowsNode { get; set; }

    [Authored] public ParticleShape Shape { get; set; }

    /// <summary>Width and height of the disc, ring or box.</summary>
    [Authored] public Vector2 ShapeSize { get; set; } = Vector2.One;

    /// <summary>Where they fly: 0 is to the right, 90 up.</summary>
    [Authored] public Between Direction { get; set; } = new(0, 360);

    /// <summary>They fly away from the middle of the shape instead.</summary>
    [Authored] public bool FliesOutwards { get; set; }

    [Authored] public Between Life { get; set; } = 1;
    [Authored] public Between Speed { get; set; } = 1;

    /// <summary>Width of the picture.</summary>
    [Authored] public Between Size { get; set; } = 0.2f;

    /// <summary>How far each picture lies from the place of its particle, in sizes of the particle.</summary>
    [Authored] public Vector2 Shift { get; set; }

    [Authored] public Between Angle { get; set; }
    [Authored] public Between Spin { get; set; }

    /// <summary>The particles rotate to face their direction.</summary>
    [Authored] public bool FacesFlight { get; set; }

    /// <summary>Each gets one of these.</summary>
    [Authored] public Color[] Colors { get; set; } = [Color.White];

    [Authored] public Vector2 Gravity { get; set; }

    /// <summary>Drag: the fraction of the speed lost per second.</summary>
    [Authored] public float Drag { get; set; }

    /// <summary>Factors over the life, whose time counts from 0 to 1.</summary>
    [Authored] public Curve? SizeOverLife { get; set; }
    [Authored] public ColorCurve? ColorOverLife { get; set; }

    /// <summary>The sprite is a sheet of this many columns and rows of pictures, the first at the upper left.</summary>
    [Authored] public int SheetColumns { get; set; } = 1;
    [Authored] public int SheetRows { get; set; } = 1;

    /// <summary>The first picture of the sheet, and how often the sheet is run through in a life.</summary>
    [Authored] public Between StartFrame { get; set; }
    [Authored] public float SheetRounds { get; set; }

    /// <summary>Emitting, or with live particles.</summary>
    public bool IsPlaying => IsEmitting || _count > 0;

    public bool IsEmitting { get; private set; }

    /// <summary>The live particles, which may be changed.</summary>
    public Span<Particle> Live => _particles.AsSpan(0, _count);

    public void Play(bool withChildren = true)
    {
        IsEmitting = true;
        _time = 0;
        _owed = 0;
        if (IsPrewarmed && IsLooping && _count == 0)
            for (var step = 0f; step < Duration; step += PrewarmStep) Simulate(PrewarmStep);
        if (withChildren) ForChildren(static particles => particles.Play(withChildren: false));
    }

    /// <summary>Stops emitting; live particles finish their lives.</summary>
    public void Stop(bool withChildren = true)
    {
        IsEmitting = false;
        if (withChildren) ForChildren(static particles => particles.Stop(withChildren: false));
    }

    public void Clear(bool withChildren = true)
    {
        _count = 0;
        if (withChildren) ForChildren(static particles => particles.Clear(withChildren: false));
    }

    public override void OnEnable()
    {
        base.OnEnable();
        if (PlaysOnEnable) Play(withChildren: false);
    }

    public override void OnDisable()
    {
        base.OnDisable();
        IsEmitting = false;
        _count = 0;
    }

    public override void OnFrame()
    {
        if (IsPlaying) Simulate(Clock.Delta * SimulationSpeed);
    }

    private void ForChildren(Action<Particles> action)
    {
        foreach (var child in Node.Children) ForAll(child, action);

        static void ForAll(Node node, Action<Particles> action)
        {
            foreach (var component in node.Components)
                if (component is Particles particles) action(particles);
            foreach (var child in node.Children) ForAll(child, action);
        }
    }
}
