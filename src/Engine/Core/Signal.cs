using System.Reflection;

namespace Starlume.Engine;

/// <summary>Marks a method that templates may bind to a <see cref="Signal"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BindableAttribute : Attribute;

/// <summary>
/// An event that templates can bind to marked methods: Click="#popup.Close". Code adds and removes its own listeners.
/// </summary>
public class Signal
{
    private readonly List<(Component Target, MethodInfo Method)> _bindings = [];
    private Action? _listeners;

    public void Add(Action listener) => _listeners += listener;
    public void Remove(Action listener) => _listeners -= listener;

    /// <summary>Removes the listeners that code added; authored bindings stay.</summary>
    public void Clear() => _listeners = null;

    public void Raise()
    {
        foreach (var (target, method) in _bindings)
            if (target.Alive()) method.CreateDelegate<Action>(target)();
        _listeners?.Invoke();
    }

    internal void Bind(Component target, string method)
    {
        var found = target.GetType().GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []);
        if (found?.IsDefined(typeof(BindableAttribute)) != true)
            throw new FormatException($"{target.GetType().Name} has no method '{method}' that templates may bind.");
        _bindings.Add((target, found));
    }

    internal void Rebind(Component from, Component to)
    {
        for (var i = 0; i < _bindings.Count; i++)
            if (_bindings[i].Target == from) _bindings[i] = (to, _bindings[i].Method);
    }

    internal void CopyBindings(Signal from, Func<Component, Component> remap)
    {
        foreach (var (target, method) in from._bindings) _bindings.Add((remap(target), method));
    }
}

/// <summary>A <see cref="Signal"/> that also passes a value to the listeners added by code.</summary>
public class Signal<T> : Signal
{
    private Action<T>? _listeners;

    public void Add(Action<T> listener) => _listeners += listener;
    public void Remove(Action<T> listener) => _listeners -= listener;

    public void Raise(T value)
    {
        Raise();
        _listeners?.Invoke(value);
    }
}
