/*
 * Checks that NodePool hands a returned node out again once, active and under the pool's parent,
 * and skips destroyed ones.
 */
namespace Starlume.Engine.Tests.Core;

public sealed class NodePoolTests
{
    [Fact]
    public void A_returned_node_is_handed_out_once_and_a_destroyed_one_never()
    {
        using var world = new Headless();
        var parent = new Node("Parent");
        var pool = new NodePool(new Node("Row") { Active = false }, parent);
        var first = pool.Take();
        var second = pool.Take();
        first.SetParent(new Node("Elsewhere"));
        pool.Return(first);
        // Returned twice on purpose: were it stored twice, the last Take would hand out the same
        // node again.
        pool.Return(first);
        pool.Return(second);
        Assert.False(first.Active);
        second.DestroyNow();

        Assert.Same(first, pool.Take());
        Assert.Equal((true, parent), (first.Active, first.Parent));
        Assert.DoesNotContain(pool.Take(), new[] { first, second });
    }
}
