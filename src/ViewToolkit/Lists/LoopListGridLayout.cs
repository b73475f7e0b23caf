using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>
/// A vertically scrolling grid of equal items, of which only those in or near the view exist. It scrolls by the
/// <see cref="UiScroll"/> on its node, which is added if missing.
/// </summary>
public sealed class LoopListGridLayout : Component
{
    /// <summary>The node that is copied for each item.</summary>
    public Node? OriginObj;

    /// <summary>The gap between items, and before the first column and row.</summary>
    public Vector2 Padding = Vector2.One;

    /// <summary>How far above and below the view items stay alive.</summary>
    public float TopDistant = 100, BottomDistant = 100;

    /// <summary>A number of columns, which then fill the width; below 1, as many as fit.</summary>
    public int CountItemFit = -1;

    /// <summary>Extra height of the content.</summary>
    public float plusContentY;

    /// <summary>Raises the bottom edge of the view.</summary>
    public float negativeContentY;

    public Action? EndDragAction;

    private readonly List<LoopListGridItem> _extraItems = [];
    private float _appliedBottomOffset;
    private int _computedColumns;
    private bool _isInitialized;

    public UiScroll Scroll => Node.GetOrAdd<UiScroll>();
    public UiRect Viewport => Node.MakeRect();
    public int MaxItemCount { get; private set; }
    public int TotalItemPool { get; private set; }
    public Vector2 OriginItemSize { get; private set; }
    public Vector2 OriginSizeWithPadding { get; set; }
    public Vector2 ContentPivot { get; set; }
    public Vector2 ContentSize { get; set; }

    /// <summary>The range in which items are kept, measured upwards from the view's top edge.</summary>
    public float TopYLimit { get; set; }

    public float BottomYLimit { get; set; }

    /// <summary>How far the content has been scrolled: 0 at the top, negative further down.</summary>
    public float deltaContent { get; private set; }

    /// <summary>Fills an item whenever it is given an index. The result is ignored.</summary>
    public Func<LoopListGridLayout, LoopListGridItem, int, LoopListGridItem?>? OnUpdateItemByIndex { get; set; }

    public List<LoopListGridPos> ListItem { get; } = [];
    public List<LoopListGridItem> PoolItem { get; } = [];
    public Dictionary<int, LoopListGridItem> ShowedItem { get; } = [];

    private UiRect Content => Scroll.Content.MakeRect();
    private int Columns => Math.Max(1, CountItemFit);

    public static void AdjustAnchor(UiRect rect)
    {
        rect.AnchorMin = Vector2.UnitY;
        rect.AnchorMax = Vector2.UnitY;
    }

    public static void AdjustPivot(UiRect rect) => rect.Pivot = Vector2.UnitY;
    public static void AdjustPivotMiddle(UiRect rect) => rect.Pivot = new Vector2(0.5f, 1);
    public static void AdjustContentPivot(UiRect rect) => AdjustPivotMiddle(rect);

    /// <summary>Builds the grid and scrolls to its top. Call it again for another count.</summary>
    public void InitScrollView(int itemTotalCount, Func<LoopListGridLayout, LoopListGridItem, int, LoopListGridItem?>? onUpdateItemByIndex)
    {
        _isInitialized = false;
        if (!OriginObj.Alive()) return;
        RecycleAll();
        foreach (var item in _extraItems) item.Node.Destroy();
        _extraItems.Clear();

        Layout.Now(Node);
        Scroll.Stop();
        Content.Hang(Vector2.UnitY, Vector2.Zero, Vector2.Zero);
        PrepareTemplate(OriginObj);
        TotalItemPool = (int)MathF.Ceiling((TopYLimit - BottomYLimit) / OriginSizeWithPadding.Y) * Columns;
        CreatePoolItem();

        ListItem.Clear();
        for (var i = 0; i < itemTotalCount; i++) ListItem.Add(new LoopListGridPos(i, this));
        OnUpdateItemByIndex = onUpdateItemByIndex;
        Relayout();
        UpdateLimits();
        _isInitialized = true;
        UpdateItems();
    }

    /// <summary>Creates items that stand at the given indexes and are never recycled.</summary>
    public List<LoopListGridItem> AddNewItem(IEnumerable<int> indexes)
    {
        var items = new List<LoopListGridItem>();
        foreach (var index in indexes)
        {
            items.Add(CreateItem());
            Activate(items[^1], Math.Max(0, index));
        }

        _extraItems.AddRange(items);
        Relayout();
        return items;
    }

    /// <summary>Destroys an item. The later ones move up and are filled again, so remove its data first.</summary>
    public void RemoveThisItem(LoopListGridItem item, int index)
    {
        if (!_extraItems.Remove(item) && index >= 0 && index < ListItem.Count)
        {
            ListItem.RemoveAt(index);
            foreach (var shown in ShowedItem.Keys)
                if (shown >= index) RecycleItem(shown);
        }

        PoolItem.Remove(item);
        item.Node.Destroy();
        Relayout();
        UpdateItems();
    }

