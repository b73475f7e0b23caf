/*
 * Checks a move of half a second: the start applies at once, and the end and a single callback
 * come between 0.4 and 0.6 seconds.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Foundation;

public sealed class MoveUtilsTests
{
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 6)]
    public void A_move_begins_at_its_start_and_calls_back_after_its_time_even_without_a_distance(float from, float to)
    {
        using var host = new Headless();
        // Neither case starts at 9, so the first check proves that the call itself sets the
        // position.
        var node = new Node("Moved") { X = 9 };
        var calls = 0;
        MoveUtils.MoveWithEaseType(node, node, new Vector2(from, 0), new Vector2(to, 0), () => calls++, Ease.OutSine, 0.5f);
        Assert.Equal(from, node.X);
        host.Run(0.4);
        Assert.Equal(0, calls);
        host.Run(0.2);
        Assert.Equal((to, 1), (node.X, calls));
    }
}
