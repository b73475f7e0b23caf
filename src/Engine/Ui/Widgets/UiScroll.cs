using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// A scroll view, moved by dragging or the wheel; it springs back at its ends. Nested scroll views take the drags of their own
/// direction only.
/// </summary>
public sealed partial class UiScroll : UiBranch, ITouchable, IPressTarget, IDragTarget, IWheelTarget
{
    /// <summary>The part of the speed that is left after a second.</summary>
    private const float Friction = 0.135f;

    private const float SpringSeconds = 0.1f;

    private readonly Glide _glide = new();
    private Node? _content;
    private UiMask _mask = null!;
    private Vector2 _velocity;
    private Vector2 _grip;
    private Vector2 _last;
    private (Vector2 Position, Vector2 Content, Vector2 View) _told;

    /// <summary>The scrolled content. One is created at the top left unless a template names its own.</summary>
    [Authored(IsOptional = true)]
    public Node Content
    {
        get => _content ?? (Node.IsAsleep ? null! : _content = MakeContent());
        set => _content = value;
    }

    [Authored] public bool Horizontal { get; set; }
    [Authored] public bool Vertical { get; set; } = true;

    /// <summary>Raised on any movement, with the new <see cref="Position"/>.</summary>
    [Authored] public Signal<Vector2> Changed { get; } = new();

    [Authored] public Signal DragBegan { get; } = new();
    [Authored] public Signal DragEnded { get; } = new();

    public bool IsDragged { get; private set; }
    public bool TakesTouches => true;

    /// <summary>The normalised scroll position: (0, 1) is the left and top end, (1, 0) the right and bottom one.</summary>
    public Vector2 Position
    {
        get
        {
            var hidden = Hidden(out var range);
            return new Vector2(range.X > 0 ? hidden.X / range.X : 0, range.Y > 0 ? hidden.Y / range.Y : 1);
        }
        set
        {
            // A content that has just been filled must have its size first.
            Layout.Run();
            var hidden = Hidden(out var range);
            Stop();
            var move = hidden - value * Vector2.Max(range, Vector2.Zero);
            Content.Position += new Vector2(range.X > 0 ? move.X : 0, range.Y > 0 ? move.Y : 0);
        }
    }

    /// <summary>Units by which the content has been pulled beyond its ends: positive y at the top, where lists are refreshed.</summary>
    public Vector2 Pull => Excess(Content.Position);

    // A finger on a list that still glides stops it, and presses nothing.
    internal override bool KeepsTouch(Vector2 point) => (!IsDragged && _velocity.LengthSquared() > 250 * 250) || IsOnBar(point);

    /// <summary>Stops all movement.</summary>
    public void Stop()
    {
        _velocity = Vector2.Zero;
        _glide.Stop();
    }

    /// <summary>Scrolls the node to the view's start, or as near as the ends allow.</summary>
    public void ScrollTo(Node node, float seconds = 0)
    {
        Layout.Run();
        var rect = node.Rect!;
        var corner = Node.ToLocal(node.ToWorld(new Vector2(rect.Min.X, rect.Max.Y)));
        ScrollBy(new Vector2(corner.X - Node.Rect!.Min.X, corner.Y - Node.Rect.Max.Y), seconds);
    }

    /// <summary>Moves on by some units, to the right and upwards, but not beyond the ends.</summary>
    public void ScrollBy(Vector2 units, float seconds = 0)
    {
        Stop();
        var goal = Content.Position - new Vector2(Horizontal ? units.X : 0, Vertical ? units.Y : 0);
        goal += Excess(goal);
        if (seconds <= 0) Content.Position = goal;
        else _glide.Start(Content.Position, goal, seconds);
    }

    /// <summary>For lists that find a row above the view to be of another size: the picture stays, and so do finger and speed.</summary>
    internal void ShiftContent(Vector2 by)
    {
        Content.Position += by;
        _grip += by;
        _last += by;
        _glide.Shift(by);
    }

    public bool Contains(Vector2 world) => Node.Rect?.Contains(world) ?? false;

    public void OnPress(Press press)
    {
        Stop();
        GrabThumb(press);
    }

    public void OnRelease(Press press) => _thumbGrip = null;

    public bool WantsDrag(Press press)
    {
        var way = Vector2.Abs(press.Position - press.Start);
        return _thumbGrip != null || (way.X > way.Y ? Horizontal : Vertical);
    }

    public void OnDragBegin(Press press)
    {
        if (_thumbGrip != null) return;
        Stop();
        IsDragged = true;
        _last = Content.Position;
        _grip = Content.Position - Node.ToLocal(press.World);
        DragBegan.Raise();
    }

    public void OnDrag(Press press)
    {
        MoveThumb(press);
        if (!IsDragged) return;
        var goal = _grip + Node.ToLocal(press.World);
        if (!Horizontal) goal.X = Content.Position.X;
        if (!Vertical) goal.Y = Content.Position.Y;
        var excess = Excess(goal);
        goal += excess - new Vector2(Stretch(excess.X, Node.Rect!.Width), Stretch(excess.Y, Node.Rect.Height));
        Content.Position = goal;
    }

