using System.Collections;

namespace Starlume.Engine;

/// <summary>
/// A behaviour of a node. The engine calls the virtual methods below; OnCreate and OnEnable run inside the call that
/// creates or first activates the node, OnStart before its first frame, so the creator's own set-up falls in between.
/// </summary>
public abstract partial class Component : IDestroyable
{
    private Node? _node;
    private bool _enabled = true;

    public Node Node => _node ?? throw new InvalidOperationException($"{GetType().Name} is not on a node yet.");
    public string Name => Node.Name;
    public bool IsDestroyed { get; private set; }

    /// <summary>The component's own flag; it runs while this is set and its node is active.</summary>
    [Authored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (_node == null || !IsCreated || !_node.ActiveInHierarchy) return;
            if (value) Activation.Enable(this);
            else Activation.Disable(this);
        }
    }

    /// <summary>Enabled, on an active node, and not destroyed.</summary>
    public bool IsWorking { get; internal set; }

    internal bool IsCreated { get; set; }
    internal bool IsStarted { get; set; }

    public virtual void OnCreate() { }
    public virtual void OnEnable() { }
    public virtual void OnStart() { }
    public virtual void OnFixedStep() { }
    public virtual void OnFrame() { }
    public virtual void OnLateFrame() { }
    public virtual void OnDisable() { }
    public virtual void OnDestroy() { }
    public virtual void OnAppPause(bool paused) { }
    public virtual void OnAppFocus(bool focused) { }
    public virtual void OnAppQuit() { }

    /// <summary>The node's rectangle has a new size.</summary>
    public virtual void OnRectChange() { }

    /// <summary>A child was added, removed, reordered, activated or deactivated.</summary>
    public virtual void OnChildrenChange() { }

    public virtual void OnParentChange() { }

    public T? Get<T>() where T : class => Node.Get<T>();

    /// <summary>Runs the routine's first step at once and the others frame by frame, until it ends or the node is deactivated.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    /// <summary>Stops all routines that were returned by the method of this name.</summary>
    public void StopRoutine(string method) => Routines.Stop(this, method);
    public void StopAllRoutines() => Routines.StopAll(this);

    /// <summary>Removes the component at the end of the frame.</summary>
    public void Destroy() => World.DestroyLater(this);

    public void DestroyNow()
    {
        if (IsDestroyed) return;
        Activation.Disable(this);
        FinishDestroy();
        _node?.Remove(this);
    }

    public override string ToString() => _node == null ? GetType().Name : $"{GetType().Name} on {_node.Path}";

    internal void AttachTo(Node node)
    {
        if (_node != null) throw new InvalidOperationException($"{this} already has a node.");
        _node = node;
    }

    internal void FinishDestroy()
    {
        if (IsDestroyed) return;
        if (IsCreated) Guard(static c => c.OnDestroy());
        EndSubscriptions();
        Routines.StopAll(this);
        IsDestroyed = true;
    }

    /// <summary>Runs one callback; an exception is logged and ends only this callback.</summary>
    internal void Guard(Action<Component> callback)
    {
        try
        {
            callback(this);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
        }
    }
}

/// <summary>
/// Components activated in the same call run in ascending order; the default is 0. The same order holds for frame callbacks.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class WakeOrderAttribute(int order) : Attribute
{
    public int Order => order;
}

/// <summary>
/// A property that templates set and copies keep. Public fields are authored without it;
/// <see cref="NotAuthoredAttribute"/> excludes one.
/// </summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>Templates need not fill the property although its type is not nullable, because it creates its own value.</summary>
    public bool IsOptional { get; set; }
}

[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
