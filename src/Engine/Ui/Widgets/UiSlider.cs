using System.Numerics;

namespace Starlume.Engine;

/// <summary>A value that is dragged along the rectangle, or a bar that only shows one.</summary>
public sealed class UiSlider : Component, ITouchable, IPressTarget, IDragTarget, IControl
{
    private float _value;
    private float _min;
    private float _max = 1;

    [Authored] public float Min { get => _min; set => (_min, Value) = (value, Value); }
    [Authored] public float Max { get => _max; set => (_max, Value) = (value, Value); }
    [Authored] public float Value { get => _value; set => Set(value, tell: true); }

    /// <summary>The value grows upwards instead of to the right.</summary>
    [Authored] public bool IsUpright { get; set; }

    /// <summary>Only whole numbers.</summary>
    [Authored] public bool IsWhole { get; set; }

    /// <summary>While false, the slider is a progress bar.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>The fill, from the start to the value.</summary>
    [Authored] public Node? Bar { get; set; }

    /// <summary>The handle, placed at the value.</summary>
    [Authored] public Node? Handle { get; set; }

    [Authored] public Signal<float> Changed { get; } = new();

    /// <summary>Raised when the drag ends.</summary>
    [Authored] public Signal<float> Released { get; } = new();

    /// <summary>The value's place between the ends, from 0 to 1.</summary>
    public float Share => _max > _min ? Math.Clamp((_value - _min) / (_max - _min), 0, 1) : 0;

    public bool TakesTouches => Interactable;

    public bool IsUsable => Interactable && UiGroup.AllowsUse(Node);

    /// <summary>The arrows along the slider move it by a twentieth, Home and End to its ends. Each key counts as a release.</summary>
    public bool OnKey(string key)
    {
        var step = IsWhole ? Math.Max(1, MathF.Round((_max - _min) / 20)) : (_max - _min) / 20;
        float? value = (key, IsUpright) switch
        {
            ("Right", false) or ("Up", true) => _value + step,
            ("Left", false) or ("Down", true) => _value - step,
            ("Home", _) => _min,
            ("End", _) => _max,
            _ => null,
        };
        if (value == null) return false;
        Value = value.Value;
        Released.Raise(_value);
        return true;
    }

    public void SetWithoutNotify(float value) => Set(value, tell: false);

    public bool Contains(Vector2 world)
    {
        if (Node.Rect is not { } rect) return false;
        // A thin bar is still easy to hit.
        var local = Node.ToLocal(world);
        var margin = Vector2.Max(Vector2.Zero, new Vector2(24) - rect.Size / 2);
        return Vector2.Clamp(local, rect.Min - margin, rect.Max + margin) == local;
    }

    public void OnPress(Press press) => Follow(press);

    public void OnRelease(Press press)
    {
        if (Interactable) Released.Raise(_value);
    }

    public bool WantsDrag(Press press)
    {
        var way = Vector2.Abs(press.Position - press.Start);
        return Interactable && way.Y > way.X == IsUpright;
    }

    public void OnDrag(Press press) => Follow(press);

    // Templates may set the value before its ends.
    public override void OnStart() => SetWithoutNotify(_value);

    private void Follow(Press press)
    {
        if (!IsUsable) return;
        var rect = Node.Rect!;
        var share = (Node.ToLocal(press.World) - rect.Min) / rect.Size;
        Value = _min + Math.Clamp(IsUpright ? share.Y : share.X, 0, 1) * (_max - _min);
    }

    private void Set(float value, bool tell)
    {
        if (IsCreated) value = Math.Clamp(value, _min, Math.Max(_min, _max));
        if (IsWhole) value = MathF.Round(value);
        var isNew = value != _value;
        _value = value;
        Show();
        if (isNew && tell && IsCreated) Changed.Raise(value);
    }

    private void Show()
    {
        var axis = IsUpright ? 1 : 0;
        if (Bar.Alive() && Bar.Rect is { } bar) bar.AnchorMax = With(bar.AnchorMax, axis, Share);
        if (Handle.Alive() && Handle.Rect is { } handle)
            (handle.AnchorMin, handle.AnchorMax) = (With(handle.AnchorMin, axis, Share), With(handle.AnchorMax, axis, Share));
    }

    private static Vector2 With(Vector2 vector, int axis, float value)
    {
        vector[axis] = value;
        return vector;
    }
}
