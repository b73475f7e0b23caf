namespace Starlume.Engine;

/// <summary>
/// Switches a piece of the interface between named states, at once or blended. See <see cref="UiState"/>.
/// </summary>
[WakeOrder(-50)]
public sealed class UiStates : Component
{
    private readonly HashSet<Node> _switched = [];
    private List<StateTarget>? _targets;
    private float _time;
    private float _blend;

    [Authored] public List<UiState> States { get; set; } = [];

    /// <summary>The initial state.</summary>
    [Authored] public int First { get; set; }

    /// <summary>How long a change takes.</summary>
    [Authored] public float Seconds { get; set; }

    /// <summary>Raised when another state was set, with its index.</summary>
    [Authored] public Signal<int> Changed { get; } = new();

    public int Index { get; private set; } = -1;

    public string Current => Index >= 0 && Index < States.Count ? States[Index].Name : "";

    /// <summary>A position between the states: 1.25 is a quarter of the way from the second to the third.</summary>
    public float Blend
    {
        get => _blend;
        set
        {
            Prepare();
            _time = Seconds;
            _blend = Math.Clamp(value, 0, States.Count - 1);
            var from = (int)_blend;
            var to = Math.Min(from + 1, States.Count - 1);
            foreach (var target in _targets!) target.Blend(from, to, _blend - from);
            Switch((int)MathF.Round(_blend));
        }
    }

    public void Set(int index, bool animated = true)
    {
        if (index < 0 || index >= States.Count)
        {
            EngineLog.Exception(new ArgumentException($"There is no state {index}."), this);
            return;
        }

        Prepare();
        var isAnimated = animated && Seconds > 0 && Index >= 0 && Node.ActiveInHierarchy;
        if (index == Index && isAnimated) return;
        _blend = index;
        foreach (var target in _targets!)
        {
            target.Begin();
            if (!isAnimated) target.MoveTo(index, 1);
        }

        _time = isAnimated ? 0 : Seconds;
        Switch(index);
    }

    public void Set(string name, bool animated = true)
    {
        var index = States.FindIndex(state => state.Name == name);
        if (index >= 0) Set(index, animated);
        else EngineLog.Exception(new ArgumentException($"There is no state '{name}'."), this);
    }

    /// <summary>Applies the current state's values again.</summary>
    public void Refresh() => Set(Math.Max(Index, 0), animated: false);

    public override void OnCreate()
    {
        if (Index >= 0 || States.Count == 0) return;
        // Nobody set it, so nobody is told.
        Index = Math.Clamp(First, 0, States.Count - 1);
        Refresh();
    }

    public override void OnFrame()
    {
        if (_time >= Seconds) return;
        _time += Clock.RealDelta;
        var t = Math.Min(1, _time / Seconds);
        foreach (var target in _targets!) target.MoveTo(Index, t * (2 - t));
    }

    private void Switch(int index)
    {
        foreach (var node in _switched)
            if (node.Alive()) node.Active = States[index].Show.Contains(node);
        if (Index == index) return;
        Index = index;
        Changed.Raise(index);
    }

    /// <summary>Resolves the members that the states change and records their authored values.</summary>
    private void Prepare()
    {
        if (_targets != null) return;
        _targets = [];
        _switched.Clear();
        for (var i = 0; i < States.Count; i++)
        {
            _switched.UnionWith(States[i].Show);
            foreach (var value in States[i].Values)
            {
                var target = _targets.Find(known => known.Node == value.Of && known.Member == value.Member);
                if (target == null) _targets.Add(target = new StateTarget(value.Of, value.Member, States.Count));
                target.SetValue(i, value);
            }
        }
    }
}
