using System.Numerics;

namespace Starlume.Engine;

/// <summary>Overrides a node's preferred size for the layout group or size fitter that places it.</summary>
public sealed class UiLayoutItem : Component
{
    private Vector2 _preferred = new(-1);
    private Vector2 _min;
    private float _flexible;
    private bool _isIgnored;
    private bool _shrinks;

    /// <summary>The preferred size; a negative side is taken from the content.</summary>
    [Authored] public Vector2 Preferred { get => _preferred; set => Set(ref _preferred, value); }

    [Authored] public Vector2 Min { get => _min; set => Set(ref _min, value); }

    /// <summary>The node's share of the room that is left over in a row or column, or missing in it.</summary>
    [Authored] public float Flexible { get => _flexible; set => Set(ref _flexible, value); }

    /// <summary>Gives up room that is missing in a row or column, but takes none that is left over.</summary>
    [Authored] public bool Shrinks { get => _shrinks; set => Set(ref _shrinks, value); }

    /// <summary>The layout ignores the node.</summary>
    [Authored] public bool IsIgnored { get => _isIgnored; set => Set(ref _isIgnored, value); }

    public override void OnEnable() => Layout.Changed(this);
    public override void OnDisable() => Layout.Changed(this);

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Layout.Changed(this);
    }
}
