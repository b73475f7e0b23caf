/*
 * Tests a scrolling list that builds rows on demand and reuses them. The constructor registers two
 * row templates of different heights, and Row picks one by index, so lists filled with it mix tall
 * rows, short rows and indexes without a row. Tests call Show, move the list by code or through
 * Touches, and step the world so that the list reacts before rows and positions are read. Vertical
 * scroll position is 1 at the top of the list and 0 at its end.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class ListTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly UiList _list;

    public ListTests()
    {
        var canvas = UiCanvas.Create("Canvas").Node;
        _list = canvas.AddRect<UiList>("List").At(new(0.5f), Vector2.Zero, new(500, 1000));
        foreach (var (name, height) in new[] { ("song", 100), ("header", 40) })
        {
            var row = canvas.AddRect<UiImage>(name).At(new(0.5f, 1), Vector2.Zero, new(480, height));
            row.Node.AddRect<UiText>("Label");
            _list.Templates.Add(row.Node);
            // The templates live on the canvas beside the list, so they are switched off to stay
            // out of sight once registered.
            row.Node.Active = false;
        }
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Ten indexes make one pattern: a header of 40, eight songs of 100 and one index, ending in 5,
    /// that returns null and takes no room. That is 840 in height. The names passed to NewRow are
    /// those of the templates.
    /// </summary>
    private static Node? Row(UiList list, int index)
    {
        if (index % 10 == 5) return null;
        var row = list.NewRow(index % 10 == 0 ? "header" : "song");
        // A reused row still carries its former label, so the text is set on every call.
        row.Find("Label")!.Get<UiText>()!.Text = $"{index}";
        return row;
    }

    /// <summary>
    /// Rows are sorted by their upper edge on screen, since reuse means that child order need not
    /// match index order. Rows kept in reserve are inactive and left out.
    /// </summary>
    private string Shown() => string.Join(" ", _list.Scroll.Content.Children
        .Where(row => row.Active)
        .OrderByDescending(row => row.ToWorld(row.Rect!.Max).Y)
        .Select(row => row.Find("Label")!.Get<UiText>()!.Text));

    [Fact]
    public void A_long_list_holds_the_rows_in_view_only_and_uses_them_again()
    {
        _list.Show(10_000, Row);
        _world.Step();
        // Rows 0 to 11 without 5 add up to 980 of the 1000 in view, so row 12 is partly visible
        // and must be there too.
        Assert.Equal("0 1 2 3 4 6 7 8 9 10 11 12", Shown());
        _list.ScrollTo(5000);
        _world.Step();
        Assert.Equal(new Vector2(0.5f, 1), (_list.RowAt(5000)!.WorldPosition - new Vector2(0, 22.5f)) / Screen.Size with { Y = 1000 },
            new Near());
        Assert.Contains("5000 5001 5002 5003 5004 5006 5007 5008 5009 5010", Shown());
        // Counts inactive rows as well: jumping over thousands of indexes must not leave rows
        // piling up.
        Assert.InRange(_list.Scroll.Content.Children.Count, 10, 26);

        // The list stands far beyond the new end here and has to find its way back to the three
        // rows left.
        _list.SetCount(3);
        _world.Run(1);
        Assert.Equal("0 1 2", Shown());
    }

    [Fact]
    public void Rows_touch_each_other_also_when_scrolled_back_over_rows_of_other_heights()
    {
        _list.Show(200, Row);
        _list.ScrollTo(100);
        // 60 moves of 70 make 4200, five times the 840 of the ten-index pattern, so headers, songs
        // and empty indexes pass the edge at many offsets.
        for (var i = 0; i < 60; i++)
        {
            _list.Scroll.ScrollBy(new Vector2(0, 70));
            _world.Step();
            var rows = _list.Scroll.Content.Children.Where(row => row.Active).OrderByDescending(row => row.WorldPosition.Y).ToList();
            for (var j = 1; j < rows.Count; j++)
                Assert.Equal(rows[j - 1].ToWorld(rows[j - 1].Rect!.Min).Y, rows[j].ToWorld(rows[j].Rect!.Max).Y, 0.01f);
        }
    }

    [Fact]
    public void The_row_under_the_finger_stays_there_while_shorter_rows_come_in_above()
    {
        _list.Show(200, Row);
        _list.ScrollTo(100);
        _world.Step();
        var finger = new Vector2(300, 700);
        Touches.Begin(1, finger);
        float? first = null;
        for (var i = 0; i < 30; i++)
        {
            finger.Y -= 15;
            Touches.Move(1, finger);
            _world.Step();
            // The first steps only tell that it is a drag.
            if (i < 3) continue;
            var held = _list.RowAt(102)!.WorldPosition.Y - finger.Y;
            // The first distance measured becomes the reference for later steps. A wrong height
            // assumed for a row entering above would shift the row against the finger.
            Assert.Equal(first ??= held, held, 0.01f);
        }
    }

    [Fact]
    public void A_list_follows_the_finger_glides_on_and_springs_back_from_its_end()
    {
        _list.Show(100, Row);
        _world.Step();
        Drag(300, 600);
        var released = _list.Scroll.Position.Y;
        _world.Run(0.2);
        // The finger went up, so the position falls from 1 towards 0. It must have gone on falling
        // after the release.
        Assert.InRange(_list.Scroll.Position.Y, 0.5, released - 0.001);
        _list.ScrollTo(0);
        Drag(900, 300, thenRelease: false);
        // The finger pulls 600 down at the very top. The list gives way, but by less than the
        // finger's travel.
        Assert.InRange(_list.Scroll.Pull.Y, 100, 590);
        Touches.End(1, new Vector2(300));
        _world.Run(1.5);
        Assert.Equal(0, _list.Scroll.Pull.Y, 0.1f);
        Assert.Equal(1, _list.Scroll.Position.Y, 0.001f);

        void Drag(float from, float to, bool thenRelease = true)
        {
            Touches.Begin(1, new Vector2(300, from));
            for (var i = 0; i <= 10; i++)
            {
                Touches.Move(1, new Vector2(300, from + (to - from) * i / 10));
                _world.Step();
            }

            if (thenRelease) Touches.End(1, new Vector2(300, to));
            _world.Step();
        }
    }

    [Fact]
    public void A_drag_goes_to_the_scroll_view_of_its_direction_and_presses_no_button()
    {
        var clicks = 0;
        _list.Show(100, (list, index) =>
        {
            var row = list.NewRow("song");
            // A reused row already has its strip and button. Returning early keeps a second scroll
            // view and a second click handler from being added.
            if (row.Get<UiScroll>() != null) return row;
            var strip = row.Add<UiScroll>();
            (strip.Horizontal, strip.Vertical) = (true, false);
            strip.Content.Rect!.Width = 2000;
            strip.Content.AddRect<UiButton>("Button").Click.Add(() => clicks++);
            return row;
        });
        _world.Step();
        var strip = _list.RowAt(2)!.Get<UiScroll>()!;
        Drag(new Vector2(-200, 10));
        // The first drag is mainly sideways and the second mainly upwards. Only the scroll view of
        // that direction may move, although both lie under the finger.
        Assert.True(strip.Position.X > 0.05 && _list.Scroll.Position.Y == 1);
        var before = strip.Position.X;
        Drag(new Vector2(10, 200));
        Assert.True(strip.Position.X == before && _list.Scroll.Position.Y < 0.99);
        Assert.Equal(0, clicks);

        void Drag(Vector2 way)
        {
            var start = strip.Node.WorldPosition;
            Touches.Begin(1, start);
            _world.Step();
            for (var i = 1; i <= 5; i++)
            {
                Touches.Move(1, start + way * i / 5);
                _world.Step();
            }

            Touches.End(1, start + way);
            // Lets the glide run out, so that the position read before the next drag no longer
            // changes by itself.
            _world.Run(3);
        }
    }

    private sealed class Near : IEqualityComparer<Vector2>
    {
        public bool Equals(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 1;
        /// <summary>
        /// Nearness cannot be expressed by a hash of the coordinates; a constant keeps the rule
        /// that equal values have equal hashes.
        /// </summary>
        public int GetHashCode(Vector2 vector) => 0;
    }
}
