/*
 * Tests that what an owner component listens to ends with it, for the message bus, for signals and
 * for answers that arrive late. Listen ties a handler to the owner until it is disabled or
 * destroyed, and WhileEnabled wraps a callback so that it works only during the present enabled
 * period. The tests switch the owner off and on between messages and compare what got through.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class SubscriptionTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// With Until.Disabled the first switch-off ends the subscription for good, so "on-again" is
    /// missing. With Until.Destroyed even an inactive owner hears "off".
    /// </summary>
    [Theory]
    [InlineData(Until.Disabled, "on")]
    [InlineData(Until.Destroyed, "on off on-again")]
    public void A_subscription_ends_with_its_owner(Until until, string expected)
    {
        var owner = new Node("owner").Add<Owner>();
        var (bus, signal) = (new List<string>(), new List<string>());
        var changed = new Signal<string>();
        owner.Listen<string>(MessageBusType.CoinChanged, bus.Add, until);
        owner.Listen(changed, signal.Add, until);

        Send("on");
        owner.Node.Active = false;
        Send("off");
        owner.Node.Active = true;
        Send("on-again");
        owner.Node.DestroyNow();
        Send("destroyed");

        Assert.Equal(expected, string.Join(' ', bus));
        Assert.Equal(expected, string.Join(' ', signal));

        void Send(string text)
        {
            MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.CoinChanged, text));
            changed.Raise(text);
        }
    }

    [Fact]
    public void An_owner_closed_by_an_earlier_handler_does_not_get_the_message()
    {
        var owner = new Node("owner").Add<Owner>();
        var calls = 0;
        owner.Listen(MessageBusType.CoinChanged, () => calls++);
        // This handler subscribes second but has to run before the owner's, or calls would be 1.
        // The test therefore depends on the order in which the bus delivers.
        MessageBus.Instance.Subscribe(MessageBusType.CoinChanged, _ => owner.Node.DestroyNow());

        MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.CoinChanged));

        Assert.Equal(0, calls);
    }

    [Fact]
    public void An_answer_asked_for_before_a_disable_is_dropped_also_after_the_owner_is_back()
    {
        var owner = new Node("owner").Add<Owner>();
        var answers = new List<string>();
        // Lifetime must be read here, before the disable: the old token is cancelled and the
        // property gives a fresh one once the owner is enabled again.
        var (early, lifetime) = (owner.WhileEnabled<string>(answers.Add), owner.Lifetime);
        owner.Enabled = false;
        owner.Enabled = true;
        var late = owner.WhileEnabled<string>(answers.Add);

        early("early");
        late("late");

        Assert.Equal(["late"], answers);
        Assert.True(lifetime.IsCancellationRequested);
        Assert.False(owner.Lifetime.IsCancellationRequested);
    }

    private sealed class Owner : Component;
}
