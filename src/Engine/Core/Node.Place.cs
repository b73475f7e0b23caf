using System.Numerics;

namespace Starlume.Engine;

/// <summary>A node's transform: position, scale and angle relative to its parent and in the world.</summary>
public sealed partial class Node
{
    private Vector2 _position;
    private Vector2 _scale = Vector2.One;
    private float _angle;
    private Matrix3x2 _world;
    private bool _worldValid;

    /// <summary>The rectangle of a node on a canvas; null for nodes of the board.</summary>
    public UiRect? Rect { get; private set; }

    /// <summary>Gives the node a rectangle; from then on its position follows from anchors and size.</summary>
    public UiRect MakeRect()
    {
        if (Rect != null) return Rect;
        Rect = new UiRect(this);
        // On the board there are no anchors: the node stays where it is.
        if (_parent?.Rect == null) Rect.AnchoredPosition = _position;
        PlaceChanged();
        return Rect;
    }

    public Vector2 Position
    {
        get => Rect?.LocalPosition ?? _position;
        set
        {
            if (Rect != null)
            {
                Rect.LocalPosition = value;
                return;
            }

            if (_position == value) return;
            _position = value;
            PlaceChanged();
        }
    }

    public float X { get => Position.X; set => Position = Position with { X = value }; }
    public float Y { get => Position.Y; set => Position = Position with { Y = value }; }

    public Vector2 Scale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            PlaceChanged();
        }
    }

    /// <summary>Rotation in degrees, counter-clockwise.</summary>
    public float Angle
    {
        get => _angle;
        set
        {
            if (_angle == value) return;
            _angle = value;
            PlaceChanged();
        }
    }

    /// <summary>From the node's own space to the world's.</summary>
    public Matrix3x2 WorldMatrix
    {
        get
        {
            if (_worldValid) return _world;
            var position = Position;
            var local = Matrix3x2.CreateScale(_scale);
            if (_angle != 0) local *= Matrix3x2.CreateRotation(_angle * (MathF.PI / 180));
            local.M31 += position.X;
            local.M32 += position.Y;
            _world = _parent == null ? local : local * _parent.WorldMatrix;
            _worldValid = true;
            return _world;
        }
    }

    public Vector2 WorldPosition
    {
        get
        {
            var matrix = WorldMatrix;
            return new Vector2(matrix.M31, matrix.M32);
        }
        set => Position = _parent == null ? value : _parent.ToLocal(value);
    }

    public float WorldAngle
    {
        get => _angle + (_parent?.WorldAngle ?? 0);
        set => Angle = value - (_parent?.WorldAngle ?? 0);
    }

    public Vector2 WorldScale => _parent == null ? _scale : _scale * _parent.WorldScale;

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, WorldMatrix);

    public Vector2 ToLocal(Vector2 world) =>
        Matrix3x2.Invert(WorldMatrix, out var inverse) ? Vector2.Transform(world, inverse) : Vector2.Zero;

    internal void PlaceChanged()
    {
        _worldValid = false;
        for (var i = 0; i < _children.Count; i++) _children[i].PlaceChanged();
    }

    internal void RectChanged()
    {
        if (IsAsleep || IsDestroyed) return;
        for (var i = 0; i < _components.Count; i++) _components[i].Guard(static c => c.OnRectChange());
    }
}
