/*
 * Advances the emitter: Simulate first moves particles and removes expired ones, then emits what
 * Bursts and Rate call for in that step. Live particles fill the first _count slots of _particles
 * in no fixed order; Emit appends to them and Move closes gaps. Throw makes a particle in the
 * node's space and converts it to world space unless it follows the node.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>How particles are emitted and move.</summary>
public sealed partial class Particles
{
    private const float PrewarmStep = 1f / 30;

    /// <summary>Room for so many is made at once, so that common emitters never grow during play.</summary>
    private const int FirstCapacity = 64;

    private Particle[] _particles = [];
    private int _count;
    private float _time;
    /// <summary>
    /// The fraction of a particle carried between steps: a Rate of 10 at 60 steps a second adds a
    /// sixth each time.
    /// </summary>
    private float _owed;

    /// <summary>Emits some particles at once, also while the emitter is stopped.</summary>
    public void Emit(int count)
    {
        count = Math.Min(count, MaxCount - _count);
        if (count <= 0) return;
        if (_count + count > _particles.Length)
            Array.Resize(ref _particles, Math.Min(MaxCount, Math.Max((_count + count) * 2, FirstCapacity)));
        for (var i = 0; i < count; i++) _particles[_count++] = Throw();
    }

    private void Simulate(float seconds)
    {
        if (seconds <= 0) return;
        Move(seconds);
        if (!IsEmitting) return;
        var from = _time;
        _time += seconds;
        EmitBursts(from, _time);
        // A single run emits only for what is left of it: with Duration 5, a step of 0.1 from 4.95
        // counts as 0.05.
        _owed += Rate * Math.Min(seconds, IsLooping ? seconds : Math.Max(0, Duration - from));
        var whole = (int)_owed;
        _owed -= whole;
        Emit(whole);
        if (_time < Duration) return;
        if (!IsLooping)
        {
            IsEmitting = false;
            return;
        }

        // With Duration 5, a time of 5.02 becomes 0.02; bursts due before that must go off now,
        // since the next step starts there.
        _time = Duration > 0 ? _time % Duration : 0;
        EmitBursts(0, _time);
    }

    private void EmitBursts(float from, float until)
    {
        // The end is left out, so a burst on the boundary of two steps goes off once.
        foreach (var burst in Bursts)
            if (burst.Time >= from && burst.Time < until) Emit((int)MathF.Round(burst.Count.Draw()));
    }

    private void Move(float seconds)
    {
        // The power makes drag independent of step length: with 0.5, two half seconds each keep
        // 0.707, together 0.5.
        var slowing = MathF.Pow(1 - Math.Clamp(Drag, 0, 0.999f), seconds);
        for (var i = _count - 1; i >= 0; i--)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                // The last particle fills the gap. Going backwards, it has already been moved in
                // this step, so it is neither skipped nor moved twice.
                particle = _particles[--_count];
                continue;
            }

            particle.Velocity = particle.Velocity * slowing + Gravity * seconds;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    private Particle Throw()
    {
        // The root spreads a disc evenly, as a quarter of its area lies within half its radius.
        var place = Shape switch
        {
            ParticleShape.Disc => OnCircle() * MathF.Sqrt(Rand.Value) * ShapeSize / 2,
            ParticleShape.Ring => OnCircle() * ShapeSize / 2,
            ParticleShape.Box => new Vector2(Rand.Value - 0.5f, Rand.Value - 0.5f) * ShapeSize,
            _ => Vector2.Zero,
        };
        // Normalizing zero gives NaN, so a particle at the very centre takes Direction instead.
        var heading = FliesOutwards && place != Vector2.Zero ? Vector2.Normalize(place) : Heading(Direction.Draw());
        var particle = new Particle
        {
            Position = place,
            Velocity = heading * Speed.Draw(),
            Life = Life.Draw(),
            Size = Size.Draw(),
            Angle = Angle.Draw(),
            Spin = Spin.Draw(),
            Color = Colors.Length == 0 ? Color.White : Colors[Colors.Length == 1 ? 0 : Rand.Range(0, Colors.Length)],
            Frame = StartFrame.Draw(),
        };
        if (FollowsNode) return particle;
        var world = Node.WorldMatrix;
        particle.Position = Vector2.Transform(particle.Position, world);
        particle.Velocity = Vector2.TransformNormal(particle.Velocity, world);
        particle.Size *= Node.WorldScale.X;
        particle.Angle += Node.WorldAngle;
        return particle;
    }

    private static Vector2 OnCircle() => Heading(Rand.Value * 360);

    private static Vector2 Heading(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * (MathF.PI / 180));
        return new Vector2(cos, sin);
    }
}
