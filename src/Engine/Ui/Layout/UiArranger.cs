namespace Starlume.Engine;

/// <summary>A component that sets rectangles in the layout step, once a frame where something changed.</summary>
public abstract class UiArranger : Component
{
    public override void OnEnable() => Layout.Changed(this);
    public override void OnRectChange() => Layout.Changed(this);
    public override void OnChildrenChange() => Layout.Changed(this);

    internal abstract void Arrange();

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Layout.Changed(this);
    }
}
