/*
 * Checks which BoardCollider is found at a point or in an area, and which one receives a tap. Tile
 * makes a 2 x 2 box with an Ear beside it, and the Ear writes down the press and release that
 * reach its node. The first test removes the top candidate step by step to see the tap fall
 * through to the next; the second asks the static lookups directly.
 */
using System.Numerics;

namespace Starlume.Engine.Tests.Stage;

public sealed class BoardColliderTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_press_goes_to_the_topmost_collider_and_its_release_too()
    {
        var camera = new Node("Camera").Add<Camera>();
        var back = Tile(0);
        var low = Tile(1);
        // Has the same order as low, so being made later is what puts it on top.
        var high = Tile(1);
        var at = camera.WorldToScreen(new Vector2(0.5f, 0.5f));
        _world.Tap(at);
        Assert.Equal("down up", high.Heard);
        high.Node.Get<BoxCollider>()!.Enabled = false;
        _world.Tap(at);
        Assert.Equal("down up", low.Heard);
        low.Node.Layer = 5;
        // Mask 1 lets only layer 0 through, so low on layer 5 is passed over although its order is
        // higher than that of back.
        camera.LayerMask = 1;
        _world.Tap(at);
        Assert.Equal("down up", back.Heard);
    }

    [Fact]
    public void Colliders_turn_with_their_nodes_and_are_found_by_area()
    {
        var box = Tile(0).Node;
        box.Angle = 45;
        box.Layer = 11;
        // Turned by 45 degrees, the box reaches 1.41 along the axes but no longer covers its old
        // corners: (0.9, 0.9) falls outside and (1.3, 0) inside.
        Assert.Null(BoardCollider.At(new Vector2(0.9f, 0.9f)));
        Assert.NotNull(BoardCollider.At(new Vector2(1.3f, 0)));

        var arrow = new Node("Arrow") { Position = new Vector2(5, 0), Layer = 12 }.Add<PolygonCollider>();
        arrow.SetPoints([new(0, 0), new(2, 0), new(2, 2), new(1, 0.5f)]);
        // At height 1 the notched shape spans only 1.33 to 2 from its node, so 1.9 hits and 0.5
        // misses, although both lie within its bounds.
        Assert.Equal(arrow, BoardCollider.At(new Vector2(6.9f, 1)));
        Assert.Null(BoardCollider.At(new Vector2(5.5f, 1)));

        var found = new BoardCollider[1];
        Assert.Equal(1, BoardCollider.Overlapping(Bounds.Around(new Vector2(5, 0), Vector2.One), 1 << 11 | 1 << 12, found));
        Assert.Equal(arrow, found[0]);
        // The box is on layer 11 but sits around the origin, too far from the area at x = 5.
        Assert.Equal(0, BoardCollider.Overlapping(Bounds.Around(new Vector2(5, 0), Vector2.One), 1 << 11, found));
    }

    private static Ear Tile(int order)
    {
        var node = new Node("Tile");
        var box = node.Add<BoxCollider>();
        box.Size = new Vector2(2);
        box.Order = order;
        return node.Add<Ear>();
    }

    private sealed class Ear : Component, IPressTarget
    {
        public string Heard { get; private set; } = "";

        public void OnPress(Press press) => Heard = "down";
        public void OnRelease(Press press) => Heard += " up";
    }
}
