/*
 * Tests how KView switches views on two layers: MAIN, which keeps one view, and POPUP, which may
 * be empty, stack and hold duplicates. Views slide in over time, so Host.Run lets time pass before
 * a result is read. ViewProbe sits in the views and writes their show and hide callbacks into one
 * static list, which gives the order across views.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.ViewToolkit.Tests;

public sealed class ViewProbe : Component, IKViewTransition
{
    public static readonly List<string> Calls = [];

    /// <summary>
    /// Takes the id from currentDetail in place of Name, which checks that KView has already made
    /// the arriving view the current one.
    /// </summary>
    public void OnBeforeShow(KViewDetail detail) => Calls.Add("+" + KView.instance!.currentDetail!.info.viewId);
    public void OnAfterShow(KViewDetail detail) => Calls.Add(Name + "+");
    public void OnBeforeHide(KViewDetail detail) => Calls.Add("-" + Name);
    public void OnAfterHide(KViewDetail detail) => Calls.Add(Name + "-");
}

public sealed class KViewTests : ToolkitTest
{
    private readonly KView _views;

    public KViewTests()
    {
        // View a is a node of this tree; b and c come from a shared template below. In the alias
        // note, the dash leaves MAIN as it is and c goes to POPUP.
        _views = Build("""
            <Node id="root" stretch="">
              <KView initViewId="home">
                <viewLayers>
                  <Layer id="MAIN" parent="#root" />
                  <Layer id="POPUP" parent="#root" allowEmpty="true" allowStack="true" allowDuplicated="true" />
                </viewLayers>
                <viewInfos><View viewId="a" placed="#a" /></viewInfos>
                <aliases><Alias alias="home" layerViewIds="a" /><Alias alias="note" layerViewIds="-;c" /></aliases>
              </KView>
              <Node id="a" name="a" stretch="" active="false"><ViewProbe /><KViewTransition /></Node>
            </Node>
            """).Need<KView>();
        var template = Template.Parse("View", """<Node stretch=""><ViewProbe /><KViewTransition /></Node>""");
        _views.viewInfos.AddRange([new() { viewId = "b", template = template }, new() { viewId = "c", template = template }]);
        Host.Run(1);
    }

    private string Shown => string.Join(' ', _views.Node.Children.Where(node => node.Active).Select(node => node.Name));

    [Fact]
    public void A_view_replaces_the_visible_one_in_one_transition()
    {
        var events = new List<string>();
        _views.AddListener<string, string>(KView.EVENT_SHOW, (layer, view) => events.Add($"{layer}/{view}"));
        KView.Goto("b", 1);
        // Asks for the same view while it is arriving: the data becomes 2, but there is still one
        // transition and one event.
        KView.Goto("b", 2);
        Host.Run(0.25);
        Assert.InRange(_views.Node.Find("b")!.Rect!.AnchoredPosition.X, 250, 340);
        Host.Run(1);
        // The first two entries stem from the constructor. b is announced before a starts to hide
        // and is done after a has gone.
        Assert.Equal("+a a+ +b -a a- b+", string.Join(' ', ViewProbe.Calls));
        Assert.Equal(["MAIN/b"], events);
        Assert.Equal(2, _views.viewLayers[0].stack.Single().viewData);

        _views.HideLastView(KView.LAYER_MAIN);
        AssertLogged("Can not hide last View on layer: MAIN");
        KView.CleanUp();
        KView.Goto("a");
        Host.Run(1);
        Assert.Equal("a", Shown);
    }

    [Theory]
    [InlineData("b c")]
    [InlineData("b c a")]
    [InlineData("b c b")]
    public void Quick_changes_end_with_the_last_view_alone(string ids)
    {
        foreach (var id in ids.Split(' ')) KView.Goto(id, id);
        Host.Run(2);
        var detail = _views.viewLayers[0].stack.Single();
        Assert.Equal(ids[^1..], Shown);
        Assert.Equal(ids[^1..], detail.viewData);
        Assert.Equal(Vector2.Zero, detail.viewGO!.Rect!.AnchoredPosition);
    }

    [Fact]
    public void Popups_stack_and_one_that_returns_while_hiding_stays()
    {
        KView.ShowPopup("b");
        KView.ShowPopup("b");
        KView.Goto("note");
        Host.Run(2);
        Assert.Equal("a b b c", Shown);
        // c is asked for again before its hiding ends, so the end of that hiding must not remove
        // it.
        KView.HidePopupById("c");
        KView.ShowPopup("c");
        Host.Run(2);
        Assert.Equal("a b b c", Shown);
        Assert.True(KView.IsPopupOnTop("c"));
        KView.Goto("home");
        Host.Run(2);
        Assert.Equal("a", Shown);
        Assert.Null(KView.GetTopPopupId());
    }
}
