namespace Starlume;

/// <summary>
/// Tells everybody who asked what happens in the game. Announced messages are delivered from the bus's frame, oldest first,
/// for at most a sixtieth of a second a frame; whoever subscribed last hears first.
/// </summary>
public sealed class MessageBus : MonoSingleton<MessageBus>
{
    private const double MAX_FRAME_TIME = 1.0 / 60;
    private readonly Dictionary<MessageBusType, List<Action<Message>>> listeners = new(50);
    private Queue<Message> normalMSGs = new();
    private bool isInit;

    /// <summary>The time that a delivery has taken, read while it runs; tests put their own here.</summary>
    public Func<double> Watch { get; set; } =
        static () => System.Diagnostics.Stopwatch.GetTimestamp() / (double)System.Diagnostics.Stopwatch.Frequency;

    /// <summary>Queued delivery has begun.</summary>
    public static bool isInitialize { get; private set; }

    /// <summary>Begins queued delivery. What was announced before is dropped.</summary>
    public void Initialize()
    {
        normalMSGs = new Queue<Message>(25);
        isInitialize = isInit = true;
    }

    public void Subscribe(MessageBusType type, Action<Message> handler)
    {
        if (!listeners.TryGetValue(type, out var handlers)) listeners[type] = handlers = new List<Action<Message>>(20);
        handlers.Add(handler);
    }

    public void Unsubscribe(MessageBusType type, Action<Message> handler)
    {
        if (listeners.TryGetValue(type, out var handlers)) handlers.Remove(handler);
    }

    /// <summary>Queues the message, or delivers it before the call returns.</summary>
    public void SendMessage(Message message, bool immidiately = false)
    {
        if (immidiately) Deliver(message);
        else normalMSGs.Enqueue(message);
    }

    public static void Annouce(Message message) => Instance?.SendMessage(message);

    public static void AnnouceHighPriorityMessage(Message message) => Instance?.SendMessage(message, immidiately: true);

    public override void OnFrame()
    {
        if (!isInit || normalMSGs.Count == 0) return;
        var lastBreakTime = Watch();
        do Deliver(normalMSGs.Dequeue());
        while (normalMSGs.Count > 0 && Watch() - lastBreakTime < MAX_FRAME_TIME);
    }

    /// <summary>Delivers the whole queue at once, for when no frame follows.</summary>
    public void Flush()
    {
        while (normalMSGs.Count > 0) Deliver(normalMSGs.Dequeue());
    }

    private void Deliver(Message message)
    {
        if (!listeners.TryGetValue(message.messageType, out var handlers) || handlers.Count == 0) return;
        // Handlers may subscribe and unsubscribe while they are called; this delivery keeps to those of its start.
        var count = handlers.Count;
        var snapshot = System.Buffers.ArrayPool<Action<Message>>.Shared.Rent(count);
        handlers.CopyTo(snapshot);
        try
        {
            for (var i = count - 1; i >= 0; i--) snapshot[i](message);
        }
        finally
        {
            System.Buffers.ArrayPool<Action<Message>>.Shared.Return(snapshot, clearArray: true);
        }
    }
}
