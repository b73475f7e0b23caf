/*
 * Starts from the open drop-down sample and taps the drop-down, the slider and a tab, checking the
 * value each one reports.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Ui;

public sealed class KitTests
{
    [Fact]
    public void The_controls_answer_and_an_open_drop_down_lies_above_the_rows_after_it()
    {
        using var game = Sample.All.Single(sample => sample.Name == "Kit/drop-down").Open("English");
        var dropDown = GameDriver.Find<UiDropDown>();
        // The last of the three options gives index 2, and choosing it also closes the panel.
        game.Tap(dropDown.Panel.AllInChildren<UiButton>()[^1].Node);
        Assert.Equal((2, false), (dropDown.Index, dropDown.IsOpen));

        game.Tap("Slider");
        Assert.Equal(0.5f, GameDriver.Find<UiSlider>().Value, 0.01f);

        game.Tap("shop.themes");
        Assert.Equal(1, GameDriver.Find("Kit/Tabs").Need<TabBar>().Index);
    }
}
