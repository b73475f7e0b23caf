/*
 * Tests a pager of four pages, each 200 wide, together with its row of tabs, by drag, tap, key and
 * call. PageView and PageViewIndicator are wired to each other, so a change that starts on one
 * side has to arrive on the other.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.ViewToolkit.Tests;

public sealed class PagingTests : ToolkitTest
{
    /// <summary>
    /// The tabs are 20, 30, 40 and 50 wide, so the underline has to change its width as well as its
    /// place.
    /// </summary>
    private const string Pager = """
        <Node id="pager" size="200 300">
          <UiMask />
          <PageView m_Content="#pages" m_Index="1" m_indicator="#dots" />
          <Node id="pages" left="0" width="800"><Node /><Node /><Node /><Node /></Node>
          <Node id="dots" bottom="0" height="40">
            <PageViewIndicator tabButtonParent="#row" indicator="#line" m_onChangeTab="#pager.ShowIndicatedPage" />
            <Node id="row">
              <UiRow />
              <Node size="20 40" /><Node size="30 40" /><Node size="40 40" />
              <Node id="last" size="50 40">
                <ToggleControl />
                <Node id="label">
                  <UiText />
                  <ToggleTextTMP><m_textData on="here" off="away" /><m_colorData enable="false" /></ToggleTextTMP>
                </Node>
              </Node>
            </Node>
            <Node id="line" left="0" bottom="0" size="5 2" />
          </Node>
        </Node>
        """;

    /// <summary>
    /// The pager starts on page 1. A drag of 45 falls back, 100 turns to page 2, and 370, nearly
    /// two widths, still turns one page.
    /// </summary>
    [Theory]
    [InlineData(-45, 1)]
    [InlineData(-100, 2)]
    [InlineData(-370, 2)]
    [InlineData(190, 0)]
    public void A_drag_turns_at_most_one_page(float way, int page)
    {
        var pager = Build(Pager).Need<PageView>();
        var raised = new List<int>();
        pager.m_onChangePage.Add(raised.Add);
        Host.Step();
        Host.Drag(new Vector2(380, 560), new Vector2(380 + way, 560));
        Host.Run(0.4);
        // One event comes even when the drag falls back to page 1.
        Assert.Equal([page], raised);
        Assert.Equal(-200 * page, pager.m_Content!.Rect!.AnchoredPosition.X);
        Assert.Equal(page, pager.m_indicator!.activeIndex);
    }

    [Fact]
    public void Tabs_switch_looks_underline_and_page_by_mouse_and_keyboard()
    {
        // Works on a copy, so references such as #pages have to lead to the copy's own nodes.
        var root = Build(Pager).Copy(Canvas);
        var pager = root.Need<PageView>();
        var label = Named(root, "label").Need<UiText>();
        Host.Step();
        Assert.Equal("away", label.Text);
        Host.Tap(Named(root, "last").ScreenBounds().Center);
        Assert.Equal((3, "here", Color.White), (pager.index, label.Text, label.Color));
        Assert.Equal(Named(root, "last").ScreenBounds().Min.X, Named(root, "line").ScreenBounds().Min.X);
        Assert.Equal(50, Named(root, "line").Rect!.Width);

        Host.PressKey("Tab");
        UiFocus.Select(root);
        Host.PressKey("Left");
        Assert.Equal((2, "away"), (pager.index, label.Text));

        Named(root, "row").AddRect("Fifth");
        pager.m_indicator!.SetActiveIndex(99);
        // 99 is cut down to the last index, and the tab added just now already counts: index 4 of
        // 5 tabs.
        Assert.Equal((4, 5), (pager.m_indicator.activeIndex, pager.m_indicator.tabs.Count));
    }
}
