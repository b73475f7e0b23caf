/*
 * Gives each source object its own named events by looking up its Dispatcher through Of on each
 * call and forwarding to it. The same event name on two objects therefore has separate listeners
 * and a separate argument count.
 */
namespace Zelltone.Tindra;

/// <summary>Marks an object that has named events of its own.</summary>
public interface IEventSource;

/// <summary>The operations of <see cref="EventBus"/> for the events of one object.</summary>
public static class EventSourceExtension
{
    public static void Dispatch(this IEventSource source, string name) => Of(source).Dispatch(name, []);
    public static void Dispatch<T>(this IEventSource source, string name, T p1) => Of(source).Dispatch(name, [p1]);
    public static void Dispatch<T1, T2>(this IEventSource source, string name, T1 p1, T2 p2) => Of(source).Dispatch(name, [p1, p2]);

    public static void AddListener(this IEventSource source, string name, Action listener) => Of(source).AddListener(name, listener);
    public static void AddListener<T>(this IEventSource source, string name, Action<T> listener) => Of(source).AddListener(name, listener);

    public static void AddListener<T1, T2>(this IEventSource source, string name, Action<T1, T2> listener) =>
        Of(source).AddListener(name, listener);

    /// <summary>
    /// Matches by target and method, so a method group can be passed again, but a lambda has to be
    /// kept in a variable to be removed.
    /// </summary>
    public static void RemoveListener(this IEventSource source, string name, Action listener) => Of(source).RemoveListener(name, listener);

    public static void RemoveListener<T>(this IEventSource source, string name, Action<T> listener) =>
        Of(source).RemoveListener(name, listener);

    public static void RemoveListener<T1, T2>(this IEventSource source, string name, Action<T1, T2> listener) =>
        Of(source).RemoveListener(name, listener);

    /// <summary>
    /// Creates the dispatcher if the object has none yet, even for a dispatch or a removal.
    /// </summary>
    private static Dispatcher Of(IEventSource source) => Dispatcher.GetOrCreate(source);
}