    public void RefreshIndex()
    {
        for (var i = 0; i < ListItem.Count; i++) ListItem[i].InitPos(i, this);
        MaxItemCount = ListItem.Count;
    }

    public void ResizeContent()
    {
        var rows = (MaxItemCount + Columns - 1) / Columns;
        ContentSize = new Vector2(OriginItemSize.X * Columns + Padding.X * (Columns + 1), rows * OriginSizeWithPadding.Y + plusContentY);
        Content.Size = ContentSize;
    }

    // The view is this node itself, so the offset counts from where its template placed it.
    public void ResizeViewport()
    {
        var change = negativeContentY - _appliedBottomOffset;
        _appliedBottomOffset = negativeContentY;
        if (change != 0) Viewport.OffsetMin += new Vector2(0, change);
    }

    /// <summary>Fills the pool up to <see cref="TotalItemPool"/> items.</summary>
    public void CreatePoolItem()
    {
        while (PoolItem.Count < TotalItemPool) PoolItem.Add(CreateItem());
    }

    public override void OnCreate()
    {
        ContentPivot = Content.Pivot;
        Listen(Scroll.Changed, UpdateItems, Until.Destroyed);
        Listen(Scroll.DragEnded, () => EndDragAction?.Invoke(), Until.Destroyed);
    }

    public override void OnRectChange()
    {
        if (_isInitialized) UpdateLimits();
    }

    private void PrepareTemplate(Node template)
    {
        var size = template.MakeRect().Size;
        var room = Viewport.Width - Padding.X;
        // A count that an earlier call computed must not be mistaken for a fixed one.
        if (CountItemFit < 1 || CountItemFit == _computedColumns)
        {
            _computedColumns = Math.Max(1, (int)(room / (size.X + Padding.X)));
            CountItemFit = _computedColumns;
        }
        else
        {
            _computedColumns = 0;
            size.X = room / CountItemFit - Padding.X;
        }

        OriginItemSize = size;
        OriginSizeWithPadding = size + Padding;
        template.MakeRect().Hang(Vector2.UnitY, Vector2.Zero, size);
        template.Active = false;
        template.GetOrAdd<LoopListGridItem>();
    }

    private void Relayout()
    {
        RefreshIndex();
        ResizeContent();
        ResizeViewport();
    }

    private void UpdateLimits()
    {
        TopYLimit = TopDistant + OriginItemSize.Y;
        BottomYLimit = -Viewport.Height - BottomDistant - OriginItemSize.Y;
    }

    private void UpdateItems()
    {
        if (!_isInitialized) return;
        deltaContent = -Content.AnchoredPosition.Y;
        // Recycling comes first, so that a jump reuses the items that it leaves behind.
        foreach (var index in ShowedItem.Keys)
            if (index >= ListItem.Count || !ListItem[index].CheckPos()) RecycleItem(index);

        var firstRow = Math.Max(0, (int)((-deltaContent - TopYLimit - Padding.Y) / OriginSizeWithPadding.Y));
        var lastRow = (int)((-deltaContent - BottomYLimit) / OriginSizeWithPadding.Y);
        for (var index = firstRow * Columns; index < Math.Min(ListItem.Count, (lastRow + 1) * Columns); index++)
            if (ListItem[index].CheckPos()) ShowItem(index);
    }

    private void ShowItem(int index)
    {
        if (ShowedItem.ContainsKey(index)) return;
        var item = PoolItem.Count > 0 ? PoolItem[0] : CreateItem();
        PoolItem.Remove(item);
        ShowedItem[index] = item;
        Activate(item, index);
        OnUpdateItemByIndex?.Invoke(this, item, index);
    }

    private void RecycleItem(int index)
    {
        if (!ShowedItem.Remove(index, out var item) || !item.Alive()) return;
        item.Node.Active = false;
        PoolItem.Add(item);
    }

    private void RecycleAll()
    {
        foreach (var index in ShowedItem.Keys) RecycleItem(index);
    }

    private void Activate(LoopListGridItem item, int index)
    {
        item.Node.MakeRect().Size = OriginItemSize;
        item.Node.Active = true;
        item.Init(this, index);
    }

    private LoopListGridItem CreateItem()
    {
        var node = OriginObj!.Copy(Content.Node, static copy => copy.Active = false);
        if (!node.Get<LoopListGridItem>().Alive()) EngineLog.Error($"The item template of {this} has no {nameof(LoopListGridItem)}.");
        return node.GetOrAdd<LoopListGridItem>();
    }
}
