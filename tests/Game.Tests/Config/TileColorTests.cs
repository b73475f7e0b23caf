/*
 * Checks how the colour texts of a TileConfig become colours.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Config;

public class TileColorTests
{
    [Fact]
    public void Colours_are_read_and_what_is_none_is_left_out()
    {
        var config =
            new TileConfig
            {
                currentSlider = "a",
                tiles = [new() { type = "a", colors = ["#FF0000", "", "no colour", "#0F0", "blue"], holdColor = "#00FF0080" },
                new() { type = "a" }],
            };
        // Both entries have type "a", and the first is taken. Its empty and unknown texts are
        // skipped, leaving three of five colours; hex 80 is 128, hence 128 / 255.
        var item = config.GetSliderConfig()!;
        Assert.Equal([new Color(1, 0, 0), new Color(0, 1, 0), new Color(0, 0, 1)], item.Colors);
        Assert.Equal(new Color(0, 1, 0, 128 / 255f), item.HoldColor);
        // An entry without a hold colour gets white.
        Assert.Equal(Color.White, config.tiles[1].HoldColor);
        Assert.Null(config.GetHolderConfig());
    }
}
