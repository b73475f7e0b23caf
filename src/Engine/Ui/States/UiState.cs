namespace Starlume.Engine;

/// <summary>
/// One state of a <see cref="UiStates"/>: which nodes are shown, and values of nodes and their components. Members that only other states
/// set have their authored value here, so a state lists only what is special about it.
/// </summary>
[AuthoredRecord]
public sealed class UiState
{
    public string Name = "";

    /// <summary>Nodes that are active in this state, and inactive in all states that do not list them.</summary>
    public List<Node> Show = [];

    public List<UiStateValue> Values = [];
}

/// <summary>A value that a member of a node or component has in a state.</summary>
[AuthoredRecord]
public sealed class UiStateValue
{
    public Node Of = null!;

    /// <summary>
    /// "Position", "AnchoredPosition", "Size", "Scale" or "Angle" of the node itself, or an authored member of one of its
    /// components, such as "Color" or, where several have it, "UiText.Color".
    /// </summary>
    public string Member = "";

    /// <summary>As templates write it.</summary>
    public string? To;

    /// <summary>The value, when it is set from code.</summary>
    [NotAuthored] public object? Value;
}
