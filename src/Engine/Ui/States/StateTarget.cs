using System.Numerics;

namespace Starlume.Engine;

/// <summary>A member that states change: how to read, write and blend it, and its value in each state.</summary>
internal sealed class StateTarget
{
    private static readonly Dictionary<string, (Type Type, Func<Node, object> Get, Action<Node, object> Set)> OfNodes = new()
    {
        ["Position"] = (typeof(Vector2), static node => node.Position, static (node, value) => node.Position = (Vector2)value),
        ["AnchoredPosition"] = (typeof(Vector2), static node => node.Rect!.AnchoredPosition, static (node, value) => node.Rect!.AnchoredPosition = (Vector2)value),
        ["Size"] = (typeof(Vector2), static node => node.Rect!.Size, static (node, value) => node.Rect!.Size = (Vector2)value),
        ["Scale"] = (typeof(Vector2), static node => node.Scale, static (node, value) => node.Scale = (Vector2)value),
        ["Angle"] = (typeof(float), static node => node.Angle, static (node, value) => node.Angle = (float)value),
    };

    private readonly IMortal _owner;
    private readonly Type _type;
    private readonly Func<object?> _get;
    private readonly Action<object?> _set;
    private readonly object?[] _values;
    private object? _from;

    public StateTarget(Node node, string member, int states)
    {
        Node = node;
        Member = member;
        if (OfNodes.TryGetValue(member, out var own))
        {
            (_owner, _type, _get, _set) = (node, own.Type, () => own.Get(node), value => own.Set(node, value!));
        }
        else
        {
            var (component, found) = Find(node, member);
            (_owner, _type, _get, _set) = (component, found.Type, () => found.Get(component), value => found.Set(component, value));
        }

        _values = new object?[states];
        Array.Fill(_values, _get());
    }

    public Node Node { get; }
    public string Member { get; }

    public void SetValue(int state, UiStateValue value) =>
        _values[state] = value.Value ?? (value.To == null ? null : TemplateValue.Read(value.To, _type));

    /// <summary>Remembers where a movement to another state starts.</summary>
    public void Begin() => _from = _owner.IsDestroyed ? null : _get();

    public void MoveTo(int state, float t) => Apply(Mix(_from, _values[state], t));

    public void Blend(int from, int to, float t) => Apply(Mix(_values[from], _values[to], t));

    private void Apply(object? value)
    {
        if (!_owner.IsDestroyed) _set(value);
    }

    /// <summary>What cannot be mixed changes at once.</summary>
    private static object? Mix(object? from, object? to, float t) => (from, to) switch
    {
        (float a, float b) => a + (b - a) * t,
        (Vector2 a, Vector2 b) => Vector2.Lerp(a, b, t),
        (Color a, Color b) => Color.Lerp(a, b, t),
        _ => t > 0 ? to : from,
    };

    private static (Component Component, AuthoredMember Member) Find(Node node, string member)
    {
        var dot = member.IndexOf('.');
        foreach (var component in node.Components)
        {
            if (dot >= 0 && component.GetType().Name != member[..dot]) continue;
            foreach (var authored in AuthoredMember.Of(component.GetType()))
                if (authored.CanSet && authored.Name == member[(dot + 1)..]) return (component, authored);
        }

        throw new FormatException($"'{node.Path}' has no '{member}' that a state could set.");
    }
}
