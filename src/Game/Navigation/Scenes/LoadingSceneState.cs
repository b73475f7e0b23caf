using Starlume.Engine;

namespace Starlume;

/// <summary>The two looks of the loading overlay: a turning ring, or nothing but a lock on all input.</summary>
public sealed class LoadingSceneState : Component
{
    public Node circleLoading = null!;

    public void Show(bool isLock) => circleLoading.Active = !isLock;
}
