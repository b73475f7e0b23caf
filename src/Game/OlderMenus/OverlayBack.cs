using Starlume.Engine;

namespace Starlume;

/// <summary>The back button of a page in an older menu does what the back key does.</summary>
public sealed class OverlayBack : Component
{
    [Bindable]
    public void Back() => (SceneTree.Find<IMergedMenu>() as SSController)?.OnKeyBack();
}
