/*
 * Lists samples that open a page through WidgetSamples.Open and then bring it to the state worth
 * showing, by a tap, a page change or a wait.
 */
using Starlume.Engine;
using Zelltone.Tindra;

namespace Starlume.Game.Tests.Ui;

/// <summary>The testers' pages with the components of the view toolkit.</summary>
internal sealed class ToolkitSamples : ISamples
{
    public Sample[] All =>
    [
        new("Toolkit/list", game =>
        {
            WidgetSamples.Open(game, "Lists");
            game.Tap("Cell 0");
        }),
        new("Toolkit/grid", game =>
        {
            WidgetSamples.Open(game, "Lists").GetInChildren<PageView>()!.index = 1;
            game.Tap("tab-b");
        }),
        new("Toolkit/widgets", game =>
        {
            var picture = WidgetSamples.Open(game, "Toolkit").GetInChildren<HorizontalFlexBoxLayout>()!.Node.Children[0].Need<UiImage>();
            // The picture starts with the default avatar, so any other sprite means that its own
            // has arrived.
            game.Until(() => picture.Sprite != BuiltIn.Need<Sprite>("avatar/avatar_default"));
        }),
    ];
}
