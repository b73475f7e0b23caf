using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>A component on a tab that is told whether its tab is the active one.</summary>
public interface ITabViewButton
{
    void OnActiveChange(bool isActive);
}

/// <summary>Base of tabs that react in code.</summary>
public class TabViewButton : Component, ITabViewButton
{
    public UiImage? image;

    public virtual void OnActiveChange(bool isActive) { }
}

/// <summary>A tab and the components that show its state.</summary>
public sealed record TabButton(UiRect button, ITabViewButton? handler, IToggle? toggle);

/// <summary>Carries the index of a tab.</summary>
public sealed class OnChangeTabEvent : Signal<int>;

/// <summary>A row of tabs of which one is active, with an optional underline.</summary>
public class TabView2 : Component
{
    /// <summary>Its children are the tabs.</summary>
    public Node? tabButtonParent;

    /// <summary>The underline, which takes the active tab's width and left edge.</summary>
    public Node? indicator;

    [DynamicRange(getMax = nameof(nTabs))] public int activeIndex;

    /// <summary>Raised with the active index at every refresh.</summary>
    public readonly OnChangeTabEvent m_onChangeTab = new();

    private readonly List<(Signal Clicked, Action Select)> _subscriptions = [];

    public List<TabButton> tabs { get; } = [];
    public int nTabs => tabButtonParent.Alive() ? tabButtonParent.Children.Count : 0;

    public override void OnCreate() => GetChildren();

    // Tabs change their width with the language and the layout.
    public override void OnLateFrame() => RefreshIndicator();

    public override void OnDestroy() => Unsubscribe();

    public void SetActiveIndex(int idx)
    {
        idx = Clamped(idx);
        if (idx == activeIndex) return;
        activeIndex = idx;
        RefreshActive();
    }

    /// <summary>Rebuilds the list of tabs from the children and makes each one clickable.</summary>
    public void GetChildren()
    {
        if (!tabButtonParent.Alive()) return;
        Unsubscribe();
        tabs.Clear();
        foreach (var child in tabButtonParent.Children)
        {
            var index = tabs.Count;
            tabs.Add(new TabButton(child.MakeRect(), child.Get<ITabViewButton>(), child.Get<IToggle>()));
            _subscriptions.Add((child.GetOrAdd<Clickable>().onClicked, () => SetActiveIndex(index)));
        }

        foreach (var (clicked, select) in _subscriptions) clicked.Add(select);
        RefreshActive();
        ApplyLayout();
    }

    public void RefreshActive()
    {
        if (nTabs == 0) return;
        if (nTabs != tabs.Count)
        {
            GetChildren();
            return;
        }

        activeIndex = Clamped(activeIndex);
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].handler?.OnActiveChange(i == activeIndex);
            if (tabs[i].toggle is { } toggle) toggle.isOn = i == activeIndex;
        }

        RefreshIndicator();
        m_onChangeTab.Raise(activeIndex);
    }

    public void RefreshIndicator()
    {
        if (!indicator.Alive() || activeIndex < 0 || activeIndex >= tabs.Count) return;
        var tab = tabs[activeIndex].button;
        var line = indicator.MakeRect();
        line.Width = tab.Width;
        var spot = tab.Node.ToWorld(new Vector2(tab.Min.X + tab.Width * line.Pivot.X, 0));
        indicator.X = (indicator.Parent?.ToLocal(spot) ?? spot).X;
    }

    /// <summary>Lets a row on the tabs' parent place them at once.</summary>
    public void ApplyLayout()
    {
        if (tabButtonParent.Alive() && tabButtonParent.Get<UiRow>().Alive()) Layout.Now(tabButtonParent);
    }

    /// <summary>Takes the size of the tabs' parent.</summary>
    public void RefreshTabViewSize()
    {
        if (tabButtonParent.Alive()) Node.MakeRect().Size = tabButtonParent.MakeRect().Size;
    }

    public void RefreshSize()
    {
        RefreshTabViewSize();
        RefreshIndicator();
    }

    private int Clamped(int index) => Math.Clamp(index, 0, Math.Max(0, nTabs - 1));

    private void Unsubscribe()
    {
        foreach (var (clicked, select) in _subscriptions) clicked.Remove(select);
        _subscriptions.Clear();
    }
}
