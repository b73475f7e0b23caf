using Starlume.Engine;

namespace Starlume;

/// <summary>The two looks of the loading overlay: a turning ring, or nothing but a lock on all input.</summary>
public sealed class LoadingSceneState : Component
{
    public Node circleLoading = null!;
    public Node blurBG = null!;
    public Node lockBG = null!;

    public void ShowLoadingScene() => Show(isLock: false);

    public void ShowLockScene()
    {
        Show(isLock: true);
        SceneManager.Instance.blockBackBtn = true;
    }

    private void Show(bool isLock)
    {
        circleLoading.Active = !isLock;
        blurBG.Active = !isLock;
        lockBG.Active = isLock;
    }
}
