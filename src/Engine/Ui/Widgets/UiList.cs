using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// A recycling list that holds only the rows in view. It calls a factory for the row of an index; the factory takes one from
/// <see cref="NewRow"/>, which reuses rows that have left the view, and fills it. Rows may differ in size.
/// </summary>
public sealed class UiList : Component
{
    /// <summary>Units beyond the view's ends where rows are kept ready.</summary>
    private const float Margin = 40;

    private readonly List<Row> _shown = [];
    private readonly List<float> _sizes = [];
    private readonly Dictionary<string, NodePool> _pools = [];
    private readonly Dictionary<Node, NodePool> _poolOfRow = [];
    private Func<UiList, int, Node?>? _factory;
    private UiScroll? _scroll;
    private float _typical = 100;
    private bool _isStale;

    /// <summary>The row templates: inactive nodes in the template, identified by their names.</summary>
    [Authored] public List<Node> Templates { get; set; } = [];

    [Authored] public float Spacing { get; set; }

    /// <summary>Padding before the first row and after the last.</summary>
    [Authored] public float Inset { get; set; }

    public int Count { get; private set; }

    public UiScroll Scroll => _scroll ??= Node.GetOrAdd<UiScroll>();

    private int Axis => Scroll.Vertical ? 1 : 0;

    /// <summary>Starts the list. The factory returns the filled row for an index, or null, which takes no space.</summary>
    public void Show(int count, Func<UiList, int, Node?> factory)
    {
        _factory = factory;
        HideTemplates();
        SetCount(count, resetPosition: true);
    }

    /// <summary>Changes the number of rows and refills those in view.</summary>
    public void SetCount(int count, bool resetPosition = false)
    {
        Count = Math.Max(0, count);
        if (_sizes.Count > Count) _sizes.RemoveRange(Count, _sizes.Count - Count);
        if (_sizes.Count == 0 && Templates.Count > 0) _typical = SizeOf(Templates[0]) + Spacing;
        while (_sizes.Count < Count) _sizes.Add(_typical);
        if (resetPosition) ScrollTo(0);
        Refresh();
    }

    /// <summary>Refills the rows in view.</summary>
    public void Refresh()
    {
        _isStale = true;
        if (IsWorking) Update();
    }

    /// <summary>For the factory: a new or recycled row of a kind. Fill all of it, since it may have shown something else.</summary>
    public Node NewRow(string template)
    {
        if (!_pools.TryGetValue(template, out var pool)) _pools[template] = pool = NewPool(template);
        var row = pool.Take();
        _poolOfRow[row] = pool;
        return row;
    }

    /// <summary>The row that shows an index now.</summary>
    public Node? RowAt(int index)
    {
        foreach (var row in _shown)
            if (row.Index == index) return row.Node;
        return null;
    }

    /// <summary>The index of the shown row that a node belongs to, or -1.</summary>
    public int IndexOf(Node node)
    {
        foreach (var row in _shown)
            if (row.Node.Alive() && node.IsWithin(row.Node)) return row.Index;
        return -1;
    }

    /// <summary>The first row that is mostly in view and holds a control, or -1.</summary>
    internal int FirstInView()
    {
        foreach (var row in _shown)
            if (row.Node.Alive() && row.Node.IsInView(0.6f) && row.Node.GetInChildren<IClickTarget>() != null) return row.Index;
        return -1;
    }

    /// <summary>Brings a row to the view's start, or a share of the view below it.</summary>
    public void ScrollTo(int index, float seconds = 0, float share = 0)
    {
        Resize();
        var content = Scroll.Content;
        var view = Node.Rect!;
        var offset = StartOf(Math.Clamp(index, 0, Count)) - (index == 0 ? Inset : 0) - view.Size[Axis] * share;
        var start = Axis == 1 ? content.Position.Y + content.Rect!.Max.Y - view.Max.Y
            : view.Min.X - content.Position.X - content.Rect!.Min.X;
        Scroll.ScrollBy(Axis == 1 ? new Vector2(0, start - offset) : new Vector2(offset - start, 0), seconds);
        if (seconds <= 0 && IsWorking) Update();
    }

    public override void OnCreate() => HideTemplates();

