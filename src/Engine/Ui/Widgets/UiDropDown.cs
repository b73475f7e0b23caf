namespace Starlume.Engine;

/// <summary>
/// A button that opens a panel of options and shows the selected one. The panel holds one row, with a button and a text,
/// that is copied for each option.
/// </summary>
public sealed class UiDropDown : Component
{
    private readonly List<Node> _rows = [];
    private List<string> _options = [];
    private int _index;

    [Authored] public Node Panel { get; set; } = null!;
    [Authored] public Node Row { get; set; } = null!;
    [Authored] public UiText Label { get; set; } = null!;

    [Authored]
    public List<string> Options
    {
        get => _options;
        set
        {
            _options = value;
            Close();
            SetWithoutNotify(_index);
        }
    }

    [Authored]
    public int Index
    {
        get => _index;
        set
        {
            if (_index == value) return;
            SetWithoutNotify(value);
            if (IsCreated) Changed.Raise(_index);
        }
    }

    [Authored] public Signal<int> Changed { get; } = new();

    public bool IsOpen => IsStarted && Panel.Active;

    public void SetWithoutNotify(int index)
    {
        _index = Math.Clamp(index, 0, Math.Max(0, _options.Count - 1));
        if (IsStarted) Label.Text = _index < _options.Count ? _options[_index] : "";
    }

    public void Open()
    {
        if (IsOpen || _options.Count == 0) return;
        foreach (var row in _rows) row.Destroy();
        _rows.Clear();
        for (var i = 0; i < _options.Count; i++)
        {
            var choice = i;
            var row = Row.Copy(Row.Parent, static copy => copy.Active = true);
            row.GetInChildren<UiText>(includeInactive: true)!.Text = _options[i];
            var button = row.GetInChildren<UiButton>(includeInactive: true)!;
            // The focus starts on the chosen option.
            button.IsMain = i == _index;
            button.Click.Add(() =>
            {
                Close();
                Index = choice;
            });
            _rows.Add(row);
        }

        // A panel with a canvas of its own also lies above the nodes that follow the drop-down.
        if (Panel.Get<UiCanvas>() is { } own && Node.GetInParents<UiCanvas>() is { } below) own.Depth = below.Depth + 1;
        Panel.Active = true;
        Panel.MoveToFront();
    }

    public void Close()
    {
        if (IsOpen) Panel.Active = false;
    }

    public override void OnStart()
    {
        Row.Active = false;
        Panel.Active = false;
        Panel.GetOrAdd<UiFlyout>().Opener = Node;
        Node.GetOrAdd<UiButton>().Click.Add(() =>
        {
            if (IsOpen) Close();
            else Open();
        });
        SetWithoutNotify(_index);
    }

    public override void OnDisable() => Close();
}
