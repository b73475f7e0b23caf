using Starlume.Engine;

namespace Starlume;

/// <summary>Bus subscriptions that end with their component: <c>this.Listen(MessageBusType.CoinChanged, ShowCoins);</c></summary>
public static class BusSubscriptions
{
    public static void Listen(this Component owner, MessageBusType type, Action<Message> handler, Until until = Until.Disabled)
    {
        if (!World.IsRunning) return;
        var bus = MessageBus.Instance;
        var isSubscribed = true;
        bus.Subscribe(type, Deliver);
        owner.Defer(until, () =>
        {
            isSubscribed = false;
            bus.Unsubscribe(type, Deliver);
        });

        // The bus delivers to those who were subscribed when the delivery began; an earlier handler may have closed the owner.
        void Deliver(Message message)
        {
            if (isSubscribed) handler(message);
        }
    }

    /// <summary>For handlers that do not need the message.</summary>
    public static void Listen(this Component owner, MessageBusType type, Action handler, Until until = Until.Disabled) =>
        owner.Listen(type, (Message _) => handler(), until);

    /// <summary>Passes on the message's data; messages with other data are skipped.</summary>
    public static void Listen<T>(this Component owner, MessageBusType type, Action<T> handler, Until until = Until.Disabled) =>
        owner.Listen(type, (Message message) =>
        {
            if (message.data is T data) handler(data);
        }, until);
}
