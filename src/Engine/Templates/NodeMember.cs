using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// A value of a node that states and clips change by name: "Position", "AnchoredPosition", "Size", "Scale" or "Angle" of the node
/// itself, or an authored member of one of its components, such as "Color" or, where several have it, "UiText.Color".
/// </summary>
internal sealed class NodeMember
{
    private static readonly Dictionary<string, (Type Type, Func<Node, object> Get, Action<Node, object> Set)> OfNodes = new()
    {
        ["Position"] = (typeof(Vector2), static node => node.Position, static (node, value) => node.Position = (Vector2)value),
        ["AnchoredPosition"] = (typeof(Vector2), static node => node.Rect!.AnchoredPosition,
            static (node, value) => node.Rect!.AnchoredPosition = (Vector2)value),
        ["Size"] = (typeof(Vector2), static node => node.Rect!.Size, static (node, value) => node.Rect!.Size = (Vector2)value),
        ["Scale"] = (typeof(Vector2), static node => node.Scale, static (node, value) => node.Scale = (Vector2)value),
        ["Angle"] = (typeof(float), static node => node.Angle, static (node, value) => node.Angle = (float)value),
    };

    private readonly IDestroyable _owner;
    private readonly Type _type;
    private readonly Func<object?> _get;
    private readonly Action<object?> _set;

    public NodeMember(Node node, string name)
    {
        Node = node;
        Name = name;
        if (OfNodes.TryGetValue(name, out var own))
        {
            (_owner, _type, _get, _set) = (node, own.Type, () => own.Get(node), value => own.Set(node, value!));
            return;
        }

        var (component, found) = Find(node, name);
        (_owner, _type, _get, _set) = (component, found.Type, () => found.Get(component), value => found.Set(component, value));
    }

    public Node Node { get; }
    public string Name { get; }

    /// <summary>Null once its owner is destroyed; setting it then has no effect.</summary>
    public object? Value
    {
        get => _owner.IsDestroyed ? null : _get();
        set
        {
            if (!_owner.IsDestroyed) _set(value);
        }
    }

    /// <summary>A value as templates write it.</summary>
    public object? Read(string text) => TemplateValue.Read(text, _type);

    /// <summary>Interpolates between two values; types that cannot be interpolated change at once.</summary>
    public static object? Mix(object? from, object? to, float t) => (from, to) switch
    {
        (float a, float b) => a + (b - a) * t,
        (Vector2 a, Vector2 b) => Vector2.Lerp(a, b, t),
        (Color a, Color b) => Color.Lerp(a, b, t),
        _ => t > 0 ? to : from,
    };

    /// <summary>Sets an interpolated value. The common members are set without boxing, so that a looping clip allocates nothing.</summary>
    public void SetMixed(object? from, object? to, float t)
    {
        if (_owner.IsDestroyed) return;
        if (_owner is Visual visual && Name == "Color" && from is Color first && to is Color last)
            visual.Color = Color.Lerp(first, last, t);
        else if (Name == "Position" && from is Vector2 start && to is Vector2 end) Node.Position = Vector2.Lerp(start, end, t);
        else if (Name == "Scale" && from is Vector2 small && to is Vector2 large) Node.Scale = Vector2.Lerp(small, large, t);
        else if (Name == "Angle" && from is float a && to is float b) Node.Angle = a + (b - a) * t;
        else _set(Mix(from, to, t));
    }

    private static (Component Component, AuthoredMember Member) Find(Node node, string name)
    {
        var dot = name.IndexOf('.');
        foreach (var component in node.Components)
        {
            if (dot >= 0 && component.GetType().Name != name[..dot]) continue;
            foreach (var authored in AuthoredMember.Of(component.GetType()))
                if (authored.CanSet && authored.Name == name[(dot + 1)..]) return (component, authored);
        }

        throw new FormatException($"'{node.Path}' has no '{name}' that could be set.");
    }
}
