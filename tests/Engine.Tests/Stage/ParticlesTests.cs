/*
 * Checks the life of Particles: how many are alive over time, where they stay when their node
 * moves, and how a parent commands its children. Make creates an emitter whose remaining settings
 * are the defaults, and each test overrides what it needs. Counts over time are checked as ranges,
 * because emission by rate depends on how the steps fall.
 */
using System.Numerics;

namespace Starlume.Engine.Tests.Stage;

public sealed class ParticlesTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void They_come_by_rate_and_in_bursts_and_die_of_age()
    {
        var sparks = Make(life: 0.5f);
        sparks.Rate = 100;
        sparks.Bursts = [new ParticleBurst(0.2f, 30)];
        sparks.Duration = 1;
        sparks.IsLooping = false;
        _world.Run(0.1);
        // After 0.1 seconds a rate of 100 gives about 10; after 0.25 seconds it is 25 plus the
        // burst of 30.
        Assert.InRange(sparks.Live.Length, 8, 11);
        _world.Run(0.15);
        Assert.InRange(sparks.Live.Length, 52, 57);
        _world.Run(0.7);
        // At 0.95 seconds the burst of 0.2 has outlived its 0.5 seconds, and only the last half
        // second of the rate, about 50, is alive.
        Assert.InRange(sparks.Live.Length, 47, 52);
        _world.Run(0.2);
        // At 1.15 seconds emission is over, but the last particles live until about 1.5, so the
        // system still counts as playing.
        Assert.False(sparks.IsEmitting);
        Assert.True(sparks.IsPlaying);
        _world.Run(0.5);
        Assert.False(sparks.IsPlaying);
    }

    [Fact]
    public void Particles_stay_where_they_were_emitted_unless_they_follow_the_emitter()
    {
        var free = Make();
        var bound = Make();
        bound.FollowsNode = true;
        foreach (var sparks in new[] { free, bound })
        {
            sparks.Rate = 0;
            // Without speed the particles stay put, so the centre of the bounds is the place of
            // emission, or that of the node if they follow it.
            sparks.Speed = 0;
            sparks.Node.Position = new Vector2(2, 0);
            sparks.Emit(5);
            sparks.Node.Position = new Vector2(8, 0);
        }

        Assert.Equal(2, free.Bounds.Center.X, 3);
        Assert.Equal(8, bound.Bounds.Center.X, 3);
    }

    [Fact]
    public void Children_play_stop_and_clear_with_their_parent()
    {
        var parent = Make();
        var child = new Node("Child", parent.Node).Add<Particles>();
        child.IsPrewarmed = true;
        child.MaxCount = 7;
        parent.Stop();
        parent.Clear();
        Assert.False(child.IsPlaying);
        parent.Play();
        // Prewarming fills the child at once, without a step of the world, and MaxCount stops it
        // at 7.
        Assert.Equal(7, child.Live.Length);
        parent.Stop(withChildren: false);
        Assert.True(child.IsEmitting);
    }

    private static Particles Make(float life = 1)
    {
        var particles = new Node("Particles").Add<Particles>();
        particles.Life = life;
        return particles;
    }
}
