using System.Reflection;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>The listeners of one named event. They all take the same number of arguments.</summary>
internal sealed class EventEntry(int parameterCount)
{
    private readonly List<Delegate> _callbacks = [];
    private bool _dispatching;

    public int nParams => parameterCount;
    public bool HasListener => _callbacks.Count > 0;

    public static MethodInfo InvokerOf(Delegate listener) => listener.GetType().GetMethod(nameof(Action.Invoke))!;

    public static string GetEventInfo(object? source, string name) => $"<{name}>\n" + source switch
    {
        Component component => component.Node.GetHierarchyName(),
        Node node => node.GetHierarchyName(),
        _ => source?.ToString(),
    };

    /// <summary>Appends a listener; one that is already there moves to the end.</summary>
    public void Add(Delegate listener)
    {
        Remove(listener);
        _callbacks.Add(listener);
    }

    public void Remove(Delegate listener) => _callbacks.Remove(listener);

    /// <summary>Calls the listeners in order. Returns false if the dispatch was refused.</summary>
    public bool Dispatch(object? source, string name, object?[] arguments)
    {
        if (!HasListener) return true;
        if (_dispatching)
        {
            EngineLog.Warning("Unsupported (yet?) nested event dispatching: " + GetEventInfo(source, name));
            return false;
        }

        if (arguments.Length != nParams)
        {
            EngineLog.Warning(
                $"Dispatch with incorrect number of params, expecting {nParams}, got {arguments.Length}! {GetEventInfo(source, name)}");
            return false;
        }

        _dispatching = true;
        try
        {
            foreach (var listener in _callbacks.ToArray())
                InvokerOf(listener).Invoke(listener, BindingFlags.DoNotWrapExceptions, null, arguments, null);
            return true;
        }
        finally
        {
            _dispatching = false;
        }
    }
}
