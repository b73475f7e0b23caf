using System.Numerics;

namespace Starlume.Engine;

/// <summary>Short forms to build a screen in code.</summary>
public static class UiNodes
{
    /// <summary>A child that fills its parent.</summary>
    public static Node AddRect(this Node parent, string name)
    {
        var node = new Node(name, parent);
        node.MakeRect().Stretch();
        return node;
    }

    /// <summary>A child that fills its parent, with a component; returns the component.</summary>
    public static T AddRect<T>(this Node parent, string name) where T : Component, new() => parent.AddRect(name).Add<T>();

    /// <summary>Anchors the component's rectangle at a point of its parent; (0.5, 1) is the middle of the top edge.</summary>
    public static T At<T>(this T component, Vector2 at, Vector2 offset, Vector2 size) where T : Component
    {
        component.Node.MakeRect().Hang(at, offset, size);
        return component;
    }

    /// <summary>Fills the parent except for the margins.</summary>
    public static T Stretched<T>(this T component, float left = 0, float bottom = 0, float right = 0, float top = 0) where T : Component
    {
        component.Node.MakeRect().Stretch(left, bottom, right, top);
        return component;
    }
}
