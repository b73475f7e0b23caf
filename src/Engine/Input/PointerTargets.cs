using System.Numerics;

namespace Starlume.Engine;

/// <summary>A view that supports hit tests at a point of the screen: a canvas, or a camera with its colliders.</summary>
public interface ITouchSurface
{
    /// <summary>The topmost node that takes touches there.</summary>
    Node? HitTest(Vector2 screen);

    /// <summary>The point in the units of the world that the view shows.</summary>
    Vector2 ToWorld(Vector2 screen);
}

/// <summary>
/// Receives presses. Like all pointer events they go to the node that was hit or, if it has no handler, to the
/// nearest ancestor that has one; all enabled components of that node receive them.
/// </summary>
public interface IPressTarget
{
    void OnPress(Press press);

    /// <summary>Always follows a press, wherever the pointer is by then; also when a drag takes over.</summary>
    void OnRelease(Press press) { }
}

/// <summary>Receives a press and release on the same node without a drag in between.</summary>
public interface IClickTarget
{
    void OnClick(Press press);
}

/// <summary>Receives drags.</summary>
public interface IDragTarget
{
    /// <summary>Return false to pass the drag to the next ancestor.</summary>
    bool WantsDrag(Press press) => true;

    void OnDragBegin(Press press) { }
    void OnDrag(Press press);
    void OnDragEnd(Press press) { }
}

/// <summary>Notified when a pressed pointer enters or leaves the node, tested every frame.</summary>
public interface IHoverTarget
{
    void OnEnter(Press press);
    void OnLeave(Press press) { }
}

/// <summary>Receives the mouse wheel while the mouse is over it.</summary>
public interface IWheelTarget
{
    /// <summary>In notches: upwards and to the right are positive.</summary>
    void OnWheel(Vector2 notches);
}
