/*
 * Places a node's children in cells of one size, filling each row from the left before the next
 * starts below. Measure and Arrange both cap ColumnsIn at the number of children, so the measured
 * size and the placed cells agree.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>Cells of one size in rows from the top left.</summary>
public sealed class UiGrid : UiLayoutGroup
{
    private Vector2 _cell = new(100);
    private Vector2 _spacing;
    private int _columns;

    [Authored] public Vector2 Cell { get => _cell; set => Set(ref _cell, value); }
    [Authored] public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>0: as many as fit into the width.</summary>
    [Authored] public int Columns { get => _columns; set => Set(ref _columns, value); }

    public override Vector2 Measure(float width)
    {
        var count = Placed().Count;
        var columns = Math.Min(ColumnsIn(width), Math.Max(count, 1));
        // Rounds up: 7 children in 3 columns give (7 + 2) / 3 = 3 rows; no children give 0.
        var rows = (count + columns - 1) / columns;
        return new Vector2(columns, rows) * (Cell + Spacing) - (rows > 0 ? Spacing : new Vector2(Spacing.X, 0)) + Padding.Sum;
    }

    internal override void Arrange()
    {
        var size = Node.MakeRect().Size;
        var children = Placed();
        var columns = Math.Min(ColumnsIn(size.X), Math.Max(children.Count, 1));
        var free = size - Measure(size.X);
        var start = new Vector2(Padding.Left + free.X * Align.X, Padding.Top + free.Y * (1 - Align.Y));
        for (var i = 0; i < children.Count; i++)
            Put(children[i], start + new Vector2(i % columns, i / columns) * (Cell + Spacing), Cell);
    }

    private int ColumnsIn(float width)
    {
        if (Columns > 0) return Columns;
        // The last column needs no spacing, so one is added: width 320, cells of 100 and spacing
        // 10 give 330.01 / 110, so 3 columns.
        var fitting = (width - Padding.Sum.X + Spacing.X + 0.01f) / (Cell.X + Spacing.X);
        return (int)Math.Clamp(fitting, 1, 10_000);
    }
}
