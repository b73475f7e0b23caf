using Starlume.Engine;

namespace Starlume.Game.Tests.Ui;

internal static class WidgetBench
{
    /// <summary>Builds the components and children into a centred node on a new canvas, and returns the first of a type.</summary>
    public static T Build<T>(string xml, string size = "200 100") where T : class =>
        Template.Parse("Bench", $"""<Node id="root" size="{size}">{xml}</Node>""").Build(UiCanvas.Create("Bench").Node).GetInChildren<T>()!;
}
