using System.Numerics;

namespace Starlume.Engine;

/// <summary>One opacity for a branch of the canvas, and whether it can be used. What has faded out takes no touches.</summary>
public sealed class UiGroup : UiBranch
{
    [Authored] public float Alpha { get; set; } = 1;

    /// <summary>Off: buttons and other widgets below do not answer, but still keep touches from what lies behind.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>Off: touches pass through to what lies behind.</summary>
    [Authored] public bool TakesTouches { get; set; } = true;

    internal override float BranchAlpha => Alpha;

    internal override bool LetsTouchesIn(Vector2 point) => TakesTouches && Alpha > 0;

    /// <summary>Whether all groups above let a widget answer.</summary>
    public static bool AllowsUse(Node node)
    {
        for (var above = node; above.Alive(); above = above.Parent)
            foreach (var component in above.Components)
                if (component is UiGroup { IsWorking: true, Interactable: false }) return false;
        return true;
    }
}
