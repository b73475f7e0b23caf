/*
 * Checks the short attributes of templates: placing by edges, styles, parameters of included
 * templates and the messages for mistakes. Most tests pass a piece of XML to Build, which parses
 * it and builds it under a new canvas, and then inspect the resulting nodes. The mistakes are only
 * parsed and checked, never built.
 */
namespace Starlume.Engine.Tests;

public sealed class ShortFormTests : IDisposable
{
    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Corners read left, bottom, right, top in a parent of 400 x 200, with y growing upwards. For
    /// top 16 and height 72 the upper edge is 200 - 16 = 184 and the lower 184 - 72 = 112. A
    /// direction without any size or edge fills the parent, and one with only a size is centred:
    /// width 100 gives 150 to 250.
    /// </summary>
    [Theory]
    [InlineData("<Node><UiImage /></Node>", "0 0 400 200")]
    [InlineData("<Node top='50' />", "0 0 400 150")]
    [InlineData("<Node top='16' height='72' />", "0 112 400 184")]
    [InlineData("<Node right='20' size='40 40' />", "340 80 380 120")]
    [InlineData("<Node width='100' bottom='10' top='30' />", "150 10 250 170")]
    [InlineData("<Include template='Ui/MainButton' left='40' right='20' bottom='8' />", "40 8 380 80")]
    [InlineData("<Node id='a' stretch='10' /><Change of='a' right='100' />", "10 10 300 190")]
    public void Edges_place_a_node(string child, string corners)
    {
        var node = Build($"<Node at='0 0' size='400 200'>{child}</Node>").Children[0];
        var min = node.ToWorld(node.Rect!.Min);
        var max = node.ToWorld(node.Rect.Max);
        Assert.Equal(corners, $"{min.X} {min.Y} {max.X} {max.Y}");
    }

    [Fact]
    public void Attributes_win_over_the_style_wherever_they_stand()
    {
        // Color stands before Style on purpose: applying attributes in written order would let the
        // style overwrite it. Size and weight come from the style, and "/50" means half opacity.
        var text = Build("<Node><UiText Color='Pink/50' Style='Caption' /></Node>").Need<UiText>();
        Assert.Equal((20, FontWeight.Medium, StyleSheet.ParseColor("Pink").WithAlpha(0.5f)), (text.Size, text.Weight, text.Color));
    }

    [Fact]
    public void Parameters_reach_only_their_own_copy_and_a_long_label_stays_inside_its_button()
    {
        var root = Build("""
            <Node stretch=''>
              <Include template='Ui/MainButton' Icon='video' width='200' Key='A very long label indeed' />
              <Include template='Ui/MainButton' Key='b' />
            </Node>
            """);
        _world.Step();
        var labels = root.AllInChildren<UiText>();
        Assert.Equal(["A very long label indeed", "b"], labels.Select(label => label.Text));
        // Exactly one image may have an icon, so the second button, which names none, must not
        // inherit it from the first.
        var icon = Assert.Single(root.AllInChildren<UiImage>(), image => image.Icon != null);
        Assert.Equal(("video", false), (icon.Icon, icon.TakesTouches));
        // The label gets the button's 200 less 32 and 40, so 128, however long its text is.
        Assert.Equal(200 - 32 - 40, labels[0].Rect.Width, 0.1f);
    }

    [Theory]
    [InlineData("<UiText Color='Pnik' />", "Pnik")]
    [InlineData("<UiText Style='Card' />", "no style 'Card'")]
    [InlineData("<Include template='Ui/MainButton' Kye='a' />", "no parameter 'Kye'")]
    [InlineData("<Node left='1' right='1' width='1' />", "at most two")]
    public void Mistakes_are_refused_with_their_line(string element, string words)
    {
        var error = Assert.Throws<TemplateException>(Template.Parse("Test", $"<Node>\n{element}</Node>").Check);
        Assert.Contains("Test.xml(2)", error.Message);
        Assert.Contains(words, error.Message);
    }

    private static Node Build(string xml) => Template.Parse("Test", xml).Build(UiCanvas.Create("Canvas").Node);
}
