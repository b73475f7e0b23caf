using System.Numerics;

namespace Starlume.Engine;

/// <summary>A view that can tell what lies under a point of the screen: a canvas, or a camera with its colliders.</summary>
public interface ITouchSurface
{
    /// <summary>The topmost node that takes touches there.</summary>
    Node? HitTest(Vector2 screen);

    /// <summary>The point in the units of the world that the view shows.</summary>
    Vector2 ToWorld(Vector2 screen);
}

/// <summary>
/// Hears presses. Like all events of the pointer they go to the node that was hit or, when nobody there listens, to the
/// nearest one above it that does; all working components of that node hear them.
/// </summary>
public interface IPressTarget
{
    void OnPress(Press press);

    /// <summary>Always follows, wherever the finger is by then; also when a drag takes the finger away.</summary>
    void OnRelease(Press press) { }
}

/// <summary>Hears when a finger goes down and up again on the same node, without a drag in between.</summary>
public interface IClickTarget
{
    void OnClick(Press press);
}

/// <summary>Takes fingers that move away from where they were pressed.</summary>
public interface IDragTarget
{
    /// <summary>False leaves the finger to the next one above.</summary>
    bool WantsDrag(Press press) => true;

    void OnDragBegin(Press press) { }
    void OnDrag(Press press);
    void OnDragEnd(Press press) { }
}

/// <summary>Hears when a pressed finger comes over the node or leaves it, tested anew each frame.</summary>
public interface IHoverTarget
{
    void OnEnter(Press press);
    void OnLeave(Press press) { }
}

/// <summary>Hears the mouse wheel while the mouse is over it.</summary>
public interface IWheelTarget
{
    /// <summary>In notches: upwards and to the right are positive.</summary>
    void OnWheel(Vector2 notches);
}
