using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>The component on each item of a <see cref="LoopListGridLayout"/>.</summary>
public class LoopListGridItem : Component
{
    public LoopListGridPos? PosItem { get; private set; }
    public LoopListGridLayout? listView { get; private set; }
    public bool IsShow => PosItem is { IsShow: true };

    public void Init(LoopListGridLayout grid, int index)
    {
        listView = grid;
        PosItem = new LoopListGridPos(index, grid);
        PosItem.CheckPos();
        RefreshPos();
    }

    public void RefreshPos()
    {
        if (PosItem != null) Node.MakeRect().AnchoredPosition = PosItem.GetPosFromIndex();
    }
}

/// <summary>The place of one index in a grid, measured from the content's top left corner.</summary>
public sealed class LoopListGridPos
{
    public LoopListGridPos(int index, LoopListGridLayout grid) => InitPos(index, grid);

    public int Index { get; private set; }
    public LoopListGridLayout Layout { get; private set; }

    /// <summary>The result of the last <see cref="CheckPos"/>.</summary>
    public bool IsShow { get; private set; }

    public Vector2 ItemSize => Layout.OriginItemSize;
    public Vector2 PaddingSize => Layout.Padding;
    public Vector2 ItemPaddingSize => ItemSize + PaddingSize;
    public float TopYLimit => Layout.TopYLimit;
    public float BottomYLimit => Layout.BottomYLimit;
    public int countHorizontalItem => Math.Max(1, Layout.CountItemFit);

    [MemberNotNull(nameof(Layout))]
    public void InitPos(int index, LoopListGridLayout grid)
    {
        Index = index;
        Layout = grid;
    }

    /// <summary>True if the index lies in or near the view.</summary>
    public bool CheckPos()
    {
        var y = GetPosFromIndex().Y - Layout.deltaContent;
        IsShow = y < TopYLimit && y - ItemSize.Y > BottomYLimit;
        return IsShow;
    }

    public Vector2 GetPosFromIndex()
    {
        var (row, column) = Math.DivRem(Index, countHorizontalItem);
        var corner = PaddingSize + ItemPaddingSize * new Vector2(column, row);
        return new Vector2(corner.X, -corner.Y);
    }
}
