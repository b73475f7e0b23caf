namespace Starlume.Engine;

/// <summary>When a component's subscription ends.</summary>
public enum Until
{
    /// <summary>At the next disable. Subscribe in <see cref="Component.OnEnable"/>.</summary>
    Disabled,

    /// <summary>With the component. Subscribe in <see cref="Component.OnCreate"/> or <see cref="Component.OnStart"/>.</summary>
    Destroyed,
}

// Subscriptions and pending answers that end with their component, so that no OnDisable has to mirror an OnEnable.
public abstract partial class Component
{
    private List<Action>? _onDisabled;
    private List<Action>? _onDestroyed;
    private CancellationTokenSource? _lifetime;

    /// <summary>
    /// Cancelled at the next disable or at destruction. Pass it to requests and tasks whose answer is for this component.
    /// </summary>
    public CancellationToken Lifetime
    {
        get
        {
            if (IsDestroyed) return new CancellationToken(canceled: true);
            return (_lifetime ??= new()).Token;
        }
    }

    public void Listen(Signal signal, Action listener, Until until = Until.Disabled)
    {
        signal.Add(listener);
        Defer(until, () => signal.Remove(listener));
    }

    public void Listen<T>(Signal<T> signal, Action<T> listener, Until until = Until.Disabled)
    {
        signal.Add(listener);
        Defer(until, () => signal.Remove(listener));
    }

    /// <summary>For plain events: <c>Source.Changed += Show; UntilDisabled(() => Source.Changed -= Show);</c></summary>
    public void UntilDisabled(Action undo) => Defer(Until.Disabled, undo);

    public void UntilDestroyed(Action undo) => Defer(Until.Destroyed, undo);

    /// <summary>Runs <paramref name="undo"/> once, before OnDisable or after OnDestroy; the last one registered runs first.</summary>
    public void Defer(Until until, Action undo)
    {
        if (IsDestroyed) undo();
        else if (until == Until.Disabled) (_onDisabled ??= []).Add(undo);
        else (_onDestroyed ??= []).Add(undo);
    }

    /// <summary>Wraps a callback so that it does nothing once this component has been disabled or destroyed.</summary>
    public Action WhileEnabled(Action callback)
    {
        var lifetime = Lifetime;
        return () =>
        {
            if (!lifetime.IsCancellationRequested) callback();
        };
    }

    /// <inheritdoc cref="WhileEnabled(Action)"/>
    public Action<T> WhileEnabled<T>(Action<T> callback)
    {
        var lifetime = Lifetime;
        return value =>
        {
            if (!lifetime.IsCancellationRequested) callback(value);
        };
    }

    /// <summary>Subscriptions end before OnDisable, since that may enable the component again and subscribe anew.</summary>
    internal void RunDisable()
    {
        EndUntilDisabled();
        Guard(static c => c.OnDisable());
    }

    private void EndUntilDisabled()
    {
        if (_lifetime is { } lifetime)
        {
            _lifetime = null;
            Run(lifetime.Cancel);
        }

        RunAll(_onDisabled);
    }

    private void EndSubscriptions()
    {
        EndUntilDisabled();
        RunAll(_onDestroyed);
    }

    private void RunAll(List<Action>? undos)
    {
        while (undos is { Count: > 0 })
        {
            var undo = undos[^1];
            undos.RemoveAt(undos.Count - 1);
            Run(undo);
        }
    }

    private void Run(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
        }
    }
}
