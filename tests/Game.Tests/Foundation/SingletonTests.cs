/*
 * Tests three singleton bases that differ in how long their instance lives. Reading Instance makes
 * a service on a node of its own if there is none, and a change of scene then shows which ones
 * stay. The same holder must also adopt a component placed by hand and stop making new ones after
 * World.Shutdown.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class SingletonTests : IDisposable
{
    private readonly Headless _world = new();

    /// <summary>
    /// Scenes are replaced by empty nodes, so Load works without scene data. This must be set
    /// before the first Load.
    /// </summary>
    public SingletonTests() => SceneTree.Source = static name => new Node(name);

    public void Dispose() => _world.Dispose();

    private sealed class KeptService : MonoSingleton<KeptService>;
    private sealed class SceneService : SingletonMono<SceneService>;
    private sealed class LastingService : SingletonMonoDontDestroy<LastingService>;

    [Fact]
    public void Services_are_made_once_and_live_as_long_as_their_base_says()
    {
        SceneTree.Load("first");
        var (kept, scene, lasting) = (KeptService.Instance, SceneService.Instance, LastingService.Instance);
        Assert.Equal(("KeptService", "[@SceneService]", "[@LastingService]"), (kept.Name, scene.Name, lasting.Name));
        SceneTree.Load("second");
        Assert.Same(kept, KeptService.Instance);
        Assert.Same(lasting, LastingService.Instance);
        Assert.False(SceneService.IsInstanceValid());
        // Asked with autoNew off and before the next line, because reading Instance makes a new
        // service.
        Assert.Null(SceneService.GetInstance(autoNew: false).IfAlive());
        Assert.NotSame(scene, SceneService.Instance);
    }

    [Fact]
    public void One_that_stands_in_the_scene_is_taken_and_only_its_own_end_makes_room()
    {
        var placed = new Node("placed").Add<KeptService>();
        Assert.Same(placed, KeptService.Instance);
        // Destroying a surplus component must not clear the reference to the first one.
        new Node("second").Add<KeptService>().Node.DestroyNow();
        Assert.Same(placed, KeptService.Instance);
        placed.Node.DestroyNow();
        Assert.NotSame(placed, KeptService.Instance);
    }

    [Fact]
    public void Nothing_is_made_once_the_game_has_ended()
    {
        World.Shutdown();
        Assert.Null(KeptService.Instance);
        Assert.Null(SceneService.Instance);
    }
}
