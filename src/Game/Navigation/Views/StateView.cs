using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Base of the views that are opened by name with one data object. OnSet comes before the view is seen, OnAfterShow and
/// OnAfterHide when it has come and gone.
/// </summary>
public abstract class StateView : Component
{
    /// <summary>The name it was opened by.</summary>
    public string ViewName { get; internal set; } = "";

    internal ViewLayer? Layer { get; set; }

    public bool IsOpen => Layer != null;

    public virtual void OnSet(object? data) { }
    public virtual void OnAfterShow() { }
    public virtual void OnAfterHide() { }

    /// <summary>Takes the view away. A second call does nothing.</summary>
    [Bindable]
    public virtual void Close() => Layer?.Close(this);

    public virtual void OnKeyBack() => Close();
}
