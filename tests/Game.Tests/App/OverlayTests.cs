/*
 * Checks that popups from different managers behave as one pile in the shared Overlays list, over
 * the real home screen. Open brings up any of four kinds by name: two popups through SceneManager,
 * a view of a StackViewController and a bare Overlay panel. The tests then compare Overlays.Top
 * with what a touch in the middle hits, and read the darkening from a rendered picture.
 */
using System.Numerics;
using SkiaSharp;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume.Game.Tests;

/// <summary>Popups and views of all managers over the real home screen.</summary>
public sealed class OverlayTests : IDisposable
{
    /// <summary>
    /// The first two names are parsed as members of Scenes in Open, so they must match the enum
    /// exactly.
    /// </summary>
    private const string View = "ChooseLanguagePopUp";
    private const string Stacked = "OverloadHardDisk";
    private const string Slid = "Slid";
    private const string Panel = "Panel";

    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    public sealed class SlidView : BaseViewController
    {
        public override void OnInitialized() { }
    }

    /// <summary>
    /// The orders mix the kinds, so that the time of opening and not the kind must decide who is on
    /// top.
    /// </summary>
    [Theory]
    [InlineData(View, Stacked, Slid, Panel)]
    [InlineData(Panel, Slid, Stacked, View)]
    [InlineData(Stacked, Panel, View, Slid)]
    public void The_newest_is_on_top_and_gets_the_back_key(params string[] order)
    {
        foreach (var name in order)
        {
            Open(name);
            Assert.Equal(name, Touched());
        }

        // While the loading overlay is visible the back key must not reach the popup below.
        SceneManager.Instance.SetLoadingVisible();
        _game.Press(Keys.Back);
        Assert.Equal(order[^1], Overlays.Top?.Name);
        SceneManager.Instance.SetLoadingVisible(false);

        foreach (var name in order.Reverse())
        {
            Assert.Equal((name, name), (Overlays.Top?.Name, Touched()));
            _game.Press(Keys.Back);
        }

        Assert.False(Overlays.Any);
        Assert.True(GameDriver.CanReach("Settings"));
    }

    [Fact]
    public void The_screen_is_darkened_once_also_while_popups_come_and_go()
    {
        // A white ground makes the shade measurable: 255 is undarkened, and a second shade would
        // push the value below the first reading.
        Template.Parse("White", "<Node><UiCanvas Depth='30'/><Node stretch=''><UiImage Color='#FFFFFF'/></Node></Node>").Build();
        Open(View);
        var once = Brightness();
        Assert.InRange(once, 30, 180);

        // Opened without Settle, so that the check covers the frames of the transition too.
        SceneManager.Instance.OpenPopup(Scenes.OverloadHardDisk);
        AssertStaysAt(once);
        _game.Host.PressKey(Keys.Back);
        AssertStaysAt(once);
        Open(Stacked);
        // The lower one goes first.
        ViewFramework.CloseAllPopups();
        AssertStaysAt(once);
        _game.Press(Keys.Back);
        Assert.Equal(255, Brightness());
    }

    [Fact]
    public void A_popup_without_a_shield_leaves_the_screen_usable_and_one_that_is_destroyed_takes_its_shade_along()
    {
        SceneManager.Instance.OpenPopupNoShield(Scenes.OverloadHardDisk);
        _game.Settle();
        Assert.True(Overlays.Any && GameDriver.CanReach("Settings"));
        _game.Press(Keys.Back);

        Open(Stacked);
        Assert.False(GameDriver.CanReach("Settings"));
        // Destroyed without being closed, so the shade has to notice by itself that its popup is
        // gone.
        Overlays.Top!.Node.DestroyNow();
        Assert.True(!Overlays.Any && GameDriver.CanReach("Settings"));
    }

    private void AssertStaysAt(int brightness)
    {
        // Samples 32 frames in steps of 4. The tolerance of 3 allows for rounding but not for a
        // flicker of the shade.
        for (var i = 0; i < 8; i++)
        {
            _game.Host.Step(4);
            Assert.InRange(Brightness(), brightness - 3, brightness + 3);
        }
    }

    /// <summary>The green of the screen's top left corner.</summary>
    private static int Brightness()
    {
        using var picture = new SKBitmap(59, 105);
        using var canvas = new SKCanvas(picture);
        Renderer.Draw(canvas, picture.Width, picture.Height);
        return picture.GetPixel(1, 1).Green;
    }

    /// <summary>
    /// Null when the middle is free or when the touched node belongs to no overlay.
    /// </summary>
    private static string? Touched() => Pointer.HitTest(new Vector2(Screen.Width, Screen.Height) / 2)?.GetInParents<Overlay>()?.Name;

    private void Open(string name)
    {
        switch (name)
        {
            case Slid:
                const string stack =
                    "<Node><UiCanvas/><StackViewController/><Node name='Slid' stretch=''><SlidView/><UiTouchArea/></Node></Node>";
                // A controller left from an earlier call is destroyed first, so that Instance
                // refers to the new one.
                StackViewController.Instance.IfAlive()?.Node.DestroyNow();
                Template.Parse("Stack", stack).Build<StackViewController>().Create<SlidView>();
                break;
            case Panel:
                var panel = Template.Parse(Panel, "<Node size='300 300'><UiTouchArea/><Overlay/></Node>").Build<Overlay>(
                    GameDriver.Find("Settings").GetInParents<UiCanvas>()!.Node);
                // A bare overlay has no manager to close it, so its own back handler switches it
                // off.
                panel.Back.Add(() => panel.Node.Active = false);
                break;
            default:
                SceneManager.Instance.OpenPopup(Enum.Parse<Scenes>(name));
                break;
        }

        _game.Settle();
    }
}
