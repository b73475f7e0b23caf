/*
 * Keeps one EventEntry per event name and checks names, null delegates and argument counts before
 * passing calls on to it. Objects reach their dispatcher through GetOrCreate, while the global bus
 * constructs one with a null source. AddListener creates the entry that RemoveListener and
 * Dispatch later look up.
 */
using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>The named events of one source object, or of the global bus. Misuse is logged as a warning and changes nothing.</summary>
internal sealed class Dispatcher(object? source)
{
    // Created on first use, so that a fresh world starts without it.
    private static ConditionalWeakTable<object, Dispatcher>? _instMap;

    private readonly Dictionary<string, EventEntry> _eventMap = [];

    /// <summary>
    /// The weak table compares keys by reference and does not keep them alive, even though the
    /// dispatcher refers back to its source.
    /// </summary>
    public static Dispatcher GetOrCreate(object source) => (_instMap ??= []).GetValue(source, static key => new Dispatcher(key));

    public static void TryCatchWrapper(Action action, bool useTryCatch)
    {
        try
        {
            action();
        }
        catch (Exception exception) when (useTryCatch)
        {
            EngineLog.Warning(exception.ToString());
        }
    }

    public EventEntry? Get(string? name) => string.IsNullOrEmpty(name) ? null : _eventMap.GetValueOrDefault(name);

    public bool HasListener(string? name) => Get(name) is { HasListener: true };

    public void AddListener(string? name, Delegate? listener)
    {
        if (listener == null)
        {
            EngineLog.Warning("Dispatcher.Add() error: d == null");
            return;
        }

        if (string.IsNullOrEmpty(name)) return;
        var count = EventEntry.InvokerOf(listener).GetParameters().Length;
        // The entry outlives its listeners: after a one-argument listener is added and removed,
        // the event still expects one argument and refuses a plain Action.
        var entry = Get(name) ?? (_eventMap[name] = new EventEntry(count));
        if (entry.nParams == count) entry.Add(listener);
        else EngineLog.Warning($"Trying to combine delegates with different number of arguments: expect {entry.nParams}, got {count}");
    }

    public void RemoveListener(string? name, Delegate? listener)
    {
        if (listener == null) EngineLog.Warning("Dispatcher.Remove() error: d == null");
        else Get(name)?.Remove(listener);
    }

    /// <summary>Forgets the event, including its number of arguments.</summary>
    public void ClearListeners(string? name)
    {
        if (name != null) _eventMap.Remove(name);
    }

    /// <summary>
    /// A listener that throws ends the dispatch: the exception is logged and the listeners after it
    /// are not called.
    /// </summary>
    public void Dispatch(string? name, object?[] arguments)
    {
        if (string.IsNullOrEmpty(name)) EngineLog.Warning("dispatch() error - eventName == null???");
        else if (Get(name) is { HasListener: true } entry) TryCatchWrapper(() => entry.Dispatch(source, name, arguments), true);
    }
}
