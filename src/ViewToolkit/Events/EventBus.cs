/*
 * Forwards every call to one shared Dispatcher, packing up to two arguments into an array whose
 * length must equal the event's argument count.
 */
namespace Zelltone.Tindra;

/// <summary>The library's global named events. The first listener of an event fixes its number of arguments.</summary>
public static class EventBus
{
    private static readonly Dispatcher Global = new(null);

    public static void Dispatch(string name) => Global.Dispatch(name, []);
    /// <summary>
    /// Only the number of arguments is compared beforehand; a value of the wrong type makes the
    /// reflective call throw, which is logged as a warning.
    /// </summary>
    public static void Dispatch<T>(string name, T p1) => Global.Dispatch(name, [p1]);
    public static void Dispatch<T1, T2>(string name, T1 p1, T2 p2) => Global.Dispatch(name, [p1, p2]);

    public static void AddListener(string name, Action listener) => Global.AddListener(name, listener);
    public static void AddListener<T>(string name, Action<T> listener) => Global.AddListener(name, listener);
    public static void AddListener<T1, T2>(string name, Action<T1, T2> listener) => Global.AddListener(name, listener);

    public static void RemoveListener(string name, Action listener) => Global.RemoveListener(name, listener);
    public static void RemoveListener<T>(string name, Action<T> listener) => Global.RemoveListener(name, listener);
    public static void RemoveListener<T1, T2>(string name, Action<T1, T2> listener) => Global.RemoveListener(name, listener);
}
