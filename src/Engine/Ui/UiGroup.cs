using System.Numerics;

namespace Starlume.Engine;

/// <summary>One opacity for a subtree of the canvas, and whether it is interactable. A fully transparent group takes no touches.</summary>
public sealed class UiGroup : UiBranch
{
    [Authored] public float Alpha { get; set; } = 1;

    /// <summary>While false, the widgets in it do not respond, but still block touches.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>While false, touches pass through.</summary>
    [Authored] public bool TakesTouches { get; set; } = true;

    internal override float BranchAlpha => Alpha;

    internal override bool LetsTouchesIn(Vector2 point) => TakesTouches && Alpha > 0;

    /// <summary>True if every ancestor <see cref="UiGroup"/> is interactable.</summary>
    public static bool AllowsUse(Node node)
    {
        for (var above = node; above.Alive(); above = above.Parent)
            foreach (var component in above.Components)
                if (component is UiGroup { IsWorking: true, Interactable: false }) return false;
        return true;
    }
}
