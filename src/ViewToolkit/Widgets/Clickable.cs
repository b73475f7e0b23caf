using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Makes its node a click target without the press effect of a button.</summary>
public sealed class Clickable : Component, IClickTarget
{
    public readonly Signal onClicked = new();

    public override void OnCreate() => NonDrawingGraphic.EnsureTouchable(Node);

    public void OnClick(Press press)
    {
        if (UiGroup.AllowsUse(Node)) onClicked.Raise();
    }
}

/// <summary>Draws nothing, but makes its rectangle take touches.</summary>
public sealed class NonDrawingGraphic : UiTouchArea
{
    /// <summary>Labels and icons take no touches, so a node that has only those needs one too.</summary>
    internal static void EnsureTouchable(Node node)
    {
        if (!node.Components.Any(static component => component is ITouchable { TakesTouches: true })) node.Add<NonDrawingGraphic>();
    }
}
