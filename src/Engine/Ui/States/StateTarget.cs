namespace Starlume.Engine;

/// <summary>A member that states change, and its value in each state.</summary>
internal sealed class StateTarget
{
    private readonly NodeMember _member;
    private readonly object?[] _values;
    private object? _from;

    public StateTarget(Node node, string member, int states)
    {
        _member = new NodeMember(node, member);
        _values = new object?[states];
        Array.Fill(_values, _member.Value);
    }

    public Node Node => _member.Node;
    public string Member => _member.Name;

    public void SetValue(int state, UiStateValue value) =>
        _values[state] = value.Value ?? (value.To == null ? null : _member.Read(value.To));

    /// <summary>Remembers where a movement to another state starts.</summary>
    public void Begin() => _from = _member.Value;

    public void MoveTo(int state, float t) => _member.Value = NodeMember.Mix(_from, _values[state], t);

    public void Blend(int from, int to, float t) => _member.Value = NodeMember.Mix(_values[from], _values[to], t);
}