    public void OnDragEnd(Press press)
    {
        if (!IsDragged) return;
        IsDragged = false;
        DragEnded.Raise();
    }

    // A mask of its own, so that a view that is switched off, and only stands still, goes on hiding what lies outside.
    public override void OnCreate() => _mask = Node.GetOrAdd<UiMask>();

    public override void OnDisable()
    {
        Stop();
        IsDragged = false;
        _thumbGrip = null;
    }

    public override void OnLateFrame()
    {
        var seconds = Clock.RealDelta;
        FadeBar(seconds);
        _mask.Beside = Beside;
        if (seconds > 0)
        {
            if (_glide.IsOn) Content.Position = _glide.Next(seconds);
            else if (IsDragged) _velocity = Vector2.Lerp(_velocity, (Content.Position - _last) / seconds, Math.Min(1, seconds * 15));
            else Coast(seconds);
            _last = Content.Position;
        }

        var now = (Content.Position, Content.Rect?.Size ?? default, Node.Rect!.Size);
        if (now == _told) return;
        _told = now;
        Changed.Raise(Position);
    }

    /// <summary>Free movement: friction, and a spring where the content has left its ends.</summary>
    private void Coast(float seconds)
    {
        var position = Content.Position;
        var excess = Excess(position);
        if (_velocity == Vector2.Zero && excess == Vector2.Zero) return;
        for (var axis = 0; axis < 2; axis++)
        {
            if (Math.Abs(excess[axis]) > 0.01f)
            {
                position[axis] = Spring(position[axis], position[axis] + excess[axis], axis, seconds);
                continue;
            }

            _velocity[axis] *= MathF.Pow(Friction, seconds);
            if (Math.Abs(_velocity[axis]) < 5) _velocity[axis] = 0;
            position[axis] += _velocity[axis] * seconds;
        }

        Content.Position = position;
    }

    /// <summary>A critically damped spring, exact for any length of frame.</summary>
    private float Spring(float from, float goal, int axis, float seconds)
    {
        const float rate = 2 / SpringSeconds;
        var away = from - goal;
        var push = _velocity[axis] + rate * away;
        var fade = MathF.Exp(-rate * seconds);
        var next = (away + push * seconds) * fade;
        _velocity[axis] = (_velocity[axis] - rate * push * seconds) * fade;
        if (Math.Abs(next) >= 0.05f) return goal + next;
        _velocity[axis] = 0;
        return goal;
    }

    /// <summary>The further it is pulled, the less it follows.</summary>
    private static float Stretch(float excess, float view) =>
        view <= 0 ? 0 : (1 - 1 / (Math.Abs(excess) * 0.55f / view + 1)) * view * Math.Sign(excess);

    /// <summary>What lies before the view's left and bottom edges, and how much of it there can be.</summary>
    private Vector2 Hidden(out Vector2 range)
    {
        var (min, max) = Bounds(Content.Position);
        var view = Node.Rect!;
        range = max - min - view.Size;
        return view.Min - min;
    }

    /// <summary>The way back to where the content fills the view; a short content belongs to the top left.</summary>
    private Vector2 Excess(Vector2 position)
    {
        var (min, max) = Bounds(position);
        var view = Node.Rect!;
        var size = max - min;
        var left = view.Min.X - min.X;
        var right = view.Max.X - max.X;
        var bottom = view.Min.Y - min.Y;
        var top = view.Max.Y - max.Y;
        return new Vector2(
            !Horizontal ? 0 : size.X <= view.Width || left < 0 ? left : Math.Max(right, 0),
            !Vertical ? 0 : size.Y <= view.Height || top > 0 ? top : Math.Min(bottom, 0));
    }

    private (Vector2 Min, Vector2 Max) Bounds(Vector2 position)
    {
        var rect = Content.Rect ?? Content.MakeRect();
        return (position + rect.Min * Content.Scale, position + rect.Max * Content.Scale);
    }

    private Node MakeContent()
    {
        var content = new Node("Content", Node);
        var rect = content.MakeRect();
        rect.AnchorMin = Horizontal ? Vector2.Zero : Vector2.UnitY;
        rect.AnchorMax = Horizontal ? Vector2.UnitY : Vector2.One;
        rect.Pivot = Vector2.UnitY;
        rect.SizeDelta = Vector2.Zero;
        rect.AnchoredPosition = Vector2.Zero;
        return content;
    }

    /// <summary>A movement to a known place.</summary>
    private sealed class Glide
    {
        private Vector2 _from;
        private Vector2 _to;
        private float _seconds;
        private float _time;

        public bool IsOn { get; private set; }
        public Vector2 Goal => _to;

        public void Start(Vector2 from, Vector2 to, float seconds) => (_from, _to, _seconds, _time, IsOn) = (from, to, seconds, 0, true);

        public void Stop() => IsOn = false;

        public void Shift(Vector2 by) => (_from, _to) = (_from + by, _to + by);

        public Vector2 Next(float seconds)
        {
            _time = Math.Min(_time + seconds, _seconds);
            IsOn = _time < _seconds;
            var t = _time / _seconds;
            return Vector2.Lerp(_from, _to, t * (2 - t));
        }
    }
}
