/*
 * Checks the scale and shift that each ScaleToFill rule gives a background of two pictures, and
 * that a second call changes nothing.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Themes;

public class ScaleToFillTests
{
    /// <summary>The view is 5.63 x 10 units, a margin of 0.1 included; the background is two pictures of 2 x 2 side by side.</summary>
    [Theory]
    [InlineData(ScaleToFillRule.Default, 5.05f, 5.05f, 0)]
    [InlineData(ScaleToFillRule.FollowScaleX, 1.4317f, 1.4317f, -3.6183f)]
    [InlineData(ScaleToFillRule.FollowXFillYUp, 1.4317f, 1, 0)]
    [InlineData(ScaleToFillRule.FitXY, 1.4317f, 5.05f, 0)]
    public void A_background_fits_the_view_by_its_rule_and_stays_when_it_is_scaled_again(ScaleToFillRule rule, float x, float y,
        float shift)
    {
        using var world = new Headless();
        var background = new Node("Background");
        var pictures = new[] { -1f, 1f }.Select(side =>
        {
            var picture = new Node("Picture", background) { X = side }.Add<SpriteRenderer>();
            // 200 pixels make 2 units.
            picture.Sprite = new Sprite(new Texture(200, 200));
            return picture;
        }).ToArray();
        var scale = new ScaleToFill { spriteRenderers = pictures, scaleRule = rule };
        background.Add(scale);
        scale.mainCam = new Node("Camera").Add<Camera>();
        scale.Scale();
        // Height asks for 10.1 / 2 = 5.05 and width for about 5.73 / 4 = 1.4317; Default takes the
        // larger for both axes. FollowScaleX keeps the width scale and moves the pictures by
        // 1.4317 - 5.05 = -3.6183, which brings the lower edges of picture and view together.
        Assert.Equal(x, background.Scale.X, 0.001f);
        Assert.Equal(y, background.Scale.Y, 0.001f);
        Assert.Equal(shift, pictures[1].Node.Y, 0.001f);

        var first = background.Scale;
        scale.Scale();
        Assert.Equal(first, background.Scale);
        // The size is measured without the scale, 2 + 2 wide and 2 high; with the scale counted
        // in, a second call would give another result.
        Assert.Equal(new Vector2(4, 2), scale.size);
    }
}
