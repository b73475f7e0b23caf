namespace Starlume.Engine;

/// <summary>Makes its node a button that raises <see cref="Click"/>.</summary>
public sealed class UiButton : UiPressable
{
    [Authored] public Signal Click { get; } = new();

    /// <summary>
    /// Enter and Space press it while no focus shows, and the focus starts on it. Where several are in view, as in a list,
    /// Enter only shows the focus on the first.
    /// </summary>
    [Authored] public bool IsMain { get; set; }

    /// <summary>It leads away from its page, so the focus starts elsewhere if it can.</summary>
    [Authored] public bool IsWayOut { get; set; }

    protected override void Tapped() => Click.Raise();
}
