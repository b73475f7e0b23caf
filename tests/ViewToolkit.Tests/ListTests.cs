/*
 * Tests the list and grid views, which create cells for the part near the view alone, however many
 * items the data has. NumberSource picks the cell layouts and NumberCell remembers the number it
 * was given, so a test can find an item by its value. After a change the tests step the host
 * before they count or measure.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.ViewToolkit.Tests;

public sealed class NumberSource : DataSourceAssetT<int>
{
    /// <summary>
    /// Layouts take turns by index: with two, even items get the first and odd ones the second.
    /// </summary>
    public override CellLayout GetCellLayout(int index) => cells[index % cells.Count];
}

public sealed class NumberCell : Component, ICell
{
    public int Number { get; private set; }

    public void SetData(int dataIndex, object? data) => Number = (int)data!;
}

public sealed class ListTests : ToolkitTest
{
    /// <summary>
    /// x and y give the screen direction in which the numbers rise, with y pointing up; the default
    /// list runs down.
    /// </summary>
    [Theory]
    [InlineData("", 0, -1)]
    [InlineData("VerticalDirection='Forward' VerticalAlignment='Left'", 0, 1)]
    [InlineData("Orientation='Horizontal' HorizontalAlignment='Top'", 1, 0)]
    [InlineData("Orientation='Horizontal' HorizontalDirection='Backward'", -1, 0)]
    public void Ten_thousand_items_need_six_cells_in_any_direction(string settings, int x, int y)
    {
        var list = List(10_000, settings);
        foreach (var first in new[] { 0, 5000, 4998, 9995 })
        {
            list.GotoCell(first);
            Host.Step();
            var cells = list.Node.AllInChildren<NumberCell>();
            Assert.Equal(6, cells.Count);
            for (var i = 0; i < 5; i++)
            {
                var middle = cells.Single(cell => cell.Number == first + i).Node.ScreenBounds().Center - list.Node.ScreenBounds().Center;
                // The view is 450 long and GotoCell puts the item at its start, so a cell of 100
                // has its centre at 50 - 225 = -175, and the next ones follow 100 apart.
                Assert.Equal(-175 + 100 * i, Vector2.Dot(middle, new Vector2(x, y)), 0.2);
            }
        }
    }

    [Fact]
    public void Header_footer_and_two_layouts_share_the_axis()
    {
        var list = List(20, "first='#head' last='#foot' Spacing='10'", "<Cell size='100 200' template='#cell' />");
        // Header 50 and gap 10, ten cells of 100 and ten of 200 with a gap each, then the footer
        // of 40: 3300.
        Assert.Equal(60 + 10 * 110 + 10 * 210 + 40, list.Scroll.Content.Rect!.Height);
        Assert.Equal(6 + 4, list.Node.AllInChildren<NumberCell>().Count);
        Assert.Equal((true, false), (list.first!.Active, list.last!.Active));
        Host.PressKey("End");
        Host.Run(0.5);
        Assert.Equal((false, true), (list.first.Active, list.last.Active));
        Assert.True(list.Node.AllInChildren<NumberCell>().Single(cell => cell.Number == 19).Node.IsInView());
    }

    [Fact]
    public void A_list_may_be_empty_at_any_time_and_grows_with_its_view()
    {
        var list = List(0);
        var data = list.Node.Need<NumberSource>().Data;
        data.AddRange(Enumerable.Range(0, 50));
        Assert.Equal(6, CellsAfter(list.ReloadView));
        // No reload here: the greater height alone has to bring more cells.
        Assert.Equal(9, CellsAfter(() => list.Node.Rect!.Height = 800));
        data.Clear();
        Assert.Equal(0, CellsAfter(list.ReloadData));
        data.AddRange([7, 8]);
        Assert.Equal(2, CellsAfter(list.ReloadData));

        int CellsAfter(Action change)
        {
            change();
            Host.Step(2);
            return list.Node.AllInChildren<NumberCell>().Count;
        }
    }

    /// <summary>
    /// The view is 1000 wide with gaps of 10. With -1, as many columns of 300 are used as fit: 3 *
    /// 300 + 4 * 10 = 940. With 4, the items shrink to (1000 - 5 * 10) / 4 = 237.5.
    /// </summary>
    [Theory]
    [InlineData(-1, 3, 300, 940)]
    [InlineData(4, 4, 237.5, 1000)]
    public void A_grid_fits_its_columns_and_keeps_only_the_items_near_the_view(int fit, int columns, float width, float contentWidth)
    {
        var grid = Build($"""
            <Node size="1000 600">
              <LoopListGridLayout OriginObj="#item" Padding="10 10" CountItemFit="{fit}" />
              <Node id="item" size="300 200" />
            </Node>
            """).Need<LoopListGridLayout>();
        var filled = new List<int>();
        grid.InitScrollView(0, Fill);
        grid.InitScrollView(10_000, Fill);
        Assert.Equal(new Vector2(contentWidth, MathF.Ceiling(10_000f / columns) * 210), grid.ContentSize);
        Assert.Equal(new Vector2(20 + width, -220), grid.ShowedItem[columns + 1].Node.Rect!.AnchoredPosition);
        grid.Scroll.ScrollBy(new Vector2(0, -300));
        Host.Step();
        // Scrolling goes on filling in ascending order, and nothing is filled twice.
        Assert.Equal(Enumerable.Range(0, filled.Count), filled);

        // Zero is the far end of the content, so the last rows are shown now.
        grid.Scroll.Position = Vector2.Zero;
        Host.Step();
        Assert.InRange(grid.Scroll.Content.Children.Count, 3 * columns, 6 * columns);
        Assert.Equal(grid.ListItem.Where(place => place.CheckPos()).Select(place => place.Index), grid.ShowedItem.Keys.Order());
        grid.RemoveThisItem(grid.ShowedItem[9998], 9998);
        Host.Run(0.5);
        // Removing 9998 moves 9999 down to its place, so the greatest index is one less.
        Assert.Equal(9998, grid.ShowedItem.Keys.Max());
        Assert.All(grid.ShowedItem.Values, item => Assert.True(item.Alive()));

        LoopListGridItem Fill(LoopListGridLayout layout, LoopListGridItem item, int index)
        {
            filled.Add(index);
            return item;
        }
    }

    private FastScrollRect List(int count, string settings = "", string moreCells = "")
    {
        var node = Build($"""
            <Node id="list" size="450 450">
              <NumberSource><cells><Cell size="100 100" template="#cell" />{moreCells}</cells></NumberSource>
              <FastScrollRect DataSource="#list" {settings} />
              <Node id="cell" size="10 10" active="false"><NumberCell /></Node>
              <Node id="head" size="50 50" /><Node id="foot" size="40 40" />
            </Node>
            """);
        node.Need<NumberSource>().Data.AddRange(Enumerable.Range(0, count));
        Host.Step(2);
        return node.Need<FastScrollRect>();
    }
}