    public override void OnEnable() => Update();
    public override void OnRectChange() => _isStale = true;
    public override void OnLateFrame() => Update();

    /// <summary>Makes the shown rows those that are in view.</summary>
    internal void Update()
    {
        if (_factory == null || Node.Rect == null) return;
        Resize();
        var (first, last) = InView();
        if (!_isStale && IsShown(first, last)) return;

        // From the last to the first, so that each row comes back to the index that it showed.
        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            if (!_isStale && _shown[i].Index >= first && _shown[i].Index <= last) continue;
            if (_shown[i].Node is { } node) _poolOfRow[node].Return(node);
            _shown.RemoveAt(i);
        }

        _isStale = false;
        for (var index = first; index <= last; index++)
        {
            if (Holds(index)) continue;
            var node = _factory(this, index);
            _shown.Add(new Row(index, node));
            if (node.Alive())
            {
                node.Active = true;
                Layout.Now(node);
            }

            Resize(index, !node.Alive() ? 0 : SizeOf(node) + Spacing);
            // A row that turned out shorter than expected makes room for more.
            last = Math.Max(last, InView().Last);
        }

        _shown.Sort(static (a, b) => a.Index.CompareTo(b.Index));
        foreach (var pool in _pools.Values)
            foreach (var node in pool.Free) node.Active = false;
        Resize();
        Place();
    }

    private void HideTemplates()
    {
        foreach (var template in Templates) template.Active = false;
    }

    private bool IsShown(int first, int last) =>
        last < first ? _shown.Count == 0 : _shown.Count == last - first + 1 && _shown[0].Index == first && _shown[^1].Index == last;

    private bool Holds(int index)
    {
        foreach (var row in _shown)
            if (row.Index == index) return true;
        return false;
    }

    /// <summary>Rows that leave the view stay active until it is known that no other index needs them.</summary>
    private NodePool NewPool(string template)
    {
        var source = Templates.Find(node => node.Name == template)
            ?? throw new ArgumentException($"The list '{Node.Path}' has no row '{template}'.");
        return new NodePool(source, Scroll.Content, deactivates: false);
    }

    /// <summary>The indices that the view touches.</summary>
    private (int First, int Last) InView()
    {
        var content = Scroll.Content;
        var view = Node.Rect!;
        var start = Axis == 1 ? content.Position.Y + content.Rect!.Max.Y - view.Max.Y
            : view.Min.X - content.Position.X - content.Rect!.Min.X;
        var end = start + view.Size[Axis] + Margin;
        start -= Margin;
        int first = -1, last = -1;
        var place = Inset;
        for (var i = 0; i < Count && place < end; i++)
        {
            place += _sizes[i];
            if (place < start) continue;
            if (first < 0) first = i;
            last = i;
        }

        return first < 0 ? (0, -1) : (first, last);
    }

    private void Resize(int index, float size)
    {
        var change = size - _sizes[index];
        if (change == 0) return;
        _sizes[index] = size;
        // What is in view must not jump when a row above it turns out to be of another size.
        var content = Scroll.Content;
        if (Axis == 1 && StartOf(index) + size - change < content.Position.Y + content.Rect!.Max.Y - Node.Rect!.Max.Y)
            Scroll.ShiftContent(new Vector2(0, change));
    }

    private void Resize()
    {
        var rect = Scroll.Content.Rect!;
        var length = StartOf(Count) + Inset - (Count > 0 ? Spacing : 0);
        if (Axis == 1) rect.Height = length;
        else rect.Width = length;
    }

    private float StartOf(int index)
    {
        var place = Inset;
        for (var i = 0; i < index; i++) place += _sizes[i];
        return place;
    }

    private void Place()
    {
        var content = Scroll.Content.Rect!;
        foreach (var (index, node) in _shown)
        {
            if (node?.Rect is not { } rect) continue;
            var start = StartOf(index);
            if (Axis == 1) node.Y = content.Max.Y - start - rect.Height * (1 - rect.Pivot.Y);
            else node.X = content.Min.X + start + rect.Width * rect.Pivot.X;
        }
    }

    private float SizeOf(Node row) => row.Rect?.Size[Axis] ?? 0;

    private readonly record struct Row(int Index, Node? Node);
}
