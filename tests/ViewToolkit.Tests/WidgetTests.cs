/*
 * Checks the layout and display components on nodes that are mostly built from small XML
 * templates. Each test builds a tree under the canvas, changes a size, value or state, and reads
 * back rectangles, texts or enabled flags. Where a component works once per frame, the host is
 * stepped before the check; where it reacts to the change itself, the check follows directly.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.ViewToolkit.Tests;

public sealed class WidgetTests : ToolkitTest
{
    [Theory]
    [InlineData(500, 500, new[] { 10, 115, 171.25f, 330 })]
    [InlineData(200, 295, new[] { 10, 115, 120, 125f })]
    public void A_flex_row_shares_what_is_left_or_grows(int width, float grown, float[] lefts)
    {
        var row = Build($"""
            <Node at="0 0" size="{width} 100">
              <HorizontalFlexBoxLayout m_Padding="10" m_Spacing="5">
                <childFlexs>
                  <Flex child="#d" flexMode="Ratio" widthHeightratio="2" />
                  <Flex child="#b" flexMode="Flex" /><Flex child="#c" flexMode="Flex" weight="3" />
                </childFlexs>
              </HorizontalFlexBoxLayout>
              <Node size="100 5" /><Node id="b" /><Node id="c" /><Node id="d" />
            </Node>
            """);
        // At width 500, padding and gaps take 35, the first child 100 and d 160, twice its height
        // of 80. The 205 left are split 1 to 3 into 51.25 and 153.75. At width 200 the flexible
        // children get nothing and the row grows to 35 + 100 + 160 = 295.
        Assert.Equal(grown, row.Rect!.Width);
        Assert.Equal(lefts.Select(left => new Vector2(left, 10)), row.Children.Select(child => child.ScreenBounds().Min));
        // The row's height of 100 less the padding of 10 on both sides.
        Assert.All(row.Children, child => Assert.Equal(80, child.Rect!.Height));
    }

    [Fact]
    public void A_flex_column_puts_a_new_child_lowest()
    {
        var column = Build("""<Node at="0 0" size="100 300"><VerticalFlexBoxLayout /><Node size="9 50" /></Node>""");
        column.Children[0].Copy(column).Rect!.Height = 70;
        Host.Step();
        // The copy, 70 high, stands on 0 and the older child rests on top of it at 70, so later
        // children come lower.
        Assert.Equal([70f, 0], column.Children.Select(child => child.ScreenBounds().Min.Y));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(240)]
    public void A_marquee_moves_by_time_and_only_while_its_text_is_too_wide(int framesPerSecond)
    {
        Host.FrameSeconds = 1.0 / framesPerSecond;
        var node = Build("""<Node size="100 40"><UiText Text="Ode" /><ScrollableText spaces="1" /></Node>""");
        var label = node.Need<UiText>();
        Host.Step();
        // "Ode" fits into the width of 100, so no mirror text is made.
        Assert.Empty(node.Children);
        label.SetMarkup("<b>{0}</b>", "<size=99>Ode to Joy");
        Host.Run(1);
        var mirror = node.Find(ScrollableText.MIRROR_TEXT)!.Need<UiText>();
        Assert.False(label.Enabled);
        // The text moves 100 units in a second, and both frame rates must agree on that.
        Assert.Equal(-100, mirror.Rect.AnchoredPosition.X, 0.01);
        // The mirror holds the text twice with a small gap between, here at most 12 wide, so that
        // one copy can follow the other.
        Assert.InRange(mirror.Rect.Width - 2 * label.PreferredSize.X, 0, 12);
        node.Rect!.Width = 500;
        Host.Step();
        // Once the text fits again, the label takes over and the mirror is kept but inactive.
        Assert.Equal((true, false), (label.Enabled, mirror.Node.Active));
    }

    [Fact]
    public void Progress_reaches_text_fill_and_anchor_through_bound_properties()
    {
        var root = Build("""
            <Node stretch="">
              <ProgressBar fill="#fill"><text node="#label" /></ProgressBar>
              <Node id="fill"><UiImage Fill="FromLeft" /></Node><Node id="plain"><UiImage /></Node><Node id="label"><UiText /></Node>
            </Node>
            """);
        // The bar passes its value on to the filled image and to the label, which shows 45.6
        // percent rounded to 46.
        new ProgressProp { node = root }.Value = 0.456f;
        new ProgressProp { node = Named(root, "plain") }.Value = 0.25f;
        Assert.Equal("Loading...46%", Named(root, "label").Need<UiText>().Text);
        Assert.Equal(0.456f, new ProgressProp { node = Named(root, "fill") }.Value);
        // An image without a fill shows progress by its right anchor instead: a quarter of the
        // parent's width.
        Assert.Equal(new Vector2(0.25f, 1), Named(root, "plain").Rect!.AnchorMax);
        // A progress bar is no target for text: the written value is dropped and reading gives
        // null.
        Assert.Null(new TextProp { m_target = root.Need<ProgressBar>(), Value = "ignored" }.Value);
    }

    [Fact]
    public void Rectangles_follow_sizes_and_scroll_only_when_they_overflow()
    {
        var root = Build("""
            <Node size="300 1000">
              <Scrollable m_Content="#content" />
              <Node id="content" at="0 1" size="100.4 900" />
              <Node id="follower" size="1 7"><Resizable source="#content"><horz enable="true" paddingLeft="8" paddingRight="12" /></Resizable></Node>
            </Node>
            """);
        var follower = Named(root, "follower").Rect!;
        // 100.4 + 8 + 12 = 120.4 becomes the whole number 120, and 120.6 below becomes 121. The
        // height is not enabled in the template and stays 7.
        Assert.Equal(new Vector2(120, 7), follower.Size);
        Named(root, "content").Rect!.Width = 100.6f;
        Assert.Equal(121, follower.Width);

        var scroll = root.Need<UiScroll>();
        // The content of 900 fits into 1000, so neither scrolling nor masking is on. At 800 it
        // overflows and both go on.
        Assert.False(scroll.Enabled || root.Need<UiMask>().Enabled);
        root.Rect!.Height = 800;
        Assert.True(scroll.Enabled && root.Need<UiMask>().Enabled);
        scroll.Position = Vector2.Zero;
        root.Rect.Height = 1000;
        // When the content fits again it returns to its resting place, whatever position was set
        // while it could scroll.
        Assert.Equal(0, scroll.Content.Rect!.AnchoredPosition.Y);
    }

    [Fact]
    public void An_inverted_safe_area_covers_the_screen_again()
    {
        Screen.SafeArea = new Bounds(new Vector2(0, 50), new Vector2(588, 1000));
        var safe = Build("""<Node stretch=""><SafeArea /><Node><InvertSafeArea /></Node></Node>""");
        Host.Step();
        // The safe area reaches from 50 to 1000, which leaves 950. The inverted child must undo
        // both the offset and the loss of height.
        Assert.Equal(950, safe.Rect!.Height, 0.01);
        Assert.Equal(0, safe.Children[0].ScreenBounds().Min.Y, 0.01);
        Assert.Equal(Screen.Height, safe.Children[0].Rect!.Height, 0.01);
    }

    [Fact]
    public void A_slot_holds_the_chosen_template_or_nothing()
    {
        var slot = Canvas.AddRect<MountPrefab>("Slot");
        slot.source = [Template.Parse("A", "<Node />"), null, Template.Parse("C", "<Node />")];
        // The steps go from one template to another, to the null entry and past both ends of the
        // array. The last three leave the slot empty.
        foreach (var (state, mounted) in new[] { (0, "A"), (2, "C"), (1, ""), (0, "A"), (-1, ""), (2, "C"), (3, "") })
        {
            slot.SetState(state);
            Host.Step();
            // The names of all children are joined, so a predecessor left behind would show as
            // "AC".
            Assert.Equal(mounted, string.Concat(slot.Node.Children.Select(child => child.Name)));
        }
    }
}
