using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A vertical list of rows of one height, drawn with a fixed pool of rows that is rotated as it scrolls. For rows of several kinds
/// or sizes use <see cref="UiList"/>.
/// </summary>
public sealed class SimpleLoopListView : Component
{
    private readonly List<SItem> _pool = [];
    private Action<int, SItem>? _onGetItemByIndex;

    public UiScroll scrollRect = null!;

    /// <summary>Anchored at the top; the scroll view's content when unset.</summary>
    public Node? content;

    /// <summary>Holds the rows and is as high as the whole list; the content when unset.</summary>
    public Node? itemParent;

    /// <summary>The row template, anchored at the top.</summary>
    public SItem itemPrefab = null!;

    /// <summary>The number of rows; 0 for as many as the view needs.</summary>
    public int poolObjectNumber;

    public float itemHeight = 150;

    /// <summary>Every row that was created.</summary>
    public List<SItem> items { get; } = [];

    public int totalItem { get; private set; }

    /// <summary>The first index shown.</summary>
    public int prevIndex { get; private set; }

    private Node Content => content ?? scrollRect.Content;
    private Node Holder => itemParent ?? Content;

    public override void OnCreate() => itemPrefab.Node.Active = false;
    public override void OnEnable() => Listen(scrollRect.Changed, OnScroll);

    /// <summary>Rebuilds the list and jumps to its top. The callback fills a row that may have shown another index.</summary>
    public void Init(int itemCount, Action<int, SItem> onGetItemByIndex)
    {
        totalItem = Math.Max(0, itemCount);
        _onGetItemByIndex = onGetItemByIndex;
        Holder.MakeRect().Height = itemHeight * totalItem;
        GrowPool();
        prevIndex = 0;
        Fill();
        scrollRect.Stop();
        Content.MakeRect().AnchoredPosition *= Vector2.UnitX;
    }

    /// <summary>Makes the list longer without moving it.</summary>
    public void Grow(int itemCount)
    {
        totalItem = Math.Max(totalItem, itemCount);
        Holder.MakeRect().Height = itemHeight * totalItem;
        Fill();
    }

    public SItem CreateItem()
    {
        items.Add(itemPrefab.Node.Copy(Holder).Need<SItem>());
        return items[^1];
    }

    /// <summary>Returns true if rows were added.</summary>
    private bool GrowPool()
    {
        var size = poolObjectNumber > 0 ? poolObjectNumber : (int)MathF.Ceiling(scrollRect.Node.MakeRect().Height / itemHeight) + 2;
        var grows = _pool.Count < size;
        while (_pool.Count < size) _pool.Add(CreateItem());
        return grows;
    }

    /// <summary>The scroll view also reports a change of its size.</summary>
    private void OnScroll()
    {
        if (_onGetItemByIndex == null) return;
        var hasGrown = GrowPool();

        // One row above the view stays in the pool.
        var first = Math.Max(0, (int)(Content.MakeRect().AnchoredPosition.Y / itemHeight - 1));
        if (first == prevIndex && !hasGrown) return;
        var turn = ((first - prevIndex) % _pool.Count + _pool.Count) % _pool.Count;
        _pool.AddRange(_pool[..turn]);
        _pool.RemoveRange(0, turn);
        prevIndex = first;
        Fill();
    }

    private void Fill()
    {
        for (var i = 0; i < _pool.Count; i++)
        {
            var index = prevIndex + i;
            _pool[i].Node.Active = index < totalItem;
            if (index >= totalItem) continue;
            _onGetItemByIndex!(index, _pool[i]);
            _pool[i].Init(index, itemHeight);
        }
    }

    /// <summary>Base of the list's rows.</summary>
    public class SItem : Component
    {
        public UiRect rectTransform => Node.MakeRect();
        public int Index { get; private set; }

        public void Init(int index, float itemHeight)
        {
            Index = index;
            rectTransform.AnchoredPosition = rectTransform.AnchoredPosition with { Y = -index * itemHeight };
            DoInit(index);
        }

        public virtual void DoInit(int index) { }
    }
}
