/*
 * Checks the order in which MessageBus calls its subscribers and how it spreads queued messages
 * over frames. Handlers write their name and the message's data into _heard and push _watch
 * forward, which the bus reads as its stopwatch, so a slow handler is simulated without waiting.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class MessageBusTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly List<string> _heard = [];
    private readonly MessageBus _bus = MessageBus.Instance;
    private double _watch;

    public MessageBusTests() => _bus.Watch = () => _watch;

    public void Dispose() => _world.Dispose();

    private Action<Message> Handler(string name, double seconds = 0) => message =>
    {
        _heard.Add(name + message.data);
        _watch += seconds;
    };

    /// <summary>
    /// The last handler runs before both c's and removes one, but the running delivery still
    /// reaches c twice and leaves out "new". The second delivery shows the change: "new" first, as
    /// the latest subscriber, and a single c.
    /// </summary>
    [Fact]
    public void The_last_subscriber_hears_first_and_changes_during_a_delivery_wait_for_the_next()
    {
        _bus.Initialize();
        var c = Handler("c");
        _bus.Subscribe(MessageBusType.CoinChanged, Handler("a"));
        _bus.Subscribe(MessageBusType.CoinChanged, c);
        _bus.Subscribe(MessageBusType.CoinChanged, c);
        _bus.Subscribe(MessageBusType.CoinChanged, message =>
        {
            _bus.Unsubscribe(MessageBusType.CoinChanged, c);
            _bus.Subscribe(MessageBusType.CoinChanged, Handler("new"));
        });
        MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.CoinChanged, 1));
        Assert.Equal(["c1", "c1", "a1"], _heard);
        _heard.Clear();
        MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.CoinChanged, 2));
        Assert.Equal(["new2", "c2", "a2"], _heard);
    }

    /// <summary>
    /// Message 1 costs 0.02 seconds and uses up the first frame. The others cost 0.005 each, so 2
    /// to 5 fit into the second frame and 6 is left for the third. "dropped" was announced before
    /// Initialize and is not delivered later.
    /// </summary>
    [Fact]
    public void A_slow_handler_leaves_the_rest_for_the_next_frame()
    {
        MessageBus.Annouce(new Message(MessageBusType.EndGame, "dropped"));
        _bus.Subscribe(MessageBusType.EndGame, Handler("", 0.02));
        _bus.Subscribe(MessageBusType.OnBuySong, Handler("", 0.005));
        _bus.Initialize();
        MessageBus.Annouce(new Message(MessageBusType.EndGame, 1));
        for (var i = 2; i <= 6; i++) MessageBus.Annouce(new Message(MessageBusType.OnBuySong, i));
        _world.Step();
        Assert.Equal(["1"], _heard);
        _world.Step();
        Assert.Equal(["1", "2", "3", "4", "5"], _heard);
        _world.Step();
        Assert.Equal(6, _heard.Count);
    }
}
