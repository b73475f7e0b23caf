using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// The rectangle of a node on a canvas. Anchors are fractions of the parent's rectangle; where both anchors
/// of an axis are equal the size is fixed, otherwise the rectangle stretches with its parent.
/// </summary>
public sealed class UiRect(Node node)
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100);
    private Vector2 _size;
    private bool _sizeValid;

    public Node Node => node;

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The pivot for position, rotation and scale. Changing it keeps the anchored position.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>The pivot's distance from its anchor.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition == value) return;
            _anchoredPosition = value;
            node.PlaceChanged();
        }
    }

    /// <summary>The size where the anchors meet; where they stretch, what is added to the parent's share.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(ref _sizeDelta, value); }

    public Vector2 Size
    {
        get
        {
            if (_sizeValid) return _size;
            _size = (_anchorMax - _anchorMin) * ParentSize + _sizeDelta;
            _sizeValid = true;
            return _size;
        }
        set => SizeDelta = value - (_anchorMax - _anchorMin) * ParentSize;
    }

    public float Width { get => Size.X; set => Size = Size with { X = value }; }
    public float Height { get => Size.Y; set => Size = Size with { Y = value }; }

    /// <summary>The lower left corner's distance from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var max = OffsetMax;
            _sizeDelta = max - value;
            _anchoredPosition = value + _sizeDelta * _pivot;
            Changed();
        }
    }

    /// <summary>The upper right corner's distance from its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var min = OffsetMin;
            _sizeDelta = value - min;
            _anchoredPosition = min + _sizeDelta * _pivot;
            Changed();
        }
    }

    /// <summary>The rectangle in the node's own space, whose origin is the pivot.</summary>
    public Vector2 Min => -Size * _pivot;
    public Vector2 Max => Size * (Vector2.One - _pivot);

    /// <summary>The pivot's position relative to the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get => AnchorPoint + _anchoredPosition;
        set => AnchoredPosition = value - AnchorPoint;
    }

    /// <summary>Fills the parent except for the given margins.</summary>
    public UiRect Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        _anchorMin = Vector2.Zero;
        _anchorMax = Vector2.One;
        _sizeDelta = new Vector2(-left - right, -bottom - top);
        _anchoredPosition = new Vector2(left, bottom) + _sizeDelta * _pivot;
        Changed();
        return this;
    }

    /// <summary>A fixed size with pivot and anchor at one point of the parent: (0.5, 1) is the middle of its top edge.</summary>
    public UiRect Hang(Vector2 at, Vector2 offset, Vector2 size)
    {
        _anchorMin = _anchorMax = _pivot = at;
        _anchoredPosition = offset;
        _sizeDelta = size;
        Changed();
        return this;
    }

    /// <summary>
    /// Places one axis (0: from the left, 1: from the bottom) by the distances from the parent's edges. Two distances stretch;
    /// one pins a fixed length to that edge; a length alone resizes in place. What is not given stays.
    /// </summary>
    public void SetEdges(int axis, float? low, float? high, float? length)
    {
        var wasStretched = _anchorMin[axis] != _anchorMax[axis];
        if (length == null && (wasStretched || (low != null && high != null)))
        {
            var start = low ?? OffsetMin[axis];
            var end = high ?? -OffsetMax[axis];
            _anchorMin[axis] = 0;
            _anchorMax[axis] = 1;
            _sizeDelta[axis] = -start - end;
            _anchoredPosition[axis] = start + _sizeDelta[axis] * _pivot[axis];
        }
        else
        {
            _sizeDelta[axis] = length ?? _sizeDelta[axis];
            if (low != null || high != null || wasStretched)
            {
                var edge = low != null ? 0 : high != null ? 1 : 0.5f;
                _anchorMin[axis] = _anchorMax[axis] = _pivot[axis] = edge;
                _anchoredPosition[axis] = low ?? -high ?? 0;
            }
        }

        Changed();
    }

    /// <summary>True when the point, given in world units, lies inside.</summary>
    public bool Contains(Vector2 world, float beside = 0)
    {
        var local = node.ToLocal(world);
        Vector2 min = Min, max = Max;
        return local.X >= min.X && local.X <= max.X + beside && local.Y >= min.Y && local.Y <= max.Y;
    }

    private Vector2 ParentSize => node.Parent?.Rect?.Size ?? Vector2.Zero;

    private Vector2 AnchorPoint
    {
        get
        {
            if (node.Parent?.Rect is not { } parent) return Vector2.Zero;
            return parent.Min + parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
        }
    }

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Changed();
    }

    private void Changed()
    {
        SizeChanged();
        node.PlaceChanged();
    }

    private void SizeChanged()
    {
        _sizeValid = false;
        foreach (var child in node.Children) child.Rect?.SizeChanged();
        node.RectChanged();
    }
}
