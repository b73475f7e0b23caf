namespace Starlume.Engine;

/// <summary>Makes its node a button that raises <see cref="Click"/>.</summary>
public sealed class UiButton : UiPressable
{
    [Authored] public Signal Click { get; } = new();

    protected override void Tapped() => Click.Raise();
}
