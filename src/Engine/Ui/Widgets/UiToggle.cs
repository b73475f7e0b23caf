namespace Starlume.Engine;

/// <summary>A toggle, alone or as one choice of a <see cref="UiToggleGroup"/>.</summary>
public sealed class UiToggle : UiPressable
{
    private bool _isOn;
    private UiToggleGroup? _group;

    [Authored]
    public bool IsOn
    {
        get => _isOn;
        set => Set(value, tell: true);
    }

    [Authored]
    public UiToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Leave(this);
            _group = value;
            if (IsCreated) _group?.Join(this);
        }
    }

    /// <summary>What is shown while it is on, and while it is off.</summary>
    [Authored] public Node? Mark { get; set; }

    [Authored] public Node? OffMark { get; set; }

    /// <summary>Optional visual states: the first is off, the second on.</summary>
    [Authored] public UiStates? Look { get; set; }

    [Authored] public Signal<bool> Changed { get; } = new();

    public void SetWithoutNotify(bool isOn) => Set(isOn, tell: false);

    public override void OnCreate() => _group?.Join(this);
    public override void OnStart() => Show(animated: false);

    public override void OnDestroy() => _group?.Leave(this);

    protected override void Tapped()
    {
        if (!_isOn || _group is not { AllowsNone: false }) IsOn = !_isOn;
    }

    private void Set(bool isOn, bool tell)
    {
        if (_isOn == isOn) return;
        _isOn = isOn;
        Show(animated: tell);
        if (isOn) _group?.TurnedOn(this, tell);
        if (tell && IsCreated) Changed.Raise(isOn);
    }

    private void Show(bool animated)
    {
        if (!IsStarted) return;
        if (Mark.Alive()) Mark.Active = _isOn;
        if (OffMark.Alive()) OffMark.Active = !_isOn;
        if (Look.Alive()) Look.Set(_isOn ? 1 : 0, animated);
    }
}

/// <summary>Toggles of which at most one is on.</summary>
public sealed class UiToggleGroup : Component
{
    private readonly List<UiToggle> _toggles = [];

    /// <summary>A tap on the chosen one turns it off.</summary>
    [Authored] public bool AllowsNone { get; set; }

    public UiToggle? Chosen => _toggles.Find(static toggle => toggle.IsOn);

    internal void Join(UiToggle toggle)
    {
        if (!_toggles.Contains(toggle)) _toggles.Add(toggle);
        if (toggle.IsOn) TurnedOn(toggle, tell: false);
    }

    internal void Leave(UiToggle toggle) => _toggles.Remove(toggle);

    internal void TurnedOn(UiToggle chosen, bool tell)
    {
        foreach (var toggle in _toggles.ToArray())
        {
            if (toggle == chosen) continue;
            if (tell) toggle.IsOn = false;
            else toggle.SetWithoutNotify(false);
        }
    }
}
