/*
 * Checks where rows, columns, grids and fitted boxes put their children and how wrapped text is
 * measured. A test builds nodes under the shared canvas, sets the layout properties and usually
 * calls _world.Step() before it reads the result through Place or Rect. xUnit creates a new
 * instance for each test case, so a test starts with its own world and canvas and Dispose ends
 * that world afterwards. Sizes that depend on the font are compared with the text's own
 * measurements or with ranges, while the other numbers follow from padding, spacing and child
 * sizes.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    /// <summary>
    /// Field initialisers run in textual order, so the world is there before the canvas is created.
    /// </summary>
    private readonly Headless _world = new();
    private readonly Node _canvas = UiCanvas.Create("Canvas").Node;

    public void Dispose() => _world.Dispose();

    private static Node Box(Node parent, string name, float width, float height) =>
        parent.AddRect<UiTouchArea>(name).At(new(0.5f), Vector2.Zero, new(width, height)).Node;

    /// <summary>Left, top, width and height within the parent.</summary>
    private static string Place(Node node)
    {
        var parent = node.Parent!.Rect!;
        // Y grows upwards, so the distance from the top is the parent's upper edge minus the
        // node's upper edge. Rect is relative to the node's own position, which is why Position is
        // added first.
        Vector2 min = node.Position + node.Rect!.Min, max = node.Position + node.Rect.Max;
        return FormattableString.Invariant(
            $"{min.X - parent.Min.X:0.#} {parent.Max.Y - max.Y:0.#} {node.Rect.Width:0.#} {node.Rect.Height:0.#}");
    }

    [Fact]
    public void A_row_shares_its_room_and_closes_up_when_a_child_is_switched_off()
    {
        var row = _canvas.AddRect<UiRow>("Row").At(new(0.5f), Vector2.Zero, new(400, 100));
        (row.Padding, row.Spacing, row.ChildHeight) = (10, 20, ChildSize.Fill);
        var boxes = new[] { 50, 60, 70 }.Select(width => Box(row.Node, $"{width}", width, 30)).ToList();
        // Only this child may stretch, so it takes what the others leave: 400 - 2 × 10 padding - 2
        // × 20 spacing - 50 - 70 = 220. The last box then starts at 10 + 50 + 20 + 220 + 20 = 320.
        boxes[1].Add<UiLayoutItem>().Flexible = 1;
        _world.Step();
        Assert.Equal(["10 10 50 80", "80 10 220 80", "320 10 70 80"], boxes.Select(Place));
        boxes[1].Active = false;
        row.Align = new(0.5f, 1);
        _world.Step();
        // With the flexible child off, nothing fills the row and Align takes effect. The rest
        // needs 50 + 20 + 70 = 140, one gap instead of two, so it starts at (400 - 140) / 2 = 130.
        Assert.Equal(["130 10 50 80", "200 10 70 80"], new[] { boxes[0], boxes[2] }.Select(Place));
    }

    [Fact]
    public void A_column_grows_with_a_text_deep_inside_it_and_the_view_can_be_scrolled_to_its_end_at_once()
    {
        var scroll = _canvas.AddRect<UiScroll>("Scroll").At(new(0.5f), Vector2.Zero, new(300, 200));
        var column = scroll.Content.Add<UiColumn>();
        (column.ChildWidth, column.ChildHeight, column.Spacing) = (ChildSize.Fill, ChildSize.Preferred, 5);
        column.Node.Add<UiFit>();
        var bubble = column.Node.AddRect<UiColumn>("Bubble");
        (bubble.ChildWidth, bubble.ChildHeight, bubble.Padding) = (ChildSize.Fill, ChildSize.Preferred, 10);
        var text = bubble.Node.AddRect<UiText>("Text");
        (text.Text, text.Wraps) = ("Short", true);
        var last = Box(column.Node, "Last", 300, 150);
        last.Add<UiLayoutItem>().Preferred = new(-1, 150);
        _world.Step();
        var line = text.Rect.Height;
        // The 20 is the bubble's padding above and below the text, 5 the column's spacing and 150
        // the preferred height of the last box.
        Assert.Equal(line + 20 + 5 + 150, column.Node.Rect!.Height, 0.1f);

        // No step follows this change. The new text height has to pass through the bubble and the
        // column to the scroll content by the time the position is set and the sizes are read, or
        // the view would stop at the old end.
        text.Text = string.Join(" ", Enumerable.Repeat("words", 60));
        scroll.Position = Vector2.Zero;
        Assert.True(text.Rect.Height > 5 * line);
        Assert.Equal(text.Rect.Height + 20 + 5 + 150, column.Node.Rect!.Height, 0.1f);
        // Position zero is the end of the content, so the lower edges of the last box and of the
        // view must meet.
        Assert.Equal(scroll.Node.ToWorld(scroll.Node.Rect!.Min).Y, last.ToWorld(last.Rect!.Min).Y, 0.1f);
    }

    [Fact]
    public void A_bubble_wraps_a_long_text_and_shrinks_around_a_short_one()
    {
        var bubble = _canvas.AddRect<UiImage>("Bubble").At(new(0, 1), Vector2.Zero, new(100));
        var column = bubble.Node.Add<UiColumn>();
        (column.ChildWidth, column.ChildHeight, column.Padding) = (ChildSize.Fill, ChildSize.Preferred, 12);
        // The width follows the text up to 300. Beyond that the text wraps and the height grows
        // instead, so the first message must stay within 300 but be over 100 high.
        var fit = bubble.Node.Add<UiFit>();
        (fit.Width, fit.MaxWidth) = (true, 300);
        var text = bubble.Node.AddRect<UiText>("Text");
        text.Wraps = true;
        text.Text = "Hello there, this is a message that does not fit into one line";
        _world.Step();
        Assert.InRange(bubble.Rect.Width, 200, 300);
        Assert.InRange(bubble.Rect.Height, 100, 200);
        text.Text = "Hi";
        _world.Step();
        // The 24 is the padding of 12 on both sides. The bubble has to shrink in both directions,
        // below its starting size too if the text is that small.
        Assert.Equal(text.PreferredSize + new Vector2(24), bubble.Rect.Size);
    }

    [Fact]
    public void A_grid_fills_its_rows_and_fits_its_height()
    {
        var grid = _canvas.AddRect<UiGrid>("Grid").At(new(0.5f), Vector2.Zero, new(340, 10));
        (grid.Cell, grid.Spacing, grid.Padding) = (new(100, 50), new(10, 5), 5);
        grid.Node.Add<UiFit>();
        var boxes = Enumerable.Range(0, 4).Select(i => Box(grid.Node, $"{i}", 10, 10)).ToList();
        _world.Step();
        // Three cells need 5 + 3 × 100 + 2 × 10 + 5 = 330 of the 340, a fourth would need 440, so
        // it opens a second row at 5 + 50 + 5 = 60. The boxes' own size of 10 is overruled by
        // Cell.
        Assert.Equal(["5 5 100 50", "115 5 100 50", "225 5 100 50", "5 60 100 50"], boxes.Select(Place));
        // Two rows: 5 + 50 + 5 + 50 + 5, in place of the starting height of 10.
        Assert.Equal(115, grid.Node.Rect!.Height);
    }

    [Fact]
    public void Lines_are_about_equally_long_and_no_word_is_cut_for_it()
    {
        var text = _canvas.AddRect<UiText>("Text");
        text.Wraps = true;
        Vector2 Needs(string words, TextAlign align, float width)
        {
            (text.Text, text.Align) = (words, align);
            return text.MeasureWithin(width);
        }

        const string words = "The reward of today is yours now";
        var line = Needs(words, TextAlign.Left, 1000);
        foreach (var align in Enum.GetValues<TextAlign>())
        {
            // Ten less than the whole line forces a second one. Filling the first line greedily
            // would leave it much wider than the second; the upper limit of 0.65 demands a
            // balanced break for every alignment.
            var wrapped = Needs(words, align, line.X - 10);
            Assert.Equal(2 * line.Y, wrapped.Y, 2f);
            Assert.InRange(wrapped.X, line.X * 0.5f, line.X * 0.65f);
        }

        var word = Needs("Donaudampfschifffahrt", TextAlign.Left, 1000).X;
        // Balancing must not go below the longest word: the result is at least as wide as that
        // word, with 1 allowed for rounding.
        Assert.InRange(Needs("Donaudampfschifffahrt on us", TextAlign.Center, word + 20).X, word - 1, word + 20);
    }

    [Theory]
    [InlineData("Saison 6 ist vorbei. Hier ist deine Belohnung!", "Hier ist deine Belohnung!")]
    [InlineData("シーズン6が終了しました。報酬をどうぞ！", "シーズン6が終了しました。")]
    [InlineData("いただいた回答はゲームの改善に役立てます", "いただいた回答はゲームの")]
    [InlineData("ログインして受け取ろう", "ログインして")]
    [InlineData("친구들과 함께 순위를 겨뤄요", "친구들과 함께")]
    public void Lines_break_after_sentences_and_phrases_if_that_takes_no_further_line(string words, string longestLine)
    {
        var text = _canvas.AddRect<UiText>("Text");
        (text.Text, text.Align, text.Wraps) = (longestLine, TextAlign.Center, true);
        var (line, height) = (text.MeasureWithin(1000).X, text.MeasureWithin(1000).Y);
        text.Text = words;
        var whole = text.MeasureWithin(1000).X;
        // Only widths are compared: the widest line of the wrapped text must be as wide as the
        // expected phrase measured alone. A break elsewhere would give another width.
        Assert.Equal(line, text.MeasureWithin(whole - 20).X, 2f);
        // With room for the whole text it stays on one line, so a sentence end alone does not
        // cause a break.
        Assert.Equal(height, text.MeasureWithin(whole + 20).Y);
    }
    [Fact]
    public void A_text_that_wraps_beside_others_in_a_row_is_as_high_as_all_its_lines()
    {
        var row = _canvas.AddRect<UiRow>("Row").At(Vector2.Zero, Vector2.Zero, new(400, 200));
        (row.ChildWidth, row.ChildHeight, row.Align) = (ChildSize.Preferred, ChildSize.Preferred, new(0.5f));
        var text = row.Node.AddRect<UiText>("Text");
        (text.Text, text.Wraps) = ("Short", true);
        // The price keeps its 200, so the text gets the other 200 of the row's 400. Its height
        // must be measured for that width, not for the width it would like to have.
        text.Node.Add<UiLayoutItem>().Flexible = 1;
        Box(row.Node, "Price", 200, 50).Add<UiLayoutItem>().Preferred = new(200, 50);
        _world.Step();
        var line = text.Rect.Height;
        text.Text = "Words that do not fit beside the price";
        _world.Step();
        Assert.Equal((200, text.MeasureWithin(200).Y), (text.Rect.Width, text.Rect.Height));
        Assert.True(text.Rect.Height > line);
    }
}
