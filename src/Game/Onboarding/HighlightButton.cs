using Starlume.Engine;

namespace Starlume;

/// <summary>The click target on a highlight's hole. The <see cref="UiButton"/> of its node takes the mouse and the keys.</summary>
public sealed class HighlightButton : Component
{
    [Authored] public Signal onClick { get; } = new();

    public override void OnCreate() => Node.Need<UiButton>().Click.Add(onClick.Raise);
}
