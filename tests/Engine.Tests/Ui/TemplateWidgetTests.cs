/*
 * Builds a whole settings screen from one template and checks that its widgets work together after
 * a single step. The column stacks the panel's five children, the fit gives the panel its height,
 * and slider, input and scroll view are tied to other nodes by "#" references. The test then reads
 * the sizes, scrolls the text and taps the button, which it finds by name.
 */
using System.Numerics;

namespace Starlume.Engine.Tests;

public sealed class TemplateWidgetTests : IDisposable
{
    /// <summary>
    /// Components may refer to ids declared after them, as the slider does with "#bar" and "#knob".
    /// A width of 0 in the column's children is replaced, because ChildWidth is Fill, while their
    /// heights are kept and enter the sum checked below. The panel's own height of 10 gives way to
    /// UiFit.
    /// </summary>
    private const string Popup = """
        <Node name="Settings">
          <UiCanvas Depth="5" />
          <Node stretch=""><UiImage Color="#000000B0" IsBackdrop="true" /></Node>
          <Node id="panel" name="panel" at="0.5 0.5" size="520 10">
            <UiImage Color="#150E38" Radius="30" Border="2" BorderColor="#FFFFFF20" />
            <UiColumn Padding="24" Spacing="16" ChildWidth="Fill" />
            <UiFit />
            <Node size="0 50"><UiText Text="Settings" Size="32" Weight="ExtraBold" /></Node>
            <Node size="0 12">
              <UiSlider Value="70" Max="100" IsWhole="true" Bar="#bar" Handle="#knob" />
              <UiImage Color="#FFFFFF20" Radius="6" />
              <Node id="bar" stretch=""><UiImage Gradient="#28B7E8 #2F6BFF" Radius="6" /></Node>
              <Node id="knob" at="0.5 0.5" size="32 32"><UiImage Radius="16" Glow="8" /></Node>
            </Node>
            <Node size="0 64">
              <UiImage Color="#FFFFFF14" Radius="24" />
              <UiInput Label="#name" Placeholder="#hint" Limit="12" />
              <Node id="hint" stretch="20 0 20 0"><UiText Text="Your name" Color="#A79FCF" Align="Left" /></Node>
              <Node id="name" stretch="20 0 20 0"><UiText Align="Left" /></Node>
            </Node>
            <Node size="0 100">
              <UiScroll Content="#lines" />
              <Node id="lines" anchorMin="0 1" anchorMax="1 1" pivot="0.5 1" size="0 0">
                <UiText Wraps="true" Weight="Medium" Size="20" Place="Top" Align="Left" Text="A long text that has to be scrolled. A long text that has to be scrolled. A long text that has to be scrolled. A long text that has to be scrolled. A long text that has to be scrolled. A long text that has to be scrolled. A long text that has to be scrolled." />
                <UiFit />
              </Node>
            </Node>
            <Node id="close" name="close" size="0 64">
              <UiImage Gradient="#FF5C9E #A43BFF" Radius="32" Glow="10" GlowColor="#A43BFF80" />
              <UiButton />
              <Node stretch="20 0 20 0"><UiText Text="Close" Size="28" MinSize="18" /></Node>
            </Node>
          </Node>
        </Node>
        """;

    private readonly Headless _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_screen_can_be_written_as_a_template()
    {
        var popup = Template.Parse("Settings", Popup).Build();
        _world.Step();
        // A picture is saved only if the environment variable names a folder; otherwise the test
        // writes nothing.
        if (Environment.GetEnvironmentVariable("GALLERY") is { } folder) Headless.SavePicture(Path.Combine(folder, "template.png"));

        var panel = popup.Find("panel")!;
        // Padding, then the five heights with four gaps of 16 between them, then padding again:
        // 402.
        Assert.Equal(24 + 50 + 16 + 12 + 16 + 64 + 16 + 100 + 16 + 64 + 24, panel.Rect!.Height);
        // Value 70 of Max 100.
        Assert.Equal(0.7f, popup.GetInChildren<UiSlider>()!.Share);
        var scroll = popup.GetInChildren<UiScroll>()!;
        // Zero is the end of the text. The content hangs from its upper edge, so that edge must
        // rise above the view, which happens only if the fit made the content higher than the
        // view's 100.
        scroll.Position = Vector2.Zero;
        Assert.True(scroll.Content.Position.Y > scroll.Node.Rect!.Max.Y + 20);
        var closed = false;
        panel.Find("close")!.Need<UiButton>().Click.Add(() => closed = true);
        // Taps where the layout has put the button, so a click also shows that touches agree with
        // the computed place.
        _world.Tap(panel.Find("close")!.WorldPosition);
        Assert.True(closed);
    }
}
