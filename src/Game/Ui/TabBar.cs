using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The tabs of "Ui/Tabs": one is chosen. They share the bar's width, and scroll only when their labels cannot fit.</summary>
public sealed class TabBar : Component
{
    private const float LeastPadding = 10;
    private const float ScrollingPadding = 20;

    public UiScroll scroll = null!;
    public UiRow row = null!;

    /// <summary>One tab, copied for each.</summary>
    public UiToggle tab = null!;

    /// <summary>Text keys of the tabs that the bar starts with; the first is chosen.</summary>
    public List<string> keys = [];

    private readonly List<UiToggle> _tabs = [];
    private bool _needsFitting;

    /// <summary>Another tab was chosen, by the player or by setting <see cref="Index"/>.</summary>
    [Authored] public Signal<int> Changed { get; } = new();

    public int Count => _tabs.Count;

    /// <summary>The chosen tab; -1 while there is none.</summary>
    public int Index
    {
        get => _tabs.FindIndex(toggle => toggle.IsOn);
        set => _tabs[value].IsOn = true;
    }

    /// <summary>Appends a tab whose label is a text key. Its node gets the name, or else the key.</summary>
    public void Add(string key, string? name = null)
    {
        var index = _tabs.Count;
        var toggle = tab.Node.Copy(row.Node, static copy => copy.Active = true).Need<UiToggle>();
        toggle.Node.Name = name ?? key;
        LabelOf(toggle).Key = key;
        toggle.Changed.Add(isOn =>
        {
            if (!isOn) return;
            _needsFitting = true;
            Changed.Raise(index);
        });
        _tabs.Add(toggle);
        _needsFitting = true;
    }

    public override void OnCreate()
    {
        foreach (var key in keys) Add(key);
        if (Count > 0) _tabs[0].SetWithoutNotify(true);
    }

    public override void OnEnable()
    {
        Localization.Changed += OnRectChange;
        UntilDisabled(() => Localization.Changed -= OnRectChange);
        _needsFitting = true;
    }

    public override void OnRectChange() => _needsFitting = true;

    public override void OnLateFrame()
    {
        if (!_needsFitting || Count == 0) return;
        _needsFitting = false;
        var width = Node.Rect!.Width;
        var free = width - row.Padding.Sum.X - row.Spacing * (Count - 1) - _tabs.Sum(toggle => LabelOf(toggle).PreferredSize.X);
        var padding = free / (2 * Count);
        var fits = padding >= LeastPadding;
        if (!fits) padding = ScrollingPadding;
        foreach (var toggle in _tabs) toggle.Node.Need<UiRow>().Padding = new Padding(padding, 0, padding, 0);
        Layout.Now(row.Node);
        if (fits)
        {
            scroll.Position = new Vector2(0, 1);
        }
        else if (Index >= 0)
        {
            var middle = Node.ToLocal(_tabs[Index].Node.WorldPosition).X - Node.Rect.Min.X;
            scroll.ScrollBy(new Vector2(middle - width / 2, 0), 0.25f);
        }
    }

    private static UiText LabelOf(UiToggle toggle) => toggle.Node.GetInChildren<UiText>(includeInactive: true)!;
}
